import { createServer as createListener } from "node:net";
import { installPackages, ROOT, run, startProgram, tool } from "./prepare.mjs";

/** Plays at one address, where everything follows the files: pages at once, server and renderer after a moment. */
installPackages();
run(...tool("tsx", "standins/renderer/build.ts"));

const wanted = Number(process.env.PORT || 8080);
// The pages pass on to the game server whatever is not theirs; main/vite.config.ts finds it by this setting.
process.env.PORT = String(await freePort());
const { createServer } = await import("vite");
const pages = await createServer({
  root: `${ROOT}/main`,
  configFile: `${ROOT}/main/vite.config.ts`,
  clearScreen: false,
  logLevel: "warn",
  server: { host: "127.0.0.1", port: wanted },
});
await pages.listen();
const { port } = pages.httpServer.address();

startProgram(...tool("tsx", "standins/renderer/build.ts", "--watch"));
startProgram(...tool("tsx", "watch", "--clear-screen=false", "standins/server/src/main.ts"), {
  BRINDOVA_ADDRESS: `http://127.0.0.1:${port}`,
});

function freePort() {
  return new Promise((resolve) => {
    const listener = createListener().listen(0, "127.0.0.1", () => {
      const { port } = listener.address();
      listener.close(() => resolve(port));
    });
  });
}
