import type { Room } from '../engine/action';

export const workoutsLibrary: Room = {};
