import type { Room } from '../engine/action';

export const workoutsAssignment: Room = {};
