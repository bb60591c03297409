import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { KeepHtmlPipe } from '../pipes/html.pipes';

/** A word. It stays on one line, except for a long Japanese phrase. */
const WORD = /[\p{L}\p{M}\d'’]+/gu;
const JAPANESE = /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}ー]/gu;
const MAX_UNBROKEN_JAPANESE_LETTERS = 7;
const WIDE_LETTERS = /[mwMWЖМФШЩЮжмфшщю]/g;
const NARROW_LETTERS = /[fijlrtIJ'’]/g;

/**
 * Name of a small picture. Uses a smaller font if a word is too long for the tile, since few browsers hyphenate. If the name
 * can turn bold, set `--letter` to the width of a bold letter in `em`, so that the size stays the same.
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
  /** HTML of the server. */
  @Input({ required: true }) name?: string;

  /** Width of the longest word, in average letters. */
  get letters(): number {
    return Math.max(1, ...(this.name?.match(WORD) ?? []).map(widthInLetters));
  }
}

/** Returns the estimated width of a word in average letters, or 1 for a long Japanese phrase, which may break. */
function widthInLetters(word: string): number {
  const count = (letters: RegExp) => word.match(letters)?.length ?? 0;
  const japanese = count(JAPANESE);
  // a Japanese letter is as wide as 1.7 average letters
  return japanese > MAX_UNBROKEN_JAPANESE_LETTERS
    ? 1
    : word.length + 0.7 * japanese + 0.4 * count(WIDE_LETTERS) - 0.4 * count(NARROW_LETTERS);
}
