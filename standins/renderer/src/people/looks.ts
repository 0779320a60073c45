/**
 * Fills up whatever a record holds into a complete appearance, and lists the colours and builds
 * that its ids stand for. `lookOf` lays the given fields over a plain look without checking their
 * values, so a lookup in the tables may still miss.
 */
export interface Appearance {
  sex: string;
  skinTone: string;
  hairStyle: string;
  hairColor: string;
  weight: string;
  outfit: string;
  facialHair: string;
}

export const SKIN_COLOURS: Record<string, string> = {
  fair: "#f5d0b5",
  light: "#e8b992",
  medium: "#d49b6a",
  tan: "#b67848",
  brown: "#865230",
  deep: "#54321e",
};

export const HAIR_COLOURS: Record<string, string> = {
  black: "#1d1c21",
  dark_brown: "#3d281c",
  chestnut: "#6c3e26",
  auburn: "#8d3b24",
  copper: "#b8542a",
  blonde: "#d9b25f",
  platinum: "#e8dcc0",
  silver: "#b6bec4",
};

export const BUILDS: Record<string, { across: number; up: number }> = {
  slender: { across: 0.88, up: 1.01 },
  average: { across: 1, up: 1 },
  broad: { across: 1.18, up: 0.99 },
};

/**
 * Handed out itself when the value is no object, so callers must not change it.
 */
const PLAIN: Appearance = {
  sex: "male",
  skinTone: "light",
  hairStyle: "short",
  hairColor: "chestnut",
  weight: "average",
  outfit: "peasant",
  facialHair: "none",
};

/** Somebody always stands there, whatever the record holds. */
export function lookOf(value: unknown): Appearance {
  return typeof value === "object" && value !== null ? { ...PLAIN, ...value } : PLAIN;
}
