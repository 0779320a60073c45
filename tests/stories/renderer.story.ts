/*
 * Checks the renderer by what it writes into the mailbox, with the driver playing the page. Each
 * test opens its own page and boots a fresh engine, so the numbers of offers and frames start
 * anew. The first three follow ground and frames through to acknowledgements, camera pose and
 * geometry boxes. The last two need neither: they put a request for a picture into the mailbox and
 * look at the pixels that come back.
 */
import { expect, test } from "vitest";
import { useBrowser } from "./browser";
import { driveRenderer } from "./renderer-driver";

const open = useBrowser();
const EMPTY = { nodes: [], loot: [], structures: [], structuresRevision: 0, features: [] };

test("the renderer boots with progress, takes the ground and is ready once it has drawn", async () => {
  const page = await open("/play/");
  const renderer = await driveRenderer(page);
  const isReady = () =>
    page.evaluate(() => (window as { __brindovaGodotReady?: boolean }).__brindovaGodotReady);
  const { done, total } = await renderer.boot();
  // Without this lower bound, the comparison below would also pass when no progress had been
  // reported, as both numbers begin at 0.
  expect(done).toBeGreaterThan(100_000);
  expect(total).toBe(done);
  expect(await isReady()).toBe(false);

  // A refused offer still uses up its number, which is why the good one after it is number 2.
  expect(await renderer.offerGround({ packetVersion: 2 })).toEqual({ id: 1, answer: -1 });
  expect(await renderer.offerGround()).toEqual({ id: 2, answer: 2 });
  // Accepting the ground and applying it are two steps. The offer was answered with 2, but nothing
  // counts as applied until a frame that stands on it has been drawn.
  expect((await renderer.mailbox()).terrainApplied).toBe(0);
  await renderer.publish();
  expect((await renderer.mailbox()).terrainApplied).toBe(2);
  expect(await isReady()).toBe(true);

  await renderer.quit();
  // Asking a second time must not fail either.
  await renderer.quit();
});

test("taps keep working: the pose carries the stamps of the frame and the canvas's size", async () => {
  const page = await open("/play/");
  const renderer = await driveRenderer(page);
  await renderer.boot();
  await renderer.offerGround();
  await renderer.publish({ camX: 3, camZ: -4 });
  const pose = async () => JSON.parse((await renderer.mailbox()).camJson);
  // The aspect follows from the canvas, 320 / 200 = 1.6, and the stamps are those the driver gave
  // the first offer and frame.
  expect(await pose()).toMatchObject({
    sceneSeq: 1,
    originSeq: 1,
    firstPerson: false,
    px: 3,
    rx: 1,
    fov: 50,
    viewportWidth: 320,
    viewportHeight: 200,
    aspect: 1.6,
  });
  await page.evaluate(() => document.querySelector("canvas")!.setAttribute("width", "400"));
  const self = { id: "me", x: 0, y: 0, z: 0, yaw: 0, pose: "idle", displayName: "Me" };
  // The followed actor has to be in the list under the same id. The scene number goes up to 2, so
  // the pose can be told from the one before.
  const eyes = { cameraPerspective: "first-person", followActor: "me", actors: [self], sceneSeq: 2 };
  await renderer.publish(eyes);
  expect(await pose()).toMatchObject({ viewportWidth: 400, sceneSeq: 2, firstPerson: true, fov: 70 });

  // At sea the numbers are far too large to draw with; the page must not notice.
  await renderer.publish({ inPassage: true, sceneSeq: 3, camX: 390_000.5, camZ: 280_000 });
  // One decimal allows a difference of less than 0.05. Single-precision numbers of this size lie
  // about 0.03 apart, so even there the position must come back almost exactly.
  expect((await pose()).px).toBeCloseTo(390_000.5, 1);
});

test("lists are acknowledged, and every new revision gets its boxes", async () => {
  const renderer = await driveRenderer(await open("/play/"));
  await renderer.boot();
  await renderer.offerGround();
  const spot = { x: 5, y: 4.8, z: 0 };
  const cabin = { ...spot, id: "home", templateId: "CABIN", rotation: 90, complete: true, stage: 3, tier: 1 };
  const tree = {
    ...spot,
    x: -6,
    id: "tree",
    resource: "Vurozore",
    sourceName: "Vurozore Timber",
    stage: "mature",
  };
  const lists = { ...EMPTY, structures: [cabin], structuresRevision: 7, nodes: [tree] };
  // This frame already names geometry revision 4 but brings no nodes, loot or features. It must
  // stay unacknowledged, so that the full frame can still be answered under the same revision.
  await renderer.publish({ eyeGeometryRevision: 4, structures: [], structuresRevision: 6 });
  expect((await renderer.mailbox()).eyeGeometryAck).toBe(0);
  await renderer.publish({ eyeGeometryRevision: 4, ...lists });
  const { structuresAck, eyeGeometryAck, eyeGeometryJson } = await renderer.mailbox();
  expect([structuresAck, eyeGeometryAck]).toEqual([7, 4]);
  const { revision, volumes } = JSON.parse(eyeGeometryJson);
  expect(revision).toBe(4);
  // A tree has a trunk and a crown, and the barrel beside a House is only a barrel.
  const names: string[] = volumes.map(({ kind, id }: { kind: string; id: string }) => `${kind} ${id}`);
  // The set drops repeats and keeps the order of first appearance. Two volumes of one tree
  // therefore count as one name, and the test checks kinds and order but not how many volumes
  // there are.
  expect([...new Set(names)]).toEqual(["node tree", "structure home", "blocker home"]);
});

