import type { Room } from '../engine/action';

export const payments: Room = {};
