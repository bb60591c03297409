import { translate, TranslateArgument } from './translate';

declare global {
  interface String {
    /** The text in the current language, see `translate`. */
    zvtranslate(...args: TranslateArgument[]): string;
    /** Every "{i}" replaced by argument i; no translation. */
    format(...args: unknown[]): string;
  }
  interface Array<T> {
    /** Whether the list holds exactly this value: 5 is not "5". */
    contains(value: T): boolean;
  }
}

let installed = false;

/** Gives every text and list the shop's own methods. A second call does nothing. */
export function installPrototypeMethods(): void {
  if (installed) return;
  installed = true;
  add(String.prototype, 'zvtranslate', function (this: string, ...args: TranslateArgument[]) {
    return translate(String(this), ...args);
  });
  add(String.prototype, 'format', function (this: string, ...args: unknown[]) {
    return args.reduce<string>((text, arg, i) => text.replaceAll(`{${i}}`, () => String(arg)), String(this));
  });
  add(Array.prototype, 'contains', function (this: unknown[], value: unknown) {
    return this.indexOf(value) >= 0;
  });
}

// not enumerable, so that nobody finds the methods while walking through a list
function add(prototype: object, name: string, value: (...args: never[]) => unknown): void {
  Object.defineProperty(prototype, name, { value, configurable: true, writable: true });
}
