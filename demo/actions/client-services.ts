import type { Room } from '../engine/action';

export const clientServices: Room = {};
