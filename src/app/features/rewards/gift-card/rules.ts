import { Language } from '../../../core/languages';

interface Rules {
  use: RuleList;
  limits: RuleList;
  /** Recommendation of gift cards, below the rules. */
  end: string;
}

interface RuleList {
  heading: string;
  /** One of them contains a link, in brackets. */
  points: string[];
}

export const RULES: Partial<Record<Language, Rules>> = {
  en: {
    use: {
      heading: 'How to use a gift card',
      points: [
        'Enter its code at the checkout, and its value is deducted automatically.\nThe balance pays for the whole order, goods and shipping, without a minimum.',
        'What is left stays on the card until it is spent.',
        'You can use a card several times. The balance in your account is updated after each use.',
        'Enter the code in your account and see the current balance at [this link].',
        'All gift cards that you have received, their balances and what they paid for are in your account.',
      ],
    },
    limits: {
      heading: 'Restrictions',
      points: [
        'Gift cards that have been bought or given cannot be refunded.',
        'Gift cards never expire. They cannot be exchanged for cash, transferred or returned.',
        'An order with a gift card cannot be cancelled once it is paid.',
        'Unless the order is pending or cancelled, we email the card to its recipient at midnight (12:00 a.m.) on the date that you have chosen.',
        'We issue no printed or customized invoices for gift cards.',
        'Any questions? Please [contact our customer service].',
      ],
    },
    end: 'A Zorvani gift card is a great present for anyone who makes jewelry. It pays for everything that we sell online.',
  },
  de: {
    use: {
      heading: 'So verwenden Sie eine Geschenkkarte',
      points: [
        'Geben Sie den Code an der Kasse ein, der Betrag wird automatisch abgezogen.\nDas Guthaben gilt für die ganze Bestellung, für Waren und Versand, ohne Mindestbestellwert.',
        'Ein Rest bleibt auf der Karte, bis er aufgebraucht ist.',
        'Sie können eine Karte mehrmals verwenden. Das Guthaben in Ihrem Konto wird nach jeder Zahlung aktualisiert.',
        'Geben Sie den Code in Ihrem Konto ein. Das aktuelle Guthaben sehen Sie [unter diesem Link].',
        'Alle Geschenkkarten, die Sie erhalten haben, mit Guthaben und Verwendung, finden Sie in Ihrem Konto.',
      ],
    },
    limits: {
      heading: 'Einschränkungen',
      points: [
        'Gekaufte oder verschenkte Geschenkkarten werden nicht erstattet.',
        'Geschenkkarten verfallen nicht. Sie können weder ausgezahlt noch übertragen oder zurückgegeben werden.',
        'Eine Bestellung mit Geschenkkarten kann nach der Zahlung nicht mehr storniert werden.',
        'Sofern die Bestellung nicht unbezahlt oder storniert ist, geht die Karte um Mitternacht (0:00 Uhr) am gewählten Tag per E-Mail an die beschenkte Person.',
        'Für Geschenkkarten stellen wir keine gedruckten oder individuellen Rechnungen aus.',
        'Bei Fragen [wenden Sie sich bitte an unseren Kundenservice].',
      ],
    },
    end: 'Eine Geschenkkarte von Zorvani ist ein schönes Geschenk für alle, die Schmuck machen, und gilt online für unser ganzes Sortiment.',
  },
  es: {
    use: {
      heading: 'Cómo usar una tarjeta regalo',
      points: [
        'Introduce el código al pagar y el importe se descuenta automáticamente.\nEl saldo cubre todo el pedido, productos y envío, sin importe mínimo.',
        'Lo que sobra se queda en la tarjeta hasta que lo gastes.',
        'Puedes usar una tarjeta varias veces. El saldo de tu cuenta se actualiza después de cada uso.',
        'Introduce el código en tu cuenta y consulta el saldo actual en [este enlace].',
        'En tu cuenta están todas las tarjetas regalo que has recibido, con su saldo y su historial de uso.',
      ],
    },
    limits: {
      heading: 'Restricciones',
      points: [
        'Las tarjetas regalo compradas o regaladas no se reembolsan.',
        'Las tarjetas regalo no caducan. No se pueden canjear por dinero, transferir ni devolver.',
        'Un pedido con tarjetas regalo no se puede cancelar después del pago.',
        'Salvo que el pedido esté pendiente o cancelado, enviamos la tarjeta por correo electrónico a su destinatario a medianoche (00:00) del día elegido.',
        'No emitimos facturas impresas ni personalizadas de las tarjetas regalo.',
        'Si tienes preguntas, [contacta con nuestro servicio de atención al cliente].',
      ],
    },
    end: 'Una tarjeta regalo de Zorvani es un buen regalo para quien hace bisutería, y sirve para todo lo que vendemos en línea.',
  },
  fr: {
    use: {
      heading: 'Comment utiliser une carte cadeau',
      points: [
        'Saisissez le code au moment de payer : le montant est déduit automatiquement.\nLe solde couvre toute la commande, produits et livraison, sans minimum d’achat.',
        'Le reste demeure sur la carte jusqu’à ce qu’il soit dépensé.',
        'Une carte peut servir plusieurs fois. Le solde de votre compte est mis à jour après chaque utilisation.',
        'Saisissez le code dans votre compte et consultez le solde actuel sur [cette page].',
        'Toutes les cartes cadeaux reçues, leur solde et leur historique se trouvent dans votre compte.',
      ],
    },
    limits: {
      heading: 'Restrictions',
      points: [
        'Les cartes cadeaux achetées ou offertes ne sont pas remboursées.',
        'Les cartes cadeaux n’expirent jamais. Elles ne peuvent être ni échangées contre de l’argent, ni transférées, ni retournées.',
        'Une commande contenant une carte cadeau ne peut plus être annulée après le paiement.',
        'Sauf si la commande est en attente ou annulée, la carte est envoyée par e-mail à son destinataire à minuit (0 h 00) le jour choisi.',
        'Nous n’établissons pas de facture papier ou personnalisée pour les cartes cadeaux.',
        'Une question ? [Contactez notre service client].',
      ],
    },
    end: 'Une carte cadeau Zorvani fera plaisir à tous ceux qui créent des bijoux, et elle est valable en ligne sur tous nos produits.',
  },
  it: {
    use: {
      heading: 'Come usare una carta regalo',
      points: [
        'Inserisci il codice alla cassa e l’importo viene detratto automaticamente.\nIl saldo copre l’intero ordine, prodotti e spedizione, senza importo minimo.',
        'Ciò che avanza resta sulla carta finché non lo spendi.',
        'Puoi usare una carta più volte. Il saldo nel tuo account si aggiorna dopo ogni utilizzo.',
        'Inserisci il codice nel tuo account e controlla il saldo attuale a [questo link].',
        'Nel tuo account trovi tutte le carte regalo ricevute, con il saldo e lo storico degli utilizzi.',
      ],
    },
    limits: {
      heading: 'Limitazioni',
      points: [
        'Le carte regalo acquistate o regalate non sono rimborsabili.',
        'Le carte regalo non scadono. Non si possono convertire in denaro, trasferire o restituire.',
        'Un ordine che contiene carte regalo non si può annullare dopo il pagamento.',
        'Salvo ordini in attesa o annullati, la carta viene inviata per e-mail al destinatario a mezzanotte (00:00) del giorno scelto.',
        'Per le carte regalo non emettiamo fatture cartacee o personalizzate.',
        'Per qualsiasi domanda [contatta il nostro servizio clienti].',
      ],
    },
    end: 'Una carta regalo Zorvani è un bel pensiero per chi crea gioielli, e vale online per tutti i nostri prodotti.',
  },
  jp: {
    use: {
      heading: 'ギフトカードのご利用方法',
      points: [
        'ご購入手続きの際にコードを入力すると、金額が自動的に差し引かれます。\n残高は商品代金と送料を含むご注文全体にご利用いただけます。最低購入金額はありません。',
        '使い切れなかった分は、なくなるまでカードに残ります。',
        '1枚のカードを何度でもご利用いただけます。ご利用のたびにアカウントの残高が更新されます。',
        'アカウントでコードを入力すると、現在の残高を[こちらのページ]で確認できます。',
        '受け取ったすべてのギフトカードとその残高、ご利用履歴は、アカウントでご覧いただけます。',
      ],
    },
    limits: {
      heading: 'ご注意',
      points: [
        'ご購入済み、または贈呈済みのギフトカードは返金できません。',
        'ギフトカードに有効期限はありません。換金、譲渡、返品はできません。',
        'ギフトカードを含むご注文は、お支払い後にキャンセルできません。',
        'ご注文が未払いまたはキャンセルでないかぎり、ギフトカードはご指定日の午前0時にメールで送られます。',
        '紙の請求書や書式を指定した請求書は発行しておりません。',
        'ご不明な点は[カスタマーサービスまでお問い合わせ]ください。',
      ],
    },
    end: 'Zorvaniのギフトカードは、アクセサリーを手作りする方への贈り物にぴったりです。オンラインの全商品にご利用いただけます。',
  },
  ru: {
    use: {
      heading: 'Как пользоваться подарочной картой',
      points: [
        'Введите код при оформлении заказа, и сумма спишется автоматически.\nБалансом можно оплатить весь заказ, товары и доставку, без минимальной суммы.',
        'Остаток хранится на карте, пока вы его не потратите.',
        'Картой можно пользоваться несколько раз. Баланс в вашем аккаунте обновляется после каждой оплаты.',
        'Введите код в своём аккаунте, и вы увидите текущий баланс по [этой ссылке].',
        'Все полученные подарочные карты, их баланс и история использования есть в вашем аккаунте.',
      ],
    },
    limits: {
      heading: 'Ограничения',
      points: [
        'Деньги за купленные или подаренные карты не возвращаются.',
        'Подарочные карты бессрочны. Их нельзя обменять на деньги, передать другому или вернуть.',
        'Заказ с подарочной картой нельзя отменить после оплаты.',
        'Если заказ оплачен и не отменён, карта придёт получателю по электронной почте в полночь (00:00) выбранного дня.',
        'Мы не выставляем на подарочные карты бумажные или индивидуальные счета.',
        'Остались вопросы? [Напишите в нашу службу поддержки].',
      ],
    },
    end: 'Подарочная карта Zorvani обрадует каждого, кто делает украшения. Ею можно оплатить любой товар в нашем интернет-магазине.',
  },
};
