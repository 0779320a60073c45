/*
 * Lets a test look at a village through the game's own code and click on it. villageOf fills a
 * server world, and its lookFrom puts the player somewhere, plays the resulting snapshot through
 * the page and hands the frame to the renderer's scene and camera. The View that comes back holds
 * what pickAt needs, and its clickAt sends a tap through resolveWorldTap and tells what came of
 * it. One page serves all looks at a village, so the scene and the drawn lists are shared between
 * Views: use one before asking for the next.
 */
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import { createGodotBridge } from "@brindova/main/engine3d/mailbox";
import { OutdoorWindow } from "@brindova/main/engine3d/OutdoorWindow";
import type { PickContext } from "@brindova/main/engine3d/picking/context";
import { pickAt } from "@brindova/main/engine3d/picking/pick";
import type { CameraPose } from "@brindova/main/engine3d/picking/projection";
import type { WorldRenderState } from "@brindova/main/engine3d/renderState";
import { OutdoorTerrainClient } from "@brindova/main/engine3d/terrainClient";
import { WorldFrames } from "@brindova/main/engine3d/WorldFrames";
import { goalOf, playFrames } from "@brindova/main/harbour/scene/testing/world";
import { resolveWorldTap } from "@brindova/main/harbour/scene/worldTap/index";
import type { Snapshot } from "@brindova/protocol/messages";
import { Eye } from "@brindova/renderer/Eye";
import { readGround } from "@brindova/renderer/ground/GroundWindow";
import { Marks } from "@brindova/renderer/marks/Marks";
import { Outdoors } from "@brindova/renderer/Outdoors";
import type { FrameFeature, FrameNode, FrameStructure } from "@brindova/renderer/records";
import { raise } from "@brindova/server/subjects/headStart";
import { emptyWorld, join } from "@brindova/server/testing/worlds";
import { snapshotFor } from "@brindova/server/world/view";
import { vi } from "vitest";

/** Server, page and renderer around one village, without a browser. */

export const DESK = { left: 0, top: 0, width: 1280, height: 720 };
/**
 * Compared by identity further down: only this very object makes clicks count as a finger's, and a
 * copy of the same size would be taken for a mouse.
 */
export const PHONE = { left: 0, top: 0, width: 390, height: 844 };
/** By then every turn and glide is over. */
const ENOUGH_S = 10;

/**
 * Buildings as near to each other as there is room, turned each way, and friends among them. Whoever has settled at a shore,
 * so far from the start, has a boat there.
 */
export function villageOf(
  buildings: readonly BuildingTemplateId[],
  friends: number,
  screen = DESK,
  shore?: { east: number; south: number },
) {
  const world = emptyWorld();
  const player = join(world, "Mirelle");
  // A copy, so that shifting it for the shore does not write into the position the player already
  // has.
  const middle = { ...player.record.position };
  if (shore) {
    middle.x += shore.east;
    middle.y += shore.south;
    Object.assign(player.record, { position: middle });
    player.record.tutorial.complete = true;
  }
  // A building for which raise finds nothing is left out, so there may be fewer doorsteps than
  // buildings. The turn goes by the place in the list: the fifth building has index 4 and is
  // turned by 0 again.
  const doorsteps = buildings.flatMap((templateId, index) => {
    const building = raise(world, player, templateId);
    if (!building) return [];
    building.rotation = ([0, 90, 180, 270] as const)[index % 4]!;
    return { x: building.x * TILE_SIZE, y: building.y * TILE_SIZE };
  });
  const people = Array.from({ length: friends }, (_, index) => {
    // Nameless: names are drawn over everything.
    const friend = join(world, "");
    // A spiral around the middle: the first friend stands two tiles away at angle 0, the second
    // three tiles away at 2.4 radians.
    const [angle, away] = [index * 2.4, TILE_SIZE * (2 + index)];
    friend.record.position = { x: middle.x + away * Math.cos(angle), y: middle.y + away * Math.sin(angle) };
    return friend;
  });
  const show = openPage(screen);
  const lookFrom = (place: { x: number; y: number }, yaw: number, tilt = 0) => {
    player.record.position = place;
    // Through JSON and back, as over a wire: the page gets plain data that shares no object with
    // the world, and fields that are undefined vanish.
    return show(JSON.parse(JSON.stringify(snapshotFor(world, player))) as Snapshot, yaw, tilt);
  };
  const { worldStructures: structures = [] } = snapshotFor(world, player).game;
  return { middle, doorsteps, structures, friends: people, lookFrom };
}

