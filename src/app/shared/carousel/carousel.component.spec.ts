import { Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { ZvCarouselComponent } from './carousel.component';

@Component({
  imports: [ZvCarouselComponent],
  template: `
    <zv-carousel
      [slides]="names"
      [startIndex]="2"
      dots="corner"
      (tapped)="events.push($event)"
      (slideChange)="events.push($event)"
    >
      <ng-template let-name let-index="index">{{ index }}{{ name }}</ng-template>
    </zv-carousel>
  `,
})
class Host {
  names = ['a', 'b', 'c'];
  events: unknown[] = [];
}

let fixture: ComponentFixture<Host>;
const all = (selector: string) => [...fixture.nativeElement.querySelectorAll(selector)] as HTMLElement[];
const slides = () => all('.swiper-slide').map((slide) => slide.textContent!.trim());
const activeDot = () => all('.dots i').findIndex((dot) => dot.classList.contains('on'));

beforeEach(() => {
  fixture = TestBed.createComponent(Host);
  fixture.detectChanges();
});

it('shows a new list in the right order after Swiper has moved the old slides in the DOM', () => {
  expect([slides(), activeDot()]).toEqual([['0a', '1b', '2c'], 2]);
  const [first, , last] = all('.swiper-slide');
  last.after(first);
  fixture.componentInstance.names = ['b', 'a'];
  fixture.changeDetectorRef.markForCheck();
  fixture.detectChanges();
  expect([slides(), activeDot()]).toEqual([['0b', '1a'], 1]);
});

it('emits the tapped slide, and the index chosen by a tap on the dots', () => {
  all('.swiper-slide')[1].click();
  all('.dots')[0].click();
  fixture.detectChanges();
  expect([fixture.componentInstance.events, activeDot()]).toEqual([['b', 0], 0]);
});
