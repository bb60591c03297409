import { videoEmbedUrl } from './player-url';

const PLAYER_PARAMS = '?playsinline=1&enablejsapi=1';

it.each([
  ['https://video.test/embed/a7', `https://video.test/embed/a7${PLAYER_PARAMS}&loop=1&playlist=a7`],
  ['https://video.test/embed/', `https://video.test/embed/${PLAYER_PARAMS}`],
  [
    'https://video.test/embed/a7?start=3',
    'https://video.test/embed/a7?start=3&playsinline=1&enablejsapi=1&loop=1&playlist=a7',
  ],
  ['//video.test/embed/a7', `https://video.test/embed/a7${PLAYER_PARAMS}&loop=1&playlist=a7`],
  ['javascript:alert(1)', undefined],
  ['data:text/html,<script>alert(1)</script>', undefined],
  ['embed/a7', undefined],
  [undefined, undefined],
])('converts the video URL %s', (video, player) => expect(videoEmbedUrl(video)).toBe(player));
