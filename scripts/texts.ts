// Finds all texts that the app shows, and lists those without a translation. Part of `npm test`. To run it alone:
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
const APP_DICTIONARIES = 'src/assets/i18n/own';

const PIPES = ['zvtranslate', 'zvlabel', 'zvhtml'];
const TRANSLATING_CALL =
  /(^|\.)(translate|translateHtml|translateLabel|zvtranslate|showLong|showBottom)$|oasts?\.show$/;

const splitList = (words: string) => words.trim().split(/\s*[|\n]\s*/);

const SAME_IN_ALL_LANGUAGES = splitList(`
  American Express|Cartes Bancaires|DHL Multiline Entry|Diners Club|Discover|Extra Info Anschrift:|Facebook|Google
  Instagram|Maestro|Mastercard|PayPal Credit|Paypal|Pinterest|Server internal error.|Swarovski|Twitter|Visa|WhatsApp
  Zorvani|Zorvani (APP)|Zorvani (Android)|Zorvani (IOS)|Zorvani Selected|Zorvani Selected (APP)
  Zorvani Selected (Android)|Zorvani Selected (IOS)
`);

/** Texts that customers don't see: they are sent to the server, or belong to analytics and error reports. */
const NOT_SHOWN = splitList(`
  Banner|Big Promotion|Clearance|Credit Card|Customer|De|En|Es|Failed after retries|Fr|Grand|Initialization failed
  Inspiration Projects Details|It|Jp|Limite|Mobile|Navigation|Normal|Not Found after retries|Order Complete
  Payment Successfully|Ranking|Ru|Search Result|Search Results|Send Email|Server internal error|Share Inspiration
  Share Product|Share SMS|Share Video|Super|System upgrade|Text too long|Top|US Dollar
`);

/** Whether the text looks like English words, unlike names such as "HomeZone" and "NEED_LOGIN". */
const looksLikeText = (text: string) =>
  /^[^A-Za-z\0]*[A-Z](.*[a-z].* |[a-z]+[^\w?=/.]*$)|^\d.* [a-z]+ [a-z]+ /s.test(text) && !/[^\P{L}a-z]/iu.test(text);
const hasLetters = (text: string) => /[a-z]/i.test(text.replace(/<[^>]+>|\{\d\}/g, ''));

/** Replaces the parts of a text that are only known at run time. */
const PLACEHOLDER = '\u0000';

interface FoundText {
  text: string;
  place: string;
  /** Whether the text is translated as a whole. Other texts may be a part of a translated one. */
  isWhole: boolean;
}
const foundTexts: FoundText[] = [];

function addText(text: string, place: string, isWhole: boolean): void {
  const isShown = isWhole || (looksLikeText(text) && !NOT_SHOWN.includes(text));
  if (isShown && !SAME_IN_ALL_LANGUAGES.includes(text)) foundTexts.push({ text, place, isWhole });
}

function readTemplate(template: string, placeOf: (offset: number) => string): void {
  class TextCollector extends CombinedRecursiveAstVisitor {
    private isTranslated = false;

    override visitText({ value, sourceSpan }: TmplAstText): void {
      addText(value.trim(), placeOf(sourceSpan.start.offset), false);
    }

    override visitTextAttribute({ value, sourceSpan }: TmplAstTextAttribute): void {
      addText(value, placeOf(sourceSpan.start.offset), false);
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
      // each operand is only a part of the translated text
      if (binary.operation === '+') this.isTranslated = false;
      super.visitBinary(binary, context);
      this.isTranslated = isTranslated;
    }

    override visitLiteralPrimitive({ value, sourceSpan }: LiteralPrimitive): void {
      if (typeof value === 'string') addText(value, placeOf(sourceSpan.start), this.isTranslated);
    }
  }
  tmplAstVisitAll(new TextCollector(), parseTemplate(template, '', { preserveWhitespaces: true }).nodes);
}

const isLanguage = (name?: ts.Node) => LANGUAGES.some((lang) => lang !== 'en' && lang === name?.getText());

/** Whether the node contains no texts to translate: imports, comparisons, errors, logs, and tables with a text for each language. */
const isIgnored = (node: ts.Node): boolean =>
  ts.isImportDeclaration(node) ||
  ts.isExportDeclaration(node) ||
  ts.isTypeNode(node) ||
  ts.isThrowStatement(node) ||
  ts.isTaggedTemplateExpression(node) ||
  (ts.isCallExpression(node) && /^console\./.test(node.expression.getText())) ||
  (ts.isBinaryExpression(node) && /^[!=]==?$/.test(node.operatorToken.getText())) ||
  (ts.isObjectLiteralExpression(node) && node.properties.some(({ name }) => isLanguage(name)));

