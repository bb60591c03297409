import { inject, Injectable } from '@angular/core';
import { DomSanitizer, SafeHtml } from '@angular/platform-browser';
import DOMPurify from 'dompurify';

/** Beside the usual harmless ones: what pages read from the shop's texts when something in them is tapped. */
const OWN_ATTRIBUTES = ['json-data', 'skiptime', 'skipcolor', 'clickpromotionindex', 'target'];

/** Styles by which a thing is drawn outside of its place, and the framework's class for whole pages. */
const REACHES_OUT = /position|transform|translate|scale|rotate|shadow|outline|outset|margin[^;]*-\d|ion-page/;

/** Whether something in the text that is being cleaned reaches out. */
let reachesOut = false;

// A text may place things within itself, but not over the app.
DOMPurify.addHook('afterSanitizeAttributes', (element) => {
  const { style, className } = element as HTMLElement;
  if (!style) return;
  if (style.position && !['static', 'relative', 'absolute'].includes(style.position)) style.removeProperty('position');
  reachesOut ||= REACHES_OUT.test(`${className};${style.cssText}`);
});

/**
 * The markup without anything that could run, restyle the app or ask for input. Tags, classes, inline styles, ids and
 * data attributes stay.
 */
export function sanitizeHtml(html: string): string {
  // most texts have no markup at all, and lists show thousands of them
  if (!html.includes('<')) return html;
  reachesOut = false;
  const clean = DOMPurify.sanitize(html, {
    USE_PROFILES: { html: true },
    ADD_ATTR: OWN_ATTRIBUTES,
    FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select'],
  });
  // nothing in this box is drawn outside of it
  return reachesOut ? `<div style="contain: paint">${clean}</div>` : clean;
}

/** The only place that marks HTML as trusted. Templates come here through the pipes `keepHtml` and `zvhtml`. */
@Injectable({ providedIn: 'root' })
export class HtmlSanitizer {
  private readonly sanitizer = inject(DomSanitizer);

  toSafeHtml(html: string): SafeHtml {
    return this.sanitizer.bypassSecurityTrustHtml(sanitizeHtml(html));
  }
}
