import { Component, NgZone } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LazyImageDirective } from './lazy-image.directive';
import { onLongPress } from './long-press';

@Component({
  imports: [LazyImageDirective],
  template: `
    <section (click)="clicks = clicks + 1" role="presentation">
      <img alt="" [data-original]="url" />
    </section>
  `,
})
class Card {
  url?: string = 'owl.webp';
  longPresses = 0;
  clicks = 0;
}

function show() {
  const fixture = TestBed.createComponent(Card);
  document.body.append(fixture.nativeElement);
  fixture.detectChanges();
  const image: HTMLImageElement = fixture.nativeElement.querySelector('img');
  onLongPress(image, TestBed.inject(NgZone), () => fixture.componentInstance.longPresses++);
  const send = (...events: string[]) =>
    events.forEach((event) => image.dispatchEvent(new Event(event, { bubbles: true })));
  return { fixture, card: fixture.componentInstance, image, send };
}

it('LazyImageDirective hides the old picture when the URL changes', () => {
  const { fixture, card, image, send } = show();
  const getImageState = () => [image.getAttribute('src'), image.classList.contains('shown')];
  expect(getImageState()).toEqual(['owl.webp', false]);
  send('load');
  expect(getImageState()).toEqual(['owl.webp', true]);
  for (const url of ['cat.webp', undefined]) {
    card.url = url;
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
    expect(getImageState()).toEqual([url ?? null, false]);
  }
});

describe('onLongPress()', () => {
  beforeEach(() => void vi.useFakeTimers());

  it.each([
    ['released early', 400, 'touchend', 0],
    ['held', 600, 'touchend', 1],
    ['moved', 100, 'touchmove', 0],
    ['held with the mouse', 600, 'mouseup', 1],
  ])('calls back if the element is pressed for half a second: %s', (_, time, end, longPresses) => {
    const { card, send } = show();
    send(end === 'mouseup' ? 'mousedown' : 'touchstart');
    vi.advanceTimersByTime(time);
    send(end);
    vi.advanceTimersByTime(1000);
    expect(card.longPresses).toBe(longPresses);
  });

  it('causes no click at the end of a long press, but the next tap does', () => {
    const { card, send } = show();
    send('pointerdown', 'touchstart');
    vi.advanceTimersByTime(600);
    send('touchend', 'click');
    expect(card.clicks).toBe(0);
    send('pointerdown', 'touchstart', 'touchend', 'click');
    expect(card.clicks).toBe(1);
  });
});
