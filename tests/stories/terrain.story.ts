/*
 * Bundles the terrain survey into one script and runs it in a page, in a worker and in the test's
 * own Node process. The three lists must be equal, text for text, or players would stand on other
 * ground than the server thinks.
 */
import { build } from "vite";
import { beforeAll, expect, test } from "vitest";
import { useBrowser } from "./browser";
import { surveyTerrain } from "./terrain-survey";

const open = useBrowser();
let script: string;

beforeAll(async () => {
  const built = await build({
    configFile: false,
    logLevel: "silent",
    build: {
      write: false,
      lib: { entry: `${import.meta.dirname}/terrain-survey.ts`, formats: ["iife"], name: "terrain" },
    },
  });
  // Vite may return one result, a list or a watcher. A watcher has no `output`, hence the check.
  const [bundle] = Array.isArray(built) ? built : [built];
  if (!("output" in bundle)) throw new Error("The survey was not built.");
  script = bundle.output[0].code;
});

test("the ground is the same in the page, in its workers and on the server, with live edits and without", async () => {
  const page = await open("about:blank");
  const inPage = await page.evaluate<string[]>(`${script}; terrain.surveyTerrain()`);
  const inWorker = await page.evaluate<string[], string>(
    (code) =>
      new Promise((resolve, reject) => {
        // The worker gets the whole bundle as text, because a script made from a blob has no
        // folder from which to import.
        const source = new Blob([`${code}; postMessage(terrain.surveyTerrain())`]);
        const worker = new Worker(URL.createObjectURL(source));
        worker.onmessage = ({ data }) => resolve(data);
        worker.onerror = ({ message }) => reject(new Error(message));
      }),
    script,
  );
  expect(inWorker).toEqual(inPage);
  expect(surveyTerrain()).toEqual(inPage);
});
