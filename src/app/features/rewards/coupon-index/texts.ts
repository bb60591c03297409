import { Language } from '../../../core/languages';

/** Discounts in words, before and after the name of the products. Examples: "30 %" for {0}, "Rabatt" for {1}. */
export const DISCOUNTS: Partial<Record<Language, [beforeProducts: string, afterProducts: string]>> = {
  fr: ["Jusqu'à {0}", "Jusqu'à {0} de Rabais"],
  de: ['Bis zu {0} {1}', 'bis zu {0} {1}'],
  es: ['Hasta un {0} OFF', 'Hasta un {0} OFF'],
  it: ['Fino al {0} OFF', 'Fino al {0} OFF'],
  jp: ['MAX {0}', 'MAX {0} OFF'],
  ru: ['Скидки до {0}', 'Скидки до {0}'],
};

interface Notice {
  heading: string;
  /** The last one has a link to the customer's coupons, in brackets. */
  rules: string[];
}

/** Rules for the free coupons. English has no rules. */
export const NOTICES: Partial<Record<Language, Notice>> = {
  de: {
    heading: 'Hinweis',
    rules: [
      'Der Gutschein gilt nur für den Warenwert, nicht für die Versandkosten.',
      'Jeder Gutscheincode kann einmal verwendet werden.',
      'Pro Bestellung kann nur ein Gutschein eingelöst werden.',
      'Bitte lösen Sie den Gutschein vor Ablauf der Gültigkeit ein.',
      'Ihre Gutscheine finden Sie unter Mein Konto > [Gutscheine].',
    ],
  },
  es: {
    heading: 'Aviso',
    rules: [
      'El cupón solo cubre el importe de los productos, no los gastos de envío.',
      'Cada código se puede usar una sola vez.',
      'En cada pedido se puede usar un solo cupón.',
      'Usa el cupón antes de que caduque.',
      'Encontrarás tus cupones en Mi cuenta > [Cupones].',
    ],
  },
  fr: {
    heading: 'Attention',
    rules: [
      'Le bon de réduction ne couvre que le prix des produits, pas les frais de port.',
      'Chaque code ne peut être utilisé qu’une seule fois.',
      'Un seul bon est accepté par commande.',
      'Le bon doit être utilisé avant la fin de sa validité.',
      'Vous trouverez vos bons dans Mon compte > [Bons de réduction].',
    ],
  },
  it: {
    heading: 'Avviso',
    rules: [
      'Il buono copre solo il costo dei prodotti, non la spedizione.',
      'Ogni codice può essere usato una sola volta.',
      'Per ogni ordine si può usare un solo buono.',
      'Il buono va usato prima della scadenza.',
      'I tuoi buoni si trovano in Il mio account > [Buoni sconto].',
    ],
  },
  jp: {
    heading: 'ご注意',
    rules: [
      'クーポンは商品代金のみにご利用いただけます。送料にはご利用いただけません。',
      'クーポンコードは1回限り有効です。',
      '1回のご注文でご利用いただけるクーポンは1枚です。',
      'クーポンは有効期限内にご利用ください。',
      'お持ちのクーポンは、マイページ >「[クーポン]」でご確認いただけます。',
    ],
  },
  ru: {
    heading: 'Внимание',
    rules: [
      'Купон покрывает только стоимость товаров, но не доставку.',
      'Каждый код можно использовать один раз.',
      'К одному заказу можно применить только один купон.',
      'Используйте купон до окончания срока его действия.',
      'Ваши купоны находятся в разделе Профиль > [Купоны].',
    ],
  },
};
