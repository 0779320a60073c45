/*
 * Starts a real server on a temporary folder, sends reports to it over HTTP and then reads the
 * saved world to see what was kept.
 */
import { mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test } from "vitest";
import { startServer } from "../../serve";
import { Visitor } from "../../testing/visitor";

const REPORT = {
  id: "0f8fad5b-d9cb-469f-a165-70867728950e",
  message: "The door sings.",
  device: "",
  contact: "",
  build: "Browser",
};

test("a report that is sent twice is kept once, and a refusal says why", async () => {
  const stateFolder = mkdtempSync(join(tmpdir(), "brindova-"));
  // Port 0 lets the system pick a free port, so the visitor has to ask the server for its address.
  const server = await startServer({ port: 0, stateFolder });
  const visitor = new Visitor(() => server.url);
  const send = (change = {}) => visitor.call("POST", "/feedback", { ...REPORT, ...change });
  expect(await send()).toEqual({ status: 200, body: { id: REPORT.id } });
  expect(await send()).toEqual({ status: 200, body: { id: REPORT.id } });
  // The id now begins with 1f, so this cannot pass as a repeat of the first report.
  const blank = await send({ id: REPORT.id.replace("0f", "1f"), message: "  " });
  expect(blank).toEqual({ status: 400, body: { error: "Tell us what you noticed." } });
  await server.close();
  const { world } = JSON.parse(readFileSync(join(stateFolder, "world.json"), "utf8"));
  // Read after the server has closed. Exact equality shows that neither the repeat nor the blank
  // report was stored.
  expect(world.feedback).toEqual([REPORT]);
  rmSync(stateFolder, { recursive: true });
});
