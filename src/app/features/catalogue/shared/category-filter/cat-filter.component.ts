import { Component, Input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { ModalController } from '../../../../core/overlay-controllers';
import { openModal } from '../../../../core/overlays';
import { CatFilterOption } from '../../../../core/records/category';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ModalHeadComponent } from '../../../../shared/modal-head/modal-head.component';

/** Category by which a list is filtered. No id, or 0, stands for all categories. */
export interface ChosenCategory {
  id?: number | null;
  name?: string | null;
}

const ALL: ChosenCategory = { id: null, name: null };

/**
 * Lets the customer choose a category, or all categories. Returns undefined if they close the sheet.
 * @param category the current choice
 */
export async function openCategoryFilter(
  modals: ModalController,
  catFilters: CatFilterOption[] | undefined,
  category: ChosenCategory,
): Promise<ChosenCategory | undefined> {
  const closed = await openModal<{ category: ChosenCategory }>(modals, {
    component: CatFilterComponent,
    componentProps: { catFilters, category },
    cssClass: 'custom-sheet-modal',
    initialBreakpoint: 0.6,
    breakpoints: [0, 0.6, 0.9],
    // otherwise the end of a long list would stay below the screen
    expandToScroll: false,
  });
  return closed?.category;
}

@Component({
  selector: 'app-cat-filter',
  imports: [AppSharedModule, IonContent, ModalHeadComponent],
  templateUrl: './cat-filter.component.html',
  styleUrl: './cat-filter.component.css',
})
export class CatFilterComponent {
  @Input() catFilters?: CatFilterOption[];
  @Input() category: ChosenCategory = ALL;

  readonly all = ALL;

  /** Set by Ionic. */
  modal!: HTMLIonModalElement;

  isChosen({ id }: ChosenCategory): boolean {
    return (id || null) === (this.category.id || null);
  }

  closeWith({ id, name }: ChosenCategory): void {
    void this.modal.dismiss({ category: { id, name } });
  }

  close(): void {
    void this.modal.dismiss();
  }
}
