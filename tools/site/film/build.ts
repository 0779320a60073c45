/*
 * Films each wanted shot frame by frame in a staged world, then has ffmpeg join the frames into a
 * WebM and an MP4. Every shot has a folder of numbered PNGs under the system's temporary folder,
 * which is not removed afterwards, so a run for one shot can still encode the others from there.
 * Stills come from the same screenshots and go into the pages' public folder. Browser and server
 * are closed even when a shot fails, and then nothing is encoded.
 */
import { execFileSync } from "node:child_process";
import { mkdirSync, readdirSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join, resolve } from "node:path";
import { createCanvas, loadImage } from "@napi-rs/canvas";
import { chromium } from "playwright-core";
import { findBrowser } from "../../run/prepare.mjs";
import { FRAME, openEye, pass } from "./camera";
import { photographObservatory } from "./observatory";
import { SETTLEMENT, SHOTS, type Shot } from "./shots";
import { openStage, type Stage } from "./stage";
import { openVoyage } from "./voyage";

/**
 * Films the game for the site: the trailer, its posters, and the pictures that are called captures. Build the pages
 * first with `BRINDOVA_MAKERS=1`, and have ffmpeg at hand. Names of shots film only those; the rest of the trailer is taken from last time.
 */

const PUBLIC = resolve(import.meta.dirname, "../../../main/public");
const FOOTAGE = join(tmpdir(), "brindova-footage");
const FRAMES_PER_SECOND = 24;

const wanted = process.argv.slice(2);
/**
 * Without names everything is wanted. Besides the names in SHOTS, "observatory" is understood too,
 * which is a single picture and no shot.
 */
const isWanted = (name: string) => wanted.length === 0 || wanted.includes(name);
const browser = await chromium.launch({
  executablePath: findBrowser(),
  args: ["--use-angle=swiftshader", "--enable-unsafe-swiftshader", "--ignore-gpu-blocklist"],
});
const stage = await openStage(browser, SETTLEMENT);
try {
  for (const shot of SHOTS.filter(({ name }) => isWanted(name))) {
    await film(stage, shot);
    console.log(`${shot.name} is filmed.`);
  }
  if (isWanted("observatory")) {
    await keep("site/observatory-gameplay.webp", await photographObservatory(browser, stage.url));
  }
} finally {
  await browser.close();
  await stage.close();
}
// This reads the frames of all shots that have seconds, whichever were wanted, and throws when one
// of their folders doesn't exist. On a new machine the whole trailer has to be filmed first.
encodeTrailer();

/** The game's clock stands still between two frames, so the film runs smoothly however slowly it was drawn. */
async function film(stage: Stage, shot: Shot): Promise<void> {
  const { name, seconds = 0, pan = 0, key, keySeconds = seconds, still } = shot;
  const folder = join(FOOTAGE, name);
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  const page = shot.atSea ? await openVoyage(browser, stage.url, shot) : await openEye(stage, shot);
  // 2.6 seconds give 62 frames. A shot without seconds still gets one, from which its still is
  // taken.
  const frames = Math.max(1, Math.round(seconds * FRAMES_PER_SECOND));
  const middle = { x: FRAME.width / 2, y: FRAME.height / 2 };
  if (key) await page.keyboard.down(key);
  if (pan) {
    await page.mouse.move(middle.x, middle.y);
    await page.mouse.down({ button: "right" });
  }
  for (let frame = 0; frame < frames; frame++) {
    // Frame 0 is at the middle, where the button went down. A pan of -14 degrees moves the pointer
    // towards 50 pixels to the right, as 1280 pixels are a full turn.
    if (pan) await page.mouse.move(middle.x - ((pan / 360) * FRAME.width * frame) / frames, middle.y);
    // 0.7 seconds release the key before frame 17. Without keySeconds this frame would come after
    // the last one, so the key stays down until the page closes.
    if (key && frame === Math.round(keySeconds * FRAMES_PER_SECOND)) await page.keyboard.up(key);
    // A frame lasts 41.67 ms, but the clock gets whole ones. Taking differences of rounded times
    // gives 42, 41, 42 and so on, and the error doesn't add up.
    const at = (count: number) => Math.round((count * 1000) / FRAMES_PER_SECOND);
    await pass(page, 1, at(frame + 1) - at(frame));
    const picture = await page.screenshot();
    writeFileSync(join(folder, `${String(frame).padStart(4, "0")}.png`), picture);
    // Of 67 frames this is number 33; of a single one it is number 0.
    if (still && frame === frames >> 1) await keep(still, picture);
  }
  await page.context().close();
}

async function keep(file: string, png: Buffer): Promise<void> {
  const picture = await loadImage(png);
  const path = join(PUBLIC, file);
  mkdirSync(dirname(path), { recursive: true });
  if (file.endsWith(".png")) {
    // 256 well-chosen colours are enough for a picture in flat facets, and weigh a third.
    const palette = "split[a][b];[a]palettegen=stats_mode=single[p];[b][p]paletteuse=dither=sierra2_4a";
    execFileSync("ffmpeg", ["-y", "-v", "error", "-f", "png_pipe", "-i", "-", "-vf", palette, path], {
      input: png,
    });
    return;
  }
  writeFileSync(path, webp(picture, FRAME.width));
  // A poster is also written 640 pixels wide, under one fixed name, so a second still with
  // "poster" in its path would overwrite it.
  if (file.includes("poster"))
    writeFileSync(join(PUBLIC, "press/trailer-poster-small.webp"), webp(picture, 640));
}

function webp(picture: Awaited<ReturnType<typeof loadImage>>, width: number): Buffer {
  const canvas = createCanvas(width, Math.round((width * FRAME.height) / FRAME.width));
  canvas.getContext("2d").drawImage(picture, 0, 0, canvas.width, canvas.height);
  return canvas.toBuffer("image/webp", 80);
}

/** Joins the shots, fades in and out, and writes both formats. */
function encodeTrailer(): void {
  // Shots without seconds stay out of the film. The frame numbers are padded to four digits, so
  // sorting them as text keeps their order.
  const frames = SHOTS.filter(({ seconds }) => seconds).flatMap(({ name }) =>
    readdirSync(join(FOOTAGE, name))
      .sort()
      .map((file) => join(FOOTAGE, name, file)),
  );
  const list = join(FOOTAGE, "frames.txt");
  const duration = 1 / FRAMES_PER_SECOND;
  writeFileSync(list, frames.map((file) => `file '${file}'\nduration ${duration}\n`).join(""));
  const end = frames.length * duration;
  // The fade out is counted from the end: 384 frames last 16 seconds, so it starts at 15.50.
  const fades = `fade=in:st=0:d=0.4,fade=out:st=${(end - 0.5).toFixed(2)}:d=0.5,format=yuv420p`;
  const encode = (name: string, ...how: string[]) => {
    // The list holds absolute paths, which ffmpeg's concat input refuses unless `-safe` is 0.
    const input = ["-y", "-v", "error", "-f", "concat", "-safe", "0", "-i", list];
    const output = ["-r", String(FRAMES_PER_SECOND), "-vf", fades, "-an", ...how, join(PUBLIC, "site", name)];
    execFileSync("ffmpeg", [...input, ...output]);
  };
  encode("brindova-trailer-web.webm", "-c:v", "libvpx-vp9", "-crf", "49", "-b:v", "0", "-row-mt", "1");
  encode(
    "brindova-trailer-web.mp4",
    "-c:v",
    "libx264",
    "-crf",
    "33",
    "-preset",
    "slow",
    "-movflags",
    "+faststart",
  );
}
