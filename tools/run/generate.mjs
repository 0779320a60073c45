import { installPackages } from "./prepare.mjs";

// Each generator of committed data has its own script in tools/; this runs those that follow from the sources.
installPackages();
