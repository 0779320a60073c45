/*
 * Writes the errand note for the stages after the House and the Compass, and picks the building
 * which that note is about. homesteadNote and nextBuilding switch over the same onboarding stage
 * and have to stay in step, because others take the goods and the mention of Build from the
 * building while the player reads the note. Once there is a Workbench, both draw on the ordered
 * list of wishes. wayTo then adds whether to tap a site, open Build or gain levels first.
 */
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { homeInfrastructureBlocker, homeInfrastructureUnits } from "@brindova/content/guilds";
import { INTERIOR_MACHINES } from "@brindova/content/machines";
import type { GameState } from "@brindova/protocol/gameState";
import type { Translate } from "../../i18n";
import { hasChisel, stationNearHome, workshopToUse } from "../../scene/buildings/publicWorkshop";
import { hasEnough } from "../../scene/buildings/siteNeeds";
import { requirementsOf, standingOf } from "../../scene/buildings/standing";
import { isStaked } from "../hudState";
import { goodsFor } from "./goodsFor";
import { onboardingStage, STAGE } from "./onboarding";
import type { ErrandNote } from "./wayToFarm";

/** The farm, the workshop, and what to wish for after them. */

export function homesteadNote(t: Translate, game: GameState): ErrandNote | undefined {
  switch (onboardingStage(game)) {
    case STAGE.compass:
      return hasBuilt(game, "FARM_PLOT")
        ? {
            progress: t("hud.errand.plotDone", {}, "The Farm Plot is done · the Workshop is left"),
            words: `${toWorkshop(t, game)} ${wayTo(t, game, "WORKSHOP")}`.trim(),
          }
        : {
            words:
              `${t("hud.errand.plotFirst", {}, "The Farm Plot first.")} ${wayTo(t, game, "FARM_PLOT")}`.trim(),
          };
    case STAGE.workshop: {
      // The amounts come from the machine's own cost, so the sentence follows when that changes.
      const { Vurozore: wood, Shorestone: stone } = INTERIOR_MACHINES.MACHINE_WORKBENCH.cost;
      return {
        words: t(
          "hud.errand.workbench",
          { wood, stone },
          "The Workbench takes {{wood}} Wood and {{stone}} Stone.",
        ),
      };
    }
    case STAGE.workbench:
      // A workshop to use comes before any wish: the player is sent there to make a chisel, and
      // this note carries no progress.
      if (workshopToUse(game)) {
        const first = t("hud.errand.chiselThere", {}, "Make a Stone Chisel there. It cuts stone faster.");
        return { words: `${toWorkshop(t, game)} ${first}` };
      }
      return { progress: t("hud.errand.last", {}, "Step 5/5"), words: nextWish(t, game) };
    default:
      return undefined;
  }
}

function toWorkshop(t: Translate, game: GameState): string {
  const goal = workshopToUse(game)
    ? t("hud.errand.publicWorkshop", {}, "Next, walk to the public Workshop.")
    : t("hud.errand.ownWorkshop", {}, "Next, build a Workshop of your own.");
  // Planting is put in front of the goal instead of replacing it, so both are read in one note.
  return hasBareBed(game)
    ? `${t("hud.errand.plantPlot", {}, "Tap your Farm Plot to plant it.")} ${goal}`
    : goal;
}

/** The building that the note is about. */
export function nextBuilding(game: GameState): BuildingTemplateId | undefined {
  switch (onboardingStage(game)) {
    case STAGE.compass:
      return hasBuilt(game, "FARM_PLOT") ? "WORKSHOP" : "FARM_PLOT";
    case STAGE.workbench:
      // Without a chisel nextWish speaks of making one, which is no building, so there is none to
      // name here either.
      return hasChisel(game) ? firstWish(game)?.[0] : undefined;
    default:
      return undefined;
  }
}

function hasBareBed({ you, farmPlots = [] }: GameState): boolean {
  // Only a null cropId counts as bare; a plot on which the field is undefined does not.
  return farmPlots.some(({ ownerId, cropId }) => ownerId === you.id && cropId === null);
}

function hasBuilt(game: GameState, wanted: BuildingTemplateId): boolean {
  return standingOf(game).buildings.has(wanted);
}

