import type { Room } from '../engine/action';

export const assessments: Room = {};
