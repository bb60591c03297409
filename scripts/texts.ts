// Finds every text that the app shows, and names each that lacks a translation, with its place. Part of `npm test`; by itself:
// node --import tsx scripts/texts.ts
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import {
  type AST,
  type Binary,
  type BindingPipe,
  CombinedRecursiveAstVisitor,
  type LiteralPrimitive,
  parseTemplate,
  type TmplAstText,
  type TmplAstTextAttribute,
  tmplAstVisitAll,
} from '@angular/compiler';
import ts from 'typescript';
import { dictionary } from '../local-shop/routes/start';
import { LANGUAGES } from '../src/app/core/languages';

const APP = 'src/app';
const OWN = 'src/assets/i18n/own';

/** Whatever goes through these is shown in the customer's language. */
const PIPES = ['zvtranslate', 'zvlabel', 'zvhtml'];
const TRANSLATES = /(^|\.)(translate|translateHtml|translateLabel|zvtranslate|showLong|showBottom)$|oasts?\.show$/;

const list = (words: string) => words.trim().split(/\s*[|\n]\s*/);

/** The same in all languages. */
const NAMES = list(`
  American Express|Cartes Bancaires|DHL Multiline Entry|Diners Club|Discover|Extra Info Anschrift:|Facebook|Google
  Instagram|Maestro|Mastercard|PayPal Credit|Paypal|Pinterest|Server internal error.|Swarovski|Twitter|Visa|WhatsApp
  Zorvani|Zorvani (APP)|Zorvani (Android)|Zorvani (IOS)|Zorvani Selected|Zorvani Selected (APP)
  Zorvani Selected (Android)|Zorvani Selected (IOS)
`);

/** What no customer reads: words for the shop, its statistics and error reports. */
const UNSEEN = list(`
  Banner|Big Promotion|Clearance|Credit Card|Customer|De|En|Es|Failed after retries|Fr|Grand|Initialization failed
  Inspiration Projects Details|It|Jp|Limite|Mobile|Navigation|Normal|Not Found after retries|Order Complete
  Payment Successfully|Ranking|Ru|Search Result|Search Results|Send Email|Server internal error|Share Inspiration
  Share Product|Share SMS|Share Video|Super|System upgrade|Text too long|Top|US Dollar
`);

/** A sentence or a word as English writes them. Names such as "HomeZone" and "NEED_LOGIN" are none. */
const isWords = (text: string) =>
  /^[^A-Za-z\0]*[A-Z](.*[a-z].* |[a-z]+[^\w?=/.]*$)|^\d.* [a-z]+ [a-z]+ /s.test(text) && !/[^\P{L}a-z]/iu.test(text);
const hasLetters = (text: string) => /[a-z]/i.test(text.replace(/<[^>]+>|\{\d\}/g, ''));

/** Stands for what only the running app knows. */
const GAP = '\u0000';

interface Said {
  text: string;
  place: string;
  /** It is translated where it stands; others may be a part of what is. */
  isWhole: boolean;
}
const said: Said[] = [];

function note(text: string, place: string, isWhole: boolean): void {
  const isRead = isWhole || (isWords(text) && !UNSEEN.includes(text));
  if (isRead && !NAMES.includes(text)) said.push({ text, place, isWhole });
}

function readTemplate(template: string, placeOf: (offset: number) => string): void {
  class Reader extends CombinedRecursiveAstVisitor {
    private isTranslated = false;

    override visitText({ value, sourceSpan }: TmplAstText): void {
      note(value.trim(), placeOf(sourceSpan.start.offset), false);
    }

    override visitTextAttribute({ value, sourceSpan }: TmplAstTextAttribute): void {
      note(value, placeOf(sourceSpan.start.offset), false);
    }

    override visitPipe({ name, exp, args }: BindingPipe, context: unknown): void {
      const { isTranslated } = this;
      this.isTranslated ||= PIPES.includes(name);
      this.visit(exp as AST);
      this.isTranslated = isTranslated;
      this.visitAll(args, context);
    }

    override visitBinary(binary: Binary, context: unknown): void {
      if (/^[!=]==$/.test(binary.operation)) return;
      const { isTranslated } = this;
      // each side is a part of what is translated
      if (binary.operation === '+') this.isTranslated = false;
      super.visitBinary(binary, context);
      this.isTranslated = isTranslated;
    }

    override visitLiteralPrimitive({ value, sourceSpan }: LiteralPrimitive): void {
      if (typeof value === 'string') note(value, placeOf(sourceSpan.start), this.isTranslated);
    }
  }
  tmplAstVisitAll(new Reader(), parseTemplate(template, '', { preserveWhitespaces: true }).nodes);
}

const isLanguage = (name?: ts.Node) => LANGUAGES.some((lang) => lang !== 'en' && lang === name?.getText());

