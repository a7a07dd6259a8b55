const FIRST = `Ada Ben Cleo Dev Elif Finn Gia Hugo Isla Jude Kaia Leo Maya Noah Orla Paul Quinn Rosa Sean Tara Umar Vera
Will Xenia Yara Zane Amir Beth Cody Dina Emil Faye`.split(/\s+/);
const LAST =
  `Abbott Baxter Carver Dalton Ewing Foster Grant Hobbs Ingram Jarvis Keller Lowell Mercer Nolan Osborn Parker Quade
Rhodes Sutton Tanner Upton Vance Walton Yates Zeller`.split(/\s+/);
const COLORS = ['#7956ec', '#2f7fd8', '#1f8a4c', '#b4560c', '#c62f6b', '#3f6f7d', '#8a5a1f', '#5b6b8c'];

/** The same people at every start: their lists have lengths without a common divisor, so no name comes twice. */
export const firstName = (index: number): string => FIRST[index % FIRST.length]!;
export const lastName = (index: number): string => LAST[index % LAST.length]!;
export const colorOf = (index: number): string => COLORS[index % COLORS.length]!;
export const mailOf = (first: string, last: string): string => `${first}.${last}@mail.example`.toLowerCase();
