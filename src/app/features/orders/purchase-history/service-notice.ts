/** Notice about items that are no longer sold, by language. */
export const SERVICE_NOTICES: Record<string, [before: string, link: string, after?: string] | undefined> = {
  en: ['Some items are currently unavailable. Please', 'contact Customer Service', 'if you need assistance.'],
  de: ['Einige Produkte wurden aus dem Verkauf genommen. Bei Bedarf wenden Sie sich bitte an', 'den Kundenservice.'],
  es: [
    'Algunos artículos no están disponibles por el momento. Si lo necesita, póngase en contacto con el',
    'servicio de atención al cliente.',
  ],
  fr: [
    'Certains produits ont été retirés de la vente. Si vous en avez besoin, veuillez',
    'contacter le service client.',
  ],
  it: ['Alcuni prodotti sono stati rimossi dalla vendita. Per qualsiasi necessità, contattare', 'il Servizio Clienti.'],
  jp: ['一部商品は在庫切れです。お問い合わせは', 'カスタマーサービス', 'まで。'],
  ru: ['Некоторые товары сняты с продажи на сайте. При необходимости обратитесь в', 'службу поддержки клиентов.'],
};
