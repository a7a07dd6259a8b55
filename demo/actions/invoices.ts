import type { Room } from '../engine/action';

export const invoices: Room = {};
