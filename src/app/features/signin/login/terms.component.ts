import { Component } from '@angular/core';
import { ClientInfo } from '../../../core/session/client-info';
import { openHelpPage } from '../../../core/util/help-page';

/** Parts of a sentence with two links. */
interface Terms {
  before: string;
  terms: string;
  and: string;
  privacy: string;
  after?: string;
}

const TERMS: Record<string, Terms> = {
  en: {
    before: 'By continuing, you agree to our',
    terms: 'Terms & Conditions',
    and: 'and',
    privacy: 'Privacy Policy',
  },
  de: {
    before: 'Wenn Sie fortfahren, stimmen Sie unseren',
    terms: 'Geschäftsbedingungen',
    and: 'und der',
    privacy: 'Datenschutzrichtlinie',
    after: 'zu.',
  },
  es: {
    before: 'Al continuar, aceptas nuestros',
    terms: 'Términos y condiciones',
    and: 'y nuestra',
    privacy: 'Política de privacidad',
  },
  fr: {
    before: 'En continuant, vous acceptez nos',
    terms: 'Conditions générales',
    and: 'et notre',
    privacy: 'Politique de confidentialité',
  },
  it: {
    before: 'Continuando, accetti i nostri',
    terms: 'Termini e condizioni',
    and: 'e la nostra',
    privacy: 'Politica sulla riservatezza',
  },
  jp: {
    before: '続行すると、',
    terms: '利用規約',
    and: 'と',
    privacy: 'プライバシーポリシー',
    after: 'に同意したことになります。',
  },
  ru: {
    before: 'Продолжая, вы принимаете',
    terms: 'Условия использования',
    and: 'и',
    privacy: 'Политику конфиденциальности',
  },
};

/** Links to the terms and the privacy policy, which the customer accepts by signing in or registering. */
@Component({
  selector: 'app-terms',
  template: `
    @if (texts; as texts) {
      {{ texts.before }}
      <button type="button" class="zv-link" (click)="openHelpDetail('terms')">{{ texts.terms }}</button>
      {{ texts.and }}
      <button type="button" class="zv-link" (click)="openHelpDetail('privacy')">{{ texts.privacy }}</button>
      {{ texts.after }}
    }
  `,
  styles: `
    :host {
      text-align: center;
      text-wrap: balance;
      font: var(--zv-small);
      color: var(--zv-ink-2);
    }
  `,
})
export class TermsComponent {
  readonly openHelpDetail = openHelpPage;

  get texts(): Terms | undefined {
    return TERMS[ClientInfo.instance.lang];
  }
}
