/**
 * A content table: its rows are frozen and it has no prototype, so that an id from outside ("constructor")
 * finds nothing.
 */
export function table<Rows extends Record<string, unknown>>(rows: Rows): Readonly<Rows> {
  const frozen = Object.assign(Object.create(null), rows) as Rows;
  for (const row of Object.values(frozen)) deepFreeze(row);
  return Object.freeze(frozen);
}

/** A table with one row for each id, in this order. */
export function tableOf<Id extends string, Row>(
  ids: readonly Id[],
  rowOf: (id: Id) => Row,
): Readonly<Record<Id, Row>> {
  return table(Object.fromEntries(ids.map((id) => [id, rowOf(id)])) as Record<Id, Row>);
}

/** Freezes a record and everything it holds. */
export function deepFreeze<T>(value: T): T {
  if (typeof value !== "object" || value === null || Object.isFrozen(value)) return value;
  for (const inner of Object.values(value)) deepFreeze(inner);
  return Object.freeze(value);
}