/** Where one gets a building, or what is still missing for it. The goods beside it speak for a site that lacks some. */
function wayTo(t: Translate, game: GameState, wanted: BuildingTemplateId): string {
  const { minLevel: level } = BUILDING_HIERARCHY[wanted];
  if (isStaked(game, wanted)) {
    const goods = goodsFor(game, wanted);
    // The empty string leaves the word to the goods list, and the callers trim the space it would
    // leave behind. Goods are undefined when the site is complete, which leads to tapping the site
    // just as carrying enough does.
    return goods && !hasEnough(goods) ? "" : t("hud.errand.itsSite", {}, "Tap its site to build it.");
  }
  return isInBuild(game, wanted)
    ? t("hud.errand.inBuild", {}, "You find it in Build.")
    : t(
        "hud.errand.atLevel",
        { level },
        "It opens at level {{level}}: gather, build and harvest to get there.",
      );
}

function isInBuild(game: GameState, wanted: BuildingTemplateId): boolean {
  const level = game.you.characterStats?.level ?? 1;
  // A staked building is no longer looked for in Build but at its site, so it does not count
  // however high the level is. A player without stats counts as level 1.
  return !isStaked(game, wanted) && level >= BUILDING_HIERARCHY[wanted].minLevel;
}

/** Whether the note sends one to Build. */
export function isNextInBuild(game: GameState): boolean {
  const next = nextBuilding(game);
  return next !== undefined && isInBuild(game, next);
}

// biome-ignore format: a wish a line
const WISHES: readonly [BuildingTemplateId, (t: Translate) => string][] = [
  ["FARM_PLOT", (t) => t("hud.wish.plot", {}, "Next: a Farm Plot, for crops of your own.")],
  ["FARM_SILO", (t) => t("hud.wish.silo", {}, "Next: a Storage Silo, which keeps your harvest.")],
  ["SAWMILL", (t) => t("hud.wish.sawmill", {}, "Next: a Sawmill, for the planks of better tools and packs.")],
  ["BLACKSMITH", (t) => t("hud.wish.forge", {}, "Next: a Blacksmith, for tools of iron.")],
  ["FARM_BARN", (t) => t("hud.wish.barn", {}, "Next: a Farm Barn, which bakes feasts from your harvest.")],
  ["BOATHOUSE", (t) => t("hud.wish.boathouse", {}, "Next: a Boathouse, for a faster boat.")],
  ["FOUNDRY", (t) => t("hud.wish.foundry", {}, "Next: a Kiln & Glassworks, for lenses.")],
];

/** Leaves out what needs another building first or more room, and what stands near the house for everybody. */
function firstWish(game: GameState) {
  const standing = standingOf(game);
  const { used = 0 } = game.you.homeInfrastructure ?? {};
  // A building that is already staked passes without being measured against the room that is left.
  const hasRoom = (wanted: BuildingTemplateId) =>
    isStaked(game, wanted) || !homeInfrastructureBlocker(used, homeInfrastructureUnits(wanted));
  // Infinity takes the level out of the requirements, so a wish may be named before its level is
  // reached. wayTo then says at which level it opens.
  const isOpen = (wanted: string) => requirementsOf(wanted, { ...standing, level: Infinity }).ok;
  const isThere = (wanted: BuildingTemplateId) =>
    standing.buildings.has(wanted) || stationNearHome(game, wanted) !== undefined;
  // The order of WISHES is the order of preference. With a Farm Plot standing and no room for the
  // Storage Silo, the Sawmill comes up next if its other requirements are met. When nothing is
  // left the result is undefined.
  return WISHES.find(([wanted]) => !isThere(wanted) && isOpen(wanted) && hasRoom(wanted));
}

/** One thing at a time, and what it is good for. */
function nextWish(t: Translate, game: GameState): string | undefined {
  if (!hasChisel(game)) {
    return t("hud.wish.chisel", {}, "Next: make a Stone Chisel at your Workbench. It cuts stone faster.");
  }
  const wish = firstWish(game);
  // Without a wish this is undefined, and the note has its progress but no words.
  return wish && `${wish[1](t)} ${wayTo(t, game, wish[0])}`.trim();
}
