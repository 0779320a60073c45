import { createHash } from "node:crypto";
import { createReadStream, type Stats, statSync } from "node:fs";
import { readFile } from "node:fs/promises";
import type { IncomingMessage, ServerResponse } from "node:http";
import { extname, join, posix } from "node:path";
import { pipeline } from "node:stream/promises";
import { promisify } from "node:util";
import { gzip } from "node:zlib";

const TYPES: Record<string, string> = {
  ".apk": "application/vnd.android.package-archive",
  ".css": "text/css; charset=utf-8",
  ".glb": "model/gltf-binary",
  ".html": "text/html; charset=utf-8",
  ".jpg": "image/jpeg",
  ".js": "text/javascript; charset=utf-8",
  ".json": "application/json",
  ".md": "text/plain; charset=utf-8",
  ".mp3": "audio/mpeg",
  ".mp4": "video/mp4",
  ".png": "image/png",
  ".svg": "image/svg+xml",
  ".txt": "text/plain; charset=utf-8",
  ".webm": "video/webm",
  ".webp": "image/webp",
  ".xml": "application/xml",
};

/** Pictures, sounds and films are packed already. */
const PACKS_WELL = /\.(css|html|js|json|md|pck|svg|txt|xml)$/;

const POLICY = [
  "default-src 'self'",
  "img-src 'self' data: blob:",
  "object-src 'none'",
  "base-uri 'none'",
  "form-action 'self'",
  "frame-ancestors 'none'",
].join("; ");

/** The folders that the local server shows, by the path they are asked for under; the first match serves. */
export interface StaticFolders {
  [prefix: string]: string;
}

interface FoundFile {
  path: string;
  size: number;
  changedAt: number;
}

/** Serves a built file. Tells whether there was one. */
export function serveStatic(
  folders: StaticFolders,
  request: IncomingMessage,
  response: ServerResponse,
): boolean {
  const path = pathOf(request.url ?? "/");
  if (path === null || (request.method !== "GET" && request.method !== "HEAD")) return false;
  for (const [prefix, folder] of Object.entries(folders)) {
    if (!path.startsWith(prefix)) continue;
    const file = fileAt(join(folder, path.slice(prefix.length)));
    if (!file) continue;
    // Whoever breaks off a download ends the reading too, and a file that goes away ends its answer.
    send(file, path, request, response).catch(() => response.destroy());
    return true;
  }
  return false;
}

/** Shows whoever opened an address without anything a page that says so. A program gets none. */
export function serveLost(pages: string, request: IncomingMessage, response: ServerResponse): boolean {
  const file = request.headers.accept?.includes("text/html") && fileAt(join(pages, "404.html"));
  if (!file) return false;
  response.writeHead(404, {
    "Content-Type": TYPES[".html"],
    "Content-Length": file.size,
    "Content-Security-Policy": POLICY,
    "X-Content-Type-Options": "nosniff",
  });
  if (request.method === "HEAD") response.end();
  else pipeline(createReadStream(file.path), response).catch(() => response.destroy());
  return true;
}

/** The decoded path without any way out of the folder; nothing for one that names no file of ours. */
function pathOf(url: string): string | null {
  try {
    const path = posix.normalize(decodeURIComponent(url.split("?", 1)[0]));
    // On some systems a backslash leads on, and ".." after it out.
    return /[\0\\]/.test(path) ? null : path;
  } catch {
    return null;
  }
}

function fileAt(path: string): FoundFile | null {
  const stats = statsOf(path);
  if (stats?.isDirectory()) return fileAt(join(path, "index.html"));
  return stats?.isFile() ? { path, size: stats.size, changedAt: stats.mtimeMs } : null;
}

/** A path that the system refuses, such as one with 300 letters in a row, leads nowhere either. */
function statsOf(path: string): Stats | undefined {
  try {
    return statSync(path, { throwIfNoEntry: false });
  } catch {
    return undefined;
  }
}

async function send(
  file: FoundFile,
  path: string,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const tag = await tagOf(file);
  const { range: wanted, "if-range": had = tag, "if-none-match": known = "" } = request.headers;
  // The rest of a file that has changed does not belong to what they have.
  const range = had === tag ? rangeIn(wanted, file.size) : null;
  const headers = {
    "Content-Type": TYPES[extname(file.path)] ?? "application/octet-stream",
    // Built files carry their hash in their name; all others may change with the next build.
    "Cache-Control": path.startsWith("/assets/") ? "public, max-age=31536000, immutable" : "no-cache",
    "Content-Security-Policy": POLICY,
    "X-Content-Type-Options": "nosniff",
    "Accept-Ranges": "bytes",
    Vary: "Accept-Encoding",
    ETag: tag,
  };
  if (known.includes(tag)) {
    response.writeHead(304, headers).end();
    return;
  }
  if (range === "outside") {
    response.writeHead(416, { ...headers, "Content-Range": `bytes */${file.size}` }).end();
    return;
  }
  if (!wanted && PACKS_WELL.test(file.path) && request.headers["accept-encoding"]?.includes("gzip")) {
    const packed = await packedFile(file, tag);
    const packing = { "Content-Encoding": "gzip", "Content-Length": packed.length, ETag: `W/${tag}` };
    response.writeHead(200, { ...headers, ...packing }).end(request.method === "HEAD" ? undefined : packed);
    return;
  }
  const { start, end } = range ?? { start: 0, end: file.size - 1 };
  response.writeHead(range ? 206 : 200, {
    ...headers,
    "Content-Length": end - start + 1,
    ...(range && { "Content-Range": `bytes ${start}-${end}/${file.size}` }),
  });
  if (request.method === "HEAD" || file.size === 0) response.end();
  else await pipeline(createReadStream(file.path, { start, end }), response);
}

const tags = new Map<string, { file: FoundFile; tag: string }>();

/** Of what the file holds: one that is unchanged isn't sent again, whichever build it is from. */
async function tagOf(file: FoundFile): Promise<string> {
  const known = tags.get(file.path);
  if (known?.file.changedAt === file.changedAt && known.file.size === file.size) return known.tag;
  const hash = createHash("sha256");
  await pipeline(createReadStream(file.path), hash);
  const tag = `"${hash.digest("base64url").slice(0, 22)}"`;
  tags.set(file.path, { file, tag });
  return tag;
}

const packs = new Map<string, { tag: string; packed: Promise<Buffer> }>();

/** Packed once, for all who ask. */
function packedFile({ path }: FoundFile, tag: string): Promise<Buffer> {
  const known = packs.get(path);
  if (known?.tag === tag) return known.packed;
  const packed = readFile(path).then((content) => promisify(gzip)(content));
  packs.set(path, { tag, packed });
  return packed;
}

/** The one part that a player of sounds asks for, both ends included. */
function rangeIn(
  header: string | undefined,
  size: number,
): { start: number; end: number } | "outside" | null {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(header ?? "") ?? [];
  if (from === undefined || from + to === "") return null;
  const start = from === "" ? Math.max(0, size - Number(to)) : Number(from);
  const end = from === "" || to === "" ? size - 1 : Math.min(size - 1, Number(to));
  if (from !== "" && to !== "" && Number(to) < start) return null;
  return start > end ? "outside" : { start, end };
}
