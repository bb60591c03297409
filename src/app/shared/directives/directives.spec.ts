import { Component, NgZone } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LazyImageDirective } from './lazy-image.directive';
import { onLongPress } from './long-press';

@Component({
  imports: [LazyImageDirective],
  template: `
    <section (click)="opened = opened + 1" role="presentation">
      <img alt="" [data-original]="address" />
    </section>
  `,
})
class Card {
  address?: string = 'owl.webp';
  held = 0;
  opened = 0;
}

function show() {
  const fixture = TestBed.createComponent(Card);
  document.body.append(fixture.nativeElement);
  fixture.detectChanges();
  const image: HTMLImageElement = fixture.nativeElement.querySelector('img');
  onLongPress(image, TestBed.inject(NgZone), () => fixture.componentInstance.held++);
  const send = (...events: string[]) =>
    events.forEach((event) => image.dispatchEvent(new Event(event, { bubbles: true })));
  return { fixture, card: fixture.componentInstance, image, send };
}

it('follows the address of a picture and never shows the one before', () => {
  const { fixture, card, image, send } = show();
  const look = () => [image.getAttribute('src'), image.classList.contains('shown')];
  expect(look()).toEqual(['owl.webp', false]);
  send('load');
  expect(look()).toEqual(['owl.webp', true]);
  for (const address of ['cat.webp', undefined]) {
    card.address = address;
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
    expect(look()).toEqual([address ?? null, false]);
  }
});

describe('long press', () => {
  beforeEach(() => void vi.useFakeTimers());

  it.each([
    ['released early', 400, 'touchend', 0],
    ['held', 600, 'touchend', 1],
    ['moved', 100, 'touchmove', 0],
    ['held with the mouse', 600, 'mouseup', 1],
  ])('%s', (_, time, end, held) => {
    const { card, send } = show();
    send(end === 'mouseup' ? 'mousedown' : 'touchstart');
    vi.advanceTimersByTime(time);
    send(end);
    vi.advanceTimersByTime(1000);
    expect(card.held).toBe(held);
  });

  it('is no tap on what lies below, but the next tap is', () => {
    const { card, send } = show();
    send('pointerdown', 'touchstart');
    vi.advanceTimersByTime(600);
    send('touchend', 'click');
    expect(card.opened).toBe(0);
    send('pointerdown', 'touchstart', 'touchend', 'click');
    expect(card.opened).toBe(1);
  });
});
