/*
 * Prepares a local game server whose world is already settled, and signs browsers in to it. A
 * first server registers the people and lets each enter once, then it is closed and its saved
 * world.json is edited directly. A second server on the same folder loads the result, and
 * everybody but the first person is connected to it. The caller gets its address and a way to sign
 * in, and must close the stage to stop the server and delete the folder.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { CONTENT_VERSION } from "@brindova/content/content-version";
import type { CropId } from "@brindova/content/farming/crops";
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import type { ItemId } from "@brindova/content/items/ids";
import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import { PROTOCOL_VERSION } from "@brindova/protocol/constants";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import { newSite } from "@brindova/rules/play/sites";
import { startServer } from "@brindova/server/serve";
import type { Browser, BrowserContext } from "playwright-core";

/** A world in which people have settled already, so that there is something to film. */

const PASSWORD = "a long enough password";

/** Places are in tiles from the shore's anchor. */
export interface Settlement {
  /**
   * The order counts: each building is checked against those before it, and plots take their crops
   * in turn.
   */
  buildings: readonly (readonly [BuildingTemplateId, x: number, y: number, rotation?: 0 | 90 | 180 | 270])[];
  /** What grows on the plots, in their order. */
  crops: readonly CropId[];
  /** What lies on the ground. */
  supplies: readonly (readonly [ItemId, x: number, y: number])[];
  /** The first one has built it all, and is away. */
  people: readonly (readonly [name: string, character: string, x: number, y: number])[];
}

export interface Stage {
  url: string;
  /** A browser in which this person is signed in. */
  signIn(name: string, size: { width: number; height: number }): Promise<BrowserContext>;
  close(): Promise<void>;
}

/** Registers everybody, writes the settlement into the saved world, opens it again, and lets the people in. */
export async function openStage(browser: Browser, settlement: Settlement): Promise<Stage> {
  // Both servers share this new folder, which is how accounts and world pass from one to the
  // other.
  const stateFolder = mkdtempSync(join(tmpdir(), "brindova-film-"));
  // Port 0 lets the system choose a free one, so the address is read from the server, and may
  // differ for the second.
  const first = await startServer({ port: 0, stateFolder });
  for (const [username] of settlement.people) {
    const context = await browser.newContext({ baseURL: first.url });
    await post(context, "/v1/auth/register", { username, password: PASSWORD });
    // Entering comes before furnishing, which moves each person's entry in the saved `players` and
    // needs it to exist.
    await standThere(context);
    await context.close();
  }
  // The file is changed only between the two servers: after the first has closed, and before the
  // second reads it.
  await first.close();
  furnish(join(stateFolder, "world.json"), settlement);

  const server = await startServer({ port: 0, stateFolder });
  const signIn: Stage["signIn"] = async (username, viewport) => {
    // The page's content security policy is bypassed so that the camera can add its own style to
    // the page.
    const context = await browser.newContext({ baseURL: server.url, viewport, bypassCSP: true });
    await post(context, "/v1/auth/login", { username, password: PASSWORD });
    return context;
  };
  // These contexts stay open on purpose, as closing one would end its connection and take the
  // person out of the world.
  for (const [name] of settlement.people.slice(1)) {
    await standThere(await signIn(name, { width: 100, height: 100 }));
  }
  return {
    url: server.url,
    signIn,
    async close() {
      await server.close();
      rmSync(stateFolder, { recursive: true });
    },
  };
}

/**
 * Any refusal throws with the path and the server's own words, so a failed registration or login
 * stops the run here.
 */
async function post(context: BrowserContext, path: string, data: object): Promise<unknown> {
  const answer = await context.request.post(path, { data });
  if (!answer.ok()) throw new Error(`${path}: ${await answer.text()}`);
  return answer.json();
}

