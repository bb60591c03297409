/*
 * Holds the wording of the invitation page in seven languages, and the type that each of them has
 * to fill. The page takes the entry for the customer's language, or the English one if there is
 * none, and puts numbers into the placeholders. Because the record is keyed by `Language`, a
 * language without an entry, or an entry without one of the texts, doesn't compile. The compiler
 * can't see a lost placeholder, though; the spec next to this code checks those that stand for
 * amounts and dates.
 */
import { Language } from '../../../core/languages';

/** Texts of the page, not HTML. */
export interface InviteTexts {
  /** {0}: maximum number of friends. {1}: maximum reward in US dollars. */
  summary: string[];
  /**
   * Speaks of the points that the customer already has, not of those that an invitation could
   * bring.
   */
  pointsLink: string;
  /**
   * Includes the closing colon, because its spacing depends on the language: French has a space
   * before it.
   */
  rewardsHeading: string;
  /** Condition of a reward. {0}: number of friends. */
  oneFriend: string;
  /**
   * Condition for any number of friends but 1, so 2 gives "2 friends order and pay". A language
   * has to fill both texts even if they are equal, as in Russian, where the number follows a colon
   * and the noun needs no plural form to match it. {0}: number of friends.
   */
  severalFriends: string;
  /** First reward, or all rewards. {0}: number of points. */
  points: string;
  /** Each further reward. {0}: number of points. */
  furtherPoints: string;
  /**
   * Label that belongs to `maxFriends`: with 10 friends, the two read "At most" and "10 friends".
   * The number belongs in the other text, not here.
   */
  maxFriendsLabel: string;
  /** {0}: maximum number of friends. */
  maxFriends: string;
  /** {0}: maximum number of friends. */
  totalForFriends: string;
  /** {0}: maximum number of friends. {1}: maximum reward in US dollars. */
  exchangeNote: string;
  /** {0} and {1}: first and last day, in the format `dateFormat`. */
  validity: string;
  /**
   * Order of day, month and year in `validity`. English, Japanese and Russian put the year first,
   * the other four languages the day. Only these two formats are accepted by the type.
   */
  dateFormat: 'Y/M/D' | 'D/M/Y';
  /**
   * This text and the next three have no placeholders, and the spec doesn't check them.
   */
  duplicatesNote: string;
  deviceNote: string;
  /**
   * Ends with a question that `serviceLink` answers, so translate the two together. In Japanese
   * they even form a single sentence, which starts here and ends in the link.
   */
  questionsNote: string;
  serviceLink: string;
}

/**
 * Keep the quotes around texts with `${1}` plain. The dollar sign there is the currency and {1}
 * the placeholder: with 10 friends and 50 dollars, the English text ends in "Invite 10 friends who
 * order and pay, and earn up to $50." Between backticks, `${1}` would be evaluated to "1", and the
 * amount would be lost. The rate of 500 points for one US dollar is part of the wording, not a
 * placeholder, so a new rate means changing `summary` and `exchangeNote` in every language. Don't
 * rely on what a single entry of `summary` says: Russian has the rate in the first one, the others
 * in the second.
 */
