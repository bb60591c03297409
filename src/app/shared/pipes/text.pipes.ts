import { Pipe, PipeTransform } from '@angular/core';
import { hasAllArguments, translate, TranslateArgument, translateLabel } from '../../core/i18n/translate';
import { ProductCard } from '../../core/records/product-card';

type Absent = null | undefined;
type WithUnit = { base: Pick<ProductCard['base'], 'unit'> } | Absent;

/**
 * Translates a text and fills its placeholders. Returns an empty string if an argument is missing. For texts with markup use
 * `zvhtml`.
 */
@Pipe({ name: 'zvtranslate', pure: false })
export class ZvTranslatePipe implements PipeTransform {
  transform<T extends string | Absent>(text: T, ...args: TranslateArgument[]): string | Extract<T, Absent> {
    if (text == null) return text as Extract<T, Absent>;
    return hasAllArguments(text, args) ? translate(text, ...args) : '';
  }
}

/** Translates a label and adds a colon. */
@Pipe({ name: 'zvlabel', pure: false })
export class ZvLabelPipe implements PipeTransform {
  transform(text: string, ...args: TranslateArgument[]): string {
    return translateLabel(text, ...args);
  }
}

/** Cuts off a text that is too long, and adds the suffix. */
@Pipe({ name: 'substr' })
export class SubstrPipe implements PipeTransform {
  transform<T extends string | Absent>(text: T, length: number, suffix = '...'): string | T {
    return text && text.length > length ? text.slice(0, length) + suffix : text;
  }
}

/** Removes the first "+" of a text. */
@Pipe({ name: 'replacePlus' })
export class ReplacePlusPipe implements PipeTransform {
  transform(text: string | Absent): string {
    return text?.replace('+', '') ?? '';
  }
}

const COUPON_PLATFORMS: Record<string, string> = {
  ZVAPP: 'Zorvani (APP)',
  ZVSelectedAPP: 'Zorvani Selected (APP)',
  AndroidAPP: 'Zorvani (Android)',
  IOSAPP: 'Zorvani (IOS)',
  AllSelected: 'Zorvani Selected',
  AllZV: 'Zorvani',
  AndroidSelected: 'Zorvani Selected (Android)',
  IOSSelected: 'Zorvani Selected (IOS)',
};
const OTHER_COUPON_SCOPES: Record<string, string> = {
  AllAPP: 'All (APP)',
  SingkekAllZVAndAllSelected: 'Only for the first order',
};

/** Translates the scope of a coupon, such as "Only for Zorvani (APP)". Unknown codes count as "ALL". */
@Pipe({ name: 'convertPlatform', pure: false })
export class ConvertPlatformPipe implements PipeTransform {
  transform(code: string | Absent): string {
    const platform = COUPON_PLATFORMS[code ?? ''];
    return platform ? `${translate('Only for')} ${platform}` : translate(OTHER_COUPON_SCOPES[code ?? ''] ?? 'ALL');
  }
}

/** Replaces the text by "gross weight" for products sold by weight, in Japanese only. */
@Pipe({ name: 'packageSize', pure: false })
export class PackageSizePipe implements PipeTransform {
  transform<T extends string | Absent>(text: T, lang: string, product: WithUnit): string | T {
    return isJapaneseWeight(lang, product) ? '総重量' : text;
  }
}

/** Replaces the text by "including the bag" for products sold by weight, in Japanese only. */
@Pipe({ name: 'perpackage' })
export class PerPackagePipe implements PipeTransform {
  transform<T extends string | Absent>(text: T, lang: string, product: WithUnit): string | T {
    return isJapaneseWeight(lang, product) ? '(袋込み)' : text;
  }
}

function isJapaneseWeight(lang: string, product: WithUnit): boolean {
  return lang === 'jp' && product?.base?.unit === 'g';
}
