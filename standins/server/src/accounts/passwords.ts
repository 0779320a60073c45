import { randomBytes, scrypt, timingSafeEqual } from "node:crypto";
import { promisify } from "node:util";
import { Refusal } from "../refusal";
import type { Sealed } from "./records";

/** Sealing takes long on purpose. It runs beside the world, on at most half of the threads that files need too. */

const AT_ONCE = 2;
const MOST_WAITING = 40;

const derive = promisify<string, Buffer, number, Buffer>(scrypt);
const waiting: (() => void)[] = [];
let running = 0;

export async function seal(secret: string): Promise<Sealed> {
  const salt = randomBytes(16);
  return { salt: salt.toString("hex"), hash: (await inTurn(secret, salt)).toString("hex") };
}

export async function opens({ salt, hash }: Sealed, secret: string): Promise<boolean> {
  return timingSafeEqual(Buffer.from(hash, "hex"), await inTurn(secret, Buffer.from(salt, "hex")));
}

async function inTurn(secret: string, salt: Buffer): Promise<Buffer> {
  if (waiting.length >= MOST_WAITING) {
    throw new Refusal("SERVER_BUSY", "Many are signing in at the moment. Please try again shortly.", 429);
  }
  if (running >= AT_ONCE) await new Promise<void>((next) => waiting.push(next));
  else running++;
  try {
    return await derive(secret, salt, 32);
  } finally {
    // The place goes on to the next in line.
    const next = waiting.shift();
    if (next) next();
    else running--;
  }
}
