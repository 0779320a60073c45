import { readFileSync } from "node:fs";
import { join } from "node:path";
import { parseSync } from "vite";
import { type Node, sourcesUnder, visit } from "./calls";

/** Stands in a sentence for what is only known in the game. */
export const GAP = "\0";

/** What these are given reaches a log or a closed line, but no player. */
const UNREAD = ["forDevelopers", "complain", "console", "guarded", "fail", "close"];
/** Players and makers that are only there for tests and samples, and adventures that nobody can open yet. */
const SILENT = /testing\/|company\/|studio\/samples|seededDecision|adventures\//;

interface Name {
  name: string;
}

type Meanings = ReadonlyMap<string, readonly Node[]>;

/** Every text that the code under a folder can say, put together as far as its file shows how. */
export function sentencesUnder(folder: string): string[] {
  const files = sourcesUnder(folder).filter((file) => !SILENT.test(file));
  return files.flatMap((file) => sentencesIn(file, readFileSync(join(folder, file), "utf8")));
}

export function sentencesIn(file: string, source: string): string[] {
  const program = parseSync(file, source).program as unknown as Node;
  const meanings = meaningsIn(program);
  const found: string[] = [];
  const see = (node: Node): boolean => {
    if (isUnread(node)) return false;
    if (node.type === "Property") visit(node.value, see);
    if (node.type === "Property" || !isText(node)) return node.type !== "Property";
    const others: Node[] = [];
    found.push(...wordings(node, meanings, others));
    for (const other of others) visit(other, see);
    return false;
  };
  visit(program, see);
  return found;
}

/** The same where tables hold most of the texts: only what functions answer. */
export function refusalsUnder(folder: string): string[] {
  return sourcesUnder(folder).flatMap((file) => {
    const program = parseSync(file, readFileSync(join(folder, file), "utf8")).program as unknown as Node;
    const meanings = meaningsIn(program);
    const answers: Node[] = [];
    visit(program, (node) => {
      if (isFunction(node) && node.body) answers.push(...answersOf(node));
    });
    return answers.flatMap((answer) => {
      const isRefusal = (answer.callee as { name?: string } | undefined)?.name === "refuse";
      const said = isRefusal ? (answer.arguments as Node[]).at(-1) : answer;
      return said ? wordings(said, meanings, []).filter((text) => /[.!?]$/.test(text)) : [];
    });
  });
}

/** What the names in a file stand for: the value of a constant, and whatever a function can answer. */
function meaningsIn(program: Node): Meanings {
  const meanings = new Map<string, readonly Node[]>();
  visit(program, (node) => {
    const { name } = (node.id ?? {}) as { name?: string };
    const value = node.type === "VariableDeclarator" ? (node.init as Node | null) : node;
    if (!name || !value) return;
    if (isFunction(value)) meanings.set(name, answersOf(value));
    else if (value !== node) meanings.set(name, [value]);
  });
  return meanings;
}

const isFunction = ({ type }: Node) => type === "FunctionDeclaration" || type === "ArrowFunctionExpression";

function answersOf({ body }: Node): Node[] {
  if ((body as Node).type !== "BlockStatement") return [body as Node];
  const answers: Node[] = [];
  visit(body, (node) => {
    if (node.type === "ReturnStatement" && node.argument) answers.push(node.argument as Node);
    return !isFunction(node);
  });
  return answers;
}

function isText({ type, value, operator, left, right }: Node): boolean {
  if (type === "Literal") return typeof value === "string";
  return type === "TemplateLiteral" || (operator === "+" && (isText(left as Node) || isText(right as Node)));
}

/** What is only logged, thrown or compared. */
function isUnread({ type, callee, operator }: Node): boolean {
  if (type === "BinaryExpression") return operator !== "+";
  if (type === "ImportDeclaration" || /^TS(?:TypeAlias|Interface)Declaration$/.test(type)) return true;
  const {
    name = "",
    object,
    property,
  } = (callee ?? {}) as Record<"object" | "property", Name> & Partial<Name>;
  if (type === "NewExpression") return name.endsWith("Error");
  return (
    type === "CallExpression" &&
    [name, object?.name, property?.name].some((one) => UNREAD.includes(one ?? ""))
  );
}

/** All that an expression can say. What it can't tell goes to `others`, and leaves a gap. */
function wordings(node: Node, meanings: Meanings, others: Node[]): string[] {
  const of = (part: unknown) => wordings(part as Node, meanings, others);
  const { type } = node;
  if (isUnread(node)) return [GAP];
  if (type === "Literal") return [String(node.value)];
  if (type === "ConditionalExpression") return [...of(node.consequent), ...of(node.alternate)];
  if (type === "LogicalExpression")
    return [...(node.operator === "&&" ? [""] : of(node.left)), ...of(node.right)];
  if (type === "BinaryExpression" && isText(node)) return joined([of(node.left), of(node.right)]);
  if (type === "TemplateLiteral") {
    const pieces = (node.quasis as { value: { cooked: string } }[]).map(({ value }) => [value.cooked]);
    const between = (node.expressions as Node[]).map(of);
    return joined(pieces.flatMap((piece, at) => (at < between.length ? [piece, between[at]] : [piece])));
  }
  others.push(node);
  const { name = "" } = (type === "CallExpression" ? node.callee : node) as { name?: string };
  const further = new Map([...meanings].filter(([other]) => other !== name));
  const meant = meanings.get(name)?.flatMap((meaning) => wordings(meaning, further, []));
  return meant ? [...new Set(meant)] : [GAP];
}

function joined(parts: readonly string[][]): string[] {
  return parts.reduce((begun, next) => begun.flatMap((text) => next.map((more) => text + more)), [""]);
}
