import { createHash, randomBytes } from "node:crypto";

/** 64 hexadecimal digits, beginning as told. */
export function newToken(beginning = ""): string {
  return beginning + randomBytes(32 - beginning.length / 2).toString("hex");
}

/** 64 hexadecimal digits that are the same for the same text, and do not tell it. */
export function digestOf(text: string): string {
  return createHash("sha256").update(text).digest("hex");
}
