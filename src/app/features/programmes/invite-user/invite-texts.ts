import { Language } from '../../../core/languages';

/** Texts of the page, not HTML. The comments name the values of {0} and {1}. */
export interface InviteTexts {
  /** First text: maximum number of friends. Second text: number of friends and US dollars. */
  summary: string[];
  toPoints: string;
  steps: string;
  /** Condition of a step, for one friend and for several: number of friends. */
  friend: string;
  friends: string;
  /** Points for the first step, and points that each further step adds. */
  points: string;
  further: string;
  most: string;
  /** Maximum number of friends. */
  mostFriends: string;
  /** Maximum number of friends. */
  total: string;
  /** Maximum number of friends, and US dollars. */
  exchange: string;
  /** First and last day, in the format `days`. */
  valid: string;
  days: 'Y/M/D' | 'D/M/Y';
  again: string;
  device: string;
  questions: string;
  toService: string;
}

export const INVITE_TEXTS: Record<Language, InviteTexts> = {
  en: {
    summary: [
      'Rewards count for up to {0} invited friends.',
      '500 points = US$1. Invite {0} friends who order and pay, and earn up to ${1}.',
    ],
    toPoints: 'See your points',
    steps: 'The more friends you invite, the more you earn:',
    friend: '{0} friend orders and pays',
    friends: '{0} friends order and pay',
    points: '{0} points',
    further: 'another {0} points',
    most: 'At most',
    mostFriends: '{0} friends',
    total: 'In total for {0} friends',
    exchange: '500 points make a coupon of US$1. Invite {0} friends who order and pay, and earn up to ${1}.',
    valid: 'Valid from {0} to {1}.',
    days: 'Y/M/D',
    again:
      'If a friend registers more than once, the invitation does not count. The system decides this automatically.',
    device: 'Only one registration per device is valid.',
    questions: 'Zorvani has the final interpretation of these terms. Any other questions?',
    toService: 'Contact our customer service',
  },
  de: {
    summary: [
      'Belohnt werden bis zu {0} eingeladene Freunde.',
      '500 Punkte = 1 US$. Laden Sie {0} Freunde ein, die bestellen und bezahlen, und verdienen Sie bis zu ${1}.',
    ],
    toPoints: 'Zu Ihren Punkten',
    steps: 'Je mehr Freunde Sie einladen, desto mehr verdienen Sie:',
    friend: '{0} Freund bestellt und bezahlt',
    friends: '{0} Freunde bestellen und bezahlen',
    points: '{0} Punkte',
    further: 'weitere {0} Punkte',
    most: 'Höchstens',
    mostFriends: '{0} Freunde',
    total: 'Insgesamt für {0} Freunde',
    exchange:
      '500 Punkte ergeben einen Gutschein über 1 US$. Laden Sie {0} Freunde ein, die bestellen und bezahlen, und verdienen Sie bis zu ${1}.',
    valid: 'Gültig vom {0} - {1}.',
    days: 'D/M/Y',
    again: 'Registriert sich ein Freund mehrfach, zählt die Einladung nicht. Das entscheidet das System automatisch.',
    device: 'Pro Gerät gilt nur eine Registrierung.',
    questions: 'Die Auslegung dieser Bedingungen liegt bei Zorvani. Haben Sie noch Fragen?',
    toService: 'Zum Kundenservice',
  },
  es: {
    summary: [
      'Se premian como máximo {0} amigos invitados.',
      '500 puntos = 1 US$. Invita a {0} amigos que compren y paguen, y gana hasta ${1}.',
    ],
    toPoints: 'Ver tus puntos',
    steps: 'Cuantos más amigos invites, más ganas:',
    friend: '{0} amigo compra y paga',
    friends: '{0} amigos compran y pagan',
    points: '{0} puntos',
    further: 'otros {0} puntos',
    most: 'Como máximo',
    mostFriends: '{0} amigos',
    total: 'En total por {0} amigos',
    exchange: '500 puntos equivalen a un cupón de 1 US$. Invita a {0} amigos que compren y paguen, y gana hasta ${1}.',
    valid: 'Válido del {0} - {1}.',
    days: 'D/M/Y',
    again: 'Si un amigo se registra varias veces, la invitación no cuenta. El sistema lo decide automáticamente.',
    device: 'Solo vale un registro por dispositivo.',
    questions: 'La interpretación de estas condiciones corresponde a Zorvani. ¿Tienes otra pregunta?',
    toService: 'Contacta con atención al cliente',
  },
  fr: {
    summary: [
      'Les récompenses comptent pour {0} amis invités au maximum.',
      '500 points = 1 US$. Invitez {0} amis qui commandent et paient, et gagnez jusqu’à ${1}.',
    ],
    toPoints: 'Voir vos points',
    steps: 'Plus vous invitez d’amis, plus vous gagnez :',
    friend: '{0} ami commande et paie',
    friends: '{0} amis commandent et paient',
    points: '{0} points',
    further: '{0} points supplémentaires',
    most: 'Au maximum',
    mostFriends: '{0} amis',
    total: 'Au total pour {0} amis',
    exchange: '500 points donnent un bon de 1 US$. Invitez {0} amis qui commandent et paient, et gagnez jusqu’à ${1}.',
    valid: 'Valable du {0} - {1}.',
    days: 'D/M/Y',
    again:
      'Si un ami s’inscrit plusieurs fois, l’invitation n’est pas prise en compte. Le système en décide automatiquement.',
    device: 'Une seule inscription est valable par appareil.',
    questions: 'L’interprétation de ces conditions revient à Zorvani. Une autre question ?',
    toService: 'Contactez notre service client',
  },
  it: {
    summary: [
      'I premi valgono per un massimo di {0} amici invitati.',
      '500 punti = 1 US$. Invita {0} amici che ordinano e pagano e guadagna fino a ${1}.',
    ],
    toPoints: 'Vedi i tuoi punti',
    steps: 'Più amici inviti, più guadagni:',
    friend: '{0} amico ordina e paga',
    friends: '{0} amici ordinano e pagano',
    points: '{0} punti',
    further: 'altri {0} punti',
    most: 'Al massimo',
    mostFriends: '{0} amici',
    total: 'In totale per {0} amici',
    exchange: '500 punti valgono un coupon di 1 US$. Invita {0} amici che ordinano e pagano e guadagna fino a ${1}.',
    valid: 'Valido dal {0} - {1}.',
    days: 'D/M/Y',
    again: 'Se un amico si registra più volte, l’invito non conta. Lo decide automaticamente il sistema.',
    device: 'È valida una sola registrazione per dispositivo.',
    questions: 'L’interpretazione di queste condizioni spetta a Zorvani. Hai altre domande?',
    toService: 'Contatta il servizio clienti',
  },
  jp: {
    summary: [
      '特典の対象となるお友だちは最大{0}人です。',
      '500ポイント=1米ドル。{0}人のお友だちが注文とお支払いを済ませると、最大${1}獲得できます。',
    ],
    toPoints: 'ポイントを見る',
    steps: '招待するお友だちが多いほど、たくさんもらえます:',
    friend: '{0}人目のご注文・お支払い',
    friends: '{0}人のご注文・お支払い',
    points: '{0}ポイント',
    further: 'さらに{0}ポイント',
    most: '上限',
    mostFriends: '{0}人',
    total: '{0}人招待した場合の合計',
    exchange:
      '500ポイントを1米ドルのクーポンに交換できます。{0}人のお友だちが注文とお支払いを済ませると、最大${1}獲得できます。',
    valid: '有効期間:{0} - {1}',
    days: 'Y/M/D',
    again: 'お友だちが重複して会員登録した場合、その招待は無効になります。判定はシステムが自動で行います。',
    device: '会員登録は1台の端末につき1回のみ有効です。',
    questions: '本プログラムの最終的な解釈権はZorvaniにあります。その他のご質問は',
    toService: 'カスタマーサービスへ',
  },
  ru: {
    summary: [
      'Награда начисляется не больше чем за {0} приглашённых друзей. 500 баллов = 1 US$.',
      'Пригласите {0} друзей, которые оформят и оплатят заказ, и получите до ${1}.',
    ],
    toPoints: 'Ваши баллы',
    steps: 'Чем больше друзей вы пригласите, тем больше получите:',
    friend: 'Друзей с оплаченным заказом: {0}',
    friends: 'Друзей с оплаченным заказом: {0}',
    points: '{0} баллов',
    further: 'ещё {0} баллов',
    most: 'Не больше',
    mostFriends: '{0} друзей',
    total: 'Всего за {0} друзей',
    exchange:
      '500 баллов — это купон на 1 US$. Пригласите {0} друзей, которые оформят и оплатят заказ, и получите до ${1}.',
    valid: 'Действует: {0} - {1}.',
    days: 'Y/M/D',
    again: 'Если друг регистрируется повторно, приглашение не засчитывается. Система определяет это автоматически.',
    device: 'С одного устройства засчитывается одна регистрация.',
    questions: 'Право толкования условий остаётся за Zorvani. Есть другие вопросы?',
    toService: 'Обратитесь в службу поддержки',
  },
};
