/**
 * Turns seconds and bytes into larger units; minutes are cut, not rounded, so 119 seconds give 1.
 */
export function parseSecToMin(seconds: number): number {
  return Math.trunc(seconds / 60);
}

/**
 * Steps are of 1000, and exactly 1000 kilobytes still reads "1000.00 kb".
 */
export function getFileSize(bytes: number): string {
  const kilobytes = bytes / 1000;
  return kilobytes > 1000 ? `${(kilobytes / 1000).toFixed(2)} mb` : `${kilobytes.toFixed(2)} kb`;
}
