const loading = new Map<string, Promise<void>>();

/** Loads a provider's script once, when the first page that needs it opens. A failed load is tried again. */
export function loadScript(address: string): Promise<void> {
  const known = loading.get(address);
  if (known) return known;
  const script = document.createElement('script');
  const load = new Promise<void>((resolve, reject) => {
    script.onload = () => resolve();
    script.onerror = () => {
      loading.delete(address);
      script.remove();
      reject(new Error(`${address} could not be loaded`));
    };
  });
  script.src = address;
  document.head.append(script);
  loading.set(address, load);
  return load;
}
