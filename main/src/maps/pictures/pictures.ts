/*
 * Turns a texture key into a picture, painting it only when the texture manager doesn't hold it
 * yet. A key is matched against a table of patterns, the captured parts go to the painter as
 * strings, and the finished canvas is registered under the same key. Later requests then find it
 * there and paint nothing. Patterns are tried from the top, so their order in the table matters.
 */
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import type { TextureManager } from "../../scene/runtime/textures";
import { paintShoalCreature, type ShoalCreatureState } from "./adventures";
import { paintStructureProp } from "./buildings";
import { paintCabinInterior, paintFurnitureSprite } from "./cabin";
import { paintFixtureIcon } from "./fixtures";
import {
  type FixtureName,
  paintFixtureSprite,
  paintHomeShore,
  paintMeadowInteriorGround,
  paintSailorFrame,
} from "./island";
import { type LootKind, paintLootIcon, paintTrophy } from "./loot";
import { paintGangplank, paintPlankBridge, paintSkiff } from "./moorings";
import type { SailorDirection } from "./order";
import { paintResourceNode } from "./resources";
import { paintCoastalShore, paintSeaTexture } from "./sea";
import { paintConstructionSite } from "./sites";

/** All painted pictures by the keys under which the scenes know them. Each is painted when somebody first looks at it. */

type Painter = (...parts: string[]) => HTMLCanvasElement;

// biome-ignore format: a kind of picture a line
const PAINTERS: readonly (readonly [key: RegExp, paint: Painter])[] = [
  [/^cabin-interior$/, paintCabinInterior],
  [/^harbour-sea$/, paintSeaTexture],
  [/^coastal-shore$/, paintCoastalShore],
  [/^coastal-skiff$/, paintSkiff],
  [/^home-shore$/, paintHomeShore],
  [/^home-\w+$/, () => paintMeadowInteriorGround()],
  [/^bridge-(true|false)$/, (isVertical) => paintPlankBridge(isVertical === "true")],
  [/^shore-gangplank-tex:(\d+)x(\d+)$/, (width, height) => paintGangplank(Number(width), Number(height))],
  [/^fixture-(\w+)$/, (name) => paintFixtureSprite(name as FixtureName)],
  [/^furniture-(\w+)$/, (id) => paintFurnitureSprite(id)],
  [/^avatar-\w+-(\w+)-(\d)$/, (direction, frame) => paintSailorFrame(direction as SailorDirection, Number(frame))],
  [/^prop-(\w+)-(\d+)$/, (template, turn) => paintStructureProp(template as BuildingTemplateId, Number(turn))],
  [/^site-(\w+)-(\d+)-(\d)$/, (template, turn, stage) => paintConstructionSite(template as BuildingTemplateId, Number(turn), Number(stage))],
  [/^resource-(\w+)-(\d+)$/, (resource, variant) => paintResourceNode(resource, Number(variant))],
  [/^loot-(resource|item)-(\w+)$/, (kind, id) => paintLootIcon(kind as LootKind, id)],
  [/^trophy-(\w+)$/, (kind) => paintTrophy(kind)],
  [/^shoal-creature-(\w+)$/, (state) => paintShoalCreature(state as ShoalCreatureState)],
  [/^mechanism-(.+)$/, (id) => paintFixtureIcon(id)],
];

export function pictureOf(
  textures: TextureManager,
  key: string,
  paint = () => paintByKey(key),
): CanvasImageSource {
  // The painter runs only on a miss. If the key is already registered, a painter handed in by the
  // caller is ignored, so two different pictures must not share a key.
  const known = textures.exists(key) ? textures.get(key) : registerCanvasTexture(textures, key, paint());
  return known.getSourceImage()!;
}

function paintByKey(key: string): HTMLCanvasElement {
  // The first match wins. "home-shore" also fits the pattern for "home-" and a word, so its own
  // row has to stay above that one.
  for (const [pattern, paint] of PAINTERS) {
    // The first element is the whole match and is dropped. "shore-gangplank-tex:40x12" gives "40"
    // and "12", which the row turns into numbers before painting.
    const parts = pattern.exec(key);
    if (parts) return paint(...parts.slice(1));
  }
  // Thrown before anything is registered, so an unknown key leaves no entry behind.
  throw new Error(`There is no picture ${key}.`);
}

export function registerCanvasTexture(textures: TextureManager, key: string, canvas: HTMLCanvasElement) {
  const texture = textures.addCanvas(key, canvas);
  // Callers go on to use the texture at once, so a registration that yields nothing stops here
  // with the key in the message.
  if (!texture) throw new Error(`Texture already registered: ${key}`);
  return texture;
}
