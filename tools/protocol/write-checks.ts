import {
  KindGuard,
  type TArray,
  type TObject,
  type TRecord,
  type TSchema,
  type TString,
  type TTuple,
  type TUnion,
} from "@sinclair/typebox";

/**
 * Writes schemas as plain functions, so that a page can check a message without the schemas, their library or
 * leave to evaluate code. Each record is one function that reads every field once; records that occur in several
 * places are written once.
 */
export function writeChecks(schemas: Readonly<Record<string, TSchema>>): string {
  const pieces = new Pieces();
  const checks = Object.entries(schemas).map(
    ([name, schema]) => `  ${name}: (value: unknown): boolean => ${pieces.test(schema, "value", name)},`,
  );
  return [HEAD, ...pieces.written, "", "export const CHECKS = {", ...checks, "};", ""].join("\n");
}

const HEAD = `// Written by tools/protocol/build.ts from the schemas. Do not edit: change those and run \`npm run generate\`.

type Any = any;

function isRecord(value: unknown): boolean {
  return typeof value === "object" && value !== null && !Array.isArray(value);
}

function isDistinct(list: unknown[]): boolean {
  for (let at = 1; at < list.length; at++) if (list.indexOf(list[at]) !== at) return false;
  return true;
}

/** A record holds nothing else when it has as many fields as were found. Undefined ones are as good as missing. */
function hasOnly(found: number, record: Any): boolean {
  let fields = 0;
  for (const _ in record) fields++;
  if (fields === found) return true;
  for (const name in record) if (record[name] === undefined) fields--;
  return fields === found;
}
`;

/** Up to so many values are compared one by one. */
const FEW = 8;

class Pieces {
  readonly written: string[] = [];
  readonly #names = new Map<string, string>();
  readonly #taken = new Set<string>();

  /** An expression that is true when `value`, itself an expression without side effects, fits the schema. */
  test(schema: TSchema, value: string, hint: string): string {
    if (KindGuard.IsUnknown(schema)) return "true";
    if (KindGuard.IsNull(schema)) return `${value} === null`;
    if (KindGuard.IsBoolean(schema)) return `typeof ${value} === "boolean"`;
    if (KindGuard.IsLiteral(schema)) return `${value} === ${JSON.stringify(schema.const)}`;
    if (KindGuard.IsString(schema)) return this.#text(schema, value, hint);
    if (KindGuard.IsInteger(schema))
      return [`Number.isInteger(${value})`, ...bounds(schema, value)].join(" && ");
    if (KindGuard.IsNumber(schema)) return finite(schema, value);
    if (KindGuard.IsUnion(schema)) return this.#union(schema, value, hint);
    return `${this.#function(schema, hint)}(${value})`;
  }

