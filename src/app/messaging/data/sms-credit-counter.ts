const SMS_CREDITS_PART_LENGTH_LIMIT = 160;
const SMS_CREDITS_PARTS_LENGTH_LIMIT_UNICODE = 70;
const SMS_CREDITS_MAX_LENGTH_LIMIT = 612;
const SMS_CREDITS_MAX_LENGTH_LIMIT_UNICODE = 280;
const MAX_PARTS = 4;
/** The characters that the joining header takes from each part of a longer text. */
const JOINING_COST = 7;

/** How long an SMS may be and what it costs. Lengths are UTF-16 code units. */
export const SmsCreditCounter = {
  maxLength: (isUnicode: boolean): number =>
    isUnicode ? SMS_CREDITS_MAX_LENGTH_LIMIT_UNICODE : SMS_CREDITS_MAX_LENGTH_LIMIT,

  credits({ length }: string, isUnicode: boolean): number {
    const part = isUnicode ? SMS_CREDITS_PARTS_LENGTH_LIMIT_UNICODE : SMS_CREDITS_PART_LENGTH_LIMIT;
    if (length <= part) return length ? 1 : 0;
    return Math.min(MAX_PARTS, Math.ceil(length / (part - JOINING_COST)));
  },

  /** Leaves no half of an emoji at the end. */
  cut: (text: string, isUnicode: boolean): string =>
    text.slice(0, SmsCreditCounter.maxLength(isUnicode)).replace(/[\ud800-\udbff]$/, ''),
};
