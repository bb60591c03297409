import { Directive, ElementRef, inject, Input } from '@angular/core';

/**
 * Binds the text of a field like `[value]`, but only writes a different text. Otherwise Chrome on Android would not apply
 * `maxlength` to a word that the keyboard is composing.
 */
@Directive({ selector: '[zvText]', host: { '(focus)': 'keepLongText()' } })
export class TextDirective {
  private readonly field = inject<ElementRef<HTMLInputElement | HTMLTextAreaElement>>(ElementRef).nativeElement;

  @Input({ required: true }) set zvText(text: string) {
    if (text !== this.field.value) this.field.value = text;
  }

  /** If the text already exceeds `maxlength`, raises that. Otherwise Chrome would delete each word that the keyboard corrects. */
  keepLongText(): void {
    const { maxLength, value } = this.field;
    if (maxLength >= 0 && value.length > maxLength) this.field.maxLength = value.length;
  }
}
