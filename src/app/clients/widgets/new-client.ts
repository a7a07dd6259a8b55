/** Lets the trainer add a client from a picker. Resolves with the new client's id, or with nothing. */
export function injectNewClient(): () => Promise<string | undefined> {
  // SEAM: waits for the client record editor; open `app-client-selection-new-client` here and give its `clientId`.
  return () => Promise.resolve(undefined);
}
