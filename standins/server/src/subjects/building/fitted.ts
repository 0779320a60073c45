/*
 * Works out what a building made from parts costs its builder and what the building keeps of it,
 * and later which loose materials in it are still its owner's. On placement, one switch over the
 * template answers with a `Fitting`, refuses, or gives undefined where nothing has to be fitted.
 * Fitted parts are stored in the site, so that taking it down can send them home. Loose materials
 * are worked out again from the template instead, so both directions must agree on the amounts.
 */
import { MONUMENTS, type MonumentId } from "@brindova/content/buildings/monuments";
import { WAYBOARD_SOCKET_SHAPES } from "@brindova/content/crafting/wayboard";
import { BED_INSTALLING_INPUTS, GREENHOUSE_COMPONENTS } from "@brindova/content/cultivation";
import { CHART_HOUSE_COMPONENTS } from "@brindova/content/game/hearts-charts";
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { PROJECT_SLOTS } from "@brindova/content/home-projects/slots";
import type { ItemId } from "@brindova/content/items/ids";
import { PAVILION_COMPONENT_SLOTS } from "@brindova/content/pavilion";
import { forDevelopers } from "@brindova/content/result";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { Material } from "@brindova/rules/play/materials";
import type { PendingClaim } from "@brindova/rules/play/trade/maker";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure, PlayerRecord } from "../../world/records";
import type { World } from "../../world/World";
import { plantBed, plantFlower } from "../garden/planting";
import {
  chosenParts,
  type FittedPart,
  partsOf,
  plainParts,
  withoutMaterials,
  withoutParts,
} from "../parts/parts";
import { newPlaces } from "../projects/project";

/** Buildings that are fitted together from parts, where others are paid for in wood, stone and glass. */

export interface Fitting {
  /** The builder's goods afterwards. */
  goods: Partial<PlayerRecord>;
  /** What the building remembers of it. */
  site: Partial<PlacedStructure>;
}

type Request = CommandPayloads["BUILD_PLACE"];

/**
 * Panes are split off because they are taken as a counted material, while the rest are single
 * parts that `plainParts` picks. Placing and taking down share `GREENHOUSE_GLASS`, which keeps the
 * two amounts equal.
 */
const { LENSPANE, ...GREENHOUSE_PARTS } = GREENHOUSE_COMPONENTS;
const GREENHOUSE_GLASS = { itemId: "LENSPANE", qty: LENSPANE } as const;

/** Nothing for all other buildings. */
export function fittingFor(
  world: World,
  player: LivePlayer,
  templateId: BuildingTemplateId,
  request: Request,
): Fitting | undefined {
  const fit = (parts: readonly FittedPart[], ...more: Material[]) => fitted(world, player, parts, more);
  switch (templateId) {
    case "PAVILION":
      return fit(chosenParts(player, PAVILION_COMPONENT_SLOTS, request.pavilion_components));
    case "CHART_HOUSE":
      return fit(plainParts(player, CHART_HOUSE_COMPONENTS));
    case "GREENHOUSE":
      return fit(plainParts(player, GREENHOUSE_PARTS), GREENHOUSE_GLASS);
    case "WAYBOARD": {
      // The stone is recorded as `paidStone`, which goes into the site refund. `materialsIn` has
      // to keep leaving the Wayboard out, or the same stone would come back twice.
      const stone = { itemId: "SHORESTONE", qty: 1 };
      const { site, ...fitting } = fit([signFrame(player, request.wayboard_frame_id)], stone);
      // Taken down, it gives back as much.
      return { ...fitting, site: { ...site, paidStone: stone.qty } };
    }
    case "COMMUNITY_HALL":
    case "HOME_LOOKOUT":
      throw new Refusal("INVALID_STATE", "Open a project to build this together.");
    // Projects, refits, guilds and the land itself put these up.
    case "LOOKOUT_WALK":
    case "HEART_WORK":
    case "GUILD_CHAPTERHOUSE":
    case "WAYGATE_PORTAL":
      throw new Refusal("UNAVAILABLE", forDevelopers("That is no building to place."));
    // `won` throws unless the monument was earned. Otherwise it answers undefined, and these are
    // treated like the buildings of the default case.
    case "OBSERVATORY_LENS":
    case "LANTERN_NEST":
    case "SKYFLOWER":
      return won(player, templateId);
    case "GARDEN_BED":
      return plantBed(world, player, request.cultivation_item_id);
    case "CULTIVATED_FLOWER":
      return plantFlower(player, request.cultivation_item_id);
    default:
      return undefined;
  }
}

/** Only an expedition that was finished brings these, and they need no parts. */
function won({ record }: LivePlayer, monument: MonumentId): undefined {
  if (record.monuments.includes(MONUMENTS[monument])) return undefined;
  throw new Refusal("REQUIREMENTS", "Finish its expedition first.");
}

function fitted(
  world: World,
  player: LivePlayer,
  parts: readonly FittedPart[],
  materials: readonly Material[],
): Fitting {
  // Parts go first, and the materials are then taken from the goods which that leaves. Starting
  // both from the player's present goods would lose one of the two deductions.
  const goods = withoutParts(
    world,
    player,
    parts.map(({ id }) => id),
  );
  return { goods: withoutMaterials(world, player, goods, materials), site: { parts } };
}

/** What such a building was made of beside its parts and others' gifts. */
export function materialsIn({
  templateId,
  communityHall,
  builtIn = [],
}: PlacedStructure): PendingClaim["items"] {
  switch (templateId) {
    case "GREENHOUSE":
      return [GREENHOUSE_GLASS];
    case "GARDEN_BED":
      return BED_INSTALLING_INPUTS.map(({ itemId, qty }) => ({ itemId: itemId as ItemId, qty }));
    case "COMMUNITY_HALL": {
      const includesExpansion = communityHall?.tier === 2 || undefined;
      const places = newPlaces({ templateId, includesExpansion });
      // Each place without a fitted component counts as one binding. What others gave is
      // subtracted, because `giveBack` returns it to them, and `buildIn` has already left the
      // owner's share out. With 6 such places and gifts of 2 and 1, the owner gets 6 - 2 - 1 = 3;
      // had others given all 6, the list would be empty.
      const bindings = places.filter(({ id }) => !PROJECT_SLOTS[id].fittedComponent);
      const given = builtIn.flatMap((from) => Object.values(from).map((gift) => gift.given.REEDBINDING ?? 0));
      const qty = given.reduce((left, count) => left - count, bindings.length);
      return qty > 0 ? [{ itemId: "REEDBINDING", qty }] : [];
    }
    default:
      return [];
  }
}

function signFrame(player: LivePlayer, id: string | undefined): FittedPart {
  const frame = partsOf(player).find((part) => part.id === id);
  // A missing or unknown id finds no part and ends in the same refusal as a Frame of another
  // shape.
  if (frame?.item === "FRAME" && frame.variant === WAYBOARD_SOCKET_SHAPES.sign) return frame;
  throw new Refusal("INVALID_STATE", "Fit a Frame at the public Timber Workbench first.");
}
