import { Component, Input } from '@angular/core';
import { IconComponent } from '../icon/icon.component';
import { ZvTranslatePipe } from '../pipes/text.pipes';
import { Ticks } from './ticks';

/** The box before a row that can be chosen: <button zvTick [ticks]="ticks" [row]="supplier"></button>. */
@Component({
  selector: 'button[zvTick]',
  imports: [IconComponent],
  template: `<zv-icon [name]="ticks.has(row) ? 'checkmark-circle' : 'ellipse-outline'" />`,
  host: {
    type: 'button',
    class: 'zv-tap tick',
    role: 'checkbox',
    '[attr.aria-checked]': 'ticks.has(row)',
    '(click)': 'ticks.toggle(row); $event.stopPropagation()',
  },
})
export class TickComponent<T extends object> {
  @Input({ required: true }) ticks!: Ticks<T>;
  @Input({ required: true }) row!: T;
}

/** The foot of a page in edit mode: a box for all rows, and the buttons that act on the ticked ones. */
@Component({
  selector: 'zv-ticks-foot',
  imports: [IconComponent, ZvTranslatePipe],
  template: `
    <button type="button" class="all" role="checkbox" [attr.aria-checked]="ticks.all" (click)="ticks.toggleAll()">
      <zv-icon [name]="ticks.all ? 'checkmark-circle' : 'ellipse-outline'" />
      {{ label | zvtranslate }}
    </button>
    <ng-content />
  `,
  host: { class: 'zv-foot', role: 'toolbar' },
})
export class TicksFootComponent<T extends object> {
  @Input({ required: true }) ticks!: Ticks<T>;
  @Input() label = 'All';
}
