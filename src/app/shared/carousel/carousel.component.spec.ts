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
      (tapped)="heard.push($event)"
      (slideChange)="heard.push($event)"
    >
      <ng-template let-name let-index="index">{{ index }}{{ name }}</ng-template>
    </zv-carousel>
  `,
})
class Host {
  names = ['a', 'b', 'c'];
  heard: unknown[] = [];
}

let fixture: ComponentFixture<Host>;
const all = (selector: string) => [...fixture.nativeElement.querySelectorAll(selector)] as HTMLElement[];
const slides = () => all('.swiper-slide').map((slide) => slide.textContent!.trim());
const chosenDot = () => all('.dots i').findIndex((dot) => dot.classList.contains('on'));

beforeEach(() => {
  fixture = TestBed.createComponent(Host);
  fixture.detectChanges();
});

it('shows a new list in its own order, also after an endless carousel has moved the old slides', () => {
  expect([slides(), chosenDot()]).toEqual([['0a', '1b', '2c'], 2]);
  const [first, , last] = all('.swiper-slide');
  last.after(first);
  fixture.componentInstance.names = ['b', 'a'];
  fixture.changeDetectorRef.markForCheck();
  fixture.detectChanges();
  expect([slides(), chosenDot()]).toEqual([['0b', '1a'], 1]);
});

it('tells which slide was tapped and which one the dots lead to', () => {
  all('.swiper-slide')[1].click();
  all('.dots')[0].click();
  fixture.detectChanges();
  expect([fixture.componentInstance.heard, chosenDot()]).toEqual([['b', 0], 0]);
});
