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

/** What means something in one country only. */
const COUNTRY_SPECIFIC_TEXTS = { state: '', cPFCode: '', anotherCPFCode: '', shortCode: '' };

const NO_RULES: CountryRules = { rules: {}, euCountryIds: [] };

/** The fields of an address as its country wants them, for every page that edits one. The page saves it. */
@Component({
  selector: 'zv-address-form',
  imports: [AppSharedModule, FieldComponent],
  templateUrl: './address-form.component.html',
  styleUrl: './address-form.component.css',
})
export class AddressFormComponent extends FormPage implements OnInit {
  /** Changes as the customer types. */
  @Input({ required: true }) address!: CustomerAddress;
  /** For the editor of saved addresses. */
  @Input() isBook = false;
  /** The field to begin with. */
  @Input() focusFieldId?: string;

  /** The customer has not been asked yet to look at the place once more. */
  isOk = true;
  readonly countryRules = new RecordLoader(
    () => this.fetchCountryRules(),
    (countryRules) => {
      this.matchStateToList(countryRules);
      this.onRulesLoaded();
    },
  );

  /** As the shop has it, whatever its list says by now. */
  private savedState?: string;
  private readonly rulesLoader = inject(CountryRulesLoader);
  private readonly checkOutRest = inject(CheckOutRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly loadingCtrl = inject(LoadingController);
  /** Fields that were checked since the customer chose the country. */
  private readonly checkedFields = new Set<string>();
  /** What was typed for a country before the customer tried another one. */
  private readonly typedByCountry = new Map<number | undefined, Partial<typeof COUNTRY_SPECIFIC_TEXTS>>();

  get parts(): AddressField[][][] {
    const context = {
      lang: this.clientInfo.lang,
      isBook: this.isBook,
      isDoubtful: !this.isOk,
      checked: this.checkedFields,
    };
    return addressFields(this.address, this.countryRules.value ?? NO_RULES, context);
  }

  private get fields(): AddressField[] {
    return this.parts.flat(2);
  }

  ngOnInit(): void {
    this.savedState = this.address.id ? this.address.state : undefined;
    this.countryRules.load('replace');
  }

  /** Not before the tap that led away has done its work: a mistake that appears moves what lies below it. */
  onFieldBlur({ key, kind }: AddressField): void {
    if (kind === 'choice') return;
    // one field's mistake may be cured in another
    setTimeout(() => this.checkFields((field) => field.key === key || this.errors.has(field.name)));
  }

  choose({ key }: AddressField): void {
    void (key === 'state' ? this.clickSelectProvince() : this.clickSelectCountry());
  }

  async clickSelectCountry(): Promise<void> {
    const country = await openCountryPicker(this.modalCtrl, this.address.countryId);
    if (!country || country.id === this.address.countryId) return;
    const { state, cPFCode, anotherCPFCode, shortCode } = this.address;
    this.typedByCountry.set(this.address.countryId, { state, cPFCode, anotherCPFCode, shortCode });
    const { id: countryId, name: countryName, areaCode } = country;
    Object.assign(
      this.address,
      { countryId, countryName, areaCode },
      COUNTRY_SPECIFIC_TEXTS,
      this.typedByCountry.get(countryId),
    );
    this.checkedFields.clear();
    this.errors.clear();
    this.countryRules.load('replace');
  }

  async clickSelectProvince(): Promise<void> {
    const provinces = this.countryRules.value?.provinces;
    if (!provinces) return;
    const name = await openProvincePicker(this.modalCtrl, provinces, this.address.state);
    if (!name) return;
    this.address.state = name;
    this.errors.delete('stateDiv');
  }

  /**
   * Sends the address as the shop wants it, once nothing is wrong with it and the place was found or confirmed. Whoever types
   * faster than the rules come waits for them. A form that was closed meanwhile saves nothing, and nobody types into one whose
   * address is on its way.
   */
  save<T>(send: (address: CustomerAddress) => Observable<T>): Observable<T> {
    const { value } = this.countryRules;
    return (
      value ? of(value) : this.fetchCountryRules().pipe(tap((countryRules) => this.applyCountryRules(countryRules)))
    ).pipe(
      markErrorsUnsent(),
      filter(() => this.validate(this.fields.map(({ name, mistake = '' }) => [name, !!mistake, mistake]))),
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

  /** Says why the shop didn't keep the address, and takes over what it has corrected. */
  showRejection(state: number | undefined, corrected?: CustomerAddress | null): void {
    if (state === ResponseState.NameTooLong) {
      this.validate(['firstNameInput', 'lastNameInput'].map((name) => [name, true, NAME_TOO_LONG]));
    } else if (state === ResponseState.CompanyRequired) {
      this.showError('companyNameInput', 'Only companies have permit to import according to Romanian rules.');
    } else if (state === ResponseState.AddressCorrected && corrected) this.applyCorrection(corrected);
    else void this.toasts.show('System error');
  }

  private applyCountryRules(countryRules: CountryRules): void {
    this.countryRules.value = countryRules;
    this.matchStateToList(countryRules);
  }

  /** Where there is a list of states, one that was typed before it came has to be on it. */
  private matchStateToList({ provinces }: CountryRules): void {
    const { state } = this.address;
    if (!provinces || !state || state === this.savedState) return;
    const plain = (name: string) => name.trim().toLowerCase();
    this.address.state = provinces.find((name) => plain(name) === plain(state)) ?? '';
    if (!this.address.state) this.checkFields(({ key }) => key === 'state');
  }

  private fetchCountryRules(): Observable<CountryRules> {
    return this.rulesLoader.load(this.address.countryId ?? UNITED_STATES);
  }

  /** Whether the shop knows the place. Else the customer looks at it once more. */
  private isPlaceKnown({ countryId = 0, state = '', city = '', zip = '' }: CustomerAddress): Observable<boolean> {
    return this.checkOutRest.checkZipCode(countryId, state, city, zip).pipe(
      markErrorsUnsent(),
      map((response) => response?.state === ResponseState.Success && !!response.data),
    );
  }

  /** A saved address says at once what is wrong with it. A new one, or one that has moved, waits for the customer. */
  private onRulesLoaded(): void {
    if (this.address.id && !this.typedByCountry.size) this.checkFields(() => true);
    // the page has to stand before it scrolls
    if (this.focusFieldId) setTimeout(() => this.focusField(this.focusFieldId!), 60);
  }

  private focusField(name: string): void {
    this.focusFieldId = undefined;
    // nobody outside knows whether the country has a list of states
    const field = this.fields.find((field) => field.name === name || (field.key === 'state' && name === 'stateInput'));
    if (!field) return;
    this.focusTip(this.host, field.name);
    if (field.kind === 'choice') this.choose(field);
  }

  private checkFields(isIncluded: (field: AddressField) => boolean): void {
    for (const field of this.fields.filter(isIncluded)) {
      this.checkedFields.add(field.key);
      if (field.mistake) this.errors.set(field.name, field.mistake);
      else this.errors.delete(field.name);
    }
  }

  private async showNote(): Promise<void> {
    const alert = await this.alertCtrl.create({
      header: 'Please Note'.zvtranslate(),
      message: DOUBLE_CHECK_TEXT.zvtranslate(),
      buttons: [{ text: 'OK', handler: () => void (this.isOk = false) }],
    });
    await alert.present();
  }

  /** What the shop leaves out stays as it was typed. */
  private applyCorrection(corrected: CustomerAddress): void {
    const { countryId } = this.address;
    Object.assign(this.address, Object.fromEntries(Object.entries(corrected).filter(([, text]) => text != null)));
    this.isOk = false;
    this.checkFields(() => true);
    this.focusTip(this.host, 'cityInput');
    if (this.address.countryId !== countryId) this.countryRules.load('replace');
  }
}
