import { booleanAttribute, ChangeDetectionStrategy, Component, Input } from '@angular/core';

/** A rating as five stars, of which `value` are filled. */
@Component({
  selector: 'zv-stars',
  template: '',
  styleUrl: './stars.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'img', '[attr.aria-label]': 'value + " / 5"', '[style.--filled]': 'filled * 20 + "%"' },
})
export class StarsComponent {
  @Input({ required: true }) value!: number;
  @Input({ transform: booleanAttribute }) wholeStarsOnly = false;

  get filled(): number {
    return this.wholeStarsOnly ? Math.floor(this.value) : this.value;
  }
}
