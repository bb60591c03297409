import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { KeepHtmlPipe } from '../pipes/html.pipes';

/** Letters between which no line breaks. Japanese phrases may break when they are long. */
const WORD = /[\p{L}\p{M}\d'’]+/gu;
const JAPANESE = /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}ー]/gu;
const MAX_UNBROKEN_JAPANESE_LETTERS = 7;
const WIDE_LETTERS = /[mwMWЖМФШЩЮжмфшщю]/g;
const NARROW_LETTERS = /[fijlrtIJ'’]/g;

/**
 * What stands under a small picture or beside it. Since few browsers hyphenate, a word too long for the tile is set
 * smaller. Where names turn bold, `--letter` is the width of a bold one, so that they fit before and after.
 */
@Component({
  selector: 'zv-tile-name',
  imports: [KeepHtmlPipe],
  template: `<span class="zv-wrap" [style.--letters]="letters" [innerHTML]="name | keepHtml"></span>`,
  styles: `
    :host {
      display: block;
      width: 100%;
      container-type: inline-size;
    }
    span {
      display: block;
      font-size: min(1em, max(11px, 100cqi / var(--letters) / var(--letter, 0.63)));
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TileNameComponent {
  /** It may hold markup of the shop. */
  @Input({ required: true }) name?: string;

  /** Of its longest word. */
  get letters(): number {
    return Math.max(1, ...(this.name?.match(WORD) ?? []).map(widthInLetters));
  }
}

/** In letters as wide as most. */
function widthInLetters(word: string): number {
  const count = (letters: RegExp) => word.match(letters)?.length ?? 0;
  const japanese = count(JAPANESE);
  return japanese > MAX_UNBROKEN_JAPANESE_LETTERS
    ? 1
    : word.length + 0.7 * japanese + 0.4 * count(WIDE_LETTERS) - 0.4 * count(NARROW_LETTERS);
}
