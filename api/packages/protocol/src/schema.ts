import { type Static, type TProperties, type TSchema, Type } from "@sinclair/typebox";

/**
 * The words in which the wire's records are written. Ranges read "from, to" and include both ends. Lengths of
 * texts count UTF-16 units.
 */

/** What a schema admits, as a type. */
export type Of<Schema extends TSchema> = Static<Schema>;

/** A record with these fields and no others. */
export const closed = <Fields extends TProperties>(fields: Fields) =>
  Type.Object(fields, { additionalProperties: false });

export const optional = Type.Optional;

export const either = Type.Union;

export const orNull = <Schema extends TSchema>(schema: Schema) => Type.Union([schema, Type.Null()]);

export const flag = () => Type.Boolean();

/** One of these values exactly. */
export const oneOf = <const Value extends string | number | boolean>(values: readonly Value[]) =>
  Type.Unsafe<Value>(Type.Union(values.map((value) => Type.Literal(value))));

export const always = <const Value extends string | number | boolean>(value: Value) => Type.Literal(value);

export const idsOf = <Id extends string>(rows: Readonly<Record<Id, unknown>>) => Object.keys(rows) as Id[];

export const text = (shortest: number, longest: number) =>
  Type.String({ minLength: shortest, maxLength: longest });

/** A text that matches from its first to its last character. */
export const matching = (pattern: RegExp) => Type.String({ pattern: pattern.source });

const range = (least?: number, most?: number) => ({
  ...(least === undefined ? {} : { minimum: least }),
  ...(most === undefined ? {} : { maximum: most }),
});

export const whole = (least: number, most?: number) => Type.Integer(range(least, most));

export const number = (least?: number, most?: number) => Type.Number(range(least, most));

export const list = <Schema extends TSchema>(item: Schema, fewest: number, most: number) =>
  Type.Array(item, { minItems: fewest, maxItems: most });

/** A list in which nothing occurs twice. */
export const distinct = <Schema extends TSchema>(item: Schema, fewest: number, most: number) =>
  Type.Array(item, { minItems: fewest, maxItems: most, uniqueItems: true });

/** Exactly these, in this order. */
export const row = <Items extends TSchema[]>(...items: [...Items]) => Type.Tuple<Items>(items);

/** A record with free keys that match the pattern. */
export const mapOf = <Schema extends TSchema>(keys: RegExp, value: Schema, most?: number) =>
  Type.Record(matching(keys), value, {
    additionalProperties: false,
    ...(most === undefined ? {} : { maxProperties: most }),
  });

/** What is not looked into. */
export const anything = () => Type.Unknown();
