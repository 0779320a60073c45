/*
 * Opens the makers' world with four people at one spot, then takes over its per-frame update so
 * that the boat's course follows frame deltas alone. The page returned has already gone through
 * the settling frames.
 */
import { CUTTER_SPEED } from "@brindova/content/expeditions/passage";
import type { Browser, Page } from "playwright-core";
import type { WorldRenderState } from "../../../main/src/engine3d/renderState";
import { pass, SETTLING_FRAMES } from "./camera";
import { openMakersWorld, person } from "./makersWorld";
import type { Shot } from "./shots";

/** A crew under sail, with its clock stopped. The boat comes from the east and turns its bow to the Observatory. */
export async function openVoyage(browser: Browser, url: string, { hour, zoom = 1.3 }: Shot): Promise<Page> {
  const crew = crewAtSea(zoom);
  const page = await openMakersWorld(browser, url, hour, crew);
  // The callback runs in the browser and can't see Node's variables, so the crew and the speed
  // travel as arguments, and later moves change only the page's copy.
  await page.evaluate(
    ({ crew, speed }) => {
      const lookout = window.lookout!;
      /** Radians from north to west. */
      let heading = 0.8;
      lookout.update = (_time, delta) => {
        // Exponential decay turns equally far however the time is sliced: after 1500 ms, 0.8 is
        // down to about 0.29.
        heading *= Math.exp(-delta / 1500);
        crew.cameraWX -= (speed * Math.sin(heading) * delta) / 1000;
        crew.cameraWY -= (speed * Math.cos(heading) * delta) / 1000;
        lookout.engine.render(crew, delta / 1000);
      };
    },
    { crew, speed: CUTTER_SPEED },
  );
  // This waits until the new update is in place.
  await pass(page, SETTLING_FRAMES);
  return page;
}

function crewAtSea(zoom: number): WorldRenderState {
  const start = { x: 0, y: 200 };
  const actors = [
    { ...person("Mira", "gardener", start, 180), isSelf: true },
    person("Jun", "potter", start, 180),
    person("Kai", "surveyor", start, 180),
    person("Sam", "sailor", start, 180),
  ];
  return {
    cameraWX: start.x,
    cameraWY: start.y,
    zoom,
    selfId: "Mira",
    sceneContext: "film",
    inCabin: false,
    actors,
    nodes: [],
    structures: [],
    loot: [],
    passage: { targets: [], seatIds: actors.map(({ id }) => id) },
  };
}
