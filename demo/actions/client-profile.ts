/*
 * Exports a room without handlers, so it answers no requests.
 */
import type { Room } from '../engine/action';

export const clientProfile: Room = {};
