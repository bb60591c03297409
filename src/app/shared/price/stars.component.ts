import { booleanAttribute, ChangeDetectionStrategy, Component, Input } from '@angular/core';

/** A rating out of five. */
@Component({
  selector: 'zv-stars',
  template: '',
  styleUrl: './stars.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'img', '[attr.aria-label]': 'value + " / 5"', '[style.--filled]': 'filled * 20 + "%"' },
})
export class StarsComponent {
  @Input({ required: true }) value!: number;
  /** A star that is not reached stays empty. */
  @Input({ transform: booleanAttribute }) wholeStarsOnly = false;

  get filled(): number {
    return this.wholeStarsOnly ? Math.floor(this.value) : this.value;
  }
}
