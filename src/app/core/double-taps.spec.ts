import { currentTap, ignoreDoubleTaps, isWhereLastTapWas } from './double-taps';

const clicked: string[] = [];

beforeAll(() => ignoreDoubleTaps());
afterAll(() => (document.body.onclick = null));

beforeEach(() => {
  clicked.length = 0;
  document.body.innerHTML =
    '<button id="open"></button><button id="below"></button><button id="grey" disabled></button><p data-quick><button id="more"></button><input id="number" /></p>' +
    '<button id="choice" aria-pressed="false"><b id="word"></b></button>';
  document.body.onclick = ({ target }) => clicked.push((target as Element).id);
});

/** Start of the current test. Each test starts long after the previous one. */
let start = 0;

function tap(id: string, at: number, { x = 100, pointerType = 'touch', detail = 1 } = {}): void {
  const place = { bubbles: true, cancelable: true, clientX: x, clientY: 100, detail };
  const target = document.getElementById(id)!;
  const timeStamp = { value: start + at };
  const down = Object.assign(new MouseEvent('pointerdown', place), { pointerType });
  if (detail) target.dispatchEvent(Object.defineProperty(down, 'timeStamp', timeStamp));
  if (!target.matches(':disabled')) target.dispatchEvent(new MouseEvent('click', place));
}

it.each<[string, string[], () => void]>([
  ['twice on the same button', ['open'], () => [0, 300, 650].forEach((at) => tap('open', at))],
  ['again after a while', ['open', 'open'], () => [0, 600].forEach((at) => tap('open', at))],
  ['on a button that has moved under the finger', ['open'], () => (tap('open', 0), tap('below', 200, { x: 110 }))],
  ['on a disabled button in between', ['open'], () => (tap('open', 0), tap('grey', 400), tap('below', 1100))],
  ['elsewhere', ['open', 'below'], () => (tap('open', 0), tap('below', 200, { x: 200 }))],
  ['quickly on a stepper', ['more', 'more', 'number'], () => (tap('more', 0), tap('more', 100), tap('number', 200))],
  ['quickly on a switch', ['choice', 'word'], () => (tap('choice', 0), tap('word', 100))],
  ['on a switch that has moved under the finger', ['open'], () => (tap('open', 0), tap('choice', 100))],
  ['with a mouse', ['open', 'open'], () => [0, 100].forEach((at) => tap('open', at, { pointerType: 'mouse' }))],
  ['with a key', ['open', 'open'], () => (tap('open', 0), tap('open', 100, { detail: 0 }))],
])('counts the right taps: %s', (_, counted, taps) => {
  start += 10_000;
  taps();
  expect(clicked).toEqual(counted);
});

it('ignores a tap that was meant for the previous page', () => {
  start += 10_000;
  const now = vi.spyOn(performance, 'now').mockReturnValue(start + 3000);
  tap('open', 0);
  document.body.dispatchEvent(new Event('ionViewDidEnter', { bubbles: true }));
  tap('below', 2900);
  tap('below', 3300);
  tap('below', 4000);
  tap('below', 4900);
  expect([clicked, now.mock.calls.length]).toEqual([['open', 'below'], 1]);
});

it('focuses a tapped button, also in browsers that only focus fields', () => {
  start += 10_000;
  tap('word', 0);
  expect(document.activeElement?.id).toBe('choice');
});

it('leaves the focus in a field', () => {
  start += 10_000;
  document.body.innerHTML += '<input id="quantity" />';
  document.getElementById('quantity')!.focus();
  tap('open', 0);
  expect(document.activeElement?.id).toBe('quantity');
});

it.each([
  ['on the same spot as the last tap', true, () => undefined],
  ['after scrolling', false, () => document.body.dispatchEvent(new Event('pointercancel'))],
])('isWhereLastTapWas() detects a later tap %s', (_, expected, between) => {
  start += 10_000;
  const results: boolean[] = [];
  document.body.onclick = (click) => results.push(isWhereLastTapWas(click, click.target as Element));
  tap('open', 0);
  between();
  tap('below', 5000);
  expect(results[1]).toBe(expected);
});

it('currentTap() returns the click while it is handled, and undefined afterwards', async () => {
  let handled: unknown[] = [];
  document.body.onclick = async (click) => (await null, (handled = [click, currentTap()]));
  tap('open', (start += 10_000));
  await new Promise((resolve) => setTimeout(resolve, 5));
  expect(handled[1]).toBe(handled[0]);
  expect(currentTap()).toBeUndefined();
});
