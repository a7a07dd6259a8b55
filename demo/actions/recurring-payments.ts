import type { Room } from '../engine/action';

export const recurringPayments: Room = {};
