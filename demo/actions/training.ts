/*
 * Exports a room without handlers, so it answers no request itself.
 */
import type { Room } from '../engine/action';

export const training: Room = {};
