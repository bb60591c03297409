import { Component, inject, Input } from '@angular/core';
import { Observable } from 'rxjs';
import { AppSharedModule } from '../../../shared/app-shared';
import { SubmitGuard } from '../../../shared/request-guards';
import { WishLists } from './wish-lists.service';

/** The field that makes a new wish list. The name stays until the list is made. */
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
  /** Makes the list, and answers when it is there. */
  @Input({ required: true }) create!: (name: string) => Observable<unknown>;

  private readonly lists = inject(WishLists);
  private readonly guard = new SubmitGuard();

  submit(field: HTMLInputElement): false {
    const name = field.value.trim();
    if (name) {
      this.guard.exhaust(this.create(name)).subscribe(() => {
        // the customer may be writing the next one
        if (field.value.trim() === name) field.value = '';
      });
    } else {
      field.value = '';
      this.lists.showToast('Please enter a list name.');
    }
    // the form stays on this page
    return false;
  }
}
