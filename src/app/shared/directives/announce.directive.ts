import { Directive, Input, OnChanges, OnDestroy } from '@angular/core';
import { announce } from '../../core/announce';

const ANNOUNCE_DELAY_MS = 500;

/** Announces a text to screen readers when it changes. */
@Directive({ selector: '[zvAnnounce]' })
export class AnnounceDirective implements OnChanges, OnDestroy {
  @Input({ alias: 'zvAnnounce', required: true }) text!: string;

  /** The last announced text, or the first value. */
  private lastText?: string;
  private timer?: ReturnType<typeof setTimeout>;

  /** Announces a changed text after a delay, unless it changes again before. Ignores the first value and empty texts. */
  ngOnChanges(): void {
    clearTimeout(this.timer);
    this.lastText ??= this.text;
    if (this.text && this.text !== this.lastText)
      this.timer = setTimeout(() => announce((this.lastText = this.text)), ANNOUNCE_DELAY_MS);
  }

  ngOnDestroy(): void {
    clearTimeout(this.timer);
  }
}
