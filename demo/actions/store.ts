import type { Room } from '../engine/action';

export const store: Room = {};
