import { clamp, digitsAndPoints, isTypable, numberText, readNumber } from './number-rules';

describe('Numbers in a field', () => {
  it.each([
    ['12', 12],
    ['2,5', 2.5],
    ['1,234.5', 1234.5],
    ['1,250.00', 1250],
    ['1,250', 1250],
    ['1.250,00', 1250],
    ['1,000,000', 1_000_000],
    ['1,25,000', 125_000],
    ['0,125', 0.125],
    ['12,3456', 12.3456],
    ['2,50 kg', 2.5],
    ['-12,5', -12.5],
    ['2,', 2],
    ['12 kg', 12],
    ['', null],
    ['.', null],
    [null, null],
    [3, 3],
  ])('%j is read as %j', (entry, number) => expect(readNumber(entry)).toBe(number));

  it.each([
    [5, { min: 10 }, 10],
    [null, { min: 1 }, 1],
    [null, { min: 0 }, null],
    [150, { max: 100 }, 100],
    [100, { min: 1, max: 100 }, 100],
    [7, { min: null, max: null }, 7],
  ])('%j within %j becomes %j', (number, range, clamped) => expect(clamp(number, range)).toBe(clamped));

  it.each([
    [1254.5, '1254.50'],
    [1254, '1254'],
    ['12.25', '12.25'],
  ])('the amount %j is shown as %j', (entry, text) => expect(numberText(entry, {}, true)).toBe(text));

  it.each([
    [0, {}, ''],
    ['0.00', {}, ''],
    ['25.00', {}, '25.00'],
    [150, { max: 100 }, '100'],
    [null, { min: 1 }, '1'],
  ])('%j within %j is shown as %j', (entry, range, text) => expect(numberText(entry, range)).toBe(text));

  it.each([
    ['7', '', true],
    ['.', '', false],
    ['.', '.', true],
    [',', '.', false],
    ['-', '.,', false],
    ['1a', '.', false],
    ['', '', true],
  ])('%j may be typed beside %j: %j', (text, marks, isAllowed) => expect(isTypable(text, marks)).toBe(isAllowed));

  it.each([
    ['$1,250.75', false, '1250.75'],
    ['-$20', false, '20'],
    ['-$20', true, '-20'],
    ['20-30', true, '2030'],
    ['Fr. 12.50', false, '12.50'],
  ])('%j is cleaned, with a minus allowed: %j', (text, hasMinus, cleaned) =>
    expect(digitsAndPoints(text, hasMinus)).toBe(cleaned),
  );
});
