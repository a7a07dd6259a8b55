/** A stalled download fires no event, and its caller holds the busy layer. */
const TIMEOUT = 30_000;

const loading = new Map<string, Promise<void>>();

/** Loads a provider's script once, when the first page that needs it opens. A failed load is tried again. */
export function loadScript(address: string): Promise<void> {
  const known = loading.get(address);
  if (known) return known;
  const script = document.createElement('script');
  const load = new Promise<void>((resolve, reject) => {
    const settle = (isLoaded: boolean) => {
      clearTimeout(timer);
      script.onload = script.onerror = null;
      if (isLoaded) return resolve();
      loading.delete(address);
      script.remove();
      reject(new Error(`${address} could not be loaded`));
    };
    const timer = setTimeout(() => settle(false), TIMEOUT);
    script.onload = () => settle(true);
    script.onerror = () => settle(false);
  });
  script.src = address;
  document.head.append(script);
  loading.set(address, load);
  return load;
}
