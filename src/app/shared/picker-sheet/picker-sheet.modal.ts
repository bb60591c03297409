import { Component, ElementRef, inject, Input, NgZone } from '@angular/core';
import type { ModalController } from '../../core/overlay-controllers';
import { openModal } from '../../core/overlays';
import { ZvTranslatePipe } from '../pipes/text.pipes';

export interface PickerSheetProps {
  /** The rows, shown translated. */
  dataList: string[];
  checkedValue?: string;
  /** The row equal to it is a title. */
  headerText?: string;
}

/**
 * Lets the customer choose one text of a list, and answers it as it stands there; nothing when the sheet was closed.
 * @param breakpoints parts of the screen: the sheet opens at the first and can be drawn up to the others
 */
export function openPickerSheet(
  modals: ModalController,
  props: PickerSheetProps,
  ...breakpoints: [number, ...number[]]
): Promise<string | undefined> {
  return openModal(modals, {
    component: PickerSheetModal,
    componentProps: { ...props },
    label: (props.headerText ?? 'Select').zvtranslate(),
    cssClass: 'custom-sheet-modal',
    initialBreakpoint: breakpoints[0],
    breakpoints: [0, ...breakpoints],
    // else the end of a long list stays below the screen
    expandToScroll: false,
  });
}

/** A list in a bottom sheet, to choose one from. */
@Component({
  selector: 'app-picker-sheet-modal',
  imports: [ZvTranslatePipe],
  template: `
    <div class="list">
      @for (text of dataList; track $index) {
        @if (text === headerText) {
          <h2>{{ text | zvtranslate }}</h2>
        } @else {
          <button type="button" [attr.aria-current]="text === checkedValue" (click)="choose(text)">
            {{ text | zvtranslate }}
          </button>
        }
      }
    </div>
  `,
  styleUrl: './picker-sheet.modal.css',
})
export class PickerSheetModal implements PickerSheetProps {
  @Input() dataList: string[] = [];
  @Input() checkedValue?: string;
  @Input() headerText?: string;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  constructor() {
    const sheet = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // a finger that scrolls the list must not draw the sheet along, nor refresh the screen
    inject(NgZone).runOutsideAngular(() =>
      sheet.addEventListener('touchmove', (event) => event.target !== sheet && event.stopPropagation(), {
        passive: true,
      }),
    );
  }

  choose(text: string): void {
    void this.modal.dismiss(text);
  }
}
