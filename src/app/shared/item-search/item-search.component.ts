import { Component, ElementRef, EventEmitter, Output, ViewChild } from '@angular/core';
import { IconComponent } from '../icon/icon.component';
import { ZvTranslatePipe } from '../pipes/text.pipes';

/** Search field for a list, by item code or name. */
@Component({
  selector: 'zv-item-search',
  imports: [IconComponent, ZvTranslatePipe],
  template: `
    <form role="search" (submit)="search(box)">
      <label class="zv-field">
        <zv-icon class="s" name="search-outline" />
        <input
          #box
          type="text"
          maxlength="50"
          enterkeyhint="search"
          autocomplete="off"
          [placeholder]="'Item Code / Name' | zvtranslate"
          [attr.aria-label]="'Item Code / Name' | zvtranslate"
        />
      </label>
      <button type="submit" class="zv-btn">{{ 'Search' | zvtranslate }}</button>
    </form>
  `,
  styles: `
    form {
      display: flex;
      gap: var(--zv-2);
      padding: var(--zv-2) var(--zv-3);
      background: var(--zv-card);
    }
    .zv-field {
      flex: 1;
      min-width: 0;
      gap: var(--zv-2);
      padding: 0 var(--zv-3);
    }
    .zv-field,
    .zv-btn {
      height: auto;
      min-height: var(--zv-touch);
    }
    input {
      min-height: var(--zv-touch);
    }
  `,
})
export class ItemSearchComponent {
  /** Emits the submitted text, which is empty for the whole list. */
  @Output() readonly searched = new EventEmitter<string>();

  @ViewChild('box', { static: true }) private readonly box!: ElementRef<HTMLInputElement>;

  /** The current text, submitted or not. */
  get text(): string {
    return this.box.nativeElement.value.trim();
  }

  /** Emits the trimmed text and closes the keyboard. Returns false, so that the browser doesn't submit the form itself. */
  search(box: HTMLInputElement): false {
    box.value = box.value.trim();
    // the keyboard would cover the results
    box.blur();
    this.searched.emit(box.value);
    return false;
  }
}
