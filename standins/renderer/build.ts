import { mkdirSync } from "node:fs";
import { join } from "node:path";

// Writes dist/index.js (one classic script) and dist/index.pck (its assets).
mkdirSync(join(import.meta.dirname, "dist"), { recursive: true });
