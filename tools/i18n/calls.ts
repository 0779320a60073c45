import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { parseSync } from "vite";

/** One place in the page's code that asks for a text. */
export interface Call {
  file: string;
  /** The whole key, or what stands before its first computed part. */
  key: string;
  isComputed: boolean;
  /** The English at the call, if it is written out there. */
  english?: string;
  hasDefault: boolean;
}

export interface Node {
  type: string;
  [field: string]: unknown;
}

/** Every call of `t(key, …)` and `translate(locale, key, …)` under a folder. */
export function callsUnder(folder: string): Call[] {
  return sourcesUnder(folder).flatMap((file) => callsIn(file, readFileSync(join(folder, file), "utf8")));
}

export function sourcesUnder(folder: string): string[] {
  return readdirSync(folder, { recursive: true, encoding: "utf8" }).filter(
    (file) => /\.tsx?$/.test(file) && !/\.(test|bench)\.tsx?$/.test(file),
  );
}

export function callsIn(file: string, source: string): Call[] {
  const calls: Call[] = [];
  const constants = new Map<string, string>();
  const program = parseSync(file, source).program as unknown as Node;
  visit(program, ({ type, id, init }) => {
    const text = type === "VariableDeclarator" && init ? textsIn(init as Node)[0] : undefined;
    if (text && !text.isComputed) constants.set((id as { name: string }).name, text.text);
  });
  visit(program, (node) => {
    if (!isLookUp(node)) return;
    const { name } = node.callee as { name?: string };
    const given = node.arguments as readonly Node[];
    const [key, , english] = name === "translate" ? given.slice(1) : given;
    if (!key) return;
    for (const { text, isComputed } of textsIn(key)) {
      calls.push({
        file,
        key: text,
        isComputed,
        english:
          english &&
          (constants.get((english as { name?: string }).name ?? "") ??
            textsIn(english).find((found) => !found.isComputed)?.text),
        hasDefault: english !== undefined,
      });
    }
  });
  return calls;
}

/** Words that show in English in every language, as nobody looks them up: elements' texts, and whole phrases. */
export function bareTextsUnder(folder: string): string[] {
  return sourcesUnder(folder).flatMap((file) => bareTextsIn(file, readFileSync(join(folder, file), "utf8")));
}

export function bareTextsIn(file: string, source: string): string[] {
  const texts: string[] = [];
  visit(parseSync(file, source).program, (node) => {
    const { type, value } = node;
    if (isLookUp(node) || type === "ImportDeclaration") return false;
    const text = type === "TemplateElement" ? (value as { cooked: string }).cooked : value;
    const words = type === "JSXText" ? /\p{L}{2}/u : /^\W*[A-Z][a-z]+ [\w(]/;
    if (typeof text === "string" && words.test(text)) texts.push(text.trim());
  });
  return texts;
}

/** Longer ones hold data. */
const LONGEST = 1000;

/** Whole texts as the code says them, cut where it puts something in. */
export function saidUnder(folder: string): string[][] {
  const said: string[][] = [];
  for (const file of sourcesUnder(folder)) {
    visit(parseSync(file, readFileSync(join(folder, file), "utf8")).program, ({ type, value, quasis }) => {
      if (type === "Literal" && typeof value === "string" && value.length < LONGEST) said.push([value]);
      if (type === "TemplateLiteral")
        said.push((quasis as { value: { cooked: string } }[]).map((piece) => piece.value.cooked));
    });
  }
  return said;
}

function isLookUp({ type, callee }: Node): boolean {
  return type === "CallExpression" && ["t", "translate"].includes((callee as { name?: string }).name ?? "");
}

/** The texts that an expression can be: both sides of a choice, and the beginning of a template. */
function textsIn(node: Node): { text: string; isComputed: boolean }[] {
  if (node.type === "Literal" && typeof node.value === "string")
    return [{ text: node.value, isComputed: false }];
  if (node.type === "ConditionalExpression") {
    return [...textsIn(node.consequent as Node), ...textsIn(node.alternate as Node)];
  }
  if (node.type === "TemplateLiteral") {
    const [first] = node.quasis as readonly { value: { cooked: string } }[];
    const isComputed = (node.expressions as readonly Node[]).length > 0;
    return [{ text: first.value.cooked, isComputed }];
  }
  if (node.type === "BinaryExpression") {
    return textsIn(node.left as Node).map(({ text }) => ({ text, isComputed: true }));
  }
  return [];
}

/** `see` answers false where it wants to see nothing further down. */
export function visit(node: unknown, see: (node: Node) => unknown) {
  if (typeof node !== "object" || node === null) return;
  if (!Array.isArray(node) && typeof (node as Node).type === "string" && see(node as Node) === false) return;
  for (const child of Object.values(node)) visit(child, see);
}
