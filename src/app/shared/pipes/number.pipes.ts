import { Pipe, PipeTransform } from '@angular/core';
import { formatMoney } from '../../core/money/format-money';
import { NumberFormat } from '../../core/money/number-format';

type Amount = number | null | undefined;

/** Formats an amount in the customer's currency. With `convert`, converts it from US dollars first. */
@Pipe({ name: 'money', pure: false })
export class MoneyPipe implements PipeTransform {
  transform(amount: Amount, withoutSign = false, convert = false): string | undefined {
    return isAmount(amount) ? formatMoney(amount, withoutSign, convert) : undefined;
  }
}

@Pipe({ name: 'fmtNumber' })
export class FmtNumberPipe implements PipeTransform {
  transform(value: Amount): string | undefined {
    return isAmount(value) ? NumberFormat.format(String(value)) : undefined;
  }
}

@Pipe({ name: 'weight' })
export class WeightPipe implements PipeTransform {
  transform(grams: Amount): string | undefined {
    return isAmount(grams) ? `${NumberFormat.format(String(grams))} g` : undefined;
  }
}

/** False also for NaN, the result of a calculation with a missing value. */
function isAmount(value: Amount): value is number {
  return value != null && !Number.isNaN(value);
}
