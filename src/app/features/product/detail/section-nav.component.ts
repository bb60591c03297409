import { AfterViewInit, Component, ElementRef, inject, NgZone, OnDestroy } from '@angular/core';
import { focusHeading } from '../../../core/focus-heading';
import { ClientInfo } from '../../../core/session/client-info';
import { AppSharedModule } from '../../../shared/app-shared';

/** Parts of the page, in their order: the element "review-section" is the one of "review". */
const SECTIONS = ['overview', 'description', 'review', 'recommend'] as const;
type Section = (typeof SECTIONS)[number];

/** In the bar there is room for one short word, and "Review" elsewhere asks for one. */
const WORDS: Partial<Record<Section, Record<string, string>>> = {
  description: { de: 'Details', fr: 'Détails', es: 'Detalles', jp: '詳細', ru: 'Описание', it: 'Dettagli' },
  review: { de: 'Bewertungen', fr: 'Avis', es: 'Opiniones', jp: 'レビュー', ru: 'Отзывы', it: 'Recensioni' },
};

/** A section counts as soon as it comes so near to the bar. */
const SECTION_REACHED_PX = 24;
const SCROLL_MS = 300;
/** After a tap the page still moves for a moment, past other sections. */
const IGNORE_SCROLL_MS = 350;

/** The way through a long page, once its top is out of sight. It lies over the content and moves nothing. */
@Component({
  selector: 'app-section-nav',
  imports: [AppSharedModule],
  template: `
    @if (isNeeded) {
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
  /** The customer has begun to scroll: until then the page has better things to draw. */
  isNeeded = false;
  isShown = false;
  activeSection: Section = 'overview';

  private readonly bar = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private scroller?: HTMLElement;
  private frame = 0;
  private isSettling = false;

  private readonly scrolled = () => {
    cancelAnimationFrame(this.frame);
    this.frame = requestAnimationFrame(() => this.look());
  };

  ngAfterViewInit(): void {
    void this.content.getScrollElement().then((scroller) => {
      this.scroller = scroller;
      // a scrolling finger must not refresh the screen
      this.zone.runOutsideAngular(() => scroller.addEventListener('scroll', this.scrolled, { passive: true }));
    });
  }

  ngOnDestroy(): void {
    cancelAnimationFrame(this.frame);
    this.scroller?.removeEventListener('scroll', this.scrolled);
  }

  labelOf(section: Section): string {
    return WORDS[section]?.[ClientInfo.instance.lang] ?? section[0].toUpperCase() + section.slice(1);
  }

  async scrollTo(section: Section): Promise<void> {
    const part = this.partOf(section);
    if (!part || !this.scroller) return;
    this.isSettling = true;
    this.activeSection = section;
    const top = section === 'overview' ? 0 : this.scroller.scrollTop + this.heightAboveBar(part);
    const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches;
    await this.content.scrollToPoint(undefined, top, isCalm ? 0 : SCROLL_MS);
    // the bar goes away at the top, and the product's name stands below the first section
    focusHeading(section === 'overview' ? this.content : part);
    setTimeout(() => (this.isSettling = false), IGNORE_SCROLL_MS);
  }

  private look(): void {
    const { scrollTop } = this.scroller!;
    const isShown = scrollTop > innerHeight;
    const active = this.isSettling ? this.activeSection : this.sectionInSight();
    if (this.isNeeded && isShown === this.isShown && active === this.activeSection) return;
    this.zone.run(() => Object.assign(this, { isNeeded: true, isShown, activeSection: active }));
  }

  private sectionInSight(): Section {
    const isReached = (section: Section) => {
      const part = this.partOf(section);
      return !!part && this.heightAboveBar(part) <= SECTION_REACHED_PX;
    };
    return SECTIONS.findLast(isReached) ?? 'overview';
  }

  /** How far a part has to move up to stand under the bar. */
  private heightAboveBar(part: Element): number {
    return part.getBoundingClientRect().top - this.bar.getBoundingClientRect().bottom;
  }

  /** Another product may lie under this one, with the same sections. */
  private partOf(section: Section): Element | null {
    return this.content.querySelector(`#${section}-section`);
  }

  private get content(): HTMLIonContentElement {
    return this.bar.closest('ion-content')!;
  }
}
