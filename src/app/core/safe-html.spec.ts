import { sanitizeHtml } from './safe-html';

it.each([
  ['a script', '<b>Bead</b><script>steal()</script>', '<b>Bead</b>'],
  ['an event handler', '<img src="x.webp" onerror="steal()">', '<img src="x.webp">'],
  ['a javascript: address', '<a href="javascript:steal()">x</a>', '<a>x</a>'],
  ['a hidden javascript: address', '<a href="&#106;ava\tscript:steal()">x</a>', '<a>x</a>'],
  ['a frame', '<iframe src="https://elsewhere.test"></iframe>x', 'x'],
  ['a style sheet', '<style>ion-app{display:none}</style>x', 'x'],
  ['a sign-in form', '<form action="https://elsewhere.test"><input type="password">x</form>', 'x'],
  ['a cover over the app', '<p style="position: fixed; color: red;">x</p>', '<p style="color: red;">x</p>'],
  ['a dialog over the app', '<dialog open="">x</dialog>', 'x'],
  ['a popover over the app', '<p popover="">x</p>', '<p>x</p>'],
  [
    'a cover in disguise',
    '<p style="--p: fixed; position: var(--p); top: 0px;">x</p>',
    expect.not.stringContaining('position'),
  ],
])('removes %s', (_, html, clean) => expect(sanitizeHtml(html)).toEqual(clean));

it.each([
  'Glass &amp; <b class="hot" id="bead" data-url="https://www.zorvani.test">seed</b> beads',
  '<div style="margin: 0px 4px; background: url(https://www.zorvani.test/a.webp)">x</div>',
  '<span class="canClick" json-data="{&quot;url&quot;:&quot;https://www.zorvani.test/c&quot;}">x</span>',
  '<a href="https://www.zorvani.test" target="_blank">x</a><table><tbody><tr><td colspan="2">x</td></tr></tbody></table>',
  '5 mm &lt; 6 mm, no markup',
])('keeps harmless markup: %s', (html) => expect(sanitizeHtml(html)).toBe(html));

it.each([
  '<p style="position: absolute; top: -500px">x</p>',
  '<p style="margin-top: -900px; height: 2000px">x</p>',
  '<p style="box-shadow: 0 0 0 900px white">x</p>',
  '<p class="ion-page">x</p>',
])('wraps markup that could be drawn outside of its place: %s', (html) =>
  expect(sanitizeHtml(`${html}<b>y</b>`)).toBe(`<div style="contain: paint">${html}<b>y</b></div>`),
);
