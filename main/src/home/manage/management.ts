import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import type { BuildingUpgrade } from "@brindova/content/buildings/ladders";
import { nextUpgrade } from "@brindova/content/buildings/upgrades";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { withinBuildingReach } from "@brindova/rules/game/beside";
import { dismantleDurationMs, dismantleTargetId } from "@brindova/rules/game/dismantling";
import { isUpgradedByOwner, upgradeBlocker } from "@brindova/rules/play/upgrades";
import { amountOf, type I18nContext, type Translate } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import { told } from "../../i18n/told";
import { costText } from "../../inventory/materials";
import { builtStructures } from "../../scene/buildings/own";

/** What a player may do to a building, and what it tells them. */

/** On the land, or on the player's own home island. */
export function buildingById(
  { worldStructures = [], you }: GameState,
  id: string | null,
): WorldStructure | undefined {
  const onIsland = () => you.structures.find((structure) => structure.id === id);
  const building = worldStructures.find((structure) => structure.id === id) ?? onIsland();
  return building && { ownerId: you.id, ownerName: "", ...building };
}

export const nameOfBuilding = (t: Translate, { templateId }: WorldStructure) =>
  buildingName(t, templateId, BUILDING_HIERARCHY[templateId].name);

const isFinished = ({ complete }: WorldStructure) => complete !== false;

function mayManage({ you }: GameState, { ownerId, templateId }: WorldStructure): boolean {
  // Nobody else builds on one's island.
  if (!you.openWorld) return true;
  const isGuildmaster = you.guild?.role === "guildmaster" && you.guild.id === ownerId;
  return ownerId === you.id || (templateId === "GUILD_CHAPTERHOUSE" && isGuildmaster);
}

/** As buildings count: from the corner of the land, or of the home island. */
function standingPoint({ you, homes }: GameState, actor: Readonly<Point> | null): Point | undefined {
  if (you.openWorld) return you.worldLocation;
  const home = homes.find(({ id }) => id === you.homeId);
  return home && actor ? { x: actor.x - home.x, y: actor.y - home.y } : undefined;
}

/** Why the player can do nothing here at the moment. */
export function blockingNote(
  t: Translate,
  game: GameState,
  actor: Readonly<Point> | null,
  building: WorldStructure,
): string | undefined {
  const point = standingPoint(game, actor);
  if (building.publicTrust) return t("manage.publicTrust", {}, "Protected by Public Trust.");
  if (!mayManage(game, building))
    return t("manage.ownerOnly", {}, "Only the owner can manage this building.");
  const isBeside = point && withinBuildingReach(point, building);
  return isBeside ? undefined : t("manage.standBeside", {}, "Stand beside the building to work.");
}

/** What somebody reads who wants to visit this House: how to go in, or what keeps them out. */
export function visitNote(t: Translate, { you, targets }: GameState, building: WorldStructure) {
  const { id, ownerId, templateId } = building;
  if (templateId !== "CABIN" || ownerId === you.id || !isFinished(building)) return undefined;
  const door = targets.find((target) => target.id === `world-cabin:${id}`);
  return door?.state ?? t("manage.visit", {}, "Tap the door to go in.");
}

export interface UpgradeOffer extends BuildingUpgrade {
  /** The home has no room for it. */
  blocker?: string;
}

/** The next tier, where the owner simply pays for it. */
export function upgradeOffer({ you }: GameState, building: WorldStructure): UpgradeOffer | undefined {
  const { templateId, tier = 1 } = building;
  // The lenses of a Chart House are fitted at its desk.
  const isPaidHere = isUpgradedByOwner(templateId) && templateId !== "CHART_HOUSE";
  if (!you.openWorld || !isFinished(building) || !isPaidHere) return undefined;
  const next = nextUpgrade(templateId, tier);
  const used = you.homeInfrastructure?.used;
  return (
    next && { ...next, blocker: used === undefined ? undefined : upgradeBlocker(templateId, tier, used) }
  );
}

/** Whether the hearts of the player's house can be changed from here, if nothing blocks it. */
export function canRefitHeart({ you }: GameState, building: WorldStructure): boolean {
  const { homeWorks = [], homeLocation } = you;
  if (!isFinished(building) || homeWorks.length === 0) return false;
  return building.templateId === "HEART_WORK"
    ? homeWorks.some(({ id }) => id === building.id)
    : building.id === homeLocation?.structureId;
}

/** Whether goods lie in there that come back with the next such building. Where another one stands, they are there. */
export function keepsGoods(game: GameState, building: WorldStructure): boolean {
  const { houseStorage, farmSilo } = game.you;
  const stores: Readonly<Record<string, readonly unknown[] | undefined>> = {
    CABIN: houseStorage?.slots,
    FARM_SILO: Object.values(farmSilo?.counts ?? {}),
  };
  const hasOther = builtStructures(game).some(
    ({ id, templateId }) => templateId === building.templateId && id !== building.id,
  );
  return isFinished(building) && !hasOther && Boolean(stores[building.templateId]?.some(Boolean));
}

/** "4 Wood · 2 Stone · 1 Glass"; a Chapterhouse gives back half. */
export function salvageText(i18n: I18nContext, { templateId, paid, paidStone = 0 }: WorldStructure): string {
  const share = templateId === "GUILD_CHAPTERHOUSE" ? 0.5 : 1;
  const { Vurozore, Vudadorov } = paid;
  return goodsText(i18n, { Vurozore, Vudadorov, Shorestone: paidStone }, share);
}

/** What the next tier gives and asks for: who pays with one press has read the price. */
export function upgradeTexts(
  i18n: I18nContext,
  { benefit, minLevel, cost, refinedCost = {} }: BuildingUpgrade,
): string[] {
  const level = i18n.t("vitals.levelShort", { level: minLevel }, "Lv {{level}}");
  return [told(i18n.locale, benefit), level, goodsText(i18n, cost), costText(i18n, refinedCost)].filter(
    Boolean,
  );
}

function goodsText({ t, locale }: I18nContext, goods: BuildingUpgrade["cost"], share = 1): string {
  return [
    [goods.Vurozore, t("hud.wood", {}, "Wood")] as const,
    [goods.Shorestone, t("hud.stone", {}, "Stone")] as const,
    [goods.Vudadorov, t("hud.glass", {}, "Glass")] as const,
  ]
    .map(([amount, name]) => [Math.floor(amount * share), name] as const)
    .filter(([amount]) => amount > 0)
    .map(([amount, name]) => amountOf(locale, amount, name))
    .join(" · ");
}

export interface Dismantling {
  /** From 0 to 1. */
  progress: number;
  stage: string;
}

const LONGEST_MS = 6000;

/** How far the player is with taking the building down. */
export function dismantlingOf(
  t: Translate,
  { you, now }: GameState,
  building: WorldStructure,
): Dismantling | undefined {
  if (you.interaction?.targetId !== dismantleTargetId(building.id)) return undefined;
  const durationMs = dismantleDurationMs(building.templateId);
  const progress = Math.min(1, Math.max(0, now - you.interaction.startedAt) / durationMs);
  if (durationMs !== LONGEST_MS) return { progress, stage: t("manage.dismantling", {}, "Dismantling") };
  const stages = [
    t("manage.loosening", {}, "Loosening fittings"),
    t("manage.takingDown", {}, "Taking down the frame"),
    t("manage.clearing", {}, "Clearing the foundation"),
  ];
  return { progress, stage: stages[Math.min(stages.length - 1, Math.floor(progress * stages.length))] };
}
