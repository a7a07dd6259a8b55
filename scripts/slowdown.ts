/** How many times slower pages run in browser tests. What hangs on timing then fails often, not once in many runs. */
export const SLOWDOWN = Number(process.env['SLOWDOWN']) || 1;
