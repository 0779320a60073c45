/*
 * Stands in for the game's page, so that a test can run the renderer alone on a bare canvas. One
 * function is sent into the page and leaves its verbs on the window; the driver's methods call
 * them by name from the test's side. Both sides of the page meet in one shared mailbox object,
 * where ground offers and frames are put and the renderer's answers are read. The engine has to be
 * booted before ground or frames can be answered, and a frame refers to the latest ground offer by
 * its number.
 */
import type { Page } from "playwright-core";

/** What a test changes in the plain frame and in the mailbox. */
type Fields = Readonly<Record<string, unknown>>;

export interface RendererDriver {
  /** Adds the engine's script and boots it; answers how its progress went. */
  boot(args?: readonly string[]): Promise<{ done: number; total: number }>;
  /** Offers a ground window as the page would and answers what the renderer made of it in the next frames. */
  offerGround(header?: Fields): Promise<{ id: number; answer: number }>;
  /** Publishes one frame and waits until it has been drawn. */
  publish(frame?: Fields): Promise<void>;
  /**
   * A string that is also a number is no possible value, so TypeScript accepts an entry wherever
   * either is wanted, and tests need no casts.
   */
  mailbox(): Promise<Record<string, string & number>>;
  quit(): Promise<void>;
}

/** Plays the page's part towards the renderer: a small island in the middle of the window, and nothing else. */
export async function driveRenderer(page: Page): Promise<RendererDriver> {
  await page.setContent('<canvas width="320" height="200"></canvas>');
  // Some compilers wrap functions in this helper, which the page does not know.
  await page.evaluate("globalThis.__name ??= (made) => made");
  // The function travels as source text, so the helper above must already be in the page when its
  // inner functions are made.
  await page.evaluate(installPagePart);
  // The verb and its values are passed as data, since the page cannot see this function's
  // variables. If the verb answers with a promise, the call waits for it.
  const call = <Answer>(name: string, ...given: unknown[]) =>
    page.evaluate(([verb, values]) => (window as unknown as Verbs)[verb]!(...values), [
      name,
      given,
    ] as const) as Promise<Answer>;
  return {
    boot: (args = []) => call("bootRenderer", args),
    offerGround: (header = {}) => call("offerGround", header),
    publish: (frame = {}) => call("publishFrame", frame),
    // The spread makes a copy of this moment. A test has to ask again to see what the renderer has
    // written since.
    mailbox: () => page.evaluate(() => ({ ...(window as unknown as Globals).__brindovaGodot })) as never,
    quit: () => call("quitRenderer"),
  };
}

type Verbs = Record<string, (...given: unknown[]) => unknown>;
interface Globals {
  __brindovaGodot: Record<string, unknown>;
}

