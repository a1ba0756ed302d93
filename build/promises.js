/*
 * Finds promises that nobody waits for, whose failure nobody would hear of. That takes types, and a change in one file
 * shows in others: no result can be remembered, and only `npm test` has the minutes for it.
 */
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

export default ts.config(
  { ignores: ['**/*.js', '**/*.test.ts'] },
  ts.configs.base,
  ...vue.configs['flat/base'],
  {
    files: ['src/**/*.{ts,vue}'],
    linterOptions: { reportUnusedDisableDirectives: 'off' },
    languageOptions: {
      parserOptions: { parser: ts.parser, projectService: true, extraFileExtensions: ['.vue'] },
    },
    rules: { '@typescript-eslint/no-floating-promises': 'error' },
  },
)
