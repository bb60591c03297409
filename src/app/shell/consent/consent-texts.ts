/** `before`, `link` and `after` form one text, with a link to the privacy policy. */
interface ConsentTexts {
  /**
   * Ends without a space, because the template puts one between this text and the link: "in our"
   * and "Privacy Policy." become "in our Privacy Policy." The value is interpolated, so markup in
   * it would show as plain text.
   */
  before: string;
  /**
   * The part that can be tapped. Where `after` is absent, it also carries the full stop of the
   * sentence.
   */
  link: string;
  /**
   * For languages whose sentence goes on behind the link, here Japanese. The template adds no
   * space before it, so a language that needs one must start this text with it. Left out, it
   * renders as nothing.
   */
  after?: string;
  /**
   * Label of the button that calls `choose` with `GRANTED`.
   */
  accept: string;
  /**
   * Label of the button that calls `choose` with `DENIED`.
   */
  reject: string;
}

/** Texts by language. The consent dialog can open before a dictionary is loaded. */
export const CONSENT_TEXTS: Record<string, ConsentTexts> = {
  en: {
    before:
      'Zorvani and its partners use cookies and other technologies to improve your experience, measure performance and tailor our marketing. You can find the details in our',
    link: 'Privacy Policy.',
    accept: 'Accept',
    reject: 'Reject',
  },
  de: {
    before:
      'Zorvani und seine Partner verwenden Cookies und andere Technologien, um Ihr Einkaufserlebnis zu verbessern, die Leistung zu messen und unser Marketing anzupassen. Einzelheiten finden Sie in unserer',
    link: 'Datenschutzrichtlinie.',
    accept: 'Annehmen',
    reject: 'Ablehnen',
  },
  es: {
    before:
      'Zorvani y sus socios utilizan cookies y otras tecnologías para mejorar tu experiencia, medir el rendimiento y adaptar nuestro marketing. Encontrarás los detalles en nuestra',
    link: 'Política de Privacidad.',
    accept: 'Aceptar',
    reject: 'Rechazar',
  },
  fr: {
    before:
      "Zorvani et ses partenaires utilisent des cookies et d'autres technologies pour améliorer votre expérience, mesurer les performances et adapter notre marketing. Vous trouverez tous les détails dans notre",
    link: 'Politique de confidentialité.',
    accept: 'Accepter',
    reject: 'Rejeter',
  },
  it: {
    before:
      'Zorvani e i suoi partner utilizzano cookie e altre tecnologie per migliorare la tua esperienza, misurare le prestazioni e adattare il nostro marketing. I dettagli si trovano nella nostra',
    link: 'Politica sulla Riservatezza.',
    accept: 'Accetto',
    reject: 'Rifiuta',
  },
  jp: {
    before:
      'Zorvaniとパートナーは、お客様の利便性の向上、パフォーマンスの測定、マーケティングの最適化のために、Cookieなどの技術を使用しています。詳しくは',
    link: 'プライバシーポリシ',
    after: 'ーをご覧ください。',
    accept: '賛成',
    reject: '拒否する',
  },
  ru: {
    before:
      'Zorvani и партнёры используют файлы cookie и другие технологии, чтобы сделать покупки удобнее, измерять эффективность и настраивать рекламу. Подробности — в нашей',
    link: 'Политике конфиденциальности.',
    accept: 'Согласен(на)',
    reject: 'Отклонять',
  },
};
