/** Returns the unencrypted body of a sign-in. The server requires these fields and fixed values, in this order. */
export function signInPayload(email: string, password: string, imageCode: string): string {
  return [email, encodeURIComponent(password), timeStamp(new Date()), 'p', 'ios', 'p', imageCode, '1'].join();
}

/**
 * Returns the unencrypted body of a registration: the fields and some fixed values, joined by commas. `firstAccountEmail`: of
 * the first account registered on this phone.
 */
export function registrationPayload(
  email: string,
  password: string,
  firstName: string,
  lastName: string,
  subscribe: boolean,
  imageCode: string,
  firstAccountEmail: string,
): string {
  const nameFields = [firstName, lastName].map(withoutCommas);
  const newsletter = subscribe ? '1' : '0';
  return [email, password, ...nameFields, newsletter, 'ios', randomText(), imageCode, firstAccountEmail, '1'].join();
}

/** Removes commas, which would shift all fields after the name. */
function withoutCommas(name: string): string {
  return name.replace(/\s*,\s*/g, ' ').trim();
}

/** Returns the local time without separators: 20260305090507. */
function timeStamp(now: Date): string {
  const date = [now.getFullYear(), now.getMonth() + 1, now.getDate()];
  const time = [now.getHours(), now.getMinutes(), now.getSeconds()];
  return [...date, ...time].map((part) => String(part).padStart(2, '0')).join('');
}

function randomText(): string {
  const digit = () => Math.floor(Math.random() * 30).toString(30);
  return Array.from({ length: 24 }, digit).join('').toUpperCase();
}
