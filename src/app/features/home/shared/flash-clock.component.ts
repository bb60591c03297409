import { ChangeDetectionStrategy, Component } from '@angular/core';
import { CountdownBase } from '../../../shared/countdown';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';

/** Remaining time of the flash deals. */
@Component({
  selector: 'app-flash-clock',
  imports: [ZvTranslatePipe],
  template: `
    {{ 'END IN' | zvtranslate }}
    @if (remaining.day) {
      <b>{{ remaining.d1 + remaining.d2 + remaining.d3 + remaining.d4 + remaining.d5 + remaining.d6 }}</b>
      {{ (remaining.day === 1 ? ' Day ' : ' Days ') | zvtranslate }}
    }
    <span
      ><b>{{ remaining.h1 + remaining.h2 }}</b
      >:<b>{{ remaining.m1 + remaining.m2 }}</b
      >:<b>{{ remaining.s1 + remaining.s2 }}</b></span
    >
  `,
  styleUrl: './flash-clock.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FlashClockComponent extends CountdownBase {}
