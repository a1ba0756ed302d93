import type { Database } from '@sqlite.org/sqlite-wasm'

export type Value = string | number | null
export type Row = Record<string, Value>

/** A statement and its values, which never become part of its text. */
export interface Statement {
  sql: string
  values?: readonly Value[]
}

/** Carries out statements all together or not at all, and answers with the rows of each. */
export function carryOut(database: Database, statements: readonly Statement[]): Row[][] {
  return database.transaction('IMMEDIATE', () =>
    statements.map(({ sql, values = [] }) => database.selectObjects(sql, [...values]) as Row[]),
  )
}
