import { Component, Input } from '@angular/core';
import type { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import { PlaceGroup, PlacePickerComponent } from './place-picker.component';

interface Province {
  id: string;
  name: string;
}

/** Lets the customer choose a state or province. Returns its name, or undefined if the picker was closed. */
export async function openProvincePicker(
  modalCtrl: ModalController,
  provinces: string[],
  preselectedName: string | undefined,
): Promise<string | undefined> {
  const componentProps = { provinces, selectProvince: preselectedName };
  const result = await openModal<{ name: string }>(modalCtrl, { component: ZvProvincePage, componentProps });
  return result?.name;
}

@Component({
  selector: 'app-zv-province',
  imports: [PlacePickerComponent],
  template: `
    <zv-place-picker
      [title]="'Select State/Province'"
      [groups]="groups"
      [chosen]="selectProvince"
      (placeChosen)="chooseProvince($event)"
      (closed)="close()"
    />
  `,
})
export class ZvProvincePage {
  /** Name of the state that was chosen before. */
  @Input() selectProvince?: string;
  @Input() set provinces(names: string[]) {
    this.groups = [['', names.map((name) => ({ id: name, name }))]];
  }

  /** Set by the framework. */
  modal!: HTMLIonModalElement;
  groups: PlaceGroup<Province>[] = [];

  chooseProvince({ name }: Province): void {
    void this.modal.dismiss({ name });
  }

  close(): void {
    void this.modal.dismiss();
  }
}
