import { Directive, Input, OnChanges, OnDestroy } from '@angular/core';
import { announce } from '../../core/announce';

/** Milliseconds after which a text stands: steps on the way to it are not worth a word. */
const ANNOUNCE_DELAY_MS = 500;

/** Says a text whenever it has become another one, but not one that is there from the start. Empty while it is not known. */
@Directive({ selector: '[zvAnnounce]' })
export class AnnounceDirective implements OnChanges, OnDestroy {
  @Input({ alias: 'zvAnnounce', required: true }) text!: string;

  private known?: string;
  private waiting?: ReturnType<typeof setTimeout>;

  ngOnChanges(): void {
    clearTimeout(this.waiting);
    this.known ??= this.text;
    if (this.text && this.text !== this.known)
      this.waiting = setTimeout(() => announce((this.known = this.text)), ANNOUNCE_DELAY_MS);
  }

  ngOnDestroy(): void {
    clearTimeout(this.waiting);
  }
}
