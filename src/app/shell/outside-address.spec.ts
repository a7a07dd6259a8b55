import { outsideAddress } from './outside-address';

/** What `outsideAddress` gives for a tap on the last element of the markup. */
function tap(markup: string): string | null | undefined {
  document.body.innerHTML = markup;
  let address: string | null | undefined;
  const read = (event: Event) => {
    address = outsideAddress(event);
    event.preventDefault();
  };
  document.body.addEventListener('click', read, { once: true });
  [...document.body.querySelectorAll<HTMLElement>('*')].at(-1)?.click();
  return address;
}

it.each([
  ['<a href="https://a.example/x"><b>there</b></a>', 'https://a.example/x'],
  ['<a href="mailto:a@b.example">mail</a>', 'mailto:a@b.example'],
  ['<a href="tel:123">call</a>', 'tel:123'],
  ['<a href="data:text/html,x">open</a>', null],
  ['<a href="/tabs">somewhere in the app</a>', null],
  ['<a href="blob:x" download>save</a>', undefined],
  ['<a href="https://a.example/x" download>save</a>', 'https://a.example/x'],
  ['<a>no link</a>', undefined],
])('%s leads to %s', (markup, address) => {
  expect(tap(markup)).toBe(address);
});
