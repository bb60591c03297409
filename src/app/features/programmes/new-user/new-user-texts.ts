import { Language } from '../../../core/languages';

interface OfferRules {
  giftHeading: string;
  giftRules: [string, string];
  couponHeading: string;
  couponRules: string[];
  rightsNote: string;
}

export const OFFER_RULES: Record<Language, OfferRules> = {
  en: {
    giftHeading: 'Free Gift',
    giftRules: [
      'You pay for the shipping yourself.',
      'You can get one free gift at a time. Any further piece is charged at its original price.',
    ],
    couponHeading: 'New User Coupon',
    couponRules: [
      'We may withdraw the offer from accounts with suspicious activity and from those that break the rules.',
      'The coupon applies to the price of the items only, not to shipping.',
      'Each coupon can be used once.',
      'You can use one coupon for each order.',
      'Each coupon has an expiry date.',
      'The campaign started on December 28, 2023, and is only for users who have registered after that date.',
    ],
    rightsNote: 'Zorvani reserves all rights to this campaign.',
  },
  de: {
    giftHeading: 'Gratisgeschenk',
    giftRules: [
      'Die Versandkosten tragen Sie selbst.',
      'Sie erhalten jeweils nur ein Gratisgeschenk. Jedes weitere Stück berechnen wir zum ursprünglichen Preis.',
    ],
    couponHeading: 'Neukundengutschein',
    couponRules: [
      'Bei verdächtigen Aktivitäten oder Regelverstößen können wir ein Konto von der Aktion ausschließen.',
      'Der Gutschein gilt nur für den Warenwert, nicht für den Versand.',
      'Jeder Gutschein kann einmal eingelöst werden.',
      'Pro Bestellung gilt ein Gutschein.',
      'Jeder Gutschein hat ein Ablaufdatum.',
      'Die Aktion läuft seit dem 28. Dezember 2023 und gilt nur für alle, die sich danach registriert haben.',
    ],
    rightsNote: 'Zorvani behält sich alle Rechte an dieser Aktion vor.',
  },
  es: {
    giftHeading: 'Regalo gratis',
    giftRules: [
      'Los gastos de envío corren por tu cuenta.',
      'Solo puedes llevarte un regalo a la vez. Las unidades adicionales se cobran a su precio original.',
    ],
    couponHeading: 'Cupón para nuevos clientes',
    couponRules: [
      'Podemos retirar la oferta a las cuentas con actividad sospechosa o que incumplan las reglas.',
      'El cupón se aplica solo al precio de los artículos, no al envío.',
      'Cada cupón se puede usar una sola vez.',
      'Un cupón por pedido.',
      'Cada cupón tiene fecha de caducidad.',
      'La campaña empezó el 28 de diciembre de 2023 y es solo para quienes se hayan registrado después de esa fecha.',
    ],
    rightsNote: 'Zorvani se reserva todos los derechos sobre esta campaña.',
  },
  fr: {
    giftHeading: 'Cadeau gratuit',
    giftRules: [
      'Les frais de livraison restent à votre charge.',
      'Un seul cadeau gratuit à la fois. Toute pièce supplémentaire est facturée à son prix d’origine.',
    ],
    couponHeading: 'Bon de réduction nouveau client',
    couponRules: [
      'Nous pouvons retirer l’offre aux comptes présentant une activité suspecte ou ne respectant pas les règles.',
      'Le bon s’applique uniquement au prix des articles, pas à la livraison.',
      'Chaque bon ne peut être utilisé qu’une fois.',
      'Un seul bon par commande.',
      'Chaque bon a une date d’expiration.',
      'L’opération a commencé le 28 décembre 2023 et s’adresse uniquement aux personnes inscrites après cette date.',
    ],
    rightsNote: 'Zorvani se réserve tous les droits relatifs à cette opération.',
  },
  it: {
    giftHeading: 'Regalo gratuito',
    giftRules: [
      'Le spese di spedizione sono a tuo carico.',
      'Puoi avere un solo regalo alla volta. Ogni pezzo in più si paga al prezzo originale.',
    ],
    couponHeading: 'Coupon per nuovi clienti',
    couponRules: [
      'Possiamo ritirare l’offerta agli account con attività sospette o che violano le regole.',
      'Il coupon vale solo sul prezzo degli articoli, non sulla spedizione.',
      'Ogni coupon si può usare una volta sola.',
      'Un coupon per ordine.',
      'Ogni coupon ha una data di scadenza.',
      'La promozione è iniziata il 28 dicembre 2023 e vale solo per chi si è registrato dopo quella data.',
    ],
    rightsNote: 'Zorvani si riserva tutti i diritti su questa promozione.',
  },
  jp: {
    giftHeading: '無料プレゼント',
    giftRules: [
      '送料はお客様のご負担となります。',
      '無料プレゼントは1回につき1点までです。2点目からは通常価格をいただきます。',
    ],
    couponHeading: '新規会員クーポン',
    couponRules: [
      '不審な利用や規約違反が見られるアカウントは、特典の対象外となる場合があります。',
      'クーポンは商品代金にのみ適用され、送料には使えません。',
      'クーポンのご利用は1枚につき1回限りです。',
      '1回のご注文につき1枚までご利用いただけます。',
      'クーポンにはそれぞれ有効期限があります。',
      '本キャンペーンは2023年12月28日に始まり、同日以降に会員登録された方のみが対象です。',
    ],
    rightsNote: '本キャンペーンに関する一切の権利はZorvaniに帰属します。',
  },
  ru: {
    giftHeading: 'Бесплатный подарок',
    giftRules: [
      'Доставку вы оплачиваете сами.',
      'За один раз можно получить только один подарок. Каждый следующий оплачивается по обычной цене.',
    ],
    couponHeading: 'Купон для новых покупателей',
    couponRules: [
      'Мы можем отменить предложение для аккаунтов с подозрительной активностью или нарушением правил.',
      'Купон действует только на стоимость товаров, но не на доставку.',
      'Каждый купон можно использовать один раз.',
      'Один купон на один заказ.',
      'У каждого купона есть срок действия.',
      'Акция началась 28 декабря 2023 года и действует только для тех, кто зарегистрировался после этой даты.',
    ],
    rightsNote: 'Zorvani оставляет за собой все права на эту акцию.',
  },
};

/** Countries with free shipping for a first order. The Japanese text is about another offer, for deliveries within Japan. */
export const FREE_SHIPPING_COUNTRY_TEXTS: Record<Language, string> = {
  en: 'It is valid in all countries except the United States and Japan.',
  de: 'Es gilt in allen Ländern außer den USA und Japan.',
  es: 'Es válida en todos los países excepto Estados Unidos y Japón.',
  fr: 'Elle est valable dans tous les pays, sauf aux États-Unis et au Japon.',
  it: 'Vale in tutti i Paesi tranne gli Stati Uniti e il Giappone.',
  jp: 'お届け先が日本国内のお客様のみが対象です。',
  ru: 'Оно действует во всех странах, кроме США и Японии.',
};
