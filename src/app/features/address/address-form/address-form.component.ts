import { Component, inject, Input, OnInit } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { filter, map, Observable, of, switchMap, takeUntil, tap } from 'rxjs';
import { UNITED_STATES } from '../../../core/country-and-shipping-ids';
import { markErrorsUnsent } from '../../../core/http/http-error';
import { CustomerAddress } from '../../../core/records/address';
import { ResponseState } from '../../../core/response-state';
import { CheckOutRest } from '../../../core/rest/check-out-rest';
import { AppSharedModule } from '../../../shared/app-shared';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { RecordLoader } from '../../../shared/record-loader';
import { withLoadingIndicator } from '../../../shared/with-loading-indicator';
import { CountryRulesLoader } from '../country-rules-loader.service';
import { openCountryPicker } from '../pickers/zv-country.page';
import { openProvincePicker } from '../pickers/zv-province.modal';
import {
  AddressField,
  addressFields,
  addressToSend,
  CountryRules,
  DOUBLE_CHECK_TEXT,
  NAME_TOO_LONG,
} from '../shared/rules/address-fields';

/** Cleared when the country changes: the state, two numbers for customs, and the short address. */
const EMPTY_COUNTRY_TEXTS = { state: '', cPFCode: '', anotherCPFCode: '', shortCode: '' };

const NO_RULES: CountryRules = { rules: {}, euCountryIds: [] };

/** Form for an address, with the fields and rules of its country. */
@Component({
  selector: 'zv-address-form',
  imports: [AppSharedModule, FieldComponent],
  templateUrl: './address-form.component.html',
  styleUrl: './address-form.component.css',
})
export class AddressFormComponent extends FormPage implements OnInit {
  /** Changed in place while the customer types. */
  @Input({ required: true }) address!: CustomerAddress;
  @Input() isInAddressBook = false;
  @Input() focusFieldId?: string;

  /** Whether `save()` asks the server about the place. False once the customer was asked to double-check it. */
  isOk = true;
  readonly countryRules = new RecordLoader(
    () => this.fetchCountryRules(),
    (countryRules) => this.onRulesLoaded(countryRules),
  );

