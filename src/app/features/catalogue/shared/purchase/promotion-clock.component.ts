import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AppSharedModule } from '../../../../shared/app-shared';
import { CountdownBase } from '../../../../shared/countdown';

@Component({
  selector: 'app-promotion-clock',
  imports: [AppSharedModule],
  template: `
    <zv-icon class="s" name="time-outline" />
    <span>
      {{ 'Ends in' | zvtranslate }}
      @if (remaining.day; as days) {
        <b>{{ days }}</b>{{ (days === 1 ? ' Day ' : ' Days ') | zvtranslate }}
      }
      <b>{{ remaining.h1 + remaining.h2 }}:{{ remaining.m1 + remaining.m2 }}:{{ remaining.s1 + remaining.s2 }}</b>
    </span>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--zv-1);
      font: var(--zv-small);
      font-variant-numeric: tabular-nums;
      color: var(--zv-ink-2);
    }
    b {
      color: var(--zv-ink);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PromotionClockComponent extends CountdownBase {}
