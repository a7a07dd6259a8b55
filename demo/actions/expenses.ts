import type { Room } from '../engine/action';

export const expenses: Room = {};
