import { linkAddress } from './tools';

describe('linkAddress', () => {
  it.each([
    [' https://gym.example/a?b=1 ', 'https://gym.example/a?b=1'],
    ['gym.example:8080/terms', 'https://gym.example:8080/terms'],
    ['sam@gym.example', 'mailto:sam@gym.example'],
    ['javascript:alert(document.cookie)', undefined],
    ['data:text/html,a.b', undefined],
    ['our terms', undefined],
  ])('reads %j as %j', (typed, address) => expect(linkAddress(typed)).toBe(address));
});
