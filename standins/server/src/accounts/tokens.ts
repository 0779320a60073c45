import { createHash, randomBytes } from "node:crypto";

/** 64 hexadecimal digits, beginning as told. */
export function newToken(beginning = ""): string {
  return beginning + randomBytes(32 - beginning.length / 2).toString("hex");
}

export function digest(token: string): string {
  return createHash("sha256").update(token).digest("hex");
}