/** Returns the text of a literal, a template, or a sum of them. Returns undefined for other nodes. */
function textOf(node: ts.Node): string | undefined {
  if (ts.isStringLiteralLike(node)) return node.text;
  if (ts.isTemplateExpression(node))
    return node.head.text + node.templateSpans.map(({ literal }) => PLACEHOLDER + literal.text).join('');
  if (!ts.isBinaryExpression(node) || node.operatorToken.kind !== ts.SyntaxKind.PlusToken) return undefined;
  const [left, right] = [textOf(node.left), textOf(node.right)];
  return left === undefined || right === undefined ? undefined : left + right;
}

function readCode(file: string): void {
  const source = ts.createSourceFile(file, readFileSync(file, 'utf8'), ts.ScriptTarget.Latest, true);
  const placeOf = (offset: number) => `${file}:${source.getLineAndCharacterOfPosition(offset).line + 1}`;
  const read = (node: ts.Node, isTranslated = false): void => {
    if (isIgnored(node)) return;
    if (
      ts.isPropertyAssignment(node) &&
      node.name.getText() === 'template' &&
      ts.isStringLiteralLike(node.initializer)
    ) {
      const start = node.initializer.getStart() + 1;
      return readTemplate(node.initializer.text, (offset) => placeOf(start + offset));
    }
    const text = textOf(node);
    if (text !== undefined) addText(text, placeOf(node.getStart()), isTranslated);
    if (ts.isTemplateExpression(node)) return node.templateSpans.forEach(({ expression }) => read(expression));
    if (text !== undefined) return;
    if (ts.isCallExpression(node)) {
      const translates = TRANSLATING_CALL.test(node.expression.getText());
      read(node.expression, translates);
      return node.arguments.forEach((argument, i) => read(argument, translates && !i));
    }
    const passesText =
      ts.isConditionalExpression(node) ||
      ts.isBinaryExpression(node) ||
      ts.isParenthesizedExpression(node) ||
      ts.isPropertyAccessExpression(node);
    ts.forEachChild(node, (child) => read(child, isTranslated && passesText));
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

/** Whether the dictionary contains the text. For a part of a text, or one with placeholders, a matching longer text is enough. */
function hasTranslation(texts: Record<string, string>, { text, isWhole }: FoundText): boolean {
  if (Object.hasOwn(texts, text) || !hasLetters(text)) return true;
  if (isWhole && !text.includes(PLACEHOLDER)) return false;
  const pattern = new RegExp(text.split(PLACEHOLDER).map(escape).join('.+'), 's');
  return / |\0/.test(text) && Object.keys(texts).some((key) => pattern.test(key));
}

/** Returns the placeholders and tags of a text. A translation may change their order, but must contain all of them. */
const placeholdersAndTags = (text: string) => (text.match(/\{\d\}|<[^>]+>/g) ?? []).sort().join(' ');
/** Removes the mark of a plural form from a key, such as "(one)". */
const withoutPluralForm = (key: string) => key.replace(/ \((one|few)\)$/, '');

const problems: string[] = [];
const untranslated = new Map<FoundText, string[]>();
for (const lang of LANGUAGES) {
  const file = join(APP_DICTIONARIES, `${lang}.json`);
  const appDictionary: Record<string, string> = JSON.parse(readFileSync(file, 'utf8'));
  const shopDictionary = dictionary(lang);
  for (const [key, text] of Object.entries(appDictionary)) {
    const addProblem = (what: string) => problems.push(`${file} ${JSON.stringify(key)} ${what}`);
    if (Object.hasOwn(shopDictionary, key)) addProblem('is also in the dictionary of the shop');
    if (placeholdersAndTags(text) !== placeholdersAndTags(key)) addProblem('has other placeholders or tags');
    if (hasLetters(key) && !foundTexts.some(({ text }) => text === withoutPluralForm(key))) addProblem('is not used');
  }
  // a text without an entry is shown in English
  if (lang === 'en') continue;
  for (const foundText of foundTexts)
    if (!hasTranslation({ ...appDictionary, ...shopDictionary }, foundText))
      untranslated.set(foundText, [...(untranslated.get(foundText) ?? []), lang]);
}
for (const [{ text, place }, langs] of untranslated)
  problems.push(
    `${place} ${JSON.stringify(text.replaceAll(PLACEHOLDER, '…'))} has no translation: ${langs.join(', ')}`,
  );

if (untranslated.size) problems.push("(Add texts that customers don't see to NOT_SHOWN in scripts/texts.ts.)");

console.log(problems.join('\n') || `${new Set(foundTexts.map(({ text }) => text)).size} texts`);
process.exit(problems.length ? 1 : 0);
