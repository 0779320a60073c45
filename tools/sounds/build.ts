import { execFileSync } from "node:child_process";
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join, resolve } from "node:path";
import { dragonCall, EFFECTS, sea } from "./effects";
import { finish, loop, type Samples, wav } from "./synth";

/**
 * Writes all sounds of the game under main/public/game. Needs ffmpeg. The results are committed, so that playing and
 * testing need neither this nor ffmpeg: `npx tsx tools/sounds/build.ts [slug of each dragon …]`.
 */
const GAME = resolve(import.meta.dirname, "../../main/public/game");
const scratch = mkdtempSync(join(tmpdir(), "sounds-"));

for (const [name, make] of Object.entries(EFFECTS)) encode(`sfx/${name}.mp3`, finish(make()), "48k");
process.argv.slice(2).forEach((slug, index) => {
  encode(`sfx/dragons/${slug}/call.mp3`, finish(dragonCall(index), 0.8), "48k");
});
encode("ambient-sea-v1.mp3", finish(loop(sea(46), 4), 0.7), "64k");
rmSync(scratch, { recursive: true });

function encode(file: string, samples: Samples, bitrate: string): void {
  const target = join(GAME, file);
  const source = join(scratch, "sound.wav");
  mkdirSync(dirname(target), { recursive: true });
  writeFileSync(source, wav(samples));
  execFileSync("ffmpeg", [
    "-y",
    "-loglevel",
    "error",
    "-i",
    source,
    "-b:a",
    bitrate,
    "-map_metadata",
    "-1",
    target,
  ]);
  console.log(`${file}: ${(readFileSync(target).length / 1000).toFixed(1)} kB`);
}
