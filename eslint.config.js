import angular from 'angular-eslint';
import importSort from 'eslint-plugin-simple-import-sort';
import { defineConfig } from 'eslint/config';
import { dirname, relative, resolve } from 'node:path';
import tseslint from 'typescript-eslint';

/** Imports point one way: features → shared → core → platform. */
const rooms = ['platform', 'core', 'shared', 'features', 'shell'];
const ionicBarrel = {
  name: '@ionic/angular',
  message: 'It pulls every Ionic component into the first download: import from @ionic/angular/<piece>.',
};
/** Each wraps its element for Angular's forms, and the wrapper's home is in the first download. */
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
  message: "It brings Angular's forms into the first download: take a piece of shared/form or the plain element.",
};
const overlayControllers = {
  group: ['@ionic/angular/modal-controller', '@ionic/angular/popover-controller'],
  allowTypeImports: true,
  message: 'It belongs to the first download then: core/overlay-controllers.ts has one that fetches it when needed.',
};
/** iPhones that end with iOS 16 don't know these. What the language itself got later, `lib` in tsconfig.json keeps out. */
const tooNew = [
  ...['canParse', 'parse'].map((property) => ({ object: 'URL', property, message: 'Take platform/read-address.ts.' })),
  { object: 'AbortSignal', property: 'any' },
  ...['checkVisibility', 'startViewTransition', 'moveBefore', 'setHTMLUnsafe'].map((property) => ({ property })),
];
const trustsHtml = {
  property: 'bypassSecurityTrustHtml',
  message: 'Only core/safe-html.ts marks HTML as trusted.',
};
const floorPlan = rooms.slice(0, 3).map((room, i) => ({
  files: [`src/app/${room}/**/*.ts`],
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
            group: rooms.slice(i + 1).map((above) => `**/../${above}/**`),
            message: `${room}/ may not name a room above it.`,
          },
        ],
      },
    ],
  },
}));

/** Screens of a feature that another one opens as a sheet. All else that features share lies in their `pieces/`. */
const sheetsForOthers = [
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

/** A feature never reaches into another one's folder, except for the pieces and sheets that it offers. */
const walls = {
  create: (context) => {
    const room = resolve(import.meta.dirname, 'src/app/features');
    const featureOf = (file) => relative(room, file).split(/[\\/]/);
    const [own] = featureOf(context.filename);
    const check = ({ source }) => {
      if (!source?.value?.startsWith?.('.')) return;
      const [other, part] = featureOf(resolve(dirname(context.filename), source.value));
      if (other === '..' || other === own || part === 'pieces' || sheetsForOthers.includes(`${other}/${part}`)) return;
      context.report({ node: source, message: `${other}/ offers others only its pieces/.` });
    };
    return { ImportDeclaration: check, ImportExpression: check, ExportNamedDeclaration: check };
  },
};

export default defineConfig([
  { ignores: ['android', 'ios', 'dist', '.angular', '.local', 'node_modules', 'test-results'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    plugins: { importSort },
    languageOptions: { parserOptions: { projectService: true } },
    rules: {
      // packages first, then our own, without a gap
      'importSort/imports': ['error', { groups: [['^node:', '^@?\\w', '^\\.\\./', '^\\./']] }],
      'no-restricted-imports': ['error', { paths: [ionicBarrel], patterns: [formControls, overlayControllers] }],
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/prefer-inject': 'off',
      '@angular-eslint/no-output-native': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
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
      'no-restricted-properties': ['error', ...tooNew, trustsHtml],
    },
  },
  { files: ['src/app/core/safe-html.ts'], rules: { 'no-restricted-properties': ['error', ...tooNew] } },
  {
    files: ['**/*.spec.ts'],
    rules: { 'no-restricted-imports': ['error', { paths: [ionicBarrel], patterns: [overlayControllers] }] },
  },
  ...floorPlan,
  {
    files: ['src/app/features/**/*.ts'],
    ignores: ['**/*.spec.ts'],
    plugins: { house: { rules: { walls } } },
    rules: { 'house/walls': 'error' },
  },
  {
    files: ['**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/eqeqeq': ['error', { allowNullOrUndefined: true }],
      // buttons that draw themselves
      '@angular-eslint/template/elements-content': ['error', { allowList: ['appSave', 'zvHeart', 'zvTick'] }],
    },
  },
]);
