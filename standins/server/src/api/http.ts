import type { IncomingMessage, ServerResponse } from "node:http";
import { forDevelopers } from "@brindova/content/result";
import { fits } from "@brindova/protocol/faults";
import type { Of } from "@brindova/protocol/schema";
import type { Account, Session } from "../accounts/records";
import { Refusal } from "../refusal";

const LARGEST_BODY = 64 * 1024;
const LARGEST_PICTURE = 2 * 1024 * 1024;

export interface ApiRequest {
  method: string;
  path: string;
  query: URLSearchParams;
  /** The caller's address in the network. */
  from: string;
  /** Parsed; a picture comes as its bytes. */
  body: unknown;
  /** Whoever has signed in; asking for it refuses everybody else. */
  readonly account: Account;
  /** The sign-in that the call belongs to; asking for it refuses everybody else too. */
  readonly session: Session;
  cookie(name: string): string | undefined;
  setCookie(name: string, value: string, maxAgeS: number): void;
}

export async function readBody(request: IncomingMessage): Promise<unknown> {
  const isPicture = request.headers["content-type"] === "image/png";
  const most = isPicture ? LARGEST_PICTURE : LARGEST_BODY;
  let size = 0;
  const chunks: Buffer[] = [];
  // The rest is left unread, but the answer still goes out.
  const all: AsyncIterable<Buffer> = request.iterator({ destroyOnReturn: false });
  for await (const chunk of all) {
    size += chunk.length;
    if (size > most) throw new Refusal("TOO_LARGE", forDevelopers("That is too much at once."), 413);
    chunks.push(chunk);
  }
  if (isPicture) return Buffer.concat(chunks);
  if (size === 0) return undefined;
  try {
    return JSON.parse(Buffer.concat(chunks).toString("utf8"));
  } catch {
    throw new Refusal("BAD_MESSAGE", forDevelopers("That could not be read."));
  }
}

export function readCookies({ headers }: IncomingMessage): ReadonlyMap<string, string> {
  const pairs = (headers.cookie ?? "").split(";").map((pair) => pair.trim().split("="));
  return new Map(pairs.flatMap(([name, value]) => (name && value ? [[name, value] as const] : [])));
}

export function sendJson(response: ServerResponse, status: number, body: unknown): void {
  const text = JSON.stringify(body);
  response.writeHead(status, {
    "Content-Type": "application/json",
    "Cache-Control": "no-store",
    "X-Content-Type-Options": "nosniff",
  });
  response.end(text);
}

/**
 * Cookies go with every call, whatever page makes it. Browsers say which one it was; a caller that names no page is none,
 * and has no cookies but its own. Anybody can let a name of theirs lead to this machine: only its own names count, and
 * `address`, where players open the pages when something else serves them.
 */
export function isFromOwnPage({ headers: { origin, host } }: IncomingMessage, address?: string): boolean {
  if (origin === undefined) return true;
  const page = URL.parse(origin);
  if (!page) return false;
  const isHere = page.hostname === "127.0.0.1" || page.hostname === "localhost";
  return (isHere && page.host === host) || page.origin === address;
}

/** The caller's address. A server that passes the call on adds it at the end of the header. */
export function callerOf({ headers, socket }: IncomingMessage, isPassedOn: boolean): string {
  const told =
    isPassedOn &&
    String(headers["x-forwarded-for"] ?? "")
      .split(",")
      .at(-1)
      ?.trim();
  return told || (socket.remoteAddress ?? "");
}

export function sendPng(response: ServerResponse, png: Uint8Array): void {
  response.writeHead(200, {
    "Content-Type": "image/png",
    "Cache-Control": "no-store",
    "X-Content-Type-Options": "nosniff",
  });
  response.end(png);
}

/** What a call brings, if it has the right form. */
export function read<Schema extends Parameters<typeof fits>[0]>(schema: Schema, sent: unknown): Of<Schema> {
  if (!fits(schema, sent)) throw new Refusal("BAD_MESSAGE", "Check what you have entered and try again.");
  return sent;
}
