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

/** The day of a button in the calendar, which has others as well. */
function dayOf({ dataset }: HTMLElement): string | undefined {
  const { year, month, day } = dataset;
  return day && [year, month, day].map((part) => part!.padStart(2, '0')).join('-');
}

/** A calendar to choose a day from: it closes with "2026-03-05". */
@Component({
  selector: 'app-date-sheet',
  imports: [AppSharedModule],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: `
    <div class="zv-top">
      <h2>{{ title | zvtranslate }}</h2>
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
      (click)="choose($event)"
    />
  `,
  styles: `
    :host {
      display: block;
      padding: var(--zv-3) var(--zv-4) calc(var(--zv-4) + var(--zv-safe-area-bottom));
    }
    /* today's figure is small */
    ion-datetime {
      --ion-color-primary: var(--zv-green-deep);
    }
  `,
})
export class DateSheet implements AfterViewInit, OnDestroy {
  @Input() title = '';
  @Input() day?: string;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  readonly locale = ClientInfo.instance.lang.replace('jp', 'ja');
  /** Sunday in English and Japanese, elsewhere Monday. */
  readonly firstDay = ['en', 'ja'].includes(this.locale) ? 0 : 1;

  @ViewChild('calendar') private readonly calendar!: ElementRef<HTMLIonDatetimeElement>;
  private readonly drawn = new MutationObserver(() => this.markChosen());

  ngAfterViewInit(): void {
    const days = this.calendar.nativeElement.shadowRoot!;
    this.drawn.observe(days, { childList: true, subtree: true, attributeFilter: ['class'] });
  }

  ngOnDestroy(): void {
    this.drawn.disconnect();
  }

  /**
   * The framework takes a day for chosen also when the customer only turns to another month, and calls it selected, which no
   * screen reader says of a button.
   */
  private markChosen(): void {
    for (const button of this.calendar.nativeElement.shadowRoot!.querySelectorAll<HTMLElement>('.calendar-day')) {
      const isChosen = !!this.day && dayOf(button) === this.day;
      button.removeAttribute('aria-selected');
      button.classList.toggle('calendar-day-active', isChosen);
      button.ariaPressed = String(isChosen);
    }
  }

  /** Only a tap on a day chooses one. */
  choose(tap: Event): void {
    const day = dayOf(tap.composedPath()[0] as HTMLElement);
    if (day) void this.modal.dismiss(day);
  }
}
