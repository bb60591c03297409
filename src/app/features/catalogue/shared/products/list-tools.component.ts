import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { ModalController } from '../../../../core/overlay-controllers';
import { SORT_LABELS } from '../../../../core/search/search-cond';
import { ClientInfo } from '../../../../core/session/client-info';
import { StorageService } from '../../../../core/storage/storage.service';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ListPager } from '../../../../shared/list-pager';
import { openPickerSheet } from '../../../../shared/picker-sheet/picker-sheet.modal';

/** Above a list of products: their order and their layout. What else a list offers is put into it. */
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
  @Input({ required: true }) pager!: Pick<ListPager<object>, 'showFirstRows'>;
  /** The code of the order that the list has. */
  @Input({ required: true }) sort!: number;
  /** The codes to choose from. */
  @Input({ required: true }) sortCodes!: number[];

  /** A code was chosen, perhaps the same again. */
  @Output() readonly sortChosen = new EventEmitter<number>();
  /** The list shows its top in another layout. */
  @Output() readonly layoutChanged = new EventEmitter<void>();

  private readonly clientInfo = ClientInfo.instance;
  private readonly modalCtrl = inject(ModalController);
  private readonly storage = inject(StorageService);

  get isGrid(): boolean {
    return this.clientInfo.listMode === 1;
  }

  get sortName(): string {
    return SORT_LABELS[this.sort] ?? '';
  }

  async changeSort(): Promise<void> {
    const { sortCodes: codes } = this;
    const dataList = codes.map((code) => SORT_LABELS[code]);
    const chosen = await openPickerSheet(this.modalCtrl, { dataList, checkedValue: this.sortName }, 0.45);
    if (chosen) this.sortChosen.emit(codes[dataList.indexOf(chosen)]);
  }

  /** All lists of the app change their layout together. */
  changeListMode(): void {
    this.clientInfo.listMode = 1 - this.clientInfo.listMode;
    this.storage.setListMode(this.clientInfo.listMode);
    this.pager.showFirstRows();
    this.layoutChanged.emit();
  }
}
