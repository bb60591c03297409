import { CommonUtils } from '../../core/util/common-utils';
import { FieldCheck } from '../../shared/form/form-page';

/** Letters and digits only. */
const PASSWORD = /^[a-z\d]{6,20}$/i;

/** Of the trimmed address in the field "email". */
export function emailChecks(email: string): FieldCheck[] {
  return [
    ['email', !email, 'Please enter your e-mail address.'],
    ['email', !CommonUtils.isEmail(email), 'Please enter a correct email address.'],
  ];
}

/** Of the trimmed image code. */
export function codeCheck(code: string): FieldCheck {
  return ['verifynumber', !code, 'Please enter the characters as they are shown in the image.'];
}

/** Of a new password and its repetition, in the fields "newPwd" and "repNewPwd". */
export function newPasswordChecks(password: string, repetition: string): FieldCheck[] {
  const rule = 'The password should consist with 6 - 20 characters (A-Z, a-z, 0-9 only).';
  return [
    ['newPwd', !password.trim(), 'Please enter your password.'],
    ['newPwd', !PASSWORD.test(password.trim()), rule],
    ['repNewPwd', !password.trim() && !repetition.trim(), 'Please enter your password.'],
    ['repNewPwd', password !== repetition, "It doesn 't match your password. Please try again."],
  ];
}
