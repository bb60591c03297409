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
const close = vi.fn();
let toast: MockInstance<ToastHelper['show']>;

// not there outside of a browser
beforeAll(() => void vi.stubGlobal('CSS', { escape: String }));
afterAll(() => void vi.unstubAllGlobals());

beforeEach(() => {
  request.mockReset();
  close.mockReset();
  const customerRest = { valideCode: () => NEVER, needCode: () => of('0:0'), login: request, register: request };
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      ImageCode,
      FormErrors,
      ImageCodeForms,
      { provide: CustomerRest, useValue: customerRest },
      { provide: SignInService, useValue: { signIn: (asked: unknown) => asked } },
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
  form.timedOut.subscribe(close);
  form.register();
  return form;
}

const tooLong = throwError(() => ({ message: 'Text too long' }));
const refusal = (message: string, state = -1) => of({ responseInfo: { state, message } });
const timeOut = refusal('timeOut');
const [WRONG_PASSWORD, WRONG_CODE, KNOWN] = [
  'Your account name or password is incorrect.',
  'Incorrect verify number. Please try again.',
  'It appears that you already have an account with us.',
];

it.each([
  [signIn, refusal('ERROR_CUSTOMER_LOCKED'), 'email', 'Your account has been locked.', [false, false]],
  [signIn, refusal('ERROR_VERIFY_CODE', -3), 'verifynumber', WRONG_CODE, [true, false]],
  [signIn, refusal('ERROR_PASSWORD'), 'password', WRONG_PASSWORD, [false, false]],
  [signIn, tooLong, 'password', WRONG_PASSWORD, [false, false]],
  [register, refusal('ERROR_VERIFY_CODE', -3), 'verifynumber', WRONG_CODE, [false, true]],
  [register, timeOut, 'toast', WRONG_CODE, [false, false]],
  [register, refusal('ERROR_CUSTOMER_EXISTS'), 'email', KNOWN, [false, false]],
  [register, tooLong, 'firstname', 'Please use a shorter name.', [false, false]],
])('%o says why the shop refused (%#)', async (fill, answer, field, message, codes) => {
  request.mockReturnValue(answer);
  const form = fill();
  const told = () => [...form.errors, ...toast.mock.calls.map(([text]) => ['toast', text])];
  await vi.waitFor(() => expect(told()).toEqual([[field, message]]));
  expect([form.codes.needCode, form.codes.regNeedCode]).toEqual(codes);
  expect(close).toHaveBeenCalledTimes(answer === timeOut ? 1 : 0);
});

it('tells the shop which account was the first on this phone', async () => {
  const storage = TestBed.inject(StorageService);
  for (const email of ['first@example.com', 'second@example.com']) {
    request.mockReturnValue(of({ loginInfo: 'token', customer: { email } }));
    register();
    await storage.getLang();
  }
  expect(request.mock.calls.map((call) => call.at(-1))).toEqual([undefined, 'first@example.com']);
});
