import { Pipe, PipeTransform } from '@angular/core';
import { hasAllArguments, translate, TranslateArgument, translateLabel } from '../../core/i18n/translate';
import { ProductCard } from '../../core/records/product-card';

type Absent = null | undefined;
type WithUnit = { base: Pick<ProductCard['base'], 'unit'> } | Absent;

/**
 * The text in the current language, with its placeholders filled; nothing when the shop has left out what belongs there.
 * Shown as HTML it needs `zvhtml`.
 */
@Pipe({ name: 'zvtranslate', pure: false })
export class ZvTranslatePipe implements PipeTransform {
  transform<T extends string | Absent>(text: T, ...args: TranslateArgument[]): string | Extract<T, Absent> {
    if (text == null) return text as Extract<T, Absent>;
    return hasAllArguments(text, args) ? translate(text, ...args) : '';
  }
}

/** The name of what follows it: the text in the current language, and a colon. */
@Pipe({ name: 'zvlabel', pure: false })
export class ZvLabelPipe implements PipeTransform {
  transform(text: string, ...args: TranslateArgument[]): string {
    return translateLabel(text, ...args);
  }
}

/** Cuts a long text. */
@Pipe({ name: 'substr' })
export class SubstrPipe implements PipeTransform {
  transform<T extends string | Absent>(text: T, length: number, suffix = '...'): string | T {
    return text && text.length > length ? text.slice(0, length) + suffix : text;
  }
}

@Pipe({ name: 'replacePlus' })
export class ReplacePlusPipe implements PipeTransform {
  transform(text: string | Absent): string {
    return text?.replace('+', '') ?? '';
  }
}

/** Where a coupon may be used, when that is not everywhere. */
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
const OTHER_COUPONS: Record<string, string> = {
  AllAPP: 'All (APP)',
  SingkekAllZVAndAllSelected: 'Only for the first order',
};

/** The label of a coupon's platform code. */
@Pipe({ name: 'convertPlatform', pure: false })
export class ConvertPlatformPipe implements PipeTransform {
  transform(code: string | Absent): string {
    const platform = COUPON_PLATFORMS[code ?? ''];
    return platform ? `${translate('Only for')} ${platform}` : translate(OTHER_COUPONS[code ?? ''] ?? 'ALL');
  }
}

/** Japanese customers see the whole weight of what is sold by weight, package included. */
@Pipe({ name: 'packageSize', pure: false })
export class PackageSizePipe implements PipeTransform {
  transform<T extends string | Absent>(text: T, lang: string, product: WithUnit): string | T {
    return isJapaneseWeight(lang, product) ? '総重量' : text;
  }
}

@Pipe({ name: 'perpackage' })
export class PerPackagePipe implements PipeTransform {
  transform<T extends string | Absent>(text: T, lang: string, product: WithUnit): string | T {
    return isJapaneseWeight(lang, product) ? '(袋込み)' : text;
  }
}

function isJapaneseWeight(lang: string, product: WithUnit): boolean {
  return lang === 'jp' && product?.base?.unit === 'g';
}
