import { Component, CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FloatingButtonsService } from './floating-buttons.service';
import { PageButtonsDirective } from './page-buttons.directive';

@Component({
  imports: [PageButtonsDirective],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: '<ion-content appPageButtons />',
})
class Page {}

it('clears the settings of a page that is destroyed without `ionViewWillLeave`', () => {
  const buttons = TestBed.inject(FloatingButtonsService);
  const page = TestBed.createComponent(Page);
  const element = page.nativeElement as HTMLElement;
  const scrollToTop = vi.fn();
  Object.assign(element.firstElementChild!, { scrollToTop, getScrollElement: async () => element });
  page.detectChanges();
  element.dispatchEvent(new Event('ionViewWillEnter'));
  buttons.executeBackToTop();
  expect(scrollToTop).toHaveBeenCalledTimes(1);
  page.destroy();
  buttons.executeBackToTop();
  expect(scrollToTop).toHaveBeenCalledTimes(1);
});
