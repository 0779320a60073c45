import { installPackages, run, tool } from "./prepare.mjs";

// Each generator of committed data has its own script in tools/; this runs those that follow from the sources.
installPackages();
run(...tool("tsx", "tools/geography/build.ts"));
run(...tool("tsx", "tools/characters/build.ts"));
run(...tool("tsx", "tools/characters/sheets.ts"));
run(...tool("tsx", "tools/protocol/build.ts"));
run(...tool("tsx", "tools/guide/review.ts"));
