import { BUILDING_TEMPLATES, type BuildingTemplateId } from "@brindova/content/game/templates";
import { CARRIED_ITEM_IDS } from "@brindova/content/items/ids";
import type { TextureManager } from "../../scene/runtime/textures";
import { paintShoalCreature, SHOAL_CREATURE_STATES, type ShoalCreatureState } from "./adventures";
import { paintStructureProp } from "./buildings";
import { FURNITURE_IDS, paintCabinInterior, paintFurnitureSprite } from "./cabin";
import { paintFixtureIcon } from "./fixtures";
import {
  FIXTURE_NAMES,
  type FixtureName,
  paintFixtureSprite,
  paintMeadowInteriorGround,
  paintSailorFrame,
} from "./island";
import { type LootKind, paintLootIcon, paintTrophy } from "./loot";
import { paintGangplank, paintPlankBridge, paintSkiff } from "./moorings";
import { SAILOR_DIRECTIONS, SAILOR_FRAMES, type SailorDirection } from "./order";
import { paintResourceNode } from "./resources";
import { paintCoastalShore, paintSeaTexture } from "./sea";
import { paintConstructionSite, SITE_STAGES } from "./sites";

/** All painted pictures by the keys under which the scenes know them. Each is painted when somebody first looks at it. */

type Painter = (...parts: string[]) => HTMLCanvasElement;

// biome-ignore format: a kind of picture a line
const PAINTERS: readonly (readonly [key: RegExp, paint: Painter])[] = [
  [/^cabin-interior$/, paintCabinInterior],
  [/^harbour-sea$/, paintSeaTexture],
  [/^coastal-shore$/, paintCoastalShore],
  [/^coastal-skiff$/, paintSkiff],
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
  const known = textures.exists(key) ? textures.get(key) : registerCanvasTexture(textures, key, paint());
  return known.getSourceImage()!;
}

function paintByKey(key: string): HTMLCanvasElement {
  for (const [pattern, paint] of PAINTERS) {
    const parts = pattern.exec(key);
    if (parts) return paint(...parts.slice(1));
  }
  throw new Error(`There is no picture ${key}.`);
}

export function registerCanvasTexture(textures: TextureManager, key: string, canvas: HTMLCanvasElement) {
  const texture = textures.addCanvas(key, canvas);
  if (!texture) throw new Error(`Texture already registered: ${key}`);
  return texture;
}

const TURNS = [0, 90, 180, 270];
const TEMPLATES = Object.keys(BUILDING_TEMPLATES);

/** Those that need nothing but their key, by what they show. */
export function pictureKeys(): Readonly<Record<string, readonly string[]>> {
  const turned = (kind: string) => TEMPLATES.flatMap((id) => TURNS.map((turn) => `${kind}-${id}-${turn}`));
  return {
    islands: [
      ...["home-unfitted", "home-Grove", "home-Gale", "home-Glow"],
      ...FIXTURE_NAMES.map((name) => `fixture-${name}`),
      ...["coastal-skiff", "bridge-true", "bridge-false", "shore-gangplank-tex:160x64"],
    ],
    surroundings: ["harbour-sea", "coastal-shore", "cabin-interior"],
    furniture: FURNITURE_IDS.map((id) => `furniture-${id}`),
    sailors: SAILOR_DIRECTIONS.flatMap((way) => SAILOR_FRAMES.map((frame) => `avatar-Grove-${way}-${frame}`)),
    resources: [
      ...[0, 1, 2].map((variant) => `resource-Vurozore-${variant}`),
      ...["resource-Shorestone-0", "resource-Shorestone-1", "resource-Vudadorov-0"],
    ],
    loot: [
      ...["Vurozore", "Shorestone", "Vudadorov"].map((resource) => `loot-resource-${resource}`),
      ...CARRIED_ITEM_IDS.map((id) => `loot-item-${id}`),
    ],
    adventures: [
      ...SHOAL_CREATURE_STATES.map((state) => `shoal-creature-${state}`),
      ...["trophy-LANTERN_NEST", "trophy-SKYFLOWER"],
    ],
    buildings: turned("prop"),
    sites: turned("site").flatMap((key) => SITE_STAGES.map((stage) => `${key}-${stage}`)),
  };
}
