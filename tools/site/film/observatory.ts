/*
 * Takes one picture of the observatory with three people in it. The scene is a render state
 * written by hand, which the makers' page draws with the game's engine. Some frames pass before
 * the screenshot so that the view can settle. Only the page's context is closed afterwards; the
 * browser stays open for its caller.
 */
import { OBSERVATORY_BAY_CELLS, OBSERVATORY_ROOM } from "@brindova/content/expeditions/observatory";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { Browser } from "playwright-core";
import type { BayState, WorldRenderState } from "../../../main/src/engine3d/renderState";
import { pass, SETTLING_FRAMES } from "./camera";
import { openMakersWorld, person } from "./makersWorld";

export async function photographObservatory(browser: Browser, url: string): Promise<Buffer> {
  const page = await openMakersWorld(browser, url, 18.4, crewInObservatory());
  await pass(page, SETTLING_FRAMES);
  const picture = await page.screenshot();
  await page.context().close();
  return picture;
}

/** Three explorers before the great instrument, with the first bay at work. */
function crewInObservatory(): WorldRenderState {
  // Everybody is placed from the centre of the instrument's cell, so the group moves along with
  // it.
  const middle = cellCenter(OBSERVATORY_ROOM.instrument);
  const place = (dx: number, dy: number) => ({ x: middle.x + dx, y: middle.y + dy });
  // The pattern for the finale and for each bay; of the bays, only the one with index 0 is then
  // marked as operated.
  const bay: BayState = {
    operated: false,
    revision: 1,
    operator: null,
    leaseUntil: 0,
    holdAt: 0,
    latchUntil: 0,
    bypassAt: 0,
    braces: [false, false],
    revealed: true,
    order: 0,
    ordered: false,
    carrier: null,
    fitted: false,
  };
  const encounter = {
    id: "film",
    contentVersion: 4,
    fixtureDigest: "",
    seed: 0,
    band: "solo",
    stage: 1,
    closed: false,
    bays: OBSERVATORY_BAY_CELLS.map((_, index) => ({ ...bay, operated: index === 0 })),
    finale: bay,
    effect: { kind: "none", serial: 0, at: 0 },
  };
  const self = place(10, 150);
  // The camera is centred on Mira. Her name serves as her id as well, so `selfId` has to be the
  // same text.
  return {
    cameraWX: self.x,
    cameraWY: self.y,
    zoom: 1.35,
    selfId: "Mira",
    sceneContext: "film",
    inCabin: false,
    actors: [
      { ...person("Mira", "gardener", self, 180), isSelf: true },
      person("Jun", "potter", place(70, 95), 215),
      person("Kai", "surveyor", place(-62, 104), 145),
    ],
    nodes: [],
    structures: [],
    loot: [],
    observatory: { encounter, targets: [], activities: [], now: 1000, reducedMotion: false },
  };
}
