import { build } from "./build.mjs";
import { installPackages, startProgram } from "./prepare.mjs";

installPackages();
build();
// It prints the address once a page can be opened there. Started through tsx's own program it would be killed when it
// doesn't answer a signal at once, before it has saved.
startProgram(process.execPath, ["--import", "tsx", "standins/server/src/main.ts"]);
