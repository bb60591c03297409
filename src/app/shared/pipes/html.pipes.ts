import { inject, Pipe, PipeTransform } from '@angular/core';
import { SafeHtml } from '@angular/platform-browser';
import { escapeHtml, plainText } from '../../core/html';
import { hasAllArguments, TranslateArgument, translateHtml } from '../../core/i18n/translate';
import { HtmlSanitizer } from '../../core/safe-html';

/**
 * For [innerHTML]: cleans HTML of the server, and keeps its styles. With `convert`, turns a plain text into HTML with line
 * breaks and links.
 */
@Pipe({ name: 'keepHtml' })
export class KeepHtmlPipe implements PipeTransform {
  private readonly html = inject(HtmlSanitizer);

  transform(text: string | null | undefined, convert = false): SafeHtml {
    if (!text) return '';
    return this.html.toSafeHtml(convert ? textToHtml(MARKUP.test(text) ? textOfHtml(text) : text) : text);
  }
}

/** Removes the markup from HTML, for example for an `aria-label`. */
@Pipe({ name: 'plainText' })
export class PlainTextPipe implements PipeTransform {
  transform(html: string | null | undefined): string {
    return plainText(html ?? '');
  }
}

/** For [innerHTML]: translates a text with HTML. */
@Pipe({ name: 'zvhtml', pure: false })
export class ZvHtmlPipe implements PipeTransform {
  private readonly html = inject(HtmlSanitizer);
  private translated = '';
  private result: SafeHtml = '';

  /**
   * Returns the translated HTML, sanitized, or an empty text until all arguments are there. HTML in the arguments is shown as
   * text.
   */
  transform(text: string | null | undefined, ...args: TranslateArgument[]): SafeHtml {
    const translated = text && hasAllArguments(text, args) ? translateHtml(text, ...args) : '';
    // runs in each change detection, but cleans the text only after a change
    if (translated !== this.translated) {
      this.translated = translated;
      this.result = translated && this.html.toSafeHtml(translated);
    }
    return this.result;
  }
}

/** Link without `href`: the page has to open the URL in `data-url`. */
const LINK_HTML = `<a class="zv-link" data-url="$&" target="_blank">$&</a>`;

/** Matches what shows that a message is HTML. Customers rarely type that, unlike "<a.lind@example.com>". */
const MARKUP = /<br\s*\/?>|<\/(p|div|span|a|li|td)>|&(amp|lt|gt|quot|nbsp|#\d+);/i;

/** Returns the text of an HTML message, with its line breaks and the URLs of its links, each only once. */
function textOfHtml(html: string): string {
  const withUrls = html.replace(/<a\b[^>]*?href="(https?:[^"]+)"[^>]*>(\1)?/gi, '$1 ');
  return plainText(withUrls.replace(/<(br|ul|ol|\/(p|div|li|h\d|t[dhr]))\b[^>]*>\s*/gi, '\n')).trim();
}

/** Escapes a plain text, keeps its spaces and line breaks, and turns its URLs into links. */
function textToHtml(text: string): string {
  return (
    escapeHtml(text)
      .replace(/\r\n|\n|\r/g, '<br/>')
      // keeps all spaces, and still allows line breaks between words
      .replace(/\s/g, '&nbsp;<wbr>')
      .replace(/https?:\/\/((?!&nbsp;)[^<])+/g, LINK_HTML)
  );
}
