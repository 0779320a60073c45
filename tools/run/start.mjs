import { build } from "./build.mjs";
import { installPackages, startProgram } from "./prepare.mjs";

installPackages();
build();
// It prints the address once a page can be opened there. Run by tsx's own program, it would be killed while it still saves.
startProgram(process.execPath, ["--import", "tsx", "standins/server/src/main.ts"]);
