import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  inject,
  Input,
  NgZone,
  OnDestroy,
  OnInit,
} from '@angular/core';
import { DayCountDown, splitDays } from '../../../core/util/count-down';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';

const SECOND = 1000;

/** How long the flash deals last. It draws itself each second, and nothing else of the screen. */
@Component({
  selector: 'app-flash-clock',
  imports: [ZvTranslatePipe],
  template: `
    {{ 'END IN' | zvtranslate }}
    @if (left.day) {
      <b>{{ left.d1 + left.d2 + left.d3 + left.d4 + left.d5 + left.d6 }}</b>
      {{ 'Day' | zvtranslate }}
    }
    <b>{{ left.h1 + left.h2 }}</b>:<b>{{ left.m1 + left.m2 }}</b
    >:<b>{{ left.s1 + left.s2 }}</b>
  `,
  styleUrl: './flash-clock.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'timer' },
})
export class FlashClockComponent implements OnInit, OnDestroy {
  /** A moment of this phone's clock. */
  @Input({ required: true }) end!: number;

  private readonly changes = inject(ChangeDetectorRef);
  private readonly zone = inject(NgZone);
  private tick?: ReturnType<typeof setInterval>;

  get left(): DayCountDown {
    return splitDays(Math.max(0, Math.round((this.end - Date.now()) / SECOND)));
  }

  ngOnInit(): void {
    this.tick = this.zone.runOutsideAngular(() => setInterval(() => this.changes.detectChanges(), SECOND));
  }

  ngOnDestroy(): void {
    clearInterval(this.tick);
  }
}
