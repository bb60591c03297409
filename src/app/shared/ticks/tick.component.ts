import { Component, Input } from '@angular/core';
import { IconComponent } from '../icon/icon.component';
import { ZvTranslatePipe } from '../pipes/text.pipes';
import { Ticks } from './ticks';

/** The box before a row that can be chosen, or its place: <button zvTick [ticks]="ticks" [row]="supplier" [name]="…"></button>. */
@Component({
  selector: 'button[zvTick]',
  imports: [IconComponent],
  template: `<zv-icon [name]="ticks.has(row) ? 'checkmark-circle' : 'ellipse-outline'" />`,
  styles: `
    /* a row may be one link over its full width */
    :host {
      z-index: 1;
    }
  `,
  host: {
    type: 'button',
    class: 'zv-tap tick',
    role: 'checkbox',
    '[attr.aria-label]': 'name',
    '[attr.aria-checked]': 'ticks.has(row)',
    '[style.visibility]': "ticks.canTick(row) ? null : 'hidden'",
    '(click)': 'ticks.toggle(row); $event.stopPropagation()',
  },
})
export class TickComponent<T extends object> {
  @Input({ required: true }) ticks!: Ticks<T>;
  @Input({ required: true }) row!: T;
  /** What the row is about. */
  @Input({ required: true }) name!: string;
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
    <span><ng-content /></span>
  `,
  host: { class: 'zv-foot', role: 'contentinfo' },
})
export class TicksFootComponent<T extends object> {
  @Input({ required: true }) ticks!: Ticks<T>;
  @Input() label = 'All';
}
