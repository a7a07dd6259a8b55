import type { Room } from '../engine/action';

export const paymentMethods: Room = {};
