import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { NEVER, of, throwError } from 'rxjs';
import type { MockInstance } from 'vitest';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { StorageService } from '../../../core/storage/storage.service';
import { ToastHelper } from '../../../core/toast-helper';
import { FormErrors } from '../../../shared/form/form-errors';
import { ImageCode } from '../../../shared/form/image-code';
import { ImageCodeForms } from './image-code-forms';
import { RegisterFormComponent } from './register-form.component';
import { SignInService } from './sign-in.service';
import { SignInFormComponent } from './sign-in-form.component';

const request = vi.fn();
const onTimedOut = vi.fn();
let toast: MockInstance<ToastHelper['show']>;

// missing outside of a browser
beforeAll(() => void vi.stubGlobal('CSS', { escape: String }));
afterAll(() => void vi.unstubAllGlobals());

beforeEach(() => {
  request.mockReset();
  onTimedOut.mockReset();
  const customerRest = { valideCode: () => NEVER, needCode: () => of('0:0'), login: request, register: request };
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      ImageCode,
      FormErrors,
      ImageCodeForms,
      { provide: CustomerRest, useValue: customerRest },
      { provide: SignInService, useValue: { signIn: (request: unknown) => request } },
      { provide: ElementRef, useValue: new ElementRef(document.body) },
    ],
  });
  toast = vi.spyOn(TestBed.inject(ToastHelper), 'show').mockResolvedValue();
});

function signIn() {
  const form = TestBed.runInInjectionContext(() => new SignInFormComponent());
  Object.assign(form, { email: ' tom.becker@example.com ', password: 'pearls123' });
  form.login();
  return form;
}

function register() {
  const form = TestBed.runInInjectionContext(() => new RegisterFormComponent());
  const names = { firstname: 'Nora', lastname: 'Berg' };
  Object.assign(form, { regEmail: 'nora@example.com', regPassword: 'garnet77', confirmpassword: 'garnet77', ...names });
  form.timedOut.subscribe(onTimedOut);
  form.register();
  return form;
}

const tooLongError = throwError(() => ({ message: 'Text too long' }));
const refusedWith = (message: string, state = -1) => of({ responseInfo: { state, message } });
const timeOut = refusedWith('timeOut');
const [WRONG_PASSWORD, WRONG_CODE, ACCOUNT_EXISTS] = [
  'Your account name or password is incorrect.',
  'Incorrect verify number. Please try again.',
  'It appears that you already have an account with us.',
];

it.each([
  [signIn, refusedWith('ERROR_CUSTOMER_LOCKED'), 'email', 'Your account has been locked.', [false, false]],
  [signIn, refusedWith('ERROR_VERIFY_CODE', -3), 'verifynumber', WRONG_CODE, [true, false]],
  [signIn, refusedWith('ERROR_PASSWORD'), 'password', WRONG_PASSWORD, [false, false]],
  [signIn, tooLongError, 'password', WRONG_PASSWORD, [false, false]],
  [register, refusedWith('ERROR_VERIFY_CODE', -3), 'verifynumber', WRONG_CODE, [false, true]],
  [register, timeOut, 'toast', WRONG_CODE, [false, false]],
  [register, refusedWith('ERROR_CUSTOMER_EXISTS'), 'email', ACCOUNT_EXISTS, [false, false]],
  [register, tooLongError, 'firstname', 'Please use a shorter name.', [false, false]],
])('%o() shows the reason of a refusal in the right field (%#)', async (fill, response, field, message, codes) => {
  request.mockReturnValue(response);
  const form = fill();
  const shownErrors = () => [...form.errors, ...toast.mock.calls.map(([text]) => ['toast', text])];
  await vi.waitFor(() => expect(shownErrors()).toEqual([[field, message]]));
  expect([form.imageCodeForms.needCode, form.imageCodeForms.regNeedCode]).toEqual(codes);
  expect(onTimedOut).toHaveBeenCalledTimes(response === timeOut ? 1 : 0);
});

it('sends the address of the first account registered on this phone with each further registration', async () => {
  const storage = TestBed.inject(StorageService);
  for (const email of ['first@example.com', 'second@example.com']) {
    request.mockReturnValue(of({ loginInfo: 'token', customer: { email } }));
    register();
    await storage.getLang();
  }
  expect(request.mock.calls.map((call) => call.at(-1))).toEqual([undefined, 'first@example.com']);
});
