import type { Room } from '../engine/action';

export const nutrition: Room = {};
