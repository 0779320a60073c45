/**
 * Types what TypeScript uses of prepare.mjs; `run` takes the pair `tool` returns, spread.
 */
export const ROOT: string;
export function findBrowser(): string | undefined;
export function run(command: string, args: readonly string[], env?: Record<string, string>): void;
export function tool(name: string, ...args: string[]): [command: string, args: string[]];
