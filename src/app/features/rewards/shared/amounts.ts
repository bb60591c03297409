import { ClientInfo } from '../../../core/session/client-info';

/** Whether an amount formatted by the server is more than zero. */
export const isMoreThanZero = (text: string | number): boolean => /[1-9]/.test(String(text));

/** Returns the word for "off" on a coupon. Spanish coupons have the English one. */
export const offText = (): string => (ClientInfo.instance.lang === 'es' ? 'OFF' : 'OFF'.zvtranslate());
