import type { Room } from '../engine/action';

export const staff: Room = {};
