/*
 * Follows designs through the Studio in two stories. The first stays in the makers' page, where a
 * design lives on the device: it paints, imports, undoes, exports and reloads. The second runs a
 * server of its own through `StudioWorld`, which keeps its folder and port between `stop` and
 * `goOn`, so a page that is still open can reach the same world again. There one player makes and
 * publishes a lantern and another finds, reports and hides it.
 */
import { mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { INTERIOR_MACHINES, machineWorldPosition } from "@brindova/content/machines";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import type { StudioDesign } from "@brindova/content/studio/design";
import { type RunningServer, startServer } from "@brindova/server/serve";
import { SUBJECTS } from "@brindova/server/subjects/index";
import { samplePicture } from "@brindova/server/subjects/studio/samples";
import type { Subject } from "@brindova/server/world/subject";
import type { BrowserContextOptions, Page } from "playwright-core";
import { expect, onTestFinished, test } from "vitest";
import { DESKTOP, expectAccessible, PHONE, typeAtOnce, useBrowser } from "./browser";
import { register } from "./online-player";

const open = useBrowser();

const SMALL = { ...DESKTOP, viewport: { width: 800, height: 560 } };
/**
 * A valid PNG from the server's samples. The broken files below are cut from it, so each differs
 * from a good one in a known way.
 */
const PLANKS = Buffer.from(samplePicture("5d1a0000-0000-4000-8000-000000000100")!);
/** What makes a PNG move, right behind its header. */
const MOTION = Buffer.concat([
  Buffer.from([0, 0, 0, 8]),
  Buffer.from("acTL"),
  Buffer.alloc(8),
  Buffer.alloc(4),
]);
/** Its frame is right, and there is no picture in it. */
const HOLLOW = Buffer.concat([
  PLANKS.subarray(0, 33),
  Buffer.alloc(4),
  Buffer.from("IDAT"),
  Buffer.from([0x35, 0xaf, 0x06, 0x1e]),
  PLANKS.subarray(-12),
]);
/**
 * The first 33 bytes of a PNG are its signature (8) and the complete IHDR chunk (25). The cut at
 * 33 therefore falls between two chunks.
 */
const MOVING = Buffer.concat([PLANKS.subarray(0, 33), MOTION, PLANKS.subarray(33)]);

const status = (page: Page) => page.locator(".studio > [role=status]");
const picture = (page: Page) => page.getByRole("img", { name: /light preview$/ });

async function importPicture(page: Page, buffer: Buffer): Promise<void> {
  await page
    .getByLabel("Import a PNG texture")
    .setInputFiles({ name: "sail.png", mimeType: "image/png", buffer });
}

/** The design as its creator takes it home. */
async function exported(page: Page): Promise<StudioDesign> {
  // Listening starts before the click, because a download that began earlier than the wait would
  // be missed.
  const file = page.waitForEvent("download");
  await page.getByRole("button", { name: "Export design" }).click();
  return JSON.parse(readFileSync(await (await file).path(), "utf8")).design;
}

test("a pennant is painted, dressed and turned, refuses what is no picture, and is there after a reload", async () => {
  const page = await open("/makers/#screen/sketch-pad");
  await picture(page).waitFor();
  await expectAccessible(page);
  await page.getByLabel("Object").selectOption({ label: "Sailing Pennant Skin" });
  await page.getByRole("img", { name: "Sailing Pennant Skin daylight preview" }).waitFor();
  // Clicks are placed by fractions of the box as it is on screen, so the expected strokes do not
  // depend on the size of the window.
  const { width, height } = (await picture(page).boundingBox())!;
  const dabs = [0.25, 0.5, 0.75];
  for (const at of dabs) await picture(page).click({ position: { x: width * at, y: height / 2 } });
  await importPicture(page, PLANKS);
  await page.getByRole("button", { name: "Remove Banner" }).waitFor();

  // Four files, each with its own message: wrong type despite the name, right frame without a
  // picture, animation, and more than 2 MiB. The last is a good PNG with 3 MiB of zeros behind it.
  for (const [file, refusal] of [
    [Buffer.from("GIF89a, not what its name says"), "GIF image is rejected; upload a static PNG."],
    [HOLLOW, "Could not decode PNG image."],
    [MOVING, "Animated PNG (APNG) is not permitted; upload a static PNG."],
    [Buffer.concat([PLANKS, Buffer.alloc(3 * 2 ** 20)]), "Choose a PNG up to 2 MiB."],
  ] as const) {
    await importPicture(page, file);
    await status(page).getByText(refusal).waitFor();
  }
  // The history holds three dabs and one import. Two undos take back the import and the third dab,
  // and the redo returns that dab: three strokes and no texture. This also shows that the refused
  // files left no steps of their own.
  await page.getByRole("button", { name: "Undo" }).click();
  await page.getByRole("button", { name: "Undo" }).click();
  await page.getByRole("button", { name: "Redo" }).click();
  await page.getByRole("button", { name: "Daylight" }).click();
  await page.getByRole("button", { name: "Rotate preview" }).click();
  await page.getByRole("img", { name: "Sailing Pennant Skin nightlight preview" }).waitFor();
  // The reload below would lose whatever had not been stored yet, so the story waits for the
  // message first.
  await status(page).getByText("Saved to this device").waitFor();

  const design = await exported(page);
  // Strokes are in the design's own coordinates: 0.25, 0.5 and 0.75 of 320 give 80, 160 and 240,
  // all at the middle height of 120.
  expect(design.strokes.map(({ x, y }) => [x, y])).toEqual(dabs.map((at) => [at * 320, 120]));
  expect(design.textures).toEqual([]);
  await page.reload();
  await status(page).getByText("Recovered device edits").waitFor();
  expect(await exported(page)).toEqual(design);
});

const HALL = CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === "STUDIO_HALL")!;
const TABLE = machineWorldPosition(HALL, INTERIOR_MACHINES.MACHINE_DRAFTING);
/** Newcomers arrive beside the public Drafting table. */
const AT_TABLE: Subject = { newPlayer: () => ({ position: { x: TABLE.x, y: TABLE.y } }) };

