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
  expect(done).toBeGreaterThan(100_000);
  expect(total).toBe(done);
  expect(await isReady()).toBe(false);

  expect(await renderer.offerGround({ packetVersion: 2 })).toEqual({ id: 1, answer: -1 });
  expect(await renderer.offerGround()).toEqual({ id: 2, answer: 2 });
  expect((await renderer.mailbox()).terrainApplied).toBe(0);
  await renderer.publish();
  expect((await renderer.mailbox()).terrainApplied).toBe(2);
  expect(await isReady()).toBe(true);

  await renderer.quit();
  await renderer.quit();
});

test("taps keep working: the pose carries the stamps of the frame and the canvas's size", async () => {
  const page = await open("/play/");
  const renderer = await driveRenderer(page);
  await renderer.boot();
  await renderer.offerGround();
  await renderer.publish({ camX: 3, camZ: -4 });
  const pose = async () => JSON.parse((await renderer.mailbox()).camJson);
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
  const eyes = { cameraPerspective: "first-person", followActor: "me", actors: [self], sceneSeq: 2 };
  await renderer.publish(eyes);
  expect(await pose()).toMatchObject({ viewportWidth: 400, sceneSeq: 2, firstPerson: true, fov: 70 });

  // At sea the numbers are far too large to draw with; the page must not notice.
  await renderer.publish({ inPassage: true, sceneSeq: 3, camX: 390_000.5, camZ: 280_000 });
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
  await renderer.publish({ eyeGeometryRevision: 4, structures: [], structuresRevision: 6 });
  expect((await renderer.mailbox()).eyeGeometryAck).toBe(0);
  await renderer.publish({ eyeGeometryRevision: 4, ...lists });
  const { structuresAck, eyeGeometryAck, eyeGeometryJson } = await renderer.mailbox();
  expect([structuresAck, eyeGeometryAck]).toEqual([7, 4]);
  const { revision, volumes } = JSON.parse(eyeGeometryJson);
  expect(revision).toBe(4);
  // A tree has a trunk and a crown, and the barrel beside a House is only a barrel.
  const names: string[] = volumes.map(({ kind, id }: { kind: string; id: string }) => `${kind} ${id}`);
  expect([...new Set(names)]).toEqual(["node tree", "structure home", "blocker home"]);
});

test("the profile gets pictures of exactly the size it asked for", async () => {
  const page = await open("/play/");
  const renderer = await driveRenderer(page);
  await renderer.boot();
  const seen = await page.evaluate(
    () =>
      new Promise<{ bytes: number; width: number; corner: number; middle: number }>((resolve) => {
        const present = (base64: string, width: number, height: number) => {
          const pixels = atob(base64);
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
