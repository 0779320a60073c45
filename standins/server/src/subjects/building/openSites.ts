import { bearingWord } from "@brindova/content/world-geography/bearings";
import { nearestTo, pointDistance, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { siteCenter, siteLabel } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";

/** Sites cost nothing, so nobody may fence others in with them. */
const MOST_SITES = 12;

/** Refuses another one to whoever has begun too many. Some of them may be long forgotten. */
export function requireRoomForSite(world: World, { account, record }: LivePlayer): void {
  const open = world.ownedBy(account.id).filter(({ complete }) => !complete);
  if (open.length < MOST_SITES) return;
  const places = open.map((site) => ({ ...siteCenter(site), name: siteLabel(site.templateId) }));
  const { name, ...place } = nearestTo(record.position, places)!;
  const metres = Math.round(pointDistance(record.position, place) / UNITS_PER_METRE);
  const where = `The nearest: ${name}, ${metres} m ${bearingWord(record.position, place)}.`;
  throw new Refusal("INVALID_STATE", `Finish or take down one of your building sites first. ${where}`);
}
