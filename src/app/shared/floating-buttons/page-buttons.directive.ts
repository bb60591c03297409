import { Directive, ElementRef, inject, Input, NgZone, OnDestroy, OnInit } from '@angular/core';
import { FloatingButtonsService } from './floating-buttons.service';

/** How far down a page is before it offers the way back to its top. */
const BACK_TO_TOP_OFFSET_PX = 600;

/**
 * On the content element of a page: its help and back-to-top buttons are there while the page is on screen. With the value
 * "no help" it has only the way back to its top.
 */
@Directive({ selector: 'ion-content[appPageButtons]' })
export class PageButtonsDirective implements OnDestroy, OnInit {
  @Input() appPageButtons: '' | 'no help' = '';

  private readonly content = inject<ElementRef<HTMLIonContentElement>>(ElementRef).nativeElement;
  private readonly buttons = inject(FloatingButtonsService);
  private readonly zone = inject(NgZone);
  private isFar = false;
  private takeBack?: () => void;

  ngOnInit(): void {
    const page = this.content.parentElement!;
    page.addEventListener('ionViewWillEnter', () => this.ask());
    page.addEventListener('ionViewWillLeave', () => this.takeBack?.());
    void this.watchScrolling();
  }

  /** A tab is not told when the whole tab bar goes. */
  ngOnDestroy(): void {
    this.takeBack?.();
  }

  private ask(): void {
    this.takeBack?.();
    const { buttons } = this;
    const toTop = buttons.setBackToTopCallback(() => void this.content.scrollToTop());
    const showTop = buttons.setBackTopShowWithToken(this.isFar);
    const showHelp = buttons.setShowHelpWithToken(!this.appPageButtons);
    this.takeBack = () => {
      buttons.clearBackToTopCallback(toTop);
      buttons.clearBackTopShow(showTop);
      buttons.clearShowHelp(showHelp);
    };
  }

  private async watchScrolling(): Promise<void> {
    const scroller = await this.content.getScrollElement();
    const scrolled = () => {
      this.buttons.scrolled$.next();
      if (scroller.scrollTop > BACK_TO_TOP_OFFSET_PX === this.isFar) return;
      this.isFar = !this.isFar;
      this.zone.run(() => this.buttons.setBackTopShow(this.isFar));
    };
    // a scrolling finger must not refresh the screen
    this.zone.runOutsideAngular(() => scroller.addEventListener('scroll', scrolled, { passive: true }));
  }
}
