// The service worker: Angular's, for the app's own files only. It would answer any other failed request with a 504,
// so that a missing network would read as a server error.
const SERVER_PATHS = /^\/(hapi|pts|files|demo)\//;

self.addEventListener('fetch', (event) => {
  const { origin, pathname } = new URL(event.request.url);
  if (origin !== self.location.origin || SERVER_PATHS.test(pathname)) event.stopImmediatePropagation();
});

self.importScripts('ngsw-worker.js');
