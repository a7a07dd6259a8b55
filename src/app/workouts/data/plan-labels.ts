export const SET_OPTION_TIME = 'Time (min:sec)';
export const SET_OPTION_REST = 'REST (SEC)';
export const SET_OPTION_NOT_APPLICABLE = 'Not applicable (skip)';
export const SET_OPTION_RPE = 'RPE (0-10)';

export const EXERCISE_SET_OPT_LABELS: Readonly<Record<string, string>> = {
  [SET_OPTION_TIME]: 'Time (m:s)',
  'Rest (min:sec)': 'Rest (s)',
  [SET_OPTION_REST]: 'Rest (s)',
  kg: 'Kg',
  lbs: 'Lbs',
  kph: 'Kph',
  mph: 'Mph',
  Level: 'Level (resistance)',
};

export const setOptionLabel = (option: string): string => EXERCISE_SET_OPT_LABELS[option] ?? option;

export const EXERCISE_COLORS = ['#2FB9F8', '#36A000', '#EAC94C', '#7956EC', '#FF8E64'] as const;

/** The left edge of the batch at this position, counted from 0. */
export const batchColor = (index: number): string => EXERCISE_COLORS[index % EXERCISE_COLORS.length]!;

/** 1 is "a". */
export const convertNumberToAlphabet = (number: number): string => String.fromCharCode(64 + number).toLowerCase();

/** The toast for a failure without a text. The second generation's screens end it with "!": `DEFAULT_ERROR_MESSAGE`. */
export const TRY_AGAIN = 'An error occurred. Please try again';

/** For a step of `run`: a refusal shows the server's text, where it has one. */
export const SERVER_TEXT_OR_TRY_AGAIN = { refused: (error: string) => error.trim() || TRY_AGAIN, lost: TRY_AGAIN };
/** For a step of `run`: every failure reads the same. */
export const ALWAYS_TRY_AGAIN = { refused: TRY_AGAIN, lost: TRY_AGAIN };
