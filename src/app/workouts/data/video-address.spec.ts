import { Environment } from '#core/base/environment';
import { toEmbedVideoUrl, toWatchUrl } from './video-address';

const VIMEO = 'https://player.vimeo.com/video/42?byline=0&portrait=0&title=0&loop=1';
const BRIGHTEON = 'https://www.brighteon.com/embed/a-1';
const youtube = (id: string) => `${Environment.YOUTUBE_EMBED_URL}${id}`;

it.each([
  ['https://vimeo.com/42/', VIMEO],
  ['http://player.vimeo.com/video/42', VIMEO],
  ['https://vimeo.com/42?share=copy', null],
  ['vimeo.com/42', null],
  ['https://www.brighteon.com/a-1', BRIGHTEON],
  ['https://brighteon.com/embed/a-1', BRIGHTEON],
  ['https://brighteon.com/', null],
  ['https://www.youtube.com/watch?v=abc&t=4', youtube('abc')],
  ['https://www.youtube.com/watch?list=x&v=abc', youtube('abc')],
  ['youtu.be/a bc?t=4', youtube('abc')],
  ['https://youtube.com/shorts/abc#top', youtube('abc')],
  ['https://youtube.com/embed/../../hapi', youtube('..%2F..%2Fhapi')],
  ['https://youtu.be/..', null],
  ['https://example.com/squat', null],
  [null, null],
])('plays %j at %j', (link, address) => expect(toEmbedVideoUrl(link)).toBe(address));

it.each([
  [['', 'youtu.be/abc'], 'https://youtu.be/abc'],
  [['javascript:alert(1)//a.bc'], 'https://javascript:alert(1)//a.bc'],
  [[], 'https://www.youtube.com/results?search_query=Clean+%26+press'],
])('watches %j at %j', (links, address) => expect(toWatchUrl('Clean &amp; press', ...links)).toBe(address));
