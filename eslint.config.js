import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'
import { layerRules } from './build/layers.js'

export default ts.config(
  { ignores: ['dist', '.tour', '.bench'] },
  ...ts.configs.recommended,
  ...vue.configs['flat/essential'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
  },
  {
    rules: {
      '@typescript-eslint/no-explicit-any': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      'no-empty': ['error', { allowEmptyCatch: false }],
      'no-console': ['error', { allow: ['warn', 'error'] }],
      // Pages are named by their path, so most are called index.
      'vue/multi-word-component-names': 'off',
      'vue/no-v-html': 'error',
      'vue/no-restricted-v-bind': [
        'error',
        {
          argument: 'src',
          element: 'img',
          message: 'v-picture shows it, and lets it rest if it hung the app.',
        },
      ],
    },
  },
  {
    files: ['src/**'],
    plugins: { layers: layerRules },
    rules: {
      'layers/downwards': 'error',
      'no-restricted-syntax': [
        'error',
        {
          selector: 'Literal[regex.pattern=/\\(\\?<[!=]/]',
          message: 'iPhones before iOS 16.4 have no lookbehind.',
        },
        {
          selector:
            'ThrowStatement > Identifier[name=undefined], CallExpression[callee.object.name=Promise][callee.property.name=reject][arguments.length=0]',
          message: 'A failure says what happened; CalledOff is one that nobody has to be told about.',
        },
      ],
    },
  },
  { files: ['server/**', 'scripts/**', 'tour/**', 'bench/**'], rules: { 'no-console': 'off' } },
)