  #text({ minLength = 0, maxLength, pattern }: TString, value: string, hint: string): string {
    const tests = [`typeof ${value} === "string"`];
    if (minLength > 0) tests.push(`${value}.length >= ${minLength}`);
    if (maxLength !== undefined) tests.push(`${value}.length <= ${maxLength}`);
    if (pattern !== undefined) tests.push(`${this.#pattern(pattern, hint)}.test(${value})`);
    return tests.join(" && ");
  }

  #pattern(pattern: string, hint: string): string {
    return this.#constant(`new RegExp(${JSON.stringify(pattern)})`, `${hint}Pattern`);
  }

  #union({ anyOf }: TUnion, value: string, hint: string): string {
    const literals = anyOf.filter((each) => KindGuard.IsLiteral(each)).map((each) => each.const);
    if (literals.length === anyOf.length && literals.length > FEW) {
      const set = this.#constant(`new Set<unknown>(${JSON.stringify(literals)})`, `${hint}Values`);
      return `${set}.has(${value})`;
    }
    return `(${anyOf.map((each) => `(${this.test(each, value, hint)})`).join(" || ")})`;
  }

  #function(schema: TSchema, hint: string): string {
    return this.#once(JSON.stringify(schema), hint, (name) => {
      const body = this.#body(schema, hint);
      return `function ${name}(value: Any): boolean {\n${body.map((line) => `  ${line}\n`).join("")}}`;
    });
  }

  #body(schema: TSchema, hint: string): string[] {
    if (KindGuard.IsObject(schema)) return this.#record(schema, hint);
    if (KindGuard.IsRecord(schema)) return this.#map(schema, hint);
    if (KindGuard.IsTuple(schema)) return this.#row(schema, hint);
    if (KindGuard.IsArray(schema)) return this.#list(schema, hint);
    throw new Error(`No check is written for ${JSON.stringify(schema)} (${hint}).`);
  }

  #record({ properties, additionalProperties }: TObject, hint: string): string[] {
    if (additionalProperties !== false) throw new Error(`${hint} is open: every record must be closed.`);
    const fields = Object.entries(properties);
    const required = fields.filter(([, schema]) => !KindGuard.IsOptional(schema));
    const lines = ["if (!isRecord(value)) return false;", `let found = ${required.length};`];
    if (fields.length > 0) lines.push("let field: Any;");
    for (const [name, schema] of fields) {
      const misfits = `!(${this.test(schema, "field", name)})`;
      const fault = KindGuard.IsOptional(schema) ? `field !== undefined && (found++, ${misfits})` : misfits;
      lines.push(`field = value.${name}; if (${fault}) return false;`);
    }
    lines.push("return hasOnly(found, value);");
    return lines;
  }

  #map({ patternProperties, maxProperties }: TRecord & { maxProperties?: number }, hint: string): string[] {
    const [[pattern, schema]] = Object.entries(patternProperties) as [[string, TSchema]];
    return [
      "if (!isRecord(value)) return false;",
      ...(maxProperties === undefined ? [] : [`let entries = 0;`]),
      "for (const key in value) {",
      `  if (!${this.#pattern(pattern, hint)}.test(key)) return false;`,
      `  const entry = value[key];`,
      `  if (!(${this.test(schema, "entry", hint)})) return false;`,
      ...(maxProperties === undefined ? [] : [`  if (++entries > ${maxProperties}) return false;`]),
      "}",
      "return true;",
    ];
  }

  #row({ items = [] }: TTuple, hint: string): string[] {
    const tests = items.map((item, at) => `(${this.test(item, `value[${at}]`, hint)})`);
    return [`return ${[`Array.isArray(value)`, `value.length === ${items.length}`, ...tests].join(" && ")};`];
  }

  #list({ items, minItems = 0, maxItems, uniqueItems }: TArray, hint: string): string[] {
    const tooMany = maxItems === undefined ? "" : ` || value.length > ${maxItems}`;
    const tooFew = minItems > 0 ? ` || value.length < ${minItems}` : "";
    return [
      `if (!Array.isArray(value)${tooMany}${tooFew}) return false;`,
      ...(KindGuard.IsUnknown(items)
        ? []
        : [
            "for (let at = 0; at < value.length; at++) {",
            "  const item = value[at];",
            `  if (!(${this.test(items, "item", singular(hint))})) return false;`,
            "}",
          ]),
      uniqueItems ? "return isDistinct(value);" : "return true;",
    ];
  }

  #constant(code: string, hint: string): string {
    return this.#once(code, hint, (name) => `const ${name} = ${code};`);
  }

  /** Writes a piece the first time that it is asked for, and gives its name. */
  #once(key: string, hint: string, write: (name: string) => string): string {
    const known = this.#names.get(key);
    if (known) return known;
    let name = hint;
    for (let count = 2; this.#taken.has(name) || RESERVED.has(name); count++) name = `${hint}${count}`;
    this.#taken.add(name);
    this.#names.set(key, name);
    this.written.push(write(name));
    return name;
  }
}

const RESERVED = new Set(["value", "found", "field", "item", "at", "entry", "entries", "key"]);

const singular = (name: string) => name.replace(/s$/, "");

function bounds({ minimum, maximum }: { minimum?: number; maximum?: number }, value: string): string[] {
  return [
    ...(minimum === undefined ? [] : [`${value} >= ${minimum}`]),
    ...(maximum === undefined ? [] : [`${value} <= ${maximum}`]),
  ];
}

function finite(schema: { minimum?: number; maximum?: number }, value: string): string {
  return [`Number.isFinite(${value})`, ...bounds(schema, value)].join(" && ");
}
