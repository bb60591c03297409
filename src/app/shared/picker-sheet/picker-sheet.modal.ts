import { Component, ElementRef, inject, Input, NgZone } from '@angular/core';
import type { ModalController } from '../../core/overlay-controllers';
import { openModal } from '../../core/overlays';
import { ZvTranslatePipe } from '../pipes/text.pipes';

export interface PickerSheetProps {
  /** Untranslated texts of the rows. */
  dataList: string[];
  checkedValue?: string;
  /** The row with this text is shown as a title. */
  headerText?: string;
}

/**
 * Opens a bottom sheet with a list of texts. Returns the chosen text, untranslated, or undefined if the sheet was closed.
 * @param breakpoints heights as fractions of the screen: the sheet opens at the first one, and can be pulled to the others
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
    // otherwise the end of a long list could not be scrolled into view
    expandToScroll: false,
  });
}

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
    // scrolling the list must neither move the sheet nor start change detections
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
