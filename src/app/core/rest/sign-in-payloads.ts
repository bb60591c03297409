/** What signing in sends, before it is encrypted. The server reads the fields by their place. */
export function signInPayload(email: string, password: string, imageCode: string): string {
  return [email, encodeURIComponent(password), timeStamp(new Date()), 'p', 'ios', 'p', imageCode, '1'].join();
}

/** What registration sends, before it is encrypted. */
export function registrationPayload(
  email: string,
  password: string,
  firstName: string,
  lastName: string,
  subscribe: boolean,
  imageCode: string,
  registerInfo: string,
): string {
  const names = [firstName, lastName].map(withoutCommas);
  const newsletter = subscribe ? '1' : '0';
  return [email, password, ...names, newsletter, 'ios', randomText(), imageCode, registerInfo, '1'].join();
}

/** A comma in a name would move every field behind it. */
function withoutCommas(name: string): string {
  return name.replace(/\s*,\s*/g, ' ').trim();
}

/** Local time without separators: 20260305090507. */
function timeStamp(now: Date): string {
  const date = [now.getFullYear(), now.getMonth() + 1, now.getDate()];
  const time = [now.getHours(), now.getMinutes(), now.getSeconds()];
  return [...date, ...time].map((part) => String(part).padStart(2, '0')).join('');
}

/** 24 characters out of 0 to 9 and A to T. */
function randomText(): string {
  const digit = () => Math.floor(Math.random() * 30).toString(30);
  return Array.from({ length: 24 }, digit).join('').toUpperCase();
}
