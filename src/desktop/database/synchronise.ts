import type { Client } from '@libsql/client/sqlite3'
import { getTableConfig, type SQLiteColumn, type SQLiteTable } from 'drizzle-orm/sqlite-core'

/** Makes the missing tables and columns, so that a file of an earlier build fits this one. */
export async function synchronise(client: Client, tables: SQLiteTable[]): Promise<void> {
  const statements: string[] = []
  for (const { name, columns } of tables.map(getTableConfig)) {
    const { rows } = await client.execute(`pragma table_info("${name}")`)
    const present = new Set(rows.map((row) => row.name))
    if (present.size === 0) statements.push(`create table "${name}" (${columns.map(definition).join(', ')})`)
    else
      for (const column of columns.filter((column) => !present.has(column.name)))
        statements.push(`alter table "${name}" add column ${definition(column)}`)
  }
  if (statements.length > 0) await client.batch(statements, 'write')
}

/** A column without a default may be empty in rows that are older than it, so it isn't declared otherwise. */
function definition(column: SQLiteColumn): string {
  const { name, primary, default: value } = column
  const rule = primary ? ' primary key' : value === undefined ? '' : ` not null default ${literal(column, value)}`
  return `"${name}" ${column.getSQLType()}${rule}`
}

const literal = (column: SQLiteColumn, value: unknown): string => {
  const stored = column.mapToDriverValue(value)
  return typeof stored === 'string' ? `'${stored.replaceAll("'", "''")}'` : String(stored)
}
