import { TestBed } from '@angular/core/testing';
import { PictureSlideComponent, PictureSlideProps } from './picture-slide.component';

const big = ['a', 'b', 'c'];

it.each<[Partial<PictureSlideProps>, string, number, string[]]>([
  // inputs; counter, index of the shown picture, thumbnails
  [{ images: big, imgIndex: 1 }, '2 / 3', 1, []],
  [{ images: big, imgIndex: 7, smallImages: ['1', '2', '3'] }, '3 / 3', 2, []],
  [{ images: big, useSmallImages: true, smallImages: ['1', '2', '3'] }, '1 / 3', 0, ['1', '2', '3']],
  [{ images: big, useSmallImages: true, smallImages: [] }, '1 / 3', 0, big],
  [{}, '0 / 0', -1, []],
])('shows the counter, the picture and the thumbnails for %j', (props, counter, shown, small) => {
  const fixture = TestBed.createComponent(PictureSlideComponent);
  Object.assign(fixture.componentInstance, props);
  fixture.detectChanges();
  const page: HTMLElement = fixture.nativeElement;
  expect(page.querySelector('header')!.textContent!.trim()).toBe(counter);
  const track = page.querySelector<HTMLElement>('.swiper-wrapper');
  expect(Number(track?.style.getPropertyValue('--index') ?? -1)).toBe(shown);
  expect([...page.querySelectorAll('.thumbnails img')].map((picture) => picture.getAttribute('src'))).toEqual(small);
});
