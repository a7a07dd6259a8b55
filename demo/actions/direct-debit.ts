import type { Room } from '../engine/action';

export const directDebit: Room = {};
