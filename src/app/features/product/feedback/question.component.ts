import { Component, Input } from '@angular/core';
import { ProductQuestion } from '../../../core/records/product-detail';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';

/** A customer's question about a product, with the shop's answer. */
@Component({
  selector: 'app-question',
  imports: [ZvTranslatePipe],
  template: `
    <dl>
      <div>
        <dt>Q</dt>
        <dd>
          <b>{{ entry.question }}</b>
          <small
            >{{ 'By {0}' | zvtranslate: entry.customerName || ('Anonymous' | zvtranslate) }}, {{ entry.createDate }},
            PT</small
          >
        </dd>
      </div>
      <div>
        <dt>A</dt>
        <dd>{{ entry.answer }}</dd>
      </div>
    </dl>
  `,
  styles: `
    :host {
      display: block;
    }
    :host(:nth-of-type(n + 2)) {
      margin-top: var(--zv-3);
      padding-top: var(--zv-3);
      border-top: 1px solid var(--zv-line);
    }
    dl {
      display: grid;
      gap: var(--zv-2);
    }
    div {
      display: flex;
      gap: var(--zv-2);
    }
    dd {
      min-width: 0;
      overflow-wrap: anywhere;
    }
    dt {
      flex: none;
      width: 22px;
      height: 22px;
      border-radius: var(--zv-round-s);
      font: var(--zv-tiny);
      line-height: 22px;
      text-align: center;
      background: var(--zv-light-deep);
    }
    div + div dt {
      background: var(--zv-green-deep);
      color: var(--zv-on);
    }
    b {
      font-weight: 600;
    }
    small {
      display: block;
      font: var(--zv-small);
      color: var(--zv-ink-3);
    }
  `,
})
export class QuestionComponent {
  @Input({ required: true }) entry!: ProductQuestion;
}
