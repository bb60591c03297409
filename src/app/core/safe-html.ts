import { inject, Injectable } from '@angular/core';
import { DomSanitizer, SafeHtml } from '@angular/platform-browser';
import DOMPurify from 'dompurify';

/** Further attributes that the server's texts may have. Pages read all of them but `target`. */
const OWN_ATTRIBUTES = ['json-data', 'skiptime', 'skipcolor', 'clickpromotionindex', 'target'];

/** Matches styles that can draw an element outside of its place, and the framework's class for whole pages. */
const OVERFLOWING_STYLES = /position|transform|translate|scale|rotate|shadow|outline|outset|margin[^;]*-\d|ion-page/;

/** Whether the text that is being sanitized matches `OVERFLOWING_STYLES`. */
let canOverflow = false;

// Elements may be positioned within the text, but not above the app.
DOMPurify.addHook('afterSanitizeAttributes', (element) => {
  const { style, className } = element as HTMLElement;
  if (!style) return;
  if (style.position && !['static', 'relative', 'absolute'].includes(style.position)) style.removeProperty('position');
  canOverflow ||= OVERFLOWING_STYLES.test(`${className};${style.cssText}`);
});

/**
 * Makes HTML from the server safe to show: it can't run code, restyle the app, ask for input or draw outside of its place.
 */
export function sanitizeHtml(html: string): string {
  // fast path, since most texts have no markup and lists show thousands of them
  if (!html.includes('<')) return html;
  canOverflow = false;
  const clean = DOMPurify.sanitize(html, {
    USE_PROFILES: { html: true },
    ADD_ATTR: OWN_ATTRIBUTES,
    FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select', 'dialog'],
    FORBID_ATTR: ['popover'],
  });
  return canOverflow ? `<div style="contain: paint">${clean}</div>` : clean;
}

/** The only class that marks HTML as trusted. */
@Injectable({ providedIn: 'root' })
export class HtmlSanitizer {
  private readonly sanitizer = inject(DomSanitizer);

  toSafeHtml(html: string): SafeHtml {
    return this.sanitizer.bypassSecurityTrustHtml(sanitizeHtml(html));
  }
}
