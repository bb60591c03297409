/*
 * Shows the cookie dialog in the language that the parent passes in, and reports the decision. A
 * tap on a button emits `chosen` and then sets four analytics consents to the same value. The
 * component keeps no open or closed state, so the parent has to remove it on `chosen`.
 */
import { AfterViewInit, Component, ElementRef, EventEmitter, Input, Output, ViewChild } from '@angular/core';
import { AnalyticsAdapter } from '../../core/tracking/analytics-adapter';
import { openHelpPage } from '../../core/util/help-page';
import { CONSENT_TEXTS } from './consent-texts';

/** Asks a new visitor for consent to cookies. Only the two buttons close the dialog. */
@Component({
  selector: 'app-consent',
  template: `
    <div
      #box
      class="box zv-card"
      role="dialog"
      tabindex="-1"
      aria-modal="true"
      aria-labelledby="consent"
      [attr.lang]="lang === 'jp' ? 'ja' : lang"
    >
      <p id="consent">
        {{ texts.before }} <a class="zv-link" href="#" (click)="openHelpDetail($event)">{{ texts.link }}</a>{{
          texts.after
        }}
      </p>
      <button type="button" class="zv-btn main" (click)="choose('GRANTED')">{{ texts.accept }}</button>
      <button type="button" class="zv-btn" (click)="choose('DENIED')">{{ texts.reject }}</button>
    </div>
  `,
  styleUrl: './consent.component.css',
})
export class ConsentComponent implements AfterViewInit {
  @Input({ required: true }) lang!: string;
  @Output() chosen = new EventEmitter<void>();

  @ViewChild('box') private readonly box!: ElementRef<HTMLElement>;

  ngAfterViewInit(): void {
    // Possible only now, as `box` is unset before the view exists. The `tabindex="-1"` in the
    // template lets the `div` take the focus.
    this.box.nativeElement.focus();
  }

  /**
   * A language without texts gets the English ones, so the key `en` must stay.
   */
  get texts() {
    return CONSENT_TEXTS[this.lang] ?? CONSENT_TEXTS['en'];
  }

  openHelpDetail(tap: Event): void {
    // Otherwise the `href="#"` would change the URL.
    tap.preventDefault();
    openHelpPage('privacy');
  }

  /** Closes the dialog and passes the decision to the analytics. */
  choose(consent: 'GRANTED' | 'DENIED'): void {
    this.chosen.emit();
    new AnalyticsAdapter().setAnalyticsConsentMode({
      ANALYTICS_STORAGE: consent,
      AD_STORAGE: consent,
      AD_PERSONALIZATION: consent,
      AD_USER_DATA: consent,
    });
  }
}