  private readonly rulesLoader = inject(CountryRulesLoader);
  private readonly checkOutRest = inject(CheckOutRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly loadingCtrl = inject(LoadingController);
  private readonly checkedFields = new Set<string>();
  /** Texts typed for other countries, by country id. */
  private readonly typedByCountry = new Map<number | undefined, Partial<typeof EMPTY_COUNTRY_TEXTS>>();

  /** The fields, by section and by row. */
  get sections(): AddressField[][][] {
    const form = {
      lang: this.clientInfo.lang,
      isInAddressBook: this.isInAddressBook,
      isPlaceDoubtful: !this.isOk,
      checked: this.checkedFields,
    };
    return addressFields(this.address, this.countryRules.value ?? NO_RULES, form);
  }

  private get fields(): AddressField[] {
    return this.sections.flat(2);
  }

  ngOnInit(): void {
    this.countryRules.load('first-load');
  }

  /** Called when a field has lost the focus. Checks it, and rechecks fields with errors, since they may depend on it. */
  onFieldBlur({ key, kind }: AddressField): void {
    if (kind === 'choice') return;
    // wait for the end of the tap: a new error message would move the tapped button away
    setTimeout(() => this.updateErrors((field) => field.key === key || this.errors.has(field.name)));
  }

  openPicker({ key }: AddressField): void {
    void (key === 'state' ? this.clickSelectProvince() : this.clickSelectCountry());
  }

  /**
   * Lets the customer choose another country. If they do, clears all errors and the texts that depend on the country, such
   * as the state, or restores the texts typed for the new country before. Then loads its rules.
   */
  async clickSelectCountry(): Promise<void> {
    const country = await openCountryPicker(this.modalCtrl, this.address.countryId);
    if (!country || country.id === this.address.countryId) return;
    const { state, cPFCode, anotherCPFCode, shortCode } = this.address;
    this.typedByCountry.set(this.address.countryId, { state, cPFCode, anotherCPFCode, shortCode });
    const { id: countryId, name: countryName, areaCode } = country;
    Object.assign(
      this.address,
      { countryId, countryName, areaCode },
      EMPTY_COUNTRY_TEXTS,
      this.typedByCountry.get(countryId),
    );
    this.checkedFields.clear();
    this.errors.clear();
    this.countryRules.load('first-load');
  }

  /** Lets the customer choose a state, if the country has a list of them. */
  async clickSelectProvince(): Promise<void> {
    const provinces = this.countryRules.value?.provinces;
    if (!provinces) return;
    const name = await openProvincePicker(this.modalCtrl, provinces, this.address.state);
    if (!name) return;
    this.address.state = name;
    this.errors.delete('stateDiv');
  }

  /**
   * Checks the fields, asks the server whether it knows the place, and sends the address with `send`. Emits the response. If
   * a field is wrong or the place is unknown, tells the customer and completes without sending. After "OK" in the message
   * about the place, the next attempt sends any place.
   */
  save<T>(send: (address: CustomerAddress) => Observable<T>): Observable<T> {
    const { value } = this.countryRules;
    return (value ? of(value) : this.fetchCountryRules()).pipe(
      tap((countryRules) => (this.countryRules.value = countryRules)),
      markErrorsUnsent(),
      filter(() => this.validate(this.fields.map(({ name, errorText = '' }) => [name, !!errorText, errorText]))),
      map((countryRules) => addressToSend(this.address, countryRules)),
      takeUntil(this.destroy$),
      switchMap((address) => {
        let isPlaceFound = true;
        const request = (this.isOk ? this.isPlaceKnown(address) : of(true)).pipe(
          takeUntil(this.destroy$),
          tap((found) => (isPlaceFound = found)),
          filter((found) => found),
          switchMap(() => send(address)),
        );
        return withLoadingIndicator(this.loadingCtrl, request).pipe(
          tap({ complete: () => isPlaceFound || void this.showNote() }),
        );
      }),
    );
  }

  /** Called when the server has refused the address. Shows an error, or puts the server's corrections into the form. */
  showRejection(responseState: number | undefined, corrected?: CustomerAddress | null): void {
    if (responseState === ResponseState.NameTooLong) {
      this.validate(['firstNameInput', 'lastNameInput'].map((name) => [name, true, NAME_TOO_LONG]));
    } else if (responseState === ResponseState.CompanyRequired) {
      this.showError('companyNameInput', 'Only companies have permit to import according to Romanian rules.');
    } else if (responseState === ResponseState.AddressCorrected && corrected) this.applyCorrection(corrected);
    else void this.toasts.show('System error');
  }

  private fetchCountryRules(): Observable<CountryRules> {
    return this.rulesLoader.load(this.address.countryId ?? UNITED_STATES);
  }

  /** Emits whether the server knows the state, city and postal code, the latter as typed or as it is saved. */
  private isPlaceKnown({ countryId = 0, state = '', city = '', zip = '' }: CustomerAddress): Observable<boolean> {
    const isKnown = (code: string) =>
      this.checkOutRest.checkZipCode(countryId, state, city, code).pipe(
        markErrorsUnsent(),
        map((response) => response?.state === ResponseState.Success && !!response.data),
      );
    const typed = this.address.zip?.trim() ?? '';
    return isKnown(typed).pipe(switchMap((found) => (found || typed === zip ? of(found) : isKnown(zip))));
  }

  /** Goes to the field `focusFieldId`, if set. Shows the errors of a saved address, unless its country was changed. */
  private onRulesLoaded({ provinces }: CountryRules): void {
    // the list replaces the field in which the customer is typing: don't keep a part of a name
    if (provinces && document.activeElement?.id === 'stateInput' && !provinces.includes(this.address.state ?? ''))
      this.address.state = '';
    if (this.address.id && !this.typedByCountry.size) this.updateErrors(() => true);
    // below a text that is still to come, a message about a wrong format would look like an error
    for (const { key } of this.fields) if (!this.address[key] && key !== 'shortCode') this.checkedFields.add(key);
    // the page must be rendered before it can scroll
    if (this.focusFieldId) setTimeout(() => this.focusField(this.focusFieldId!), 60);
  }

  /** Focuses the field, and opens its list if it has one. */
  private focusField(name: string): void {
    this.focusFieldId = undefined;
    // for the state, "stateInput" is passed even if the country has a list of states
    const field = this.fields.find((field) => field.name === name || (field.key === 'state' && name === 'stateInput'));
    if (!field) return;
    this.focusTip(this.host, field.name);
    if (field.kind === 'choice') this.openPicker(field);
  }

  /** Checks the included fields, and shows or removes their errors. */
  private updateErrors(isIncluded: (field: AddressField) => boolean): void {
    for (const field of this.fields.filter(isIncluded)) {
      this.checkedFields.add(field.key);
      if (field.errorText) this.errors.set(field.name, field.errorText);
      else this.errors.delete(field.name);
    }
  }

  /** Asks the customer to double-check the place. After "OK", any place can be saved. */
  private async showNote(): Promise<void> {
    const alert = await this.alertCtrl.create({
      header: 'Please Note'.zvtranslate(),
      message: DOUBLE_CHECK_TEXT.zvtranslate(),
      buttons: [{ text: 'OK', handler: () => void (this.isOk = false) }],
    });
    await alert.present();
  }

  /** Puts the server's corrections into the form, and asks the customer to double-check the place. */
  private applyCorrection(corrected: CustomerAddress): void {
    const { countryId } = this.address;
    Object.assign(this.address, Object.fromEntries(Object.entries(corrected).filter(([, text]) => text != null)));
    this.isOk = false;
    this.updateErrors(() => true);
    this.focusTip(this.host, 'cityInput');
    if (this.address.countryId !== countryId) this.countryRules.load('first-load');
  }
}