/** In the world without a picture of it. */
async function standThere(context: BrowserContext): Promise<void> {
  const page = await context.newPage();
  // A small picture is enough to put the page on the server's origin, from which `location.host`
  // gives the socket its address without loading the game.
  await page.goto("/mark.svg");
  const { ticket } = (await post(context, "/v1/ws-ticket", {})) as { ticket: string };
  const greeting = {
    v: 1,
    type: "authenticate",
    ticket,
    protocol_version: PROTOCOL_VERSION,
    content_version: CONTENT_VERSION,
  };
  await page.evaluate(
    (text) =>
      new Promise((entered) => {
        // The promise is fulfilled by the first message that the server sends. The socket and its
        // timer live on in the page for as long as that is open.
        const socket = new WebSocket(`ws://${location.host}/v1/world`);
        socket.addEventListener("open", () => socket.send(text));
        socket.addEventListener("message", entered, { once: true });
        // The server lets go of whoever is silent for a minute.
        setInterval(() => socket.send(JSON.stringify({ v: 1, type: "ack", snapshot_seq: 0 })), 15_000);
      }),
    JSON.stringify(greeting),
  );
}

/**
 * Relies on the accounts being saved in the order of `people`, since they are matched by index;
 * the first account becomes the owner of everything built.
 */
function furnish(file: string, { buildings, crops, supplies, people }: Settlement): void {
  const saved = JSON.parse(readFileSync(file, "utf8"));
  const { accounts, world } = saved;
  const [owner] = accounts;
  const ownerOf = { ownerId: owner.id, ownerName: owner.characterName };
  // The shore's anchor in whole tiles. Buildings and plots are saved in tiles, while people and
  // things on the ground are saved in world units, hence `placeOf` below.
  const anchor = { x: Math.round(DRIFTLINE_COVE.x / TILE_SIZE), y: Math.round(DRIFTLINE_COVE.y / TILE_SIZE) };
  let planted = 0;
  buildings.forEach(([templateId, dx, dy, rotation = 0], index) => {
    // The index makes the id unique and the same in each run: building 3 ends in 000000000003.
    const id = `00000000-0000-4000-8000-${String(index).padStart(12, "0")}`;
    const site = newSite(
      { id, templateId, x: anchor.x + dx, y: anchor.y + dy, rotation },
      owner.specialization,
    );
    // Checked against the saved structures and those already added here, so a bad place in the
    // settlement stops the run with its name and offsets.
    const refusal = openLandPlacementError(world.structures, site);
    if (refusal) throw new Error(`${templateId} at ${dx}, ${dy}: ${refusal}`);
    // What the site requires is entered as paid and its build time as worked, so that the
    // building's numbers agree with `complete`.
    const { Vurozore, Vudadorov, Shorestone } = site.required;
    const paid = { paid: { Vurozore, Vudadorov }, paidStone: Shorestone };
    world.structures.push({ ...site, ...ownerOf, ...paid, workMs: site.buildTimeMs, complete: true });
    if (templateId !== "FARM_PLOT") return;
    // Planted an hour ago with a growing time of one minute, so that time is long over. Crops
    // repeat when there are more plots: with one crop, all four plots get it.
    world.plots.push({
      structureId: id,
      ...ownerOf,
      x: site.x,
      y: site.y,
      cropId: crops[planted++ % crops.length],
      plantedAt: Date.now() - 3_600_000,
      growDurationMs: 60_000,
      upgradeTier: "IRRIGATED_TROUGH",
      watered: true,
      fertilized: true,
      critterDamagePct: 0,
      fenced: true,
      scarecrowProtected: true,
    });
  });
  const placeOf = (dx: number, dy: number) => ({
    x: (anchor.x + dx) * TILE_SIZE,
    y: (anchor.y + dy) * TILE_SIZE,
  });
  supplies.forEach(([itemId, dx, dy], index) => {
    world.groundItems.push({ id: `supply-${index}`, kind: "item", itemId, qty: 1, ...placeOf(dx, dy) });
  });
  people.forEach(([, character, dx, dy], index) => {
    accounts[index].characterId = character;
    world.players[accounts[index].id].position = placeOf(dx, dy);
  });
  writeFileSync(file, JSON.stringify(saved));
}
