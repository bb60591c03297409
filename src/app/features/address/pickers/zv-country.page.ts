import { Component, inject, Input, OnInit } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { UNITED_STATES } from '../../../core/country-and-shipping-ids';
import type { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import { Country } from '../../../core/records/address';
import { CountryRest } from '../../../core/rest/country-rest';
import { CommonUtils } from '../../../core/util/common-utils';
import { AppSharedModule } from '../../../shared/app-shared';
import { BackService } from '../../../shared/navigation/back.service';
import { RecordLoader } from '../../../shared/record-loader';
import { PlaceGroup, PlacePickerComponent } from './place-picker.component';

/** Lets the customer choose a country. Returns undefined if the picker was closed. */
export async function openCountryPicker(
  modalCtrl: ModalController,
  preselectedId: number | undefined,
): Promise<Country | undefined> {
  const componentProps = { isPop: true, selectCountryId: preselectedId };
  const result = await openModal<Partial<Country>>(modalCtrl, { component: ZvCountryPage, componentProps });
  return result?.id ? (result as Country) : undefined;
}

@Component({
  selector: 'app-zv-country',
  imports: [AppSharedModule, PlacePickerComponent],
  template: `
    <zv-place-picker
      [title]="'Select Country/Region'"
      [groups]="countrys"
      [chosen]="selectCountryId"
      (placeChosen)="chooseCountry($event)"
      (closed)="close()"
    >
      @if (allCountries.error) {
        <zv-load-error (retry)="allCountries.load('first-load')" />
      }
    </zv-place-picker>
  `,
})
export class ZvCountryPage implements OnInit {
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;
  /** Whether a tap on a country closes the picker and returns the country. */
  @Input() isPop = CommonUtils.isTrue(this.query['isPop']);
  /** Id of the marked country. */
  @Input() selectCountryId = (this.isPop && Number(this.query['selectCountryId'])) || UNITED_STATES;

  /** Set by the framework if the page is opened as a modal. */
  modal?: HTMLIonModalElement;
  /** The loaded countries, by first letter. */
  countrys: PlaceGroup<Country>[] = [];

  private readonly countryRest = inject(CountryRest);
  private readonly back = inject(BackService);
  readonly allCountries = new RecordLoader(
    () => this.countryRest.getAllCountry(),
    (countries) => (this.countrys = groupByFirstLetter(countries)),
  );

  ngOnInit(): void {
    this.allCountries.load('first-load');
  }

  /** Marks the country as chosen. With `isPop`, also closes the picker. */
  chooseCountry({ id, name, areaCode }: Country): void {
    this.selectCountryId = id;
    if (this.isPop) void this.modal?.dismiss({ id, name, areaCode });
  }

  close(): void {
    void (this.modal ? this.modal.dismiss({ dismissed: true }) : this.back.doBack());
  }
}

/** Groups the countries by first letter. Letters and countries keep their order. */
export function groupByFirstLetter(countries: Country[]): PlaceGroup<Country>[] {
  const groups = new Map<string, Country[]>();
  for (const country of countries) {
    const letter = country.name[0]?.toUpperCase();
    groups.set(letter, [...(groups.get(letter) ?? []), country]);
  }
  return [...groups];
}

/** Routes of the page. */
export const ZvCountryPageModule: Routes = [{ path: '', component: ZvCountryPage }];
