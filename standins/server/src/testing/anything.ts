/*
 * Builds a value from a schema by calling itself for each inner schema. All choices come from
 * chance, so the same run of numbers gives the same value again.
 */
import type { TSchema } from "@sinclair/typebox";

/** Makes something that a schema admits, with texts out of these words where one fits. */
export function anything(schema: TSchema, words: readonly string[], chance: () => number): unknown {
  const below = (end: number) => Math.floor(chance() * end);
  const one = <Thing>(things: readonly Thing[]) => things[below(things.length)];
  const make = (inner: TSchema) => anything(inner, words, chance);
  // Asked with in and not by value, so that a const of false, 0 or null counts too.
  if ("const" in schema) return schema.const;
  if (schema.anyOf) return make(one(schema.anyOf));
  switch (schema.type) {
    case "null":
      return null;
    case "boolean":
      return chance() < 0.5;
    case "integer":
    case "number": {
      const { minimum = 0, maximum = minimum + 1000 } = schema;
      // Four times in five the number stays near the minimum. With minimum 1 and maximum 500 that
      // is 1 to 10, and otherwise 1 to 500.
      const most = chance() < 0.8 ? Math.min(maximum, minimum + 9) : maximum;
      return schema.type === "integer"
        ? minimum + below(most - minimum + 1)
        : minimum + chance() * (most - minimum);
    }
    case "string": {
      const { pattern = "", minLength = 0, maxLength = 80 } = schema;
      const form = new RegExp(pattern);
      const fitting = words.filter(({ length }) => length >= minLength && length <= maxLength);
      // The words have to hold one that fits length and pattern, as a choice out of none gives
      // undefined.
      return one(fitting.filter((word) => form.test(word)));
    }
    case "array": {
      if (Array.isArray(schema.items)) return schema.items.map(make);
      const { minItems = 0, maxItems = 9 } = schema;
      const items = Array.from({ length: minItems + below(maxItems - minItems + 1) }, () =>
        make(schema.items),
      );
      return schema.uniqueItems ? [...new Set(items)] : items;
    }
    default: {
      const { properties = {}, required = [] } = schema;
      const named = Object.entries<TSchema>(properties).filter(
        ([name]) => required.includes(name) || chance() < 0.5,
      );
      return Object.fromEntries(named.map(([name, inner]) => [name, make(inner)]));
    }
  }
}
