import { ChangeDetectorRef, ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { NEVER, of, Subject, throwError } from 'rxjs';
import { Customer } from '../../../core/records/session';
import { ResponseState } from '../../../core/response-state';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { SessionWatcher } from '../../../core/session/session-watcher.service';
import { ToastHelper } from '../../../core/toast-helper';
import { FormErrors } from '../../../shared/form/form-errors';
import { ImageCode } from '../../../shared/form/image-code';
import { AcountSettingPage } from './acount-setting.page';

const tom: Customer = { id: 1002, firstName: 'Tom', lastName: 'Becker', email: 'tom.becker@example.com' };

// missing outside of a browser
beforeAll(() => void vi.stubGlobal('CSS', { escape: String }));
afterAll(() => void vi.unstubAllGlobals());

function createPage(endpoints: Partial<Record<keyof CustomerRest, unknown>>): AcountSettingPage {
  ClientInfo.instance.customer = { ...tom };
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      ImageCode,
      FormErrors,
      { provide: CustomerRest, useValue: { valideCode: () => NEVER, ...endpoints } },
      { provide: ElementRef, useValue: new ElementRef(document.body) },
      { provide: ChangeDetectorRef, useValue: { detectChanges: () => undefined } },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new AcountSettingPage());
  const [newPwd, newEmail] = ['garnet77', ' tom@example.com '];
  Object.assign(page, { oldPwd: 'pearls123', newPwd, confirmNewPwd: newPwd, newEmail });
  TestBed.inject(ImageCode).verifynumber = 'XK4P';
  return page;
}

const { Success, SystemError, WrongVerifyCode } = ResponseState;
const SAVED = 'Your has been modified successfully.';

it.each([
  ['saveMyProfile', 'saveMyProfile', Success, SAVED, undefined],
  ['saveMyProfile', 'saveMyProfile', SystemError, 'System error!', undefined],
  ['savePwd', 'changePassword', Success, SAVED, undefined],
  ['savePwd', 'changePassword', SystemError, 'The old password is incorrect. Please reenter.', 'oldPwd'],
  ['saveEmail', 'changeEmail', WrongVerifyCode, 'Incorrect verify number. Please try again.', 'verifynumber'],
  ['saveEmail', 'changeEmail', SystemError, 'An account already exists for this email address.', 'email'],
] as const)(
  '%s() shows the right message in the right place if %s responds with state %i',
  (save, endpoint, state, message, field) => {
    const toast = vi.spyOn(ToastHelper.prototype, 'show').mockResolvedValue();
    const page = createPage({ [endpoint]: () => of({ state }) });
    page[save]();
    const messages = [...toast.mock.calls.map(([text]) => text), ...page.errors.values()];
    expect(messages).toEqual([message]);
    expect([...page.errors.keys()]).toEqual(field ? [field] : []);
  },
);

it('a reload of the customer does not replace names that were edited, and only the first load shows its error', () => {
  const response = new Subject<Customer>();
  const page = createPage({ getCustomer: () => response });
  page.initData('refresh');
  page.firstName = 'Thomas';
  response.next({ ...tom, lastName: 'Baker' });
  expect([page.firstName, page.lastName]).toEqual(['Thomas', 'Becker']);
  // the customer returns from another page
  page.initData('refresh');
  response.next({ ...tom, lastName: 'Baker' });
  expect([page.firstName, page.lastName]).toEqual(['Thomas', 'Becker']);
  page.firstName = 'Tom';
  page.initData('refresh');
  response.next({ ...tom, lastName: 'Baker' });
  expect([page.firstName, page.lastName]).toEqual(['Tom', 'Baker']);

  TestBed.inject(CustomerRest).getCustomer = () => throwError(() => ({ fatal: true }));
  page.initData('refresh');
  expect(page.customer.error).toBeUndefined();
  page.initData('first-load');
  expect(page.customer.error).toBeDefined();
});

it('edited names stay when the same customer signs in again, but not when another customer does', async () => {
  const info = ClientInfo.instance;
  const page = createPage({ getCustomer: () => of(info.customer) });
  const signIn = async (customer: Customer) => {
    for (info.customer of [undefined, customer]) {
      TestBed.inject(SessionWatcher).notifyIfChanged();
      await Promise.resolve();
    }
    return page.firstName;
  };
  page.initData('refresh');
  page.firstName = 'Thomas';
  expect(await signIn({ ...tom })).toBe('Thomas');
  expect(await signIn({ ...tom, id: 1001, firstName: 'Mara' })).toBe('Mara');
});
