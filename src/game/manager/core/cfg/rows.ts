import type { CFG_TABLES, DerivedRows, Tables } from '#content';

export type { Tables };
export type TableName = keyof Tables;

/** A row as the game reads it: `Row<'sign_db'>`. */
export type Row<T extends TableName> = T extends keyof DerivedRows ? DerivedRows[T] : Tables[T];

/** What a table holds for an id: a row, rows by a second id, or a list of rows. */
export type Entry<T extends TableName> = T extends TableName
  ? { m: Row<T>; a: Row<T>; mm: { [id: string]: Row<T> }; ma: Row<T>[] }[(typeof CFG_TABLES)[T]]
  : never;

export type Db<T extends TableName> = T extends TableName
  ? (typeof CFG_TABLES)[T] extends 'a'
    ? Row<T>[]
    : Record<string, Entry<T>>
  : never;
