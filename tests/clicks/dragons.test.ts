import { dragonRoamPosition } from "@brindova/content/dragon-roaming";
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import { spotAbove } from "@brindova/main/engine3d/picking/context";
import { pickAt } from "@brindova/main/engine3d/picking/pick";
import { Dragon } from "@brindova/renderer/creatures/Dragon";
import { drawnThings } from "@brindova/renderer/testing/drawn";
import { DoubleSide, MeshBasicMaterial, Raycaster, type ShaderMaterial, Vector2 } from "three";
import { afterEach, expect, test, vi } from "vitest";
import { DESK, PHONE, type View, villageOf } from "./village";

/** The first dragon rests among trees and reeds. Whoever clicks it there means it. */

afterEach(() => vi.useRealTimers());

/** Longer than a round of the dragon. */
const ROUND_MS = 180_000;
const STEP_MS = 500;

/** The times at which it has come to rest. */
const RESTS = Array.from({ length: ROUND_MS / STEP_MS }, (_, step) => step * STEP_MS).filter(
  (at) => dragonRoamPosition(at - STEP_MS).moving && !dragonRoamPosition(at).moving,
);
const SIDES = 3;
/** In world units. */
const BESIDE = 70;
const GRID_PX = 7;

/** The dragon as the renderer draws it, once it has turned to the player. */
function drawnDragon({ context, feet }: View): Dragon {
  const npc = context.state.npcs!.find(({ id }) => id === STARTER_DRAGON.id)!;
  const paint = new MeshBasicMaterial({ side: DoubleSide }) as unknown as ShaderMaterial;
  const dragon = new Dragon(npc.slug, paint);
  const { yawRad: yaw, state } = npc;
  const mood = { yaw, state, airM: 0, celebrateSeq: 0, scale: 1.15, friendship: 2, looksAt: feet };
  dragon.feel({ ...spotAbove(context, npc), ...mood }, 0);
  for (let now = 0; now < 3000; now += 50) dragon.animate(now, 0.05);
  dragon.group.updateMatrixWorld(true);
  return dragon;
}

/** How many points of the picture show the dragon, and at how many of them a click means it. */
function clicksOn(view: View): { all: number; right: number } {
  const { screen, drawn, outdoors, eye, context } = view;
  const { group } = drawnDragon(view);
  const lookAt = drawnThings(outdoors, eye.camera, [...drawn.structures, ...drawn.nodes, ...drawn.features]);
  const ray = new Raycaster();
  const clicks = { all: 0, right: 0 };
  for (let x = 0; x < screen.width; x += GRID_PX) {
    for (let y = 0; y < screen.height; y += GRID_PX) {
      const [right, up] = [(x / screen.width) * 2 - 1, 1 - (y / screen.height) * 2];
      ray.setFromCamera(new Vector2(right, up), eye.camera);
      const [met] = ray.intersectObject(group);
      if (!met || lookAt(right, up).some(({ distance }) => distance < met.distance)) continue;
      clicks.all++;
      if (pickAt(context, x, y)?.npcId === STARTER_DRAGON.id) clicks.right++;
    }
  }
  return clicks;
}

// Measured are 98.6 % and 97 %. The others lie at its edges, and on its tail before a find.
test.each([
  ["finger", PHONE, 0.98],
  ["mouse", DESK, 0.96],
])(
  "a %s on the dragon means it, also before reeds",
  (_, screen, least) => {
    vi.useFakeTimers({ toFake: ["Date"] });
    const clicks = { all: 0, right: 0 };
    for (const rest of RESTS) {
      vi.setSystemTime(rest);
      const { lookFrom } = villageOf(["CABIN"], 0, screen);
      const { x, y } = dragonRoamPosition(rest);
      for (let side = 0; side < SIDES; side++) {
        const angle = (side * 2 * Math.PI) / SIDES;
        const place = { x: x + BESIDE * Math.sin(angle), y: y + BESIDE * Math.cos(angle) };
        const { all, right } = clicksOn(lookFrom(place, angle));
        clicks.all += all;
        clicks.right += right;
      }
    }
    expect(clicks.all).toBeGreaterThan(1000);
    expect(clicks.right / clicks.all).toBeGreaterThan(least);
  },
  600_000,
);
