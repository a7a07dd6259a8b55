import type { Room } from '../engine/action';

export const dashboard: Room = {};
