import { AfterViewInit, Component, ElementRef, inject, NgZone, OnDestroy } from '@angular/core';
import { focusHeading } from '../../../core/focus-heading';
import { ClientInfo } from '../../../core/session/client-info';
import { AppSharedModule } from '../../../shared/app-shared';

/** Sections in their order on the page. The element of "review" has the id "review-section". */
const SECTIONS = ['overview', 'description', 'review', 'recommend'] as const;
type Section = (typeof SECTIONS)[number];

/** Short labels for the bar. Not from the dictionaries, which translate "Review" as a verb. */
const SHORT_LABELS: Partial<Record<Section, Record<string, string>>> = {
  description: { de: 'Details', fr: 'Détails', es: 'Detalles', jp: '詳細', ru: 'Описание', it: 'Dettagli' },
  review: { de: 'Bewertungen', fr: 'Avis', es: 'Opiniones', jp: 'レビュー', ru: 'Отзывы', it: 'Recensioni' },
};

/** A section becomes active when its top is at most this far below the bar. */
const SECTION_REACHED_PX = 24;
const SCROLL_MS = 300;
/** After scrolling to a tapped section, the active section doesn't change for this long. */
const IGNORE_SCROLL_MS = 350;

/** Buttons for the sections of the page. */
@Component({
  selector: 'app-section-nav',
  imports: [AppSharedModule],
  template: `
    @if (hasScrolled) {
      @for (section of sections; track section) {
        <button type="button" [attr.aria-current]="section === activeSection" (click)="scrollTo(section)">
          {{ labelOf(section) | zvtranslate }}
        </button>
      }
    }
  `,
  styleUrl: './section-nav.component.css',
  host: { role: 'navigation', '[class.shown]': 'isShown', '[inert]': '!isShown' },
})
export class SectionNavComponent implements AfterViewInit, OnDestroy {
  readonly sections = SECTIONS;
  /** The buttons are only created after the first scroll, so that the page appears sooner. */
  hasScrolled = false;
  isShown = false;
  activeSection: Section = 'overview';

  private readonly bar = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private scroller?: HTMLElement;
  private frame = 0;
  private isScrollingToSection = false;

  private readonly onScroll = () => {
    cancelAnimationFrame(this.frame);
    this.frame = requestAnimationFrame(() => this.updateActiveSection());
  };

  /** Updates the bar from now on whenever the page scrolls. */
  ngAfterViewInit(): void {
    void this.content.getScrollElement().then((scroller) => {
      this.scroller = scroller;
      // without change detection for each scroll event
      this.zone.runOutsideAngular(() => scroller.addEventListener('scroll', this.onScroll, { passive: true }));
    });
  }

  ngOnDestroy(): void {
    cancelAnimationFrame(this.frame);
    this.scroller?.removeEventListener('scroll', this.onScroll);
  }

  labelOf(section: Section): string {
    return SHORT_LABELS[section]?.[ClientInfo.instance.lang] ?? section[0].toUpperCase() + section.slice(1);
  }

  /** Marks a section as the current one, scrolls to it and focuses its heading. */
  async scrollTo(section: Section): Promise<void> {
    const element = this.elementOf(section);
    if (!element || !this.scroller) return;
    this.isScrollingToSection = true;
    this.activeSection = section;
    const top = section === 'overview' ? 0 : this.scroller.scrollTop + this.distanceBelowBar(element);
    const reducesMotion = matchMedia('(prefers-reduced-motion: reduce)').matches;
    await this.content.scrollToPoint(undefined, top, reducesMotion ? 0 : SCROLL_MS);
    // the tapped button may be hidden now, so focus the heading. The heading of "overview" is outside of its element
    focusHeading(section === 'overview' ? this.content : element);
    setTimeout(() => (this.isScrollingToSection = false), IGNORE_SCROLL_MS);
  }

  /** Marks the current section in the bar. Shows the bar only after the first screen has scrolled out of view. */
  private updateActiveSection(): void {
    const { scrollTop } = this.scroller!;
    const isShown = scrollTop > innerHeight;
    const active = this.isScrollingToSection ? this.activeSection : this.currentSection();
    if (this.hasScrolled && isShown === this.isShown && active === this.activeSection) return;
    this.zone.run(() => Object.assign(this, { hasScrolled: true, isShown, activeSection: active }));
  }

  /** Returns the last section that has reached the bar, or "overview" at the top of the page. */
  private currentSection(): Section {
    const isReached = (section: Section) => {
      const element = this.elementOf(section);
      return !!element && this.distanceBelowBar(element) <= SECTION_REACHED_PX;
    };
    return SECTIONS.findLast(isReached) ?? 'overview';
  }

  private distanceBelowBar(element: Element): number {
    return element.getBoundingClientRect().top - this.bar.getBoundingClientRect().bottom;
  }

  /** Searches only this page, since a product page below it has elements with the same ids. */
  private elementOf(section: Section): Element | null {
    return this.content.querySelector(`#${section}-section`);
  }

  private get content(): HTMLIonContentElement {
    return this.bar.closest('ion-content')!;
  }
}
