import { Directive, ElementRef, inject, Input, OnChanges } from '@angular/core';

/** Only the newest phones do it by themselves. */
const isNative = () => 'fieldSizing' in document.documentElement.style;

/** A field as high as its text, up to the most that its style allows: <textarea [zvGrow]="text">. */
@Directive({ selector: 'textarea[zvGrow]' })
export class GrowDirective implements OnChanges {
  @Input({ alias: 'zvGrow', required: true }) text?: string | null;
  private readonly field = inject<ElementRef<HTMLTextAreaElement>>(ElementRef).nativeElement;

  ngOnChanges(): void {
    if (isNative()) return;
    // the text is not in the field yet
    setTimeout(() => {
      this.field.style.height = 'auto';
      const { scrollHeight } = this.field;
      // before its sheet is there it has none
      if (scrollHeight) this.field.style.height = `${scrollHeight}px`;
    });
  }
}
