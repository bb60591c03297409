import angular from 'angular-eslint';
import { defineConfig } from 'eslint/config';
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
          {
            group: rooms.slice(i + 1).map((above) => `**/../${above}/**`),
            message: `${room}/ may not name a room above it.`,
          },
        ],
      },
    ],
  },
}));

export default defineConfig([
  { ignores: ['dist', '.angular', '.local', 'node_modules', 'test-results'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      'no-restricted-imports': ['error', { paths: [ionicBarrel], patterns: [formControls] }],
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/prefer-inject': 'off',
      '@angular-eslint/no-output-native': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      'no-restricted-properties': [
        'error',
        { property: 'bypassSecurityTrustHtml', message: 'Only core/safe-html.ts marks HTML as trusted.' },
      ],
      eqeqeq: ['error', 'always', { null: 'ignore' }],
    },
  },
  { files: ['src/app/core/safe-html.ts'], rules: { 'no-restricted-properties': 'off' } },
  { files: ['**/*.spec.ts'], rules: { 'no-restricted-imports': ['error', { paths: [ionicBarrel] }] } },
  ...floorPlan,
  {
    files: ['**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/eqeqeq': ['error', { allowNullOrUndefined: true }],
      // buttons that draw themselves
      '@angular-eslint/template/elements-content': ['error', { allowList: ['zvHeart', 'zvTick'] }],
    },
  },
]);
