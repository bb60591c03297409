import { ZvDatePipe } from './date.pipe';
import { KeepHtmlPipe, PlainTextPipe, ZvHtmlPipe } from './html.pipes';
import { FmtNumberPipe, MoneyPipe, WeightPipe } from './number.pipes';
import {
  ConvertPlatformPipe,
  PackageSizePipe,
  PerPackagePipe,
  ReplacePlusPipe,
  SubstrPipe,
  ZvLabelPipe,
  ZvTranslatePipe,
} from './text.pipes';

export const PIPES = [
  ZvTranslatePipe,
  ZvLabelPipe,
  ZvHtmlPipe,
  KeepHtmlPipe,
  PlainTextPipe,
  MoneyPipe,
  FmtNumberPipe,
  WeightPipe,
  ZvDatePipe,
  SubstrPipe,
  ReplacePlusPipe,
  ConvertPlatformPipe,
  PackageSizePipe,
  PerPackagePipe,
] as const;