export type View = ReturnType<ReturnType<typeof villageOf>["lookFrom"]>;

/** The renderer paints shadows on canvases, at which nobody looks here. */
const anything: object = new Proxy(() => {}, {
  get: (_, name) => (name === Symbol.toPrimitive ? () => 0 : anything),
  set: () => true,
  apply: () => anything,
});

/** A page with its renderer. What it answers shows the player's view of a moment. */
function openPage(screen: typeof DESK) {
  vi.stubGlobal("document", { createElement: () => anything });
  const bridge = createGodotBridge();
  const outdoors = new Outdoors(true);
  const marks = new Marks();
  const client = new OutdoorTerrainClient(() => {
    throw new Error("Node has no such workers.");
  });
  const { followCamera, cameraState } = playFrames().state.engine;
  const frames = new WorldFrames(bridge, followCamera, cameraState, new OutdoorWindow(client));
  const size = { clientWidth: screen.width, clientHeight: screen.height };
  // One object for the life of the page, overwritten by each frame.
  const drawn: Drawn = { structures: [], nodes: [], features: [] };

  /** As the renderer takes what the page offers. */
  const takeFrame = (shown: WorldRenderState) => {
    const frame = frames.next(shown, ENOUGH_S, size);
    const { terrainOffer: offer } = bridge;
    // Each offer is read once, and its id is the answer that it has been staged.
    if (offer && bridge.terrainReady !== offer.id) {
      outdoors.stage(readGround(offer.header, offer.buffer)!);
      bridge.terrainReady = offer.id;
    }
    if (!frame) return undefined;
    // Staged ground is swapped in only when a frame has come, and before the update, so that the
    // scene and the marks are laid on the new heights.
    if (bridge.terrainApplied !== bridge.terrainSeq) {
      outdoors.swap();
      bridge.terrainApplied = bridge.terrainSeq;
    }
    outdoors.update(frame);
    marks.update(frame, undefined, 0, outdoors.heightAt);
    // A frame may leave out a list, and then the one from before still holds.
    const { structures = drawn.structures, nodes = drawn.nodes, features = drawn.features } = frame;
    Object.assign(drawn, { structures, nodes, features });
    bridge.structuresAck = frame.structuresRevision ?? bridge.structuresAck;
    bridge.eyeGeometryAck = frame.eyeGeometryRevision;
    return frame;
  };

  return (snapshot: Snapshot, yaw: number, tilt: number) => {
    const game = playFrames(snapshot);
    const { engine } = game.state;
    let shown: WorldRenderState | undefined;
    Object.assign(engine, { followCamera, cameraState });
    game.state.scale = { width: screen.width, height: screen.height };
    // Catches the state that the page would have drawn. It must be in place before the game runs,
    // or there is nothing for takeFrame to take.
    engine.render = (state) => {
      shown = state;
    };
    game.run(2);
    takeFrame(shown!);
    followCamera.reset();
    followCamera.rotate(0, tilt);
    for (let step = 0; step < 10; step++) followCamera.track(snapshot.you_id, 0, false, true, 0.1);
    // Yaw points from what is looked at back to the onlooker: with 0 the camera faces (0, -2).
    // Whoever stands at some angle from a thing therefore looks at it with that same angle as yaw,
    // as the dragon's test does.
    followCamera.facePoint(-Math.sin(yaw) * 2, -Math.cos(yaw) * 2, true, 0);
    let frame = takeFrame(shown!);
    // There may be no frame at first. Each further try also takes in ground that has been offered
    // meanwhile.
    while (!frame) frame = takeFrame(shown!);

    const { heightAt, footingAt, topAt, clearBehind } = outdoors;
    const self = frame.actors.find(({ id }) => id === frame.followActor)!;
    // Feet stay at height 0 or above: a footing of -1.5 becomes 0.
    const feet = { x: self.x, y: Math.max(0, footingAt(self.x, self.z)), z: self.z };
    const eye = new Eye();
    eye.camera.aspect = screen.width / screen.height;
    eye.look(frame, "world", feet, ENOUGH_S, { groundAt: heightAt, topAt, clearBehind, skyward: 0 });
    outdoors.animate(feet, eye.camera, ENOUGH_S, marks.cutter);

    const { sceneSeq, originSeq, camX: x, camZ: z } = frame;
    const stamps = { sceneSeq, originSeq, firstPerson: false };
    // Pose, volumes and plants bear the sequence numbers of one and the same frame, so they must
    // be built together from it.
    const context: PickContext = {
      state: shown!,
      pose: JSON.parse(eye.pose(stamps, { x: 0, z: 0 })) as CameraPose,
      rectangle: screen,
      byFinger: screen === PHONE,
      origin: frames.window.origin,
      halfSize: frames.window.halfSize,
      groundY: frames.groundY,
      heightAt: frames.ground.heightAt,
      geometry: {
        revision: frame.eyeGeometryRevision,
        sceneSeq,
        originSeq,
        volumes: outdoors.volumes(marks.cutter, "", { x, z }),
      },
      plants: { originSeq, bounds: outdoors.plantBoxes({ x, z }) },
      skiffBerth: frames.cutterBerth(shown!),
      hostiles: null,
      wildlife: null,
    };
    // Clicks resolve against this moment, so clickAt works only after this line has run.
    engine.pick = (clientX, clientY) => pickAt(context, clientX, clientY);
    const people = frame.actors.filter(({ id }) => id !== frame.followActor);
    return {
      screen,
      context,
      drawn,
      people,
      feet,
      eye,
      outdoors,
      cutter: marks.cutter,
      clickAt: (at: { x: number; y: number }) => click(game, at),
    };
  };
}

