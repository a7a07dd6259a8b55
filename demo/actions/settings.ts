import type { Room } from '../engine/action';

export const settings: Room = {};
