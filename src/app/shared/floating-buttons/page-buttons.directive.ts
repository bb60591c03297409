import { Directive, ElementRef, inject, Input, NgZone, OnDestroy, OnInit } from '@angular/core';
import { FloatingButtonsService } from './floating-buttons.service';

const BACK_TO_TOP_OFFSET_PX = 600;

/** Shows the help and "back to top" buttons while the page is visible. With the value "no help", only "back to top". */
@Directive({ selector: 'ion-content[appPageButtons]' })
export class PageButtonsDirective implements OnDestroy, OnInit {
  @Input() appPageButtons: '' | 'no help' = '';

  private readonly content = inject<ElementRef<HTMLIonContentElement>>(ElementRef).nativeElement;
  private readonly buttons = inject(FloatingButtonsService);
  private readonly zone = inject(NgZone);
  private isScrolledDown = false;
  private clearSettings?: () => void;

  /** Applies the settings while the page is visible, and shows "back to top" when the page is scrolled down. */
  ngOnInit(): void {
    const page = this.content.parentElement!;
    page.addEventListener('ionViewWillEnter', () => this.applySettings());
    page.addEventListener('ionViewWillLeave', () => this.clearSettings?.());
    void this.watchScrolling();
  }

  /** Clears the settings, since a tab gets no `ionViewWillLeave` when all tabs are destroyed. */
  ngOnDestroy(): void {
    this.clearSettings?.();
  }

  /** Sets which buttons show on this page, and what "back to top" does, until `clearSettings()` is called. */
  private applySettings(): void {
    this.clearSettings?.();
    const { buttons } = this;
    const callbackToken = buttons.setBackToTopCallback(() => void this.content.scrollToTop());
    const backToTopToken = buttons.setBackTopShowWithToken(this.isScrolledDown);
    const helpToken = buttons.setShowHelpWithToken(!this.appPageButtons);
    this.clearSettings = () => {
      buttons.clearBackToTopCallback(callbackToken);
      buttons.clearBackTopShow(backToTopToken);
      buttons.clearShowHelp(helpToken);
    };
  }

  /** Tells `FloatingButtonsService` when the page scrolls. Shows "back to top" from `BACK_TO_TOP_OFFSET_PX` on. */
  private async watchScrolling(): Promise<void> {
    const scroller = await this.content.getScrollElement();
    const onScroll = () => {
      this.buttons.scrolled$.next();
      if (scroller.scrollTop > BACK_TO_TOP_OFFSET_PX === this.isScrolledDown) return;
      this.isScrolledDown = !this.isScrolledDown;
      this.zone.run(() => this.buttons.setBackTopShow(this.isScrolledDown));
    };
    // no change detection for scroll events
    this.zone.runOutsideAngular(() => scroller.addEventListener('scroll', onScroll, { passive: true }));
  }
}
