import { Component } from '@angular/core';
import { ClientInfo } from '../../../core/session/client-info';
import { openHelpPage } from '../../../core/util/help-page';

/** By language. The texts in brackets are the links to the terms and to the privacy policy. */
const TERMS: Record<string, string> = {
  en: 'By continuing, you agree to our [Terms & Conditions] and [Privacy Policy]',
  de: 'Wenn Sie fortfahren, stimmen Sie unseren [Geschäftsbedingungen] und der [Datenschutzrichtlinie] zu.',
  es: 'Al continuar, aceptas nuestros [Términos y condiciones] y nuestra [Política de privacidad]',
  fr: 'En continuant, vous acceptez nos [Conditions générales] et notre [Politique de confidentialité]',
  it: 'Continuando, accetti i nostri [Termini e condizioni] e la nostra [Politica sulla riservatezza]',
  jp: '続行すると、[利用規約]と[プライバシーポリシー]に同意したことになります。',
  ru: 'Продолжая, вы принимаете [Условия использования] и [Политику конфиденциальности]',
};

/** Links to the terms and the privacy policy, which the customer accepts by signing in or registering. */
@Component({
  selector: 'app-terms',
  template: `
    @if (parts; as parts) {
      {{ parts[0] }}
      <button type="button" class="zv-link" (click)="openHelpDetail('terms')">{{ parts[1] }}</button>
      {{ parts[2] }}
      <button type="button" class="zv-link" (click)="openHelpDetail('privacy')">{{ parts[3] }}</button>
      {{ parts[4] }}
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

  get parts(): string[] | undefined {
    return TERMS[ClientInfo.instance.lang]?.split(/[[\]]/);
  }
}
