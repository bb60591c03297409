import {
  AfterViewInit,
  Component,
  CUSTOM_ELEMENTS_SCHEMA,
  ElementRef,
  Input,
  OnDestroy,
  ViewChild,
} from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-datetime.js';
import { ClientInfo } from '../../core/session/client-info';
import { AppSharedModule } from '../app-shared';

defineCustomElement();

/** Returns the date of a day in the calendar, such as "2026-03-05", or undefined for other elements. */
function dayOf({ dataset }: HTMLElement): string | undefined {
  const { year, month, day } = dataset;
  return day && [year, month, day].map((part) => part!.padStart(2, '0')).join('-');
}

/** A bottom sheet with a calendar. A tap on a day closes it, and returns the date to `openDateSheet()`. */
@Component({
  selector: 'app-date-sheet',
  imports: [AppSharedModule],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: `
    <div class="zv-top">
      <h2>{{ title | zvtranslate }}</h2>
      @if (canClear) {
        <button type="button" class="zv-link" (click)="modal.dismiss('')">{{ 'Clear' | zvtranslate }}</button>
      }
      <button type="button" class="zv-link" (click)="modal.dismiss()">{{ 'Done' | zvtranslate }}</button>
    </div>
    <ion-datetime
      #calendar
      presentation="date"
      size="cover"
      min="2017-01-01"
      max="2050-12-31"
      [locale]="locale"
      [firstDayOfWeek]="firstDay"
      [value]="day"
      (click)="onCalendarClick($event)"
    />
  `,
  styles: `
    :host {
      display: block;
      padding: var(--zv-3) var(--zv-4) calc(var(--zv-4) + var(--zv-safe-area-bottom));
    }
    /* more contrast for the small number of today, and for the weekdays on iPhones */
    ion-datetime {
      --ion-color-primary: var(--zv-green-deep);
      --ion-text-color-step-700: var(--zv-ink-3);
    }
  `,
})
export class DateSheet implements AfterViewInit, OnDestroy {
  @Input() title = '';
  @Input() day?: string;
  @Input() canClear = false;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  readonly locale = ClientInfo.instance.lang.replace('jp', 'ja');
  /** 0 is Sunday. */
  readonly firstDay = ['en', 'ja'].includes(this.locale) ? 0 : 1;

  @ViewChild('calendar') private readonly calendar!: ElementRef<HTMLIonDatetimeElement>;
  /** Corrects the marks whenever Ionic has redrawn the calendar. */
  private readonly redraws = new MutationObserver(() => this.markChosen());

  ngAfterViewInit(): void {
    const calendarRoot = this.calendar.nativeElement.shadowRoot!;
    this.redraws.observe(calendarRoot, { childList: true, subtree: true, attributeFilter: ['class'] });
  }

  ngOnDestroy(): void {
    this.redraws.disconnect();
  }

  /**
   * Marks only `day` as chosen, also for screen readers. Ionic would mark another day after a change of the month, and uses
   * `aria-selected`, which screen readers ignore on buttons.
   */
  private markChosen(): void {
    for (const button of this.calendar.nativeElement.shadowRoot!.querySelectorAll<HTMLElement>('.calendar-day')) {
      const isChosen = !!this.day && dayOf(button) === this.day;
      button.removeAttribute('aria-selected');
      button.classList.toggle('calendar-day-active', isChosen);
      button.ariaPressed = String(isChosen);
    }
  }

  /** Closes the sheet with the tapped day. Ignores taps on other parts of the calendar. */
  onCalendarClick(tap: Event): void {
    const day = dayOf(tap.composedPath()[0] as HTMLElement);
    if (day) void this.modal.dismiss(day);
  }
}
