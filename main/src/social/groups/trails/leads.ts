import { VOYAGE_ACTIVITIES, VOYAGE_PACES } from "@brindova/content/voyages";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { CompanionLead } from "@brindova/protocol/rest/groups";
import { t } from "../../../i18n";
import { abilityName } from "../../../i18n/ability-name";
import { toldHere } from "../../../i18n/told";
import { isInOpenWorld } from "../../../scene/whereabouts";

/** What players say that they feel like doing, and the way to where they want to meet. */

/** `tell` says the names of places, activities and paces in the player's language. */
export function matchingLeads(
  leads: readonly CompanionLead[],
  search: string,
  tell = (text: string) => text,
): CompanionLead[] {
  const wanted = search.trim().toLocaleLowerCase();
  return leads.filter(({ name, meeting, activity, pace, contributions, wants = "" }) => {
    const words = [
      name,
      tell(meeting.name),
      tell(VOYAGE_ACTIVITIES[activity]),
      tell(VOYAGE_PACES[pace]),
      ...contributions.map((power) => abilityName(t, power)),
      abilityName(t, wants),
    ];
    return words.join(" ").toLocaleLowerCase().includes(wanted);
  });
}

export function isFull({ group }: CompanionLead): boolean {
  return group !== undefined && group.size >= group.capacity;
}

export interface MeetingPointGuidance {
  label: string;
  mode: "walk" | "decision";
  /** Nothing where a Gateway is the way. */
  point: Point | null;
  near: boolean;
  hint: string;
}

const NEAR = 96;

/** Nothing where the player can't walk there: in a house, at sea, on an expedition or in a labyrinth. */
export function meetingPointGuidance(
  lead: CompanionLead,
  game: GameState,
  player: Readonly<Point>,
): MeetingPointGuidance | null {
  if (!isInOpenWorld(game)) return null;
  const { meeting, gateway, group } = lead;
  const near = Math.hypot(meeting.x - player.x, meeting.y - player.y) <= NEAR;
  const hint = () => {
    if (isFull(lead) && !group?.member) {
      return t("trail.fullHint", {}, "Group full. You can choose another trail in Group Finder.");
    }
    if (near) return t("trail.reached", {}, "You reached the public meeting point.");
    if (gateway) {
      return t("trail.gateway", { name: toldHere(gateway) }, "At a discovered Gateway, choose {{name}}.");
    }
    return t("trail.walk", {}, "Walk to the public meeting point.");
  };
  return {
    label: meeting.name,
    mode: gateway ? "decision" : "walk",
    point: gateway ? null : meeting,
    near,
    hint: hint(),
  };
}
