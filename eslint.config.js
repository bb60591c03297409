import angular from 'angular-eslint';
import importSort from 'eslint-plugin-simple-import-sort';
import { defineConfig } from 'eslint/config';
import { dirname, relative, resolve } from 'node:path';
import tseslint from 'typescript-eslint';

/** The layers of the app. Each one may only import from those before it; `shell` loads the screens of `features`. */
const layers = ['platform', 'core', 'shared', 'features', 'shell'];
const ionicBarrel = {
  name: '@ionic/angular',
  message: 'It pulls every Ionic component into the first download: import from @ionic/angular/<piece>.',
};
/** These components pull Angular's forms into the first download. */
const formControls = {
  group: [
    'checkbox',
    'datetime',
    'input',
    'radio',
    'radio-group',
    'range',
    'searchbar',
    'segment',
    'select',
    'textarea',
    'toggle',
  ].map((name) => `@ionic/angular/ion-${name}`),
  message: "It brings Angular's forms into the first download: use shared/form or the plain element.",
};
const overlayControllers = {
  group: ['@ionic/angular/modal-controller', '@ionic/angular/popover-controller'],
  allowTypeImports: true,
  message: 'It would become part of the first download: use core/overlay-controllers.ts, which loads it when needed.',
};
/** Browser APIs that iOS 16 lacks. `lib` in tsconfig.json excludes newer features of the language itself. */
const missingInIos16 = [
  ...['canParse', 'parse'].map((property) => ({ object: 'URL', property, message: 'Use platform/parse-url.ts.' })),
  { object: 'AbortSignal', property: 'any' },
  ...['checkVisibility', 'startViewTransition', 'moveBefore', 'setHTMLUnsafe'].map((property) => ({ property })),
];
const bypassesSanitizer = {
  property: 'bypassSecurityTrustHtml',
  message: 'Only core/safe-html.ts marks HTML as trusted.',
};
const layerRules = layers.slice(0, 3).map((layer, i) => ({
  files: [`src/app/${layer}/**/*.ts`],
  ignores: ['**/*.spec.ts'],
  rules: {
    'no-restricted-imports': [
      'error',
      {
        paths: [ionicBarrel],
        patterns: [
          formControls,
          overlayControllers,
          {
            group: layers.slice(i + 1).map((above) => `**/../${above}/**`),
            message: `${layer}/ may not import from a layer above it.`,
          },
        ],
      },
    ],
  },
}));

/** Folders with sheets that other features open. All other code that features share is in their `shared/` folders. */
const sharedSheets = [
  'address/pickers',
  'address/shipping-address-edit',
  'address/shipping-address-list',
  'cart/coupon-cash',
  'cart/repacking',
  'programmes/freight-activity',
  'replacement/delivery',
  'replacement/short-items',
  'rewards/add-coupon',
  'rewards/more-coupons',
  'wish-lists/add-to-wishlist',
];

/** A feature may import from another feature only its `shared/` folder and the shared sheets. */
const featureImports = {
  create: (context) => {
    const features = resolve(import.meta.dirname, 'src/app/features');
    const pathInFeatures = (file) => relative(features, file).split(/[\\/]/);
    const [own] = pathInFeatures(context.filename);
    const check = ({ source }) => {
      if (!source?.value?.startsWith?.('.')) return;
      const [other, folder] = pathInFeatures(resolve(dirname(context.filename), source.value));
      if (other === '..' || other === own || folder === 'shared' || sharedSheets.includes(`${other}/${folder}`)) return;
      context.report({ node: source, message: `Other features may only import from ${other}/shared/.` });
    };
    return { ImportDeclaration: check, ImportExpression: check, ExportNamedDeclaration: check };
  },
};

/** A constant that is passed to a timer has its unit in its name: `RETRY_DELAY_MS`. */
const timerCall =
  'CallExpression[callee.name=/^(setTimeout|setInterval|timer|interval|delay|timeout|debounceTime|throttleTime|auditTime)$/]';
const withoutUnit = '[name=/^[A-Z][A-Z0-9_]+$/]:not([name=/_MS$/])';
const durationUnit = {
  selector: `${timerCall} > Identifier${withoutUnit}, ${timerCall} > ObjectExpression > Property > Identifier.value${withoutUnit}`,
  message: 'This duration is in milliseconds: end its name with _MS.',
};

export default defineConfig([
  { ignores: ['android', 'ios', 'dist', '.angular', '.local', 'node_modules', 'test-results'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    plugins: { importSort, app: { rules: { 'feature-imports': featureImports } } },
    languageOptions: { parserOptions: { projectService: true } },
    rules: {
      // packages first, then our own, without a gap
      'importSort/imports': ['error', { groups: [['^node:', '^@?\\w', '^\\.\\./', '^\\./']] }],
      'no-restricted-imports': ['error', { paths: [ionicBarrel], patterns: [formControls, overlayControllers] }],
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/prefer-inject': 'off',
      '@angular-eslint/no-output-native': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      'no-restricted-syntax': ['error', durationUnit],
      // a forgotten await
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: false }],
      eqeqeq: ['error', 'always', { null: 'ignore' }],
    },
  },
  {
    files: ['src/**/*.ts'],
    rules: {
      'no-restricted-globals': ['error', 'requestIdleCallback'],
      'no-restricted-properties': ['error', ...missingInIos16, bypassesSanitizer],
    },
  },
  { files: ['src/app/core/safe-html.ts'], rules: { 'no-restricted-properties': ['error', ...missingInIos16] } },
  {
    files: ['**/*.spec.ts'],
    rules: { 'no-restricted-imports': ['error', { paths: [ionicBarrel], patterns: [overlayControllers] }] },
  },
  ...layerRules,
  {
    files: ['src/app/features/**/*.ts'],
    ignores: ['**/*.spec.ts'],
    rules: { 'app/feature-imports': 'error' },
  },
  {
    files: ['**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/eqeqeq': ['error', { allowNullOrUndefined: true }],
      // directives that add the text of the button
      '@angular-eslint/template/elements-content': ['error', { allowList: ['appSave', 'zvHeart', 'zvRowCheckbox'] }],
    },
  },
]);
