import { build } from "./build.mjs";
import { installPackages, startProgram, tool } from "./prepare.mjs";

installPackages();
build();
// It prints the address once a page can be opened there.
startProgram(...tool("tsx", "standins/server/src/main.ts"));
