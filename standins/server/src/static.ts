import { createReadStream, statSync } from "node:fs";
import type { IncomingMessage, ServerResponse } from "node:http";
import { extname, join, normalize } from "node:path";

const TYPES: Record<string, string> = {
  ".css": "text/css; charset=utf-8",
  ".glb": "model/gltf-binary",
  ".html": "text/html; charset=utf-8",
  ".js": "text/javascript; charset=utf-8",
  ".json": "application/json",
  ".mp3": "audio/mpeg",
  ".png": "image/png",
  ".svg": "image/svg+xml",
  ".webp": "image/webp",
};

/** The folders that the local server shows, by the path they are asked for under; the first match serves. */
export interface StaticFolders {
  [prefix: string]: string;
}

/** Serves a built file. Tells whether there was one. */
export function serveStatic(
  folders: StaticFolders,
  request: IncomingMessage,
  response: ServerResponse,
): boolean {
  const path = pathOf(request);
  if (path === null) return false;
  for (const [prefix, folder] of Object.entries(folders)) {
    if (!path.startsWith(prefix)) continue;
    const file = fileAt(join(folder, path.slice(prefix.length)));
    if (file) return send(file, path, request, response);
  }
  return false;
}

/** The decoded path without any way out of the folder; nothing for a malformed one. */
function pathOf(request: IncomingMessage): string | null {
  try {
    return normalize(decodeURIComponent((request.url ?? "/").split("?", 1)[0]));
  } catch {
    return null;
  }
}

function fileAt(path: string): { path: string; size: number } | null {
  const stats = statSync(path, { throwIfNoEntry: false });
  if (stats?.isDirectory()) return fileAt(join(path, "index.html"));
  return stats?.isFile() ? { path, size: stats.size } : null;
}

function send(
  file: { path: string; size: number },
  path: string,
  request: IncomingMessage,
  response: ServerResponse,
): true {
  response.writeHead(200, {
    "Content-Type": TYPES[extname(file.path)] ?? "application/octet-stream",
    "Content-Length": file.size,
    // Built files carry their hash in their name; all others may change with the next build.
    "Cache-Control": path.startsWith("/assets/") ? "public, max-age=31536000, immutable" : "no-cache",
  });
  if (request.method === "HEAD") response.end();
  else createReadStream(file.path).pipe(response);
  return true;
}