interface Drawn {
  structures: readonly FrameStructure[];
  nodes: readonly FrameNode[];
  features: readonly FrameFeature[];
}

/** What a click uses, walks up to or selects, and else what it names. And whether it told anything of what is there. */
function click(
  { state, model, snapshot, sent, said }: ReturnType<typeof playFrames>,
  at: { x: number; y: number },
) {
  // Emptied in place, since the game goes on writing into these same arrays. With the resets that
  // follow, whatever is found afterwards stems from this click alone.
  sent.length = 0;
  said.length = 0;
  model.onGuide = (guide) => void (guide && said.push(guide.label));
  Object.assign(state, { goal: null, begun: null, lastTap: null, walkPath: [] });
  // They need not hear how one walks.
  state.steeredAt = performance.now();
  model.selectedTarget = null;
  const pick = state.engine.pick(at.x, at.y);
  // The sky.
  if (!pick) return {};
  resolveWorldTap(state, { screen: at, pick, snapshot, isDouble: false });
  const asked = (sent[0]?.[1] as { target_id?: string } | undefined)?.target_id;
  const { nodeId, structureId, seaCaveId, wildlifeId, isScenery } = pick;
  const named = nodeId ?? structureId ?? wildlifeId ?? (seaCaveId ? `sea-cave:${seaCaveId}` : undefined);
  // The first command's target counts first, then the goal walked to, then the selection. A click
  // that does none of these leaves it undefined, and only the name tells what was hit.
  const used = asked ?? goalOf(state) ?? model.selectedTarget ?? undefined;
  return { used, named, isScenery, isTold: said.length > 0 };
}