test("the profile gets pictures of exactly the size it asked for", async () => {
  const page = await open("/play/");
  const renderer = await driveRenderer(page);
  await renderer.boot();
  const seen = await page.evaluate(
    () =>
      new Promise<{ bytes: number; width: number; corner: number; middle: number }>((resolve) => {
        // The channel carries a function, which cannot be handed over from the test, so it is
        // built inside the page. The promise settles when the renderer calls it.
        const present = (base64: string, width: number, height: number) => {
          const pixels = atob(base64);
          // A pixel takes four bytes, and the fourth is its opacity. For the middle of the
          // picture, (60, 70), that is byte (70 × 120 + 60) × 4 + 3 = 33,843.
          const alphaAt = (x: number, y: number) => pixels.charCodeAt((y * width + x) * 4 + 3);
          resolve({
            bytes: pixels.length,
            width,
            corner: alphaAt(0, 0),
            middle: alphaAt(width / 2, height / 2),
          });
        };
        const channel = { appearance: "{}", facing: 0, walking: false, width: 120, height: 140, present };
        const globals = window as unknown as { __brindovaGodot: { characterPreview?: object } };
        globals.__brindovaGodot.characterPreview = channel;
      }),
  );
  expect(seen).toEqual({ bytes: 120 * 140 * 4, width: 120, corner: 0, middle: 255 });
});

test("a design's picture stands upright on every side, and its dabs turn with the object", async () => {
  const page = await open("/play/");
  const renderer = await driveRenderer(page);
  await renderer.boot();
  /** The strongest colours at some places of a preview whose object wears red over blue, and one green dab. */
  const seen = (target: string, angle: number, places: readonly (readonly [x: number, y: number])[]) =>
    page.evaluate(
      async (asked) => {
        const sheet = Object.assign(document.createElement("canvas"), { width: 320, height: 240 });
        const pen = sheet.getContext("2d")!;
        pen.fillStyle = "#f00";
        pen.fillRect(0, 0, 320, 120);
        pen.fillStyle = "#00f";
        pen.fillRect(0, 120, 320, 120);
        // The renderer gets the bare base64 text, so the front of the data address is cut off. The
        // picture is taken now because the sheet is drawn over later.
        const picture = sheet.toDataURL("image/png").slice("data:image/png;base64,".length);
        const request = {
          id: crypto.randomUUID(),
          target: asked.target,
          angle: asked.angle,
          night: false,
          colors: ["#888888", "#888888", "#888888"],
          strokes: [{ x: 160, y: 125, radius: 4, color: "#00ff00" }],
          textures: [picture, picture, picture],
        };
        const { __brindovaGodot: bridge } = window as unknown as {
          __brindovaGodot: Record<string, string>;
        };
        bridge.studioPreviewJson = JSON.stringify(request);
        // Each request has a fresh id, so the result of an earlier one in the same page cannot be
        // mistaken for this one.
        while (bridge.studioPreviewResult !== request.id) await new Promise(requestAnimationFrame);
        const image = new Image();
        image.src = `data:image/png;base64,${bridge.studioPreviewPng}`;
        await image.decode();
        pen.drawImage(image, 0, 0, 320, 240);
        return asked.places.map(([x, y]) => {
          // Light and shade change the exact colour, so only the strongest part counts: 200, 40,
          // 30 is red. When two are equal, the earlier one wins.
          const parts = [...pen.getImageData(x, y, 1, 1).data.subarray(0, 3)];
          return ["red", "green", "blue"][parts.indexOf(Math.max(...parts))];
        });
      },
      { target, angle, places },
    );
  // The first place is on the dab, the second ten pixels beside it, the third further down in the
  // blue.
  const PANE = [
    [160, 125],
    [170, 125],
    [160, 155],
  ] as const;
  const ROOF = [
    [160, 65],
    [160, 105],
  ] as const;
  const GROUND = [
    [130, 155],
    [130, 195],
  ] as const;
  expect(await seen("LANTERN", 0, PANE)).toEqual(["green", "red", "blue"]);
  // Turned half round, the dab is out of sight and the red beneath shows in its place, while red
  // still stands over blue.
  expect(await seen("LANTERN", 180, PANE)).toEqual(["red", "red", "blue"]);
  expect(await seen("CABIN", 0, ROOF)).toEqual(["red", "blue"]);
  expect(await seen("CABIN", 180, ROOF)).toEqual(["red", "blue"]);
  expect(await seen("PLOT_DRESS", 0, GROUND)).toEqual(["red", "blue"]);
});
