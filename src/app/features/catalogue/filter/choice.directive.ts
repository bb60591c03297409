import { Directive, Input } from '@angular/core';

/** A chip that is chosen or not. */
@Directive({
  selector: 'button[zvChoice]',
  host: { type: 'button', class: 'zv-chip', '[class.on]': 'isChosen', '[attr.aria-pressed]': 'isChosen' },
})
export class ChoiceDirective {
  @Input({ alias: 'zvChoice', required: true }) isChosen!: boolean;
}
