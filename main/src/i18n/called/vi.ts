import type { Dictionary } from "../store";

// biome-ignore format: a text a line
const texts: Dictionary = {
};

export default texts;
