/**
 * Lists the accounts to sign in with, each as an email address and a line on what that account
 * shows, beside a single password. The staff addresses have to agree with `addStaff`, which builds
 * them from the first name in lower case: rename Tom there, and his entry here no longer matches.
 * The last entry gives one address and names several businesses.
 */
export const PASSWORD = 'training-day';

/** Whom the start command offers, and what each of them shows. */
export const SIGN_INS: readonly (readonly [email: string, who: string])[] = [
  ['owner@northside.example', 'Mara Ellison, owner and trainer: everything'],
  ['tom@northside.example', 'Tom Reyes, staff: a manager'],
  ['ines@northside.example', 'Ines Novak, staff: few rights'],
  ['jonas@northside.example', 'Jonas Weber, staff: only his four clients'],
  ['dana@northside.example', 'Dana Marsh, client: one of each'],
  ['eli@northside.example', 'Eli Marsh, client: new, two forms waiting'],
  ['gina@northside.example', 'Gina Holt, client: owes money, failed payment'],
  ['omar@northside.example', 'Omar Said, client: in credit'],
  ['family@northside.example', 'Ana Costa with Lia and Teo: a family of clients'],
  ['kim@northside.example', 'Kim Lowe, client of two businesses'],
  ['sam@northside.example', 'Sam Idris, staff here, client elsewhere'],
  ['pat@northside.example', 'Pat Noor, owner of two businesses'],
  ['lou@northside.example', 'Lou Berg, staff of two businesses'],
  [
    'owner@harbour.example',
    'other businesses: harbour, lakeside, westgate, bridge, dunes, ferny, orchard, wattle, kauri, liffey',
  ],
];
