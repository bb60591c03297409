import { inject, Pipe, PipeTransform } from '@angular/core';
import { SafeHtml } from '@angular/platform-browser';
import { escapeHtml, plainText } from '../../core/html';
import { hasAllArguments, TranslateArgument, translateHtml } from '../../core/i18n/translate';
import { HtmlSanitizer } from '../../core/safe-html';

/** For [innerHTML]: the shop's markup with its styles, or with `convert` a plain text with its lines and links. */
@Pipe({ name: 'keepHtml' })
export class KeepHtmlPipe implements PipeTransform {
  private readonly html = inject(HtmlSanitizer);

  transform(text: string | null | undefined, convert = false): SafeHtml {
    if (!text) return '';
    return this.html.toSafeHtml(convert ? textToHtml(text) : text);
  }
}

/** What the shop's markup shows, as text: for names that are read out. */
@Pipe({ name: 'plainText' })
export class PlainTextPipe implements PipeTransform {
  transform(html: string | null | undefined): string {
    return plainText(html ?? '');
  }
}

/** For [innerHTML]: as `zvtranslate`, for a text that holds markup. Its arguments stay text, whoever typed them. */
@Pipe({ name: 'zvhtml', pure: false })
export class ZvHtmlPipe implements PipeTransform {
  private readonly html = inject(HtmlSanitizer);
  private translated = '';
  private result: SafeHtml = '';

  transform(text: string | null | undefined, ...args: TranslateArgument[]): SafeHtml {
    const translated = text && hasAllArguments(text, args) ? translateHtml(text, ...args) : '';
    // the text may follow the language at any refresh, but is cleaned only when it changed
    if (translated !== this.translated) {
      this.translated = translated;
      this.result = translated && this.html.toSafeHtml(translated);
    }
    return this.result;
  }
}

/** A link carries its address in `data-url`, for the page that opens it. */
const LINK_HTML = `<a class="zv-link" data-url="$&" target="_blank">$&</a>`;

function textToHtml(text: string): string {
  return (
    escapeHtml(text)
      .replace(/\r\n|\n|\r/g, '<br/>')
      // no blank is dropped, and lines still break between words
      .replace(/\s/g, '&nbsp;<wbr>')
      .replace(/https?:\/\/((?!&nbsp;)[^<])+/g, LINK_HTML)
  );
}
