import type { Room } from '../engine/action';

export const discounts: Room = {};
