import { Component, inject, Input } from '@angular/core';
import { Observable } from 'rxjs';
import { AppSharedModule } from '../../../shared/app-shared';
import { SubmitGuard } from '../../../shared/request-guards';
import { WishLists } from './wish-lists.service';

@Component({
  selector: 'app-new-wish-list',
  imports: [AppSharedModule],
  template: `
    <form class="zv-field" (submit)="submit(name)">
      <input #name maxlength="50" enterkeyhint="done" [placeholder]="'Create a new wish list' | zvtranslate" />
      <button type="submit" class="zv-tap" [attr.aria-label]="'Create a new wish list' | zvtranslate">
        <zv-icon name="add" />
      </button>
    </form>
  `,
  styles: `
    :host {
      display: block;
    }
    button {
      margin-right: calc(-1 * var(--zv-3));
      color: var(--zv-green-deep);
    }
  `,
})
export class NewWishListComponent {
  /** Creates a list with this name, and emits when it exists. */
  @Input({ required: true }) create!: (name: string) => Observable<unknown>;

  private readonly lists = inject(WishLists);
  private readonly submitGuard = new SubmitGuard();

  /**
   * Creates a list with the entered name and clears the field, or asks for a name if there is none. Returns false, so that
   * the browser doesn't send the form.
   */
  submit(field: HTMLInputElement): false {
    const name = field.value.trim();
    if (name) {
      this.submitGuard.exhaust(this.create(name)).subscribe(() => {
        // keep the text if the customer has already entered another name
        if (field.value.trim() === name) field.value = '';
      });
    } else {
      field.value = '';
      this.lists.showToast('Please enter a list name.');
    }
    return false;
  }
}
