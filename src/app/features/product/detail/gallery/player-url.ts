import { parseUrl } from '../../../../platform/parse-url';

/** The address of a video's player, or nothing when it is not a page of the web. */
export function playerUrl(video: string | undefined): string | undefined {
  const player = parseUrl(video ?? '');
  if (!player || !['https:', 'http:'].includes(player.protocol)) return undefined;
  player.searchParams.set('playsinline', '1');
  player.searchParams.set('enablejsapi', '1');
  const name = player.pathname.split('/').at(-1);
  if (name) {
    // a player repeats only lists, so the video is a list of one
    player.searchParams.set('loop', '1');
    player.searchParams.set('playlist', name);
  }
  return player.href;
}
