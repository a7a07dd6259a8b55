/** Drops the noise of binary fractions, which would tip a half the wrong way or turn a 0 negative. */
export const withoutNoise = (value: number): number => Number(value.toFixed(9)) || 0;

/** A half goes up: 10.075 to two decimals is 10.08. */
export const roundTo = (value: number, decimals: number): number =>
  Math.round(Number((value * 10 ** decimals).toPrecision(14))) / 10 ** decimals;