/** A world of its own, which can stop and go on. */
class StudioWorld {
  /**
   * Outlives the server on purpose: what the first server saved is what the next one starts from.
   */
  readonly #folder = mkdtempSync(join(tmpdir(), "brindova-studio-"));
  #server: RunningServer | undefined;
  /**
   * Zero lets the system choose a free port the first time. Afterwards `goOn` stores the real one,
   * since an open page would not find a server that came back elsewhere.
   */
  #port = 0;

  constructor() {
    // Registers the clean-up with the running test, so a world has to be constructed inside one.
    // The server closes before its folder is deleted, as it may still be writing there.
    onTestFinished(async () => {
      await this.stop();
      rmSync(this.#folder, { recursive: true });
    });
  }

  async goOn(): Promise<void> {
    this.#server = await startServer({
      port: this.#port,
      pages: resolve(import.meta.dirname, "../../main/dist-stories"),
      stateFolder: this.#folder,
      subjects: [...SUBJECTS, AT_TABLE],
    });
    this.#port = Number(new URL(this.#server.url).port);
  }

  async stop(): Promise<void> {
    // Does nothing when no server is running, so the clean-up may follow a `stop` made by the
    // story.
    await this.#server?.close();
    this.#server = undefined;
  }

  /** Somebody new steps up to the table. */
  async visit(username: string, options: BrowserContextOptions = SMALL): Promise<Page> {
    // Needs a running server: call `goOn` first.
    const page = await open(`${this.#server!.url}/play/#register`, options);
    await register(page, username);
    // No walking is needed before this key, because `AT_TABLE` puts newcomers where the table
    // stands.
    await page.keyboard.press("e");
    const studio = page.getByRole("dialog", { name: "Artisan Studio" });
    await studio.getByLabel("Activity").selectOption({ label: "Appearance studio" });
    await picture(page).waitFor();
    return page;
  }
}

test("a lantern outlives a stopped server, is approved and published, and others judge it", async () => {
  const world = new StudioWorld();
  await world.goOn();
  const mara = await world.visit("mara");
  await mara.getByLabel("Design title").fill("Harbour Light");
  await status(mara).getByText("Saved revision 1").waitFor();
  await expectAccessible(mara);

  // The page stays open while its server is gone. What is typed now cannot be saved, and the page
  // has to say so without losing it.
  await world.stop();
  await typeAtOnce(
    mara.getByLabel("Description"),
    "For late boats, and for whoever waits for them at the harbour in the fog.",
  );
  await status(mara).getByText("The Studio could not save this change.").waitFor();
  await world.goOn();
  // A further change after the restart makes the page save again. The revision goes from 1 to 3,
  // which leaves room for both the description that failed and the glass.
  await mara.getByLabel("glass", { exact: true }).check();
  await status(mara).getByText("Saved revision 3").waitFor();
  await importPicture(mara, PLANKS);
  await status(mara).getByText("Saved revision 4").waitFor();

  // Submitting comes after every box in the group is ticked, however many there are.
  for (const right of await mara
    .getByRole("group", { name: "Publication rights" })
    .getByRole("checkbox")
    .all()) {
    await right.check();
  }
  await mara.getByRole("button", { name: "Submit for review" }).click();
  await mara.getByText("Revision 4 · Awaiting review").waitFor();
  const publish = mara.getByRole("button", { name: "Publish this revision" });
  // `isVisible` answers at once without waiting, so the loop asks for the status again twice a
  // second until approval brings the button.
  while (!(await publish.isVisible())) {
    await mara.getByRole("button", { name: "Refresh review status" }).click();
    await mara.waitForTimeout(500);
  }
  await publish.click();
  await mara.getByText("Revision 4 · Published").waitFor();

  // Two worlds at once would only slow each other down.
  await mara.context().close();

  const tom = await world.visit("tom", PHONE);
  await tom.getByRole("tab", { name: "Worldwide catalogue" }).click();
  await tom.getByLabel("Search the catalogue").fill("harbour");
  const found = tom.getByRole("button", { name: "Preview" });
  // The search takes a moment to narrow the list, and a click needs exactly one match.
  await expect.poll(() => found.count()).toBe(1);
  await found.click();
  await picture(tom).waitFor();
  await expectAccessible(tom);
  await tom.getByLabel("Reason to report").fill("Too bright");
  await tom.getByRole("button", { name: "Report design" }).click();
  await status(tom).getByText("Report sent to Studio moderation.").waitFor();
  // The lantern is the one design that was found, so hiding its maker must empty the list. Showing
  // the maker again must bring it back.
  await tom.getByRole("button", { name: "Hide maker" }).click();
  await tom.getByText("No published designs match this view.").waitFor();
  await tom.getByRole("button", { name: "Hidden makers (1)" }).click();
  await tom.getByRole("button", { name: /^Show maker/ }).click();
  await tom.getByRole("heading", { name: "Harbour Light" }).waitFor();
});
