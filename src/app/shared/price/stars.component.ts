import { ChangeDetectionStrategy, Component, Input } from '@angular/core';

/** A rating out of five. */
@Component({
  selector: 'zv-stars',
  template: '',
  styleUrl: './stars.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'img', '[attr.aria-label]': 'value + " / 5"', '[style.--filled]': 'value * 20 + "%"' },
})
export class StarsComponent {
  @Input({ required: true }) value!: number;
}
