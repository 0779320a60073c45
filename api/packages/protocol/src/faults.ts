import type { TSchema } from "@sinclair/typebox";
import { Value } from "@sinclair/typebox/value";
import type { Of } from "./schema";

/** For servers and tests: slower than the generated checks, but without a file for each schema. */
export function fits<Schema extends TSchema>(schema: Schema, value: unknown): value is Of<Schema> {
  return Value.Check(schema, value);
}

/** Says where a value first departs from its schema, and how; nothing when it fits. */
export function firstFault(schema: TSchema, value: unknown): string | null {
  const fault = Value.Errors(schema, value).First();
  return fault ? `${fault.path || "/"}: ${fault.message}` : null;
}
