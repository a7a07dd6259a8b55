import type { Room } from '../engine/action';

export const services: Room = {};
