import { existsSync, readdirSync, readFileSync } from "node:fs";
import { dirname, join, relative, resolve } from "node:path";

/** Which rooms each room may import from, beside itself. A room that is not listed may import everything. */
const MAY_IMPORT: Record<string, readonly string[]> = {
  "api/packages/content": [],
  "api/packages/rules": ["api/packages/content"],
  "api/packages/protocol": ["api/packages/content"],
  "main/src": ["api/packages/content", "api/packages/rules", "api/packages/protocol"],
  "main/site": [
    "api/packages/content",
    "main/src/docs",
    "main/src/i18n",
    // Only the landing page's boot, when somebody plays.
    "main/src/main",
    "main/src/network/transport",
    "main/src/page",
    "main/src/resources",
    "main/src/styles",
    "main/src/ui",
  ],
  "standins/server": ["api/packages/content", "api/packages/rules", "api/packages/protocol"],
  "standins/renderer": ["api/packages/content", "main/src/engine3d/mailbox", "main/src/engine3d/frameTypes"],
};

/** The rooms inside `main/src`, the ground first: each may import those before it. A new room is one line here. */
const PAGE_ORDER = [
  "styles",
  "i18n",
  "page",
  "ui",
  "engine3d",
  "scene",
  "network",
  "maps",
  "resources",
  "docs",
  "characters",
  "quests",
  "harbour",
  "studio",
  "credits",
  "social",
  "inventory",
  "home",
  "stations",
  "projects",
  "hud",
  "practice",
  "app",
];

/** The floors of a room that has some, in the same order. */
const FLOORS: Record<string, readonly string[]> = {
  harbour: ["frame", "scene", "shell", "overlays"],
};

/** The ground of the local server. Only its tests know the subjects that stand on it. */
const SERVER_GROUND = ["accounts", "api", "world"];

const PACKAGE_ROOMS: Record<string, string> = {
  "@brindova/content": "api/packages/content",
  "@brindova/rules": "api/packages/rules",
  "@brindova/protocol": "api/packages/protocol",
  "@brindova/main": "main/src",
  "@brindova/server": "standins/server",
  "@brindova/renderer": "standins/renderer",
  "@brindova/tests": "tests",
  "@brindova/tools": "tools",
};

/** What pages may run of the protocol. From its other files they take types: those bring the schemas along. */
const PAGE_PROTOCOL = /^api\/packages\/protocol\/(constants|messageText|outgoing|pushes|snapshotCheck)$/;

/** Node's own modules are not for code that also runs in the page. */
const PAGE_ROOMS = [
  "api/packages/content",
  "api/packages/rules",
  "api/packages/protocol",
  "main/src",
  "main/site",
];

const IMPORTS =
  /(?:^|[;\n])\s*(?:import|export)\b[^;"'`]*?from\s*["']([^"']+)["']|\bimport\s*\(\s*["']([^"']+)["']|(?:^|\n)\s*import\s*["']([^"']+)["']/g;

const CHECK = "tools/rooms/check.ts";
const root = resolve(import.meta.dirname, "../..");
const faults: string[] = [];

for (const [room, allowed] of Object.entries(MAY_IMPORT)) {
  for (const file of sourcesUnder(join(root, room))) {
    const text = readFileSync(file, "utf8");
    for (const match of text.matchAll(IMPORTS)) {
      const specifier = match[1] ?? match[2] ?? match[3] ?? "";
      const typesOnly = /^[\s;]*(import|export)\s+type\b/.test(match[0]);
      const fault = faultOf(room, allowed, file, specifier, typesOnly);
      if (fault) faults.push(`${relative(root, file)}: "${specifier}" ${fault}`);
    }
  }
}

if (faults.length > 0) {
  console.error(
    `Imports that go the wrong way (ARCHITECTURE.md says which way they may go):\n${faults.join("\n")}`,
  );
  process.exit(1);
}

function faultOf(
  room: string,
  allowed: readonly string[],
  file: string,
  specifier: string,
  typesOnly: boolean,
): string | null {
  const isTest = /\.test\.tsx?$|\/testing\//.test(file);
  if (specifier.startsWith("node:")) {
    return PAGE_ROOMS.includes(room) && !isTest ? "does not exist in a page" : null;
  }
  // Of a worker only its address is taken.
  if (specifier.endsWith("?worker&url")) return null;
  const target = targetOf(file, specifier);
  if (target === null) return null;
  if (target.startsWith(`${room}/`) || target === room) {
    const path = relative(root, file).replaceAll("\\", "/");
    if (room === "main/src") return faultInPage(path, target);
    return room === "standins/server" && !isTest ? faultInServer(path, target) : null;
  }
  if (room === "main/src" && target.startsWith("api/packages/protocol/") && !typesOnly && !isTest) {
    return PAGE_PROTOCOL.test(target) ? null : "brings schemas into the page: import its types only";
  }
  if (allowed.some((place) => target === place || target.startsWith(`${place}/`))) return null;
  return `is not open to ${room}`;
}

/** Inside `main/src` imports go towards the ground. The pages' entries, in no room, may import everything. */
function faultInPage(file: string, target: string): string | null {
  const [own, other] = [file, target].map((path) => path.split("/").slice(2));
  if (own.length === 1) return null;
  if (own[0] !== other[0]) return faultInOrder(PAGE_ORDER, own[0], other[0]);
  const floors = FLOORS[own[0]];
  return floors && own[1] !== other[1] ? faultInOrder(floors, own[1], other[1]) : null;
}

function faultInServer(file: string, target: string): string | null {
  const [own, other] = [file, target].map((path) => path.split("/")[3]);
  return other === "subjects" && SERVER_GROUND.includes(own) ? `stands above ${own}/` : null;
}

function faultInOrder(order: readonly string[], own: string, other: string): string | null {
  const [height, otherHeight] = [own, other].map((place) => order.indexOf(place));
  if (height < 0) return `comes from a place that is not in the lists of ${CHECK}`;
  if (otherHeight < 0) return `leads to no place in the lists of ${CHECK}`;
  return otherHeight < height ? null : `stands above ${own}/`;
}

/** The path from the project's root that an import leads to; nothing for packages of others. */
function targetOf(file: string, specifier: string): string | null {
  if (specifier.startsWith("."))
    return relative(root, resolve(dirname(file), specifier)).replaceAll("\\", "/");
  const [scope, name, ...rest] = specifier.split("/");
  const place = PACKAGE_ROOMS[`${scope}/${name}`];
  return place ? [place, ...rest].join("/") : null;
}

function sourcesUnder(folder: string): string[] {
  if (!existsSync(folder)) return [];
  return readdirSync(folder, { withFileTypes: true }).flatMap((entry) => {
    if (entry.name === "node_modules" || entry.name.startsWith("dist")) return [];
    const path = join(folder, entry.name);
    if (entry.isDirectory()) return sourcesUnder(path);
    return /\.tsx?$/.test(entry.name) ? [path] : [];
  });
}
