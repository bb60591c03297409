/** Words for each colour in all languages, with their endings. `wordsOf` has already removed a plural "s". */
const COLOUR_PATTERNS: Record<string, RegExp> = {
  red: /^(hell|dunkel)?rot(e[mnr]?)?$|^roj[ao]$|^rouge$|^ross[aeio]$|^красн|^(赤|レッド)$/,
  orange: /orange|^naranja|^aranci|^оранж|^オレンジ$/,
  yellow: /gelb|^amarill|^jaune|^giall|^ж[её]лт|^(黄|イエロー)$/,
  green: /grün|^verd[ei]?$|^verte?$|^зел[её]н|^(緑|グリーン)$/,
  turquoise: /türkis|^turques|^turches|^бирюз|^ターコイズ$/,
  blue: /blau|^azul|^bleu|^blu$|^azzurr|^celest|^син[ийяею]|^голуб|^(青|ブルー)$/,
  purple: /lila|violett|^morad|^viol(et|a$)|^фиолет|^(紫|パープル)$/,
  pink: /^ros(a|e|é|ad[ao])?$|^розов|^ピンク$/,
  multicolor: /^bunt|^multicolor|^colou?rful$|^разноцвет|^カラフル$/,
  gold: /^gold|^dorad|^dorat|^dorée?$|^oro?$|^золот|^(金|ゴールド)$/,
  silver: /^silber|^platead|^argent|^серебр|^(銀|シルバー)$/,
  copper: /^kupfer|^cobr|^cuivr|^ram(e|at[aeio])$|^медн|^銅$/,
  bronze: /^bronz|^bronc|^бронз|^ブロンズ$/,
  black: /schwarz|^negr[ao]$|^noire?$|^ner[aeio]$|^ч[её]рн|^(黒|ブラック)$/,
  white: /wei(ß|ss)|^weis$|^blanc|^bianc|^бел[аоы]|^(白|ホワイト)$/,
  gray: /grau|^grey$|^gri(se?|gi[aeo]?)?$|^сер[аоы]|^(灰|グレー)$/,
  brown: /braun|^brun|^marr[oó]n|^коричн|^(茶|ブラウン)$/,
  beige: /^beis?$|^беж|^ベージュ$/,
};

/** Returns the English colour for a word in any language: "blue" for "blaue", "azules" and "синие". */
export const colourOfWord = (word: string): string | undefined =>
  Object.keys(COLOUR_PATTERNS).find((colour) => colour === word || COLOUR_PATTERNS[colour].test(word));
