import { Directive, ElementRef, inject, Input, OnChanges } from '@angular/core';

/** With `field-sizing`, the browser adapts the height by itself. Older phones don't support it. */
const supportsFieldSizing = () => 'fieldSizing' in document.documentElement.style;

/** Makes a text field as high as its text, up to its `max-height`: <textarea [zvGrow]="text">. */
@Directive({ selector: 'textarea[zvGrow]' })
export class GrowDirective implements OnChanges {
  @Input({ alias: 'zvGrow', required: true }) text?: string | null;
  private readonly field = inject<ElementRef<HTMLTextAreaElement>>(ElementRef).nativeElement;

  /** Adapts the height to the new text, unless the browser does that by itself. */
  ngOnChanges(): void {
    if (supportsFieldSizing()) return;
    // the text is not in the field yet
    setTimeout(() => {
      this.field.style.height = 'auto';
      const { scrollHeight } = this.field;
      // 0 while the sheet around the field is not shown yet
      if (scrollHeight) this.field.style.height = `${scrollHeight}px`;
    });
  }
}
