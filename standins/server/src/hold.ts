import { createHash } from "node:crypto";
import { mkdirSync, realpathSync, rmSync } from "node:fs";
import { connect, createServer, type Server } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";

/**
 * Two servers on one saved world would overwrite each other. Each holds its folder with a local socket, which the system
 * frees however the process ends. Whoever comes second learns from it where the first one plays.
 */
export async function holdFolder(folder: string, addressOf: () => string): Promise<() => void> {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const place = placeFor(folder);
  for (let tries = 0; tries < 3; tries++) {
    const server = await listenAt(place, addressOf);
    if (server) return () => server.close();
    const address = await askAt(place);
    if (address !== null) throw new Error(`The world in ${folder} is being played already: ${address}`);
    // Left behind by a server that was killed.
    rmSync(place, { force: true });
  }
  throw new Error(`The world in ${folder} can't be held: ${place} is in the way.`);
}

/** In the folder itself its path could be too long for a socket. */
function placeFor(folder: string): string {
  const name = `brindova-${createHash("sha256").update(realpathSync(folder)).digest("hex").slice(0, 16)}`;
  return process.platform === "win32" ? `\\\\.\\pipe\\${name}` : join(tmpdir(), `${name}.sock`);
}

function listenAt(place: string, addressOf: () => string): Promise<Server | null> {
  return new Promise((resolve, reject) => {
    const server = createServer((socket) => socket.on("error", () => {}).end(addressOf()));
    server.once("error", (error: NodeJS.ErrnoException) => {
      if (error.code === "EADDRINUSE") resolve(null);
      else reject(error);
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
