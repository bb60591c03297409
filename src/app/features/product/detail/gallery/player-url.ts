import { parseUrl } from '../../../../platform/parse-url';

/** Adds parameters to the URL of a video player: play inline, and repeat. Returns undefined if `videoUrl` is no web URL. */
export function videoEmbedUrl(videoUrl: string | undefined): string | undefined {
  const player = parseUrl(videoUrl ?? '');
  if (!player || !['https:', 'http:'].includes(player.protocol)) return undefined;
  player.searchParams.set('playsinline', '1');
  player.searchParams.set('enablejsapi', '1');
  const name = player.pathname.split('/').at(-1);
  if (name) {
    // the player only repeats playlists, so this is a playlist with one video
    player.searchParams.set('loop', '1');
    player.searchParams.set('playlist', name);
  }
  return player.href;
}
