/*
 * Runs the world scene against a game server that lives in the same page and answers with a delay.
 * The scene, the server loop and `window.sharedWorld` all work on one model object: the loop
 * writes snapshots into it, and the scene sends its input through it. The same WORKSHOPS feed the
 * snapshots, the doors and the server's guards, so what is seen and what blocks the way agree.
 */
import { CRAFT_QUARTER_BUILDINGS, DRIFTLINE_COVE, PUBLIC_OWNER_ID } from "@brindova/content/open-land";
import type { Snapshot } from "@brindova/protocol/messages";
import { plainSnapshot } from "@brindova/protocol/testing/snapshots";
import { structureDoor } from "@brindova/rules/game/collision";
import { sceneryGuards } from "@brindova/rules/locomotion/scenery-guards";
import { useEffect, useRef } from "react";
import { mountWorldScene } from "../src/harbour/scene/mount";
import { FarServer } from "../src/harbour/scene/testing/farServer";
import { createSceneModel, type SceneModel } from "../src/scene/sceneModel";

const SPAWN = { x: DRIFTLINE_COVE.x + 150, y: DRIFTLINE_COVE.y + 560 };
const SNAPSHOT_MS = 100;

declare global {
  interface Window {
    /** For stories and for the console. */
    sharedWorld?: SceneModel & { sent: [kind: string, payload: unknown][] };
  }
}

/**
 * Picks the fields a structure needs and adds a public owner with nothing paid.
 */
const WORKSHOPS = CRAFT_QUARTER_BUILDINGS.map(({ id, templateId, x, y, rotation, version }) => {
  const paid = { Vurozore: 0, Vudadorov: 0 };
  return { id, templateId, x, y, rotation, version, paid, ownerId: PUBLIC_OWNER_ID, ownerName: "Brindova" };
});
/**
 * Only market stores get a door to open; its place is worked out from the building itself.
 */
const DOORS = WORKSHOPS.filter(({ templateId }) => templateId === "MARKET_STORE").map((store) => {
  return { id: `market-store:${store.id}`, label: "Market", action: "OPEN", ...structureDoor(store).door };
});

/**
 * Handed to the server as a function, so each call gives a new snapshot with the current time. The
 * arrays of workshops and doors are shared between them.
 */
function snapshotAtCove(): Snapshot {
  const snapshot = plainSnapshot();
  snapshot.game.you.openWorld = true;
  Object.assign(snapshot.game, { now: Date.now(), worldStructures: WORKSHOPS, targets: DOORS });
  return snapshot;
}

/** The shared world with a game server in the page, at the end of a slow line. */
function openSharedWorld(container: HTMLElement): () => void {
  const model = { ...createSceneModel(false), sent: [] as [string, unknown][] };
  window.sharedWorld = model;
  const unmount = mountWorldScene(container, model);
  const server = new FarServer(
    { delayMs: 150, jitterMs: 30 },
    SPAWN,
    snapshotAtCove,
    sceneryGuards(WORKSHOPS),
  );
  model.connection = 1;
  // Gives 0 until the first snapshot has arrived, and also when there is no `meta`; nothing is
  // sent then.
  model.sendInput = (x, y, meta) =>
    model.snapshot && meta ? server.send(performance.now(), { x, y }, meta) : 0;
  // push returns the new length, which is at least 1, so each action is recorded and reported as
  // accepted.
  model.interact = (kind, payload) => model.sent.push([kind, payload]) > 0;
  model.selectTarget = (id) => {
    model.selectedTarget = id;
  };
  let published = 0;
  // Steps the server every 10 ms but publishes only once 100 ms have passed since the last time,
  // or about every tenth step. `receive` is asked at each step, because delayed news can fall due
  // between two publications.
  const timer = window.setInterval(() => {
    const now = performance.now();
    server.tick(now);
    if (now - published >= SNAPSHOT_MS) {
      server.publish(now);
      published = now;
    }
    const news = server.receive(now);
    if (news) Object.assign(model, { snapshot: news, receivedAt: now, paused: false });
  }, 10);
  // Stops the loop before the scene is taken down, so no step writes to the model afterwards.
  return () => {
    window.clearInterval(timer);
    unmount();
  };
}

export function SharedWorldScreen() {
  const place = useRef<HTMLDivElement>(null);
  useEffect(() => (place.current ? openSharedWorld(place.current) : undefined), []);
  return <main ref={place} style={{ position: "fixed", inset: 0 }} aria-label="World" />;
}
