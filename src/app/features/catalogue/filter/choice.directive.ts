import { Directive, Input } from '@angular/core';

/** Chip that can be selected and deselected. */
@Directive({
  selector: 'button[zvChoice]',
  host: { type: 'button', class: 'zv-chip', '[class.on]': 'isChosen', '[attr.aria-pressed]': 'isChosen' },
})
export class ChoiceDirective {
  @Input({ alias: 'zvChoice', required: true }) isChosen!: boolean;
}
