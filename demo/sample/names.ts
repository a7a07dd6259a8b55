/*
 * Holds the names and looks of the sample clients and derives contact details for them. `OTHERS`
 * keeps the order in which the people are written, so inserting a name moves everybody after it.
 * Colours and phone numbers are worked out from a position, so they are the same on each run. The
 * phone step 7919 shares no factor with 10,000, so the first 10,000 positions get different
 * numbers: position 0 gives 0491 571 254, position 1 gives 0491 579 173.
 */
import type { Looks } from './portraits';

/** Clients by name; some have sent a picture of themselves. Women and men take turns. */
const PEOPLE: Readonly<Record<string, Looks | ''>> = {
  'Priya Raman': 'brown black long',
  'Callum Fraser': 'pale auburn swept beard',
  'Mei Tanaka': 'light black bob',
  'Hassan Aziz': '',
  'Charlotte Dunn': 'light blond tail',
  'Ravi Menon': 'brown black quiff',
  'Ingrid Solberg': '',
  'Jack Thornton': 'light brown crop',
  'Zoe Papas': 'tan brown bun',
  'Minh Tran': '',
  'Sophie Bennett': 'pale auburn long glasses',
  'Ethan Brooks': '',
  'Grace Okafor': 'dark black afro',
  'Marco Rinaldi': 'tan black curls',
  'Hannah Kaur': '',
  'Declan Walsh': 'pale auburn curls beard',
  'Yuki Mori': 'light black bun',
  'Luca Greco': '',
  'Ruby Carter': 'light brown bob',
  'Tane Ngata': 'brown black crop beard',
  'Nadia Haddad': 'tan black scarf',
  'Oscar Lindqvist': '',
  'Chloe Martin': 'pale blond long',
  'Arjun Shah': 'brown black swept glasses',
  'Freya Collins': '',
  'Dominic Ward': 'dark black crop',
  'Leila Rahimi': 'tan brown long',
  'Hugh Mackay': 'pale grey swept',
  'Bianca Torres': '',
  'Kofi Mensah': 'dark black curls',
  'Emily Watson': 'light brown tail',
  'Stefan Kovac': '',
  'Aroha Parata': 'brown black long',
  'Jin Park': 'light black quiff',
  'Isabel Duarte': '',
  'Connor Blake': 'pale brown curls',
  'Fatima Saleh': 'brown brown scarf',
  'Rhys Morgan': '',
  'Wendy Cheung': 'light black bob glasses',
  'Bruno Keller': 'light brown bald beard',
  'Imogen Hart': 'pale brown bun',
  'Vikram Rao': '',
  'Tess Gallagher': 'pale auburn bob',
  'Angus Reid': '',
  'Rachel Stein': 'light brown long glasses',
  'Joy Adeyemi': '',
  'Felix Braun': '',
  'Margaret Doyle': 'pale white bob glasses',
  'Peter Vella': '',
  'Simone Leclerc': '',
};
/**
 * A name must be exactly two words: the cast hides a missing last name, and a third word would be
 * dropped.
 */
export const OTHERS = Object.entries(PEOPLE).map(([name, looks]) => {
  const [first, last] = name.split(' ') as [string, string];
  return { first, last, looks };
});

/** White reads well on each of them. */
const COLORS = ['#6c4ee0', '#1d6fc2', '#1a7f45', '#a8500c', '#b83263', '#0f7684', '#7a4fa3', '#52638a'];

/**
 * Eight colours in turn, so position 8 looks like position 0. Expects a whole number from zero up.
 */
export const colorOf = (index: number): string => COLORS[index % COLORS.length]!;
export const mailOf = (first: string, last: string): string => `${first}.${last}@mail.example`.toLowerCase();
/** A mobile number of their own for everybody. */
export const phoneOf = (index: number): string =>
  `0491 57${String((index * 7919 + 1254) % 10_000).padStart(4, '0')}`.replace(/(?=...$)/, ' ');
