import type { Room } from '../engine/action';

export const clientArea: Room = {};