export const INVITE_TEXTS: Record<Language, InviteTexts> = {
  en: {
    summary: [
      'Rewards count for up to {0} invited friends.',
      '500 points = US$1. Invite {0} friends who order and pay, and earn up to ${1}.',
    ],
    pointsLink: 'See your points',
    rewardsHeading: 'The more friends you invite, the more you earn:',
    oneFriend: '{0} friend orders and pays',
    severalFriends: '{0} friends order and pay',
    points: '{0} points',
    furtherPoints: 'another {0} points',
    maxFriendsLabel: 'At most',
    maxFriends: '{0} friends',
    totalForFriends: 'In total for {0} friends',
    exchangeNote: '500 points make a coupon of US$1. Invite {0} friends who order and pay, and earn up to ${1}.',
    validity: 'Valid from {0} to {1}.',
    dateFormat: 'Y/M/D',
    duplicatesNote:
      'If a friend registers more than once, the invitation does not count. The system decides this automatically.',
    deviceNote: 'Only one registration per device is valid.',
    questionsNote: 'Zorvani has the final interpretation of these terms. Any other questions?',
    serviceLink: 'Contact our customer service',
  },
  de: {
    summary: [
      'Belohnt werden bis zu {0} eingeladene Freunde.',
      '500 Punkte = 1 US$. Laden Sie {0} Freunde ein, die bestellen und bezahlen, und verdienen Sie bis zu ${1}.',
    ],
    pointsLink: 'Zu Ihren Punkten',
    rewardsHeading: 'Je mehr Freunde Sie einladen, desto mehr verdienen Sie:',
    oneFriend: '{0} Freund bestellt und bezahlt',
    severalFriends: '{0} Freunde bestellen und bezahlen',
    points: '{0} Punkte',
    furtherPoints: 'weitere {0} Punkte',
    maxFriendsLabel: 'Höchstens',
    maxFriends: '{0} Freunde',
    totalForFriends: 'Insgesamt für {0} Freunde',
    exchangeNote:
      '500 Punkte ergeben einen Gutschein über 1 US$. Laden Sie {0} Freunde ein, die bestellen und bezahlen, und verdienen Sie bis zu ${1}.',
    validity: 'Gültig vom {0} - {1}.',
    dateFormat: 'D/M/Y',
    duplicatesNote:
      'Registriert sich ein Freund mehrfach, zählt die Einladung nicht. Das entscheidet das System automatisch.',
    deviceNote: 'Pro Gerät gilt nur eine Registrierung.',
    questionsNote: 'Die Auslegung dieser Bedingungen liegt bei Zorvani. Haben Sie noch Fragen?',
    serviceLink: 'Zum Kundenservice',
  },
  es: {
    summary: [
      'Se premian como máximo {0} amigos invitados.',
      '500 puntos = 1 US$. Invita a {0} amigos que compren y paguen, y gana hasta ${1}.',
    ],
    pointsLink: 'Ver tus puntos',
    rewardsHeading: 'Cuantos más amigos invites, más ganas:',
    oneFriend: '{0} amigo compra y paga',
    severalFriends: '{0} amigos compran y pagan',
    points: '{0} puntos',
    furtherPoints: 'otros {0} puntos',
    maxFriendsLabel: 'Como máximo',
    maxFriends: '{0} amigos',
    totalForFriends: 'En total por {0} amigos',
    exchangeNote:
      '500 puntos equivalen a un cupón de 1 US$. Invita a {0} amigos que compren y paguen, y gana hasta ${1}.',
    validity: 'Válido del {0} - {1}.',
    dateFormat: 'D/M/Y',
    duplicatesNote:
      'Si un amigo se registra varias veces, la invitación no cuenta. El sistema lo decide automáticamente.',
    deviceNote: 'Solo vale un registro por dispositivo.',
    questionsNote: 'La interpretación de estas condiciones corresponde a Zorvani. ¿Tienes otra pregunta?',
    serviceLink: 'Contacta con atención al cliente',
  },
  fr: {
    summary: [
      'Les récompenses comptent pour {0} amis invités au maximum.',
      '500 points = 1 US$. Invitez {0} amis qui commandent et paient, et gagnez jusqu’à ${1}.',
    ],
    pointsLink: 'Voir vos points',
    rewardsHeading: 'Plus vous invitez d’amis, plus vous gagnez :',
    oneFriend: '{0} ami commande et paie',
    severalFriends: '{0} amis commandent et paient',
    points: '{0} points',
    furtherPoints: '{0} points supplémentaires',
    maxFriendsLabel: 'Au maximum',
    maxFriends: '{0} amis',
    totalForFriends: 'Au total pour {0} amis',
    exchangeNote:
      '500 points donnent un bon de 1 US$. Invitez {0} amis qui commandent et paient, et gagnez jusqu’à ${1}.',
    validity: 'Valable du {0} - {1}.',
    dateFormat: 'D/M/Y',
    duplicatesNote:
      'Si un ami s’inscrit plusieurs fois, l’invitation n’est pas prise en compte. Le système en décide automatiquement.',
    deviceNote: 'Une seule inscription est valable par appareil.',
    questionsNote: 'L’interprétation de ces conditions revient à Zorvani. Une autre question ?',
    serviceLink: 'Contactez notre service client',
  },
  it: {
    summary: [
      'I premi valgono per un massimo di {0} amici invitati.',
      '500 punti = 1 US$. Invita {0} amici che ordinano e pagano e guadagna fino a ${1}.',
    ],
    pointsLink: 'Vedi i tuoi punti',
    rewardsHeading: 'Più amici inviti, più guadagni:',
    oneFriend: '{0} amico ordina e paga',
    severalFriends: '{0} amici ordinano e pagano',
    points: '{0} punti',
    furtherPoints: 'altri {0} punti',
    maxFriendsLabel: 'Al massimo',
    maxFriends: '{0} amici',
    totalForFriends: 'In totale per {0} amici',
    exchangeNote:
      '500 punti valgono un coupon di 1 US$. Invita {0} amici che ordinano e pagano e guadagna fino a ${1}.',
    validity: 'Valido dal {0} - {1}.',
    dateFormat: 'D/M/Y',
    duplicatesNote: 'Se un amico si registra più volte, l’invito non conta. Lo decide automaticamente il sistema.',
    deviceNote: 'È valida una sola registrazione per dispositivo.',
    questionsNote: 'L’interpretazione di queste condizioni spetta a Zorvani. Hai altre domande?',
    serviceLink: 'Contatta il servizio clienti',
  },
  jp: {
    summary: [
      '特典の対象となるお友だちは最大{0}人です。',
      '500ポイント=1米ドル。{0}人のお友だちが注文とお支払いを済ませると、最大${1}獲得できます。',
    ],
    pointsLink: 'ポイントを見る',
    rewardsHeading: '招待するお友だちが多いほど、たくさんもらえます:',
    oneFriend: '{0}人目のご注文・お支払い',
    severalFriends: '{0}人のご注文・お支払い',
    points: '{0}ポイント',
    furtherPoints: 'さらに{0}ポイント',
    maxFriendsLabel: '上限',
    maxFriends: '{0}人',
    totalForFriends: '{0}人招待した場合の合計',
    exchangeNote:
      '500ポイントを1米ドルのクーポンに交換できます。{0}人のお友だちが注文とお支払いを済ませると、最大${1}獲得できます。',
    validity: '有効期間:{0} - {1}',
    dateFormat: 'Y/M/D',
    duplicatesNote: 'お友だちが重複して会員登録した場合、その招待は無効になります。判定はシステムが自動で行います。',
    deviceNote: '会員登録は1台の端末につき1回のみ有効です。',
    questionsNote: '本プログラムの最終的な解釈権はZorvaniにあります。その他のご質問は',
    serviceLink: 'カスタマーサービスへ',
  },
  ru: {
    summary: [
      'Награда начисляется не больше чем за {0} приглашённых друзей. 500 баллов = 1 US$.',
      'Пригласите {0} друзей, которые оформят и оплатят заказ, и получите до ${1}.',
    ],
    pointsLink: 'Ваши баллы',
    rewardsHeading: 'Чем больше друзей вы пригласите, тем больше получите:',
    oneFriend: 'Друзей с оплаченным заказом: {0}',
    severalFriends: 'Друзей с оплаченным заказом: {0}',
    points: '{0} баллов',
    furtherPoints: 'ещё {0} баллов',
    maxFriendsLabel: 'Не больше',
    maxFriends: '{0} друзей',
    totalForFriends: 'Всего за {0} друзей',
    exchangeNote:
      '500 баллов — это купон на 1 US$. Пригласите {0} друзей, которые оформят и оплатят заказ, и получите до ${1}.',
    validity: 'Действует: {0} - {1}.',
    dateFormat: 'Y/M/D',
    duplicatesNote:
      'Если друг регистрируется повторно, приглашение не засчитывается. Система определяет это автоматически.',
    deviceNote: 'С одного устройства засчитывается одна регистрация.',
    questionsNote: 'Право толкования условий остаётся за Zorvani. Есть другие вопросы?',
    serviceLink: 'Обратитесь в службу поддержки',
  },
};
