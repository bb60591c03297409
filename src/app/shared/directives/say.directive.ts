import { Directive, Input, OnChanges, OnDestroy } from '@angular/core';
import { say } from '../../core/say';

/** Milliseconds after which a text stands: steps on the way to it are not worth a word. */
const PAUSE = 500;

/** Says a text whenever it has become another one, but not one that is there from the start. Empty while it is not known. */
@Directive({ selector: '[zvSay]' })
export class SayDirective implements OnChanges, OnDestroy {
  @Input({ alias: 'zvSay', required: true }) text!: string;

  private known?: string;
  private waiting?: ReturnType<typeof setTimeout>;

  ngOnChanges(): void {
    clearTimeout(this.waiting);
    this.known ??= this.text;
    if (this.text && this.text !== this.known) this.waiting = setTimeout(() => say((this.known = this.text)), PAUSE);
  }

  ngOnDestroy(): void {
    clearTimeout(this.waiting);
  }
}
