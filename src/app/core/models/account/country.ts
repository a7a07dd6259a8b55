export interface Currency {
  /** Its code, such as "AUD". */
  readonly id: string;
  /** HTML. */
  readonly name: string;
}

/** A country of the server's list, and the countries with rules of their own. */
export class Country {
  /** The ISO 3166 number. */
  declare readonly id: string;
  /** HTML. */
  declare readonly name: string;
  declare readonly iso_code: string;
  declare readonly phone_code?: string;
  /** The code of its currency. */
  declare readonly currency?: string;

  static readonly AUSTRALIA = '36';
  static readonly NEW_ZEALAND = '554';
  static readonly USA = '840';

  static readonly USA_STATES: readonly string[] = [
    'Alabama',
    'Alaska',
    'Arizona',
    'Arkansas',
    'California',
    'Colorado',
    'Connecticut',
    'Delaware',
    'Florida',
    'Georgia',
    'Hawaii',
    'Idaho',
    'Illinois',
    'Indiana',
    'Iowa',
    'Kansas',
    'Kentucky',
    'Louisiana',
    'Maine',
    'Maryland',
    'Massachusetts',
    'Michigan',
    'Minnesota',
    'Mississippi',
    'Missouri',
    'Montana',
    'Nebraska',
    'Nevada',
    'New Hampshire',
    'New Jersey',
    'New Mexico',
    'New York',
    'North Carolina',
    'North Dakota',
    'Ohio',
    'Oklahoma',
    'Oregon',
    'Pennsylvania',
    'Rhode Island',
    'South Carolina',
    'South Dakota',
    'Tennessee',
    'Texas',
    'Utah',
    'Vermont',
    'Virginia',
    'Washington',
    'West Virginia',
    'Wisconsin',
    'Wyoming',
  ];
}
