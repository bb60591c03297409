import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { type Language, LANGUAGES } from '../../src/app/core/languages';
import type { HelpArticle } from '../../src/app/core/records/help';
import type { GlobalNotice } from '../../src/app/core/records/session';
import type { Call, Routes } from '../call';
import {
  euThemeRecord,
  homeCustomerRecord,
  homeGuestRecord,
  homeOtherRecord,
  homeRecord,
  promotionRecord,
  recommendationCategories,
} from '../home';
import { rememberInviter } from '../programmes';
import { translate } from '../translations';
import { linkCond, linkLanguage, linkTarget } from '../web-site';

const FOLDER = dirname(fileURLToPath(import.meta.url));
const DICTIONARY_FOLDER = join(FOLDER, '../data/i18n');
const APP_DICTIONARY_FOLDER = join(FOLDER, '../../src/assets/i18n');

const EU_SITES: Language[] = ['de', 'es', 'fr', 'it'];

const SITE_CURRENCIES: Partial<Record<Language, string>> = {
  de: 'EUR',
  es: 'EUR',
  fr: 'EUR',
  it: 'EUR',
  jp: 'JPY',
  ru: 'RUB',
};

const HELP_ARTICLES: HelpArticle[] = [
  { id: 101, helpCategoryId: 2, title: 'How do I place an order?' },
  { id: 112, helpCategoryId: 3, title: 'Which payment methods can I use?' },
  { id: 116, helpCategoryId: 4, title: 'How long does shipping take?' },
  { id: 118, helpCategoryId: 4, title: 'Do I have to pay import duties?' },
  { id: 124, helpCategoryId: 5, title: 'An item is missing or broken. What can I do?' },
  { id: 131, helpCategoryId: 6, title: 'How do I use a coupon?' },
  { id: 140, helpCategoryId: 7, title: 'What do the hole sizes of beads mean?' },
  { id: 182, helpCategoryId: 14, title: 'What is a pre-order, and when is it ready?' },
  { id: 119, helpCategoryId: 1, title: 'Terms & Conditions' },
  { id: 127, helpCategoryId: 1, title: 'Privacy Policy' },
];

export function notices({ lang }: Call): GlobalNotice[] {
  const [when, rest] = [
    'Orders placed from Friday noon on leave us on Tuesday.',
    'All prices and stocks stay as they are.',
  ].map((text) => translate(text, lang));
  const title = translate('Our warehouse moves on the last weekend of the month', lang);
  return [{ position: ',1,2,', title, contents: `<p>${when} <b>${rest}</b></p>` }];
}

const helpArticles = ({ lang }: Call) =>
  HELP_ARTICLES.map((article) => ({ ...article, title: translate(article.title, lang) }));

/**
 * Returns the translations built into the app and those of the shop, which has a folder for each part of the app. Reads
 * the files for each request, so that changes show without a restart.
 */
export function dictionary(lang: string): Record<string, string> {
  if (!LANGUAGES.some((code) => code === lang)) return {};
  const folders = [
    APP_DICTIONARY_FOLDER,
    ...readdirSync(DICTIONARY_FOLDER).map((part) => join(DICTIONARY_FOLDER, part)),
  ];
  const files = folders.map((folder) => join(folder, `${lang}.json`)).filter((file) => existsSync(file));
  const texts: Record<string, string> = {};
  for (const file of files) {
    for (const [text, translation] of Object.entries<string>(JSON.parse(readFileSync(file, 'utf8')))) {
      // the app has some keys in English only, such as "tabtitle.Home"
      if (texts[text] && !text.endsWith(texts[text])) throw new Error(`"${text}" is translated again in ${file}`);
      texts[text] = translation;
    }
  }
  return texts;
}

const currencyOf = ({ state }: Call, code = 'USD') =>
  state.currencies.find((currency) => currency.code === code) ?? state.currencies[0];

export const startRoutes: Routes = {
  'GET assets/i18n/:file': ({ params }) => dictionary(params['file'].replace(/\.json$/, '')),

  'GET index/getIsRuCountry': ({ site }) => (site === 'ru' ? 1 : 0),
  'GET index/getSiteByIp': (call) => ({ site: call.site, appCurrency: currencyOf(call, SITE_CURRENCIES[call.site]) }),
  'GET index/checkUpdate': () => '0',
  // bit 2 shows the menu entry for free shipping
  'GET index/menuState': () => 2,
  'GET index/getIosRateUrl': () => 'https://apps.example.com/zorvani?rate',
  'GET index/getPrivacyPolicyState': ({ site }) => ({ state: EU_SITES.includes(site) ? 0 : 1, data: site }),
  'GET index/getNotification': notices,

  'GET index/newHomeDataNoCustomer': homeGuestRecord,
  'GET index/newHomeDataHavCustomer': homeCustomerRecord,
  'GET index/otherHomeData': homeOtherRecord,
  'GET index/newHomeData': homeRecord,
  'GET index/promotionHome': promotionRecord,
  'GET index/likeCategoryName': (call) => ({ state: 1, data: recommendationCategories(call) }),
  'GET product/newEuThemeData': euThemeRecord,

  'GET index/getDeepLinkToPage/:currency': (call) => {
    rememberInviter(call.query['url'], call.session, call.state.accounts);
    return linkTarget(call.query['url'], currencyOf(call, call.params['currency']));
  },
  'GET index/getDeepLinkUrl': ({ state, session, currency }) => {
    rememberInviter(state.deferredLink, session, state.accounts);
    return (
      state.deferredLink && { ...linkTarget(state.deferredLink, currency), lang: linkLanguage(state.deferredLink) }
    );
  },
  'POST index/updateDeepLinkUrlIsOpen': ({ state }) => (state.deferredLink = undefined),
  'GET index/jumpPage': ({ query }) => linkCond(query['url']),
  'GET index/urlParse': ({ query }) => ({ state: 1, data: linkCond(query['url']) }),

  'GET index/helpCenter': (call) => helpArticles(call).slice(0, 6),
  'GET index/searchHelp': (call) => {
    const words = (call.query['keyword'] ?? '').toLowerCase().split(/\s+/);
    return helpArticles(call).filter(({ title }) => words.every((word) => title.toLowerCase().includes(word)));
  },

  'POST index/jslogs': () => null,
  'POST index/uploadAppTrackInfo': () => null,
  'POST index/pageLoadTracking': () => null,
  'GET index/appLoginDataRecording': () => null,
  'GET index/recordForcedUpdateInfo': () => null,
};
