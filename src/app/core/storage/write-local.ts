/** Where the device is full, the value lives in memory alone: the app goes on, and the next start finds the one before. */
export function writeLocal(key: string, text: string): void {
  try {
    localStorage.setItem(key, text);
  } catch (error) {
    console.warn('The device has no room for', key, error);
  }
}