/** What the code imports, compares, throws or logs is no text, and a table by language brings its own translations. */
const isSilent = (node: ts.Node): boolean =>
  ts.isImportDeclaration(node) ||
  ts.isExportDeclaration(node) ||
  ts.isTypeNode(node) ||
  ts.isThrowStatement(node) ||
  ts.isTaggedTemplateExpression(node) ||
  (ts.isCallExpression(node) && /^console\./.test(node.expression.getText())) ||
  (ts.isBinaryExpression(node) && /^[!=]==?$/.test(node.operatorToken.getText())) ||
  (ts.isObjectLiteralExpression(node) && node.properties.some(({ name }) => isLanguage(name)));

/** A text, also one that takes several lines or has gaps. */
function textOf(node: ts.Node): string | undefined {
  if (ts.isStringLiteralLike(node)) return node.text;
  if (ts.isTemplateExpression(node))
    return node.head.text + node.templateSpans.map(({ literal }) => GAP + literal.text).join('');
  if (!ts.isBinaryExpression(node) || node.operatorToken.kind !== ts.SyntaxKind.PlusToken) return undefined;
  const [left, right] = [textOf(node.left), textOf(node.right)];
  return left === undefined || right === undefined ? undefined : left + right;
}

function readCode(file: string): void {
  const source = ts.createSourceFile(file, readFileSync(file, 'utf8'), ts.ScriptTarget.Latest, true);
  const placeOf = (offset: number) => `${file}:${source.getLineAndCharacterOfPosition(offset).line + 1}`;
  const read = (node: ts.Node, isTranslated = false): void => {
    if (isSilent(node)) return;
    if (
      ts.isPropertyAssignment(node) &&
      node.name.getText() === 'template' &&
      ts.isStringLiteralLike(node.initializer)
    ) {
      const start = node.initializer.getStart() + 1;
      return readTemplate(node.initializer.text, (offset) => placeOf(start + offset));
    }
    const text = textOf(node);
    if (text !== undefined) note(text, placeOf(node.getStart()), isTranslated);
    if (ts.isTemplateExpression(node)) return node.templateSpans.forEach(({ expression }) => read(expression));
    if (text !== undefined) return;
    if (ts.isCallExpression(node)) {
      const translates = TRANSLATES.test(node.expression.getText());
      read(node.expression, translates);
      return node.arguments.forEach((argument, i) => read(argument, translates && !i));
    }
    const hands =
      ts.isConditionalExpression(node) ||
      ts.isBinaryExpression(node) ||
      ts.isParenthesizedExpression(node) ||
      ts.isPropertyAccessExpression(node);
    ts.forEachChild(node, (child) => read(child, isTranslated && hands));
  };
  read(source);
}

for (const name of readdirSync(APP, { recursive: true, encoding: 'utf8' })) {
  const file = join(APP, name);
  if (/(?<!\.spec|\.fixture)\.ts$/.test(name)) readCode(file);
  if (!name.endsWith('.html')) continue;
  const template = readFileSync(file, 'utf8');
  readTemplate(template, (offset) => `${file}:${template.slice(0, offset).split('\n').length}`);
}

const escape = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** Whether a dictionary has the text. One with gaps or a part of one is in a longer text. */
function isIn(texts: Record<string, string>, { text, isWhole }: Said): boolean {
  if (Object.hasOwn(texts, text) || !hasLetters(text)) return true;
  if (isWhole && !text.includes(GAP)) return false;
  const form = new RegExp(text.split(GAP).map(escape).join('.+'), 's');
  return / |\0/.test(text) && Object.keys(texts).some((key) => form.test(key));
}

/** Placeholders and tags: a translation may move them, but not lose one. */
const marksOf = (text: string) => (text.match(/\{\d\}|<[^>]+>/g) ?? []).sort().join(' ');
/** The text that has this form beside a 1 or a few. */
const plain = (key: string) => key.replace(/ \((one|few)\)$/, '');

const faults: string[] = [];
const lacking = new Map<Said, string[]>();
for (const lang of LANGUAGES) {
  const file = join(OWN, `${lang}.json`);
  const own: Record<string, string> = JSON.parse(readFileSync(file, 'utf8'));
  const shop = dictionary(lang);
  for (const [key, text] of Object.entries(own)) {
    const fault = (what: string) => faults.push(`${file} ${JSON.stringify(key)} ${what}`);
    if (Object.hasOwn(shop, key)) fault('is also in the dictionary of the shop');
    if (marksOf(text) !== marksOf(key)) fault('has other placeholders or tags');
    if (hasLetters(key) && !said.some(({ text }) => text === plain(key))) fault('is shown nowhere');
  }
  // what has no entry shows as it is: in English
  if (lang === 'en') continue;
  for (const one of said) if (!isIn({ ...own, ...shop }, one)) lacking.set(one, [...(lacking.get(one) ?? []), lang]);
}
for (const [{ text, place }, langs] of lacking)
  faults.push(`${place} ${JSON.stringify(text.replaceAll(GAP, '…'))} has no translation: ${langs.join(', ')}`);

if (lacking.size) faults.push('(A word that no customer reads belongs into UNSEEN in scripts/texts.ts.)');

console.log(faults.join('\n') || `${new Set(said.map(({ text }) => text)).size} texts`);
process.exit(faults.length ? 1 : 0);
