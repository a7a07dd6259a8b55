import type { Room } from '../engine/action';

export const finances: Room = {};
