import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import { isMonument } from "@brindova/content/buildings/monuments";
import { isGardenBuilding } from "@brindova/content/cultivation";
import { USUAL_REACH } from "@brindova/content/usables";
import { planeDistance } from "@brindova/rules/game/tiles";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { payForBuilding } from "@brindova/rules/play/buildingPay";
import { finishedBuilding } from "@brindova/rules/play/milestones";
import { withXp } from "@brindova/rules/play/player";
import {
  type BuildingSite,
  missingMaterials,
  siteCenter,
  siteLabel,
  startWork,
} from "@brindova/rules/play/sites";
import { buildSpeed, tiredFromBuilding } from "@brindova/rules/play/skills";
import { Refusal } from "../../refusal";
import { crewmatesOf } from "../../world/crew";
import { makerOf } from "../../world/makers";
import { ownerNameOf } from "../../world/names";
import { isOutside, type LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import type { Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { areFriends } from "../friends/friendships";
import { postNotice } from "../mail/post";
import { sendFinds } from "../trade/claims";
import { leaveBound } from "./boundMaterials";
import { helpPay } from "./gifts";

export function isAtSite(player: LivePlayer, site: PlacedStructure): boolean {
  return isOutside(player) && planeDistance(siteCenter(site), player.record.position) <= USUAL_REACH;
}

/** Goes on as long as the materials last and the builder stays. */
export function build(world: World, player: LivePlayer, siteId: string): Reply {
  const { record } = player;
  const site = world.structure(siteId);
  if (!site || site.complete || !isAtSite(player, site))
    throw new Refusal("OUT_OF_REACH", "Walk closer to the site.");
  if (!mayHelp(world, player, site)) {
    const text = `${siteLabel(site.templateId)} · it belongs to ${ownerNameOf(world.nameOf, site)}.`;
    throw new Refusal("FORBIDDEN", text, 403);
  }
  const place = siteCenter(site);
  const payer = makerOf(world, player);
  const { starts, paid, site: paidIn, ...outcome } = startWork(payer, site);
  if (paid > 0) {
    world.apply(player, outcome);
    // What members build into their guild's house is the guild's.
    const isGift = site.ownerId !== payer.id && world.playerWith(site.ownerId);
    if (isGift) {
      const { gifts: sitePool, stewardship } = helpPay(site, paidIn, payer, makerOf(world, player));
      record.stewardship = stewardship;
      world.rebuild(site, { ...paidIn, sitePool });
    } else world.rebuild(site, { ...paidIn, ...leaveBound(player, payer, site) });
  }
  if (!starts) {
    const { percent } = resolveConstructionProgress(site);
    const text = `${siteLabel(site.templateId)} at ${percent}%. ${callForMore(world, player, { ...site, ...paidIn })}`;
    throw new Refusal("INVALID_STATE", text);
  }
  const startedAt = Date.now();
  const rate = buildSpeed(world.goodsOf(player), startedAt);
  const { remainingFundedWorkMs } = resolveConstructionProgress({ ...site, ...paidIn });
  player.work = {
    targetId: `construct:${siteId}`,
    power: "CONSTRUCT",
    startedAt,
    place,
    reach: USUAL_REACH,
    endsAt: startedAt + remainingFundedWorkMs / rate,
    advance: (ms) => workOn(world, player, siteId, ms * rate),
  };
  record.stateVersion++;
  // How far the work is shows by itself.
  return paid > 0 ? { message: outcome.notice?.text } : {};
}

/** One tap gives all that is carried, so nobody gives it to strangers. */
function mayHelp(world: World, player: LivePlayer, { ownerId }: PlacedStructure): boolean {
  const owner = world.playerWith(ownerId);
  if (!owner) return player.record.guildId === ownerId;
  return crewmatesOf(world, player).has(ownerId) || areFriends(world, player, owner);
}

/** Names nothing that the site has already. Only carried goods are built in, so what lies at home is told as well. */
function callForMore(world: World, player: LivePlayer, site: BuildingSite): string {
  const { Vurozore, Shorestone, Vudadorov } = missingMaterials(site);
  const { hasHome, houseStorage } = world.goodsOf(player);
  const missing = [
    { count: Vurozore, name: "Wood", itemId: "VUROZORE" },
    { count: Shorestone, name: "Stone", itemId: "SHORESTONE" },
    { count: Vudadorov, name: "Glass", itemId: "VUDADOROV" },
  ].filter(({ count }) => count > 0);
  const stored = missing
    .map(({ name, itemId }) => ({ name, count: hasHome ? countBagItem(houseStorage, itemId) : 0 }))
    .filter(({ count }) => count > 0);
  const list = (goods: { count: number; name: string }[]) =>
    goods.map(({ count, name }) => `${count} ${name}`);
  const call = `Gather ${list(missing).join(" and ")} to continue.`;
  return stored.length === 0 ? call : `${call} In your cabinet: ${list(stored).join(", ")}.`;
}

/** Answers whether there is no more to do for now. */
function workOn(world: World, player: LivePlayer, siteId: string, workMs: number): boolean {
  const site = world.structure(siteId);
  if (!site) return true;
  if (site.complete) {
    // Whoever worked along earns the same as who did the last of it, from whom the owner has it already.
    if (site.ownerId !== player.account.id) world.tell(player, earn(world, player, site));
    return true;
  }
  const { fundedWorkMs } = resolveConstructionProgress(site);
  const done = world.rebuild(site, { workMs: Math.min(fundedWorkMs, site.workMs + workMs) });
  const progress = resolveConstructionProgress(done);
  const isFinished = progress.materialsComplete && progress.workMs >= progress.buildTimeMs;
  if (!isFinished && progress.remainingFundedWorkMs > 0) return false;
  player.record.charStats = tiredFromBuilding(world.goodsOf(player), Date.now());
  const label = siteLabel(site.templateId);
  world.tell(
    player,
    isFinished
      ? finish(world, player, done)
      : `${label} built to ${progress.percent}% — carried resources used up! ${callForMore(world, player, done)}`,
  );
  return true;
}

/** What the builder reads. Whoever owns the building earns by it as well, also where a friend does the last of the work. */
function finish(world: World, player: LivePlayer, site: PlacedStructure): string {
  world.finish(site);
  const newsFor = (one: LivePlayer) => earn(world, one, site) + heartThatWaits(world, one, site);
  const owner = world.playerWith(site.ownerId);
  if (owner && owner.account.id !== player.account.id) {
    const news = newsFor(owner);
    if (world.players.has(site.ownerId)) world.tell(owner, news, 8000);
    else postNotice(world, owner, `${siteLabel(site.templateId)} complete!`, news);
  }
  return newsFor(player);
}

/** That of a House which is gone. Whoever has built before has closed the tip that asks for it. */
function heartThatWaits(
  world: World,
  { account, record: { assembly } }: LivePlayer,
  { id }: PlacedStructure,
): string {
  const isHome = world.homeOf(account.id)?.id === id;
  return isHome && assembly && assembly.id !== id
    ? ` Your ${assembly.family} heart waits to be mounted.`
    : "";
}

/** A bed or a flower is set out for nothing, so it earns nothing either. */
function earn(world: World, player: LivePlayer, { id, templateId, ownerId }: PlacedStructure): string {
  const { account, record } = player;
  const others = world.builtBy(account.id).filter((one) => one.templateId === templateId && one.id !== id);
  // Help for friends is paid once, and one's own first House all the same.
  const kind =
    ownerId === account.id
      ? { templateId, standing: others.length }
      : { templateId: `help:${templateId}`, standing: 0 };
  const paid = payForBuilding(record.paidBuilding, { ...kind, percent: 100 });
  if (isGardenBuilding(templateId) || !paid) return `${siteLabel(templateId)} complete!`;
  record.paidBuilding = paid;
  const isHouse = templateId === "CABIN";
  const coins = isHouse ? 50 : 15;
  const { stats } = withXp(world.goodsOf(player), record.bag, isHouse ? 60 : 25);
  record.charStats = { ...stats, coins: stats.coins + coins };
  const earned = finishedBuilding(world.goodsOf(player), templateId);
  const scroll = world.apply(player, earned);
  if (earned?.laid) sendFinds(world, player, [earned.laid]);
  return [
    `${siteLabel(templateId)} complete (+${coins} Crowns)!`,
    isMonument(templateId) && "It shines at night, for everybody who passes your House.",
    scroll,
  ]
    .filter(Boolean)
    .join(" ");
}
