import type { Room } from '../engine/action';
import { core } from './core';
import { signIn } from './sign-in';
import { signUp } from './sign-up';

/** Every room adds its actions here. */
export const rooms: readonly Room[] = [signIn, signUp, core];