/** Runs inside the page, so it may use nothing from outside. */
function installPagePart(): void {
  const size = 129;
  const texts =
    "terrainJson terrainWorkJson frameJson camJson eyeGeometryJson hostileJson wildlifeJson wildlifeInteractId " +
    "solidObstaclesJson canopyNavJson predatorEventJson mazeLayoutAck studioPreviewJson studioPreviewResult " +
    "studioPreviewPng worldMapJson";
  const numbers =
    "terrainSeq terrainReady terrainApplied terrainCommitMs frameSeq firstPresentedFrameSeq structuresAck " +
    "eyeGeometryAck wildlifeInteractSeq";
  // biome-ignore lint/suspicious/noExplicitAny: the mailbox as a plain record of whatever the renderer writes
  const bridge: any = { terrainOffer: null, graphics: "SwiftShader" };
  // Every entry starts with an empty text or a zero, so a test can compare it before the renderer
  // has written anything.
  for (const name of texts.split(" ")) bridge[name] = "";
  for (const name of numbers.split(" ")) bridge[name] = 0;
  const globals = window as unknown as Record<string, unknown>;
  globals.__brindovaGodot = bridge;
  globals.__brindovaGodotReady = false;
  const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve));
  let engine: { requestQuit(): void };
  // Counts refused offers too. After one refused and one accepted offer it is 2, and that is the
  // number the next frame carries as its origin.
  let offers = 0;

  globals.bootRenderer = async (more: string[]) => {
    const script = document.createElement("script");
    script.src = "/godot-engine/index.js";
    // The Engine class is read from the window below, and it is there only once the script has
    // run. A script that fails to load rejects the boot.
    await new Promise((resolve, reject) => {
      script.onload = resolve;
      script.onerror = reject;
      document.head.append(script);
    });
    // Each report overwrites this same object, so what is returned holds the last numbers that
    // came in before the start was done.
    const progress = { done: 0, total: 0 };
    const pack = "/godot-engine/index.pck";
    const Engine = globals.Engine as new (
      config: object,
    ) => {
      init(path: string): Promise<void>;
      preloadFile(url: string, path: string): Promise<void>;
      start(): Promise<void>;
      requestQuit(): void;
    };
    const running = new Engine({
      executable: "/godot-engine/index",
      canvas: document.querySelector("canvas"),
      canvasResizePolicy: 0,
      focusCanvas: false,
      args: ["--main-pack", pack, ...more],
      onProgress: (done: number, total: number) => Object.assign(progress, { done, total }),
    });
    engine = running;
    await running.init("/godot-engine/index");
    // The query belongs only to the address that is fetched. The file is stored under the plain
    // path, which is the one the --main-pack argument names.
    await running.preloadFile(`${pack}?build=test`, pack);
    await running.start();
    return progress;
  };

  globals.offerGround = async (changes: object) => {
    const id = ++offers;
    const header = {
      packetVersion: 1,
      terrainVersion: 1,
      gridSize: size,
      halfSize: 220,
      region: "coastal-meadow",
      originSeq: id,
      originWX: 2_398_174,
      originWY: 3_097_603,
      protectCraftGrounds: false,
      ...changes,
    };
    // There are 16 bytes for each of the 129 × 129 = 16,641 cells, 266,256 in all. The values lie
    // in planes, not cell by cell: one of 32-bit numbers from byte 0, a second from 4 bytes per
    // cell (66,564), and single bytes from 10 per cell (166,410). What is not written stays zero.
    const buffer = new ArrayBuffer(size * size * 16);
    const view = new DataView(buffer);
    for (let cell = 0; cell < size * size; cell++) {
      // Falls evenly with the distance from the middle cell (64, 64). There it is 40, giving 480
      // and 1360 below; 40 cells away it is 0; in the corner it is about -50.5, giving -606 and
      // -1717.
      const inland = 40 - Math.hypot((cell % size) - 64, Math.floor(cell / size) - 64);
      view.setInt32(cell * 4, Math.round(inland * 12), true);
      view.setInt32((size * size + cell) * 4, Math.round(inland * 34), true);
      view.setUint8(size * size * 10 + cell, 128);
    }
    bridge.terrainOffer = { id, gridId: id, header: JSON.stringify(header), buffer, structures: "[]" };
    await nextFrame();
    await nextFrame();
    // The answer has to be read before the offer is withdrawn, and after two frames in which the
    // renderer could deal with it.
    const answer = bridge.terrainReady;
    bridge.terrainOffer = null;
    // Only accepted ground becomes the current one. After a refusal the mailbox keeps the ground
    // it had.
    if (answer === id) {
      bridge.terrainJson = JSON.stringify(header);
      bridge.terrainSeq = id;
    }
    return { id, answer };
  };

  globals.publishFrame = async (changes: object) => {
    // A complete frame in which nothing is going on. The changes are spread last, so a test names
    // only what matters to it and can even replace the origin.
    const frame = {
      cssHeight: 200,
      characterLevel: 1,
      inCabin: false,
      inMaze: false,
      inObservatory: false,
      inPassage: false,
      originSeq: offers,
      sceneSeq: 1,
      eyeGeometryRevision: 0,
      camX: 0,
      camZ: 0,
      followActor: "",
      cameraPerspective: "third-person",
      cameraYaw: 0,
      cameraTilt: 0,
      zoom: 1,
      actors: [],
      uiLabels: {},
      portalNow: 0,
      portalReducedMotion: false,
      resourceFocus: "",
      homePortals: [],
      worldTargets: [],
      cutterBerth: null,
      cutterReturn: null,
      preview: null,
      homeProjectPlan: null,
      walkDest: null,
      interiorKind: "CABIN",
      interiorFloor: 0,
      interiorRooms: [],
      interiorStairs: [],
      interiorTargets: [],
      interiorUpperFurnishings: [],
      interiorMachines: [],
      interiorStations: [],
      interiorCompass: false,
      ...changes,
    };
    bridge.frameJson = JSON.stringify(frame);
    // The text and its number change without a pause between them, so no drawn picture can meet
    // the new number with the old frame.
    bridge.frameSeq++;
    await nextFrame();
    await nextFrame();
  };

  globals.quitRenderer = () => engine.requestQuit();
}
