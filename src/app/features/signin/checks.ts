import { CommonUtils } from '../../core/util/common-utils';
import { FieldCheck } from '../../shared/form/form-page';

const PASSWORD = /^[a-z\d]{6,20}$/i;

/** Returns the checks of a trimmed e-mail address in the field "email". */
export function emailChecks(email: string): FieldCheck[] {
  return [
    ['email', !email, 'Please enter your e-mail address.'],
    ['email', !CommonUtils.isEmail(email), 'Please enter a correct email address.'],
  ];
}

/** Returns the check of a trimmed image code in the field "verifynumber". */
export function codeCheck(code: string): FieldCheck {
  return ['verifynumber', !code, 'Please enter the characters as they are shown in the image.'];
}

/** Returns the checks of a new password and its repetition in the fields "newPwd" and "repNewPwd". */
export function newPasswordChecks(password: string, repetition: string): FieldCheck[] {
  const rule = 'The password should consist with 6 - 20 characters (A-Z, a-z, 0-9 only).';
  return [
    ['newPwd', !password.trim(), 'Please enter your password.'],
    ['newPwd', !PASSWORD.test(password.trim()), rule],
    ['repNewPwd', !password.trim() && !repetition.trim(), 'Please enter your password.'],
    ['repNewPwd', password !== repetition, "It doesn 't match your password. Please try again."],
  ];
}
