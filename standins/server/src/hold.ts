import { createHash, randomUUID } from "node:crypto";
import { mkdirSync, mkdtempSync, realpathSync, renameSync, rmSync, symlinkSync } from "node:fs";
import { connect, createServer, type Server } from "node:net";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";

const NAME = "held.sock";
/** In bytes, for the path of a socket. Some systems cut off what is longer, others refuse it. */
const LONGEST_PATH = 100;

/**
 * Two servers on one saved world would overwrite each other. Each holds its folder with a local socket in it, which the
 * system frees however the process ends. Whoever comes second learns from it where the first one plays.
 */
export async function holdFolder(folder: string, addressOf: () => string): Promise<() => void> {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const real = realpathSync(folder);
  if (process.platform === "win32") return hold(`\\\\.\\pipe\\${nameFor(real)}`, folder, addressOf);
  const way = shortWayTo(real);
  try {
    const release = await hold(join(way.folder, NAME), folder, addressOf);
    return () => {
      release();
      way.close();
    };
  } catch (error) {
    way.close();
    if (!(error instanceof NoSocket)) throw error;
    // Some shared and foreign disks take no sockets.
    return hold(join(tmpdir(), `${nameFor(real)}.sock`), folder, addressOf);
  }
}

async function hold(place: string, folder: string, addressOf: () => string): Promise<() => void> {
  for (let tries = 0; tries < 3; tries++) {
    const server = await listenAt(place, addressOf);
    if (server) return () => server.close();
    const address = (await askAt(place)) ?? (await clear(place));
    if (address !== null) throw new Error(`The world in ${folder} is being played already: ${address}`);
  }
  throw new Error(`The world in ${folder} can't be held: ${place} is in the way.`);
}

class NoSocket extends Error {}

function nameFor(folder: string): string {
  return `brindova-${createHash("sha256").update(folder).digest("hex").slice(0, 16)}`;
}

/** The folder itself, or a link to it where the path would be too long. */
function shortWayTo(folder: string): { folder: string; close(): void } {
  if (Buffer.byteLength(join(folder, NAME)) <= LONGEST_PATH) return { folder, close() {} };
  const way = mkdtempSync(join(tmpdir(), "brindova-"));
  const link = join(way, "to");
  symlinkSync(folder, link);
  return { folder: link, close: () => rmSync(way, { recursive: true, force: true }) };
}

function listenAt(place: string, addressOf: () => string): Promise<Server | null> {
  return new Promise((resolve, reject) => {
    const server = createServer((socket) => socket.on("error", () => {}).end(addressOf()));
    server.once("error", (error: NodeJS.ErrnoException) => {
      if (error.code === "EADDRINUSE") resolve(null);
      else reject(new NoSocket(error.message, { cause: error }));
    });
    server.listen(place, () => resolve(server.unref()));
  });
}

/** What the holder answers; nothing when there is none any more. */
function askAt(place: string): Promise<string | null> {
  return new Promise((resolve) => {
    let answer = "";
    const socket = connect(place)
      .setEncoding("utf8")
      .on("data", (text) => {
        answer += text;
      });
    socket.on("error", () => resolve(null)).on("end", () => resolve(answer));
  });
}

/**
 * Takes away what a killed server has left behind. Another server may do the same at this moment and hold the place by
 * now: it gets its socket back, and its answer counts.
 */
async function clear(place: string): Promise<string | null> {
  const aside = join(dirname(place), randomUUID().slice(0, 8));
  try {
    renameSync(place, aside);
  } catch {
    return null;
  }
  const address = await askAt(aside);
  if (address === null) rmSync(aside, { recursive: true, force: true });
  else renameSync(aside, place);
  return address;
}
