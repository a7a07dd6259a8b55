import type { Room } from '../engine/action';

export const paypal: Room = {};
