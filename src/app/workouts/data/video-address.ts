import { plainText } from '#core/format/plain-text';
import { Environment } from '#core/base/environment';

const VIMEO = /https?:\/\/(?:www\.)?(?:player\.)?vimeo.com\/(?:video\/)?(\d+)(?:$|\/)/;
const BRIGHTEON = /https?:\/\/(?:www.)?brighteon.com\/(?:embed\/)?(.*)$/;
/** The greedy start makes the marker furthest to the right count. */
const YOUTUBE = /^.*(?:youtu\.be\/|vi?\/|embed\/|shorts\/|u\/\w\/|[?&]vi?=)([^#&?]*)/s;

/** The player's address for a link as a trainer pastes it; null when the link names no video. */
export function toEmbedVideoUrl(link: string | null | undefined): string | null {
  const text = (link ?? '').replaceAll(' ', '').trim();
  if (text.includes('vimeo')) {
    const id = VIMEO.exec(text)?.[1];
    return id ? `https://player.vimeo.com/video/${id}?byline=0&portrait=0&title=0&loop=1` : null;
  }
  if (text.includes('brighteon')) return playerOf('https://www.brighteon.com/embed', BRIGHTEON.exec(text)?.[1]);
  return playerOf(Environment.YOUTUBE_EMBED_URL.replace(/\/$/, ''), YOUTUBE.exec(text)?.[1]?.trim());
}

/** The id stays one path segment, so that a link cannot steer the frame to another page of the host. */
function playerOf(base: string, id: string | undefined): string | null {
  return id && !/^\.\.?$/.test(id) ? `${base}/${encodeURIComponent(id)}` : null;
}

/** The page to watch an exercise on: the first of its links that is set, or else a search for its name. */
export function toWatchUrl(name: string, ...links: readonly (string | null | undefined)[]): string {
  const link = links.map((link) => link?.trim()).find(Boolean);
  if (!link) return `${Environment.YOUTUBE_URL}/results?${new URLSearchParams({ search_query: plainText(name) })}`;
  // Links are accepted without a scheme, and no other scheme may run.
  return /^https?:\/\//i.test(link) ? link : `https://${link.replace(/^[a-z]+:\/\//i, '')}`;
}
