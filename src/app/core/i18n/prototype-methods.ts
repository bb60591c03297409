import { translate, TranslateArgument } from './translate';

declare global {
  interface String {
    /** See `translate`. */
    zvtranslate(...args: TranslateArgument[]): string;
    /** Replaces each "{i}" by argument i, without translating the text. */
    format(...args: unknown[]): string;
  }
  interface Array<T> {
    /** Compares with `===`. */
    contains(value: T): boolean;
  }
}

let isInstalled = false;

/** Adds `zvtranslate()` and `format()` to all strings, and `contains()` to all arrays. */
export function installPrototypeMethods(): void {
  if (isInstalled) return;
  isInstalled = true;
  addMethod(String.prototype, 'zvtranslate', function (this: string, ...args: TranslateArgument[]) {
    return translate(String(this), ...args);
  });
  addMethod(String.prototype, 'format', function (this: string, ...args: unknown[]) {
    return args.reduce<string>((text, arg, i) => text.replaceAll(`{${i}}`, () => String(arg)), String(this));
  });
  addMethod(Array.prototype, 'contains', function (this: unknown[], value: unknown) {
    return this.indexOf(value) >= 0;
  });
}

// not enumerable, so that `for … in` skips the methods
function addMethod(prototype: object, name: string, value: (...args: never[]) => unknown): void {
  Object.defineProperty(prototype, name, { value, configurable: true, writable: true });
}
