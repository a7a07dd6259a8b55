/**
 * For a flow that opens dialogs between its requests: a call during another one is a double tap, and does nothing.
 */
export function oneAtATime<Args extends readonly unknown[], Result>(
  flow: (...args: Args) => Promise<Result>,
): (...args: Args) => Promise<Result | undefined> {
  let isRunning = false;
  return async (...args) => {
    if (isRunning) return undefined;
    isRunning = true;
    try {
      return await flow(...args);
    } finally {
      isRunning = false;
    }
  };
}
