import { CommonUtils } from '../../core/util/common-utils';
import { FieldCheck } from '../../shared/form/form-page';

const PASSWORD = /^[a-z\d]{6,20}$/i;

/** Returns the checks that the field "email" is filled in and has the right format. */
export function emailChecks(trimmedEmail: string): FieldCheck[] {
  return [
    ['email', !trimmedEmail, 'Please enter your e-mail address.'],
    ['email', !CommonUtils.isEmail(trimmedEmail), 'Please enter a correct email address.'],
  ];
}

/** Returns the check that the image code in the field "verifynumber" is filled in. */
export function codeCheck(trimmedCode: string): FieldCheck {
  return ['verifynumber', !trimmedCode, 'Please enter the characters as they are shown in the image.'];
}

/** Returns the checks for "newPwd", which must have 6 to 20 letters or digits, and "repNewPwd", which must repeat it. */
export function newPasswordChecks(password: string, repetition: string): FieldCheck[] {
  const rule = 'The password should consist with 6 - 20 characters (A-Z, a-z, 0-9 only).';
  return [
    ['newPwd', !password.trim(), 'Please enter your password.'],
    ['newPwd', !PASSWORD.test(password.trim()), rule],
    ['repNewPwd', !password.trim() && !repetition.trim(), 'Please enter your password.'],
    ['repNewPwd', password !== repetition, "It doesn 't match your password. Please try again."],
  ];
}
