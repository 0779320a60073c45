import type { GameState } from "@brindova/protocol/gameState";
import { type BoatErrand, boatErrand, howFarToBoat } from "@brindova/rules/play/wayToBoat";
import type { Translate } from "../../i18n";
import { toldHere } from "../../i18n/told";
import { hasEnough } from "../../scene/buildings/siteNeeds";
import { standingOf } from "../../scene/buildings/standing";
import { awaitsHeart, isInside, isStaked } from "../hudState";
import { goodsFor } from "./goodsFor";
import { homesteadNote } from "./homestead";

/** What a newcomer does between the House and the farm, one thing after the other. `homestead` goes on from there. */

type Errand = BoatErrand | "voyage";

export function errandOf(game: GameState): Errand | undefined {
  const { openWorld, homeBuilt } = game.you;
  return openWorld && homeBuilt ? nextErrand(game) : undefined;
}

/** What the owner of a House has not done yet, also after a voyage with others. */
export function nextErrand(game: GameState): Errand | undefined {
  const { assembly, tutorial } = game.you;
  if (!assembly || !tutorial.complete) {
    return boatErrand(game.you, standingOf(game).buildings.has("LANTERN"));
  }
  if (awaitsHeart(game.you)) return "heart";
  return game.you.observatoryLens ? undefined : "voyage";
}

export interface ErrandNote {
  /** How far along the way it is. */
  progress?: string;
  /** The same in plain words, where the tip takes something for granted. */
  words?: string;
}

/** Goes with the tip, outdoors and in the player's own House. */
export function errandNote(t: Translate, game: GameState): ErrandNote | undefined {
  const { you, encounter, tunnelMaze } = game;
  const errand = errandOf(game);
  const { surface } = you;
  const isHome =
    !surface || (surface.homeId === you.homeId && (surface.buildingTemplate ?? "CABIN") === "CABIN");
  if (!isHome || encounter || tunnelMaze || you.skiff) return undefined;
  if (!errand) return surface ? undefined : homesteadNote(t, game);
  // The heart of a House that is gone: their boat waits for nothing, and there is none to choose.
  if (errand === "heart" && you.assembly) return { words: toDoor(t) };
  return {
    progress: howFar(t, errand),
    words: isInside(you) ? indoors(t, errand, you) : outdoors(t, errand, game),
  };
}

/** First one looks forward to a boat, and then to the farm. */
function howFar(t: Translate, errand: Errand): string {
  return errand === "voyage"
    ? t("hud.errand.lastLeft", {}, "Your boat is ready: first a voyage, then your farm")
    : toldHere(howFarToBoat(errand));
}

const toDoor = (t: Translate) => t("hud.heart.toDoor", {}, "Stand beside the doorway of your House.");

function outdoors(t: Translate, errand: Errand, game: GameState): string | undefined {
  switch (errand) {
    case "heart":
      return [
        toDoor(t),
        t(
          "hud.errand.heart",
          {},
          "A heart is a crystal on your roof that lends you a power. Any of the three will do.",
        ),
      ].join(" ");
    case "wood":
      return t("hud.errand.wood", {}, "Every tree and every piece of driftwood counts.");
    case "lantern": {
      if (!isStaked(game, "LANTERN")) {
        return t("hud.errand.lantern", {}, "You find the Harbor Lantern in Build.");
      }
      const goods = goodsFor(game, "LANTERN");
      return goods && !hasEnough(goods)
        ? undefined
        : t("hud.errand.lanternSite", {}, "Tap your Lantern’s site to build it.");
    }
    case "relay":
      return t("hud.errand.relay", {}, "First the relay: it stands on the floor of your House.");
    case "compass":
      return t(
        "hud.errand.compass",
        {},
        "The relay is attuned: now take the Compass to its pedestal, in your House.",
      );
    case "voyage":
      return t(
        "hud.errand.voyage",
        {},
        "The skiff lies at the shore near your House, marked Expedition Cutter. Tap it to board.",
      );
  }
}

/** What is still missing for the relay to be there, and then what each apparatus is good for. */
function indoors(t: Translate, errand: Errand, { tutorial }: GameState["you"]): string {
  switch (errand) {
    case "heart":
      return t(
        "hud.errand.heartFirst",
        {},
        "Next: step outside and mount a heart. Build has three to choose from.",
      );
    case "wood":
      return t("hud.errand.woodFirst", {}, "Next: step outside and gather some Wood.");
    case "lantern":
      return t(
        "hud.errand.lanternFirst",
        {},
        "Next: build a Harbor Lantern outside. Its light wakes the coastal relay in here.",
      );
    case "relay":
      return t(
        "hud.errand.relayWhy",
        {},
        "It catches the light of your Lantern and wakes the Compass, which leads you across the sea.",
      );
    case "compass":
      return tutorial.compass
        ? t("hud.errand.pedestalWhy", {}, "Set the Compass on it: then your skiff knows its course.")
        : t("hud.errand.compassWhy", {}, "The relay has woken it. Take it from its stand.");
    case "voyage":
      return t(
        "hud.errand.voyageFirst",
        {},
        "Next: step outside to the skiff. It lies at the shore near your House.",
      );
  }
}
