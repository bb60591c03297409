import { Component, ElementRef, EventEmitter, inject, Input, Output } from '@angular/core';
import { ModalController } from '../../../../core/overlay-controllers';
import { SORT_LABELS } from '../../../../core/search/search-cond';
import { ClientInfo } from '../../../../core/session/client-info';
import { StorageService } from '../../../../core/storage/storage.service';
import { AppSharedModule } from '../../../../shared/app-shared';
import { openPickerSheet } from '../../../../shared/picker-sheet/picker-sheet.modal';

/** Toolbar of a product list, with the sort order, the layout and projected buttons. */
@Component({
  selector: 'app-list-tools',
  imports: [AppSharedModule],
  template: `
    <button type="button" class="sort" (click)="changeSort()">
      <span>{{ sortName | zvtranslate }}</span>
      <zv-icon class="xs" name="caret-down" />
    </button>
    <button
      type="button"
      class="zv-tap"
      [attr.aria-label]="(isGrid ? 'One column' : 'Two columns') | zvtranslate"
      (click)="changeListMode()"
    >
      <zv-icon [name]="isGrid ? 'grid-outline' : 'list-outline'" />
    </button>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      height: var(--zv-strip);
      border-bottom: 1px solid var(--zv-line);
      background: var(--zv-card);
    }
    .sort {
      display: flex;
      flex: 1;
      align-items: center;
      gap: var(--zv-2);
      min-width: 0;
      height: 100%;
      padding: 0 var(--zv-4);
      text-align: left;
    }
  `,
})
export class ListToolsComponent {
  /** Code of the current sort order. 0 or null for the list's own order, which has no name. */
  @Input({ required: true }) sort!: number;
  @Input({ required: true }) sortCodes!: number[];

  /** Emits the chosen code, even if it has not changed. */
  @Output() readonly sortChosen = new EventEmitter<number>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly clientInfo = ClientInfo.instance;
  private readonly modalCtrl = inject(ModalController);
  private readonly storage = inject(StorageService);

  get isGrid(): boolean {
    return this.clientInfo.listMode === 1;
  }

  get sortName(): string {
    return SORT_LABELS[this.sort] ?? 'Sort by';
  }

  /** Lets the customer choose a sort order, and emits it unless they close the sheet. */
  async changeSort(): Promise<void> {
    const { sortCodes: codes } = this;
    const dataList = codes.map((code) => SORT_LABELS[code]);
    const chosen = await openPickerSheet(this.modalCtrl, { dataList, checkedValue: this.sortName }, /* height */ 0.45);
    if (chosen) this.sortChosen.emit(codes[dataList.indexOf(chosen)]);
  }

  /** Switches all lists with this toolbar between rows and cards, stores the choice, and scrolls to the top. */
  changeListMode(): void {
    this.clientInfo.listMode = 1 - this.clientInfo.listMode;
    this.storage.setListMode(this.clientInfo.listMode);
    void this.element.closest('ion-content')!.scrollToTop();
  }
}
