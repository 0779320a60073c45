import { build } from "./build.mjs";
import { installPackages, startProgram, tool } from "./prepare.mjs";

installPackages();
const dev = process.argv.includes("--dev");
if (!dev) build();

// The server prints the address once a page can be opened there.
const server = startProgram(tool("tsx"), ["standins/server/src/main.ts"], dev ? { BRINDOVA_DEV: "1" } : {});
const pages = dev ? startProgram(tool("vite"), ["main"]) : null;
for (const signal of ["SIGINT", "SIGTERM"]) process.on(signal, () => stop(signal));
server.on("exit", (code) => {
  pages?.kill();
  process.exit(code ?? 0);
});

function stop(signal) {
  pages?.kill(signal);
  server.kill(signal);
}
