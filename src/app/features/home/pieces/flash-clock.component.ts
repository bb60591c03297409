import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Clock } from '../../../shared/clock';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';

/** How long the flash deals last. */
@Component({
  selector: 'app-flash-clock',
  imports: [ZvTranslatePipe],
  template: `
    {{ 'END IN' | zvtranslate }}
    @if (left.day) {
      <b>{{ left.d1 + left.d2 + left.d3 + left.d4 + left.d5 + left.d6 }}</b>
      {{ (left.day === 1 ? ' Day ' : ' Days ') | zvtranslate }}
    }
    <b>{{ left.h1 + left.h2 }}</b>:<b>{{ left.m1 + left.m2 }}</b
    >:<b>{{ left.s1 + left.s2 }}</b>
  `,
  styleUrl: './flash-clock.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FlashClockComponent extends Clock {}
