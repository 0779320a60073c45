/*
 * Draws one companion lead as a list item, with the region's picture, what the player is up to,
 * what they share or seek, and the buttons to follow the trail or join their group. Following is
 * left to the caller's `follow`; joining goes out as a command through `send`. The join button
 * shows only if the lead has a group and the viewer is in none, and its label and its disabled
 * state rest on the same two facts, a full group and a request already made.
 */
import { VOYAGE_PACES } from "@brindova/content/voyages";
import type { CompanionLead } from "@brindova/protocol/rest/groups";
import type { GatedSend } from "../../../harbour/shell/commands";
import { type Translate, useI18n } from "../../../i18n";
import { abilityName } from "../../../i18n/ability-name";
import { told } from "../../../i18n/told";
import { REGION_PLATE_IDS } from "../../../maps/regions";
import { assetUrl } from "../../../page/assets";
import { GameIcon } from "../../../ui/GameIcon";
import { HudButton } from "../../../ui/HudButton";
import { isFull } from "./leads";

interface CompanionTrailCardProps {
  lead: CompanionLead;
  pending: boolean;
  grouped: boolean;
  follow(lead: CompanionLead): void;
  send: GatedSend;
}

/** Somebody who looks for company, and where they want to meet. */
export function CompanionTrailCard({ lead, pending, grouped, follow, send }: CompanionTrailCardProps) {
  const { t, locale } = useI18n();
  const { name, pace, minutes, meeting, group, contributions, wants } = lead;
  // Without contributions the joined text is empty and therefore falsy, so `filter(Boolean)` drops
  // that offer. If nothing is sought either, the whole line is left out.
  const shared = contributions.map((power) => abilityName(t, power)).join(", ");
  const offers = [
    shared && t("trail.sharing", { things: shared }, "Sharing {{things}}"),
    wants && t("trail.seeking", { thing: abilityName(t, wants) }, "Seeking {{thing}}"),
  ].filter(Boolean);
  // Only the mode "open" joins directly; every other mode asks to be let in. Both commands carry
  // the id of the lead beside that of the group.
  const join = ({ id, mode }: NonNullable<CompanionLead["group"]>) => {
    const payload = { group_id: id, companion_lead: lead.id };
    if (mode === "open") send("GROUP_JOIN_OPEN", payload);
    else send("GROUP_REQUEST_JOIN", payload);
  };
  return (
    <li className="trail-card">
      <RegionPicture region={meeting.region} />
      <span dir="auto">
        <b>{name}</b>
        <small>{`${told(locale, VOYAGE_PACES[pace])} · ${t("trail.minutes", { minutes }, "{{minutes}} min")}`}</small>
        <small>{`${told(locale, meeting.name)} · ${group ? `${group.size}/${group.capacity}` : t("trail.alone", {}, "Solo player")}`}</small>
        {offers.length > 0 && <small>{offers.join(" · ")}</small>}
      </span>
      <div className="groups-row">
        <HudButton look="primary" onPress={() => follow(lead)}>
          {t("trail.follow", {}, "Follow compass trail")}
        </HudButton>
        {group && !grouped && (
          <HudButton pending={pending} disabled={isFull(lead) || group.requested} onPress={() => join(group)}>
            {joinLabel(t, lead)}
          </HudButton>
        )}
      </div>
    </li>
  );
}

/**
 * `region` is a plain string, so it is checked before it serves as a key. `Object.hasOwn` also
 * turns away inherited names such as "toString". A region without a plate shows the pin alone
 * instead of a broken picture.
 */
function RegionPicture({ region }: { region: string }) {
  if (!Object.hasOwn(REGION_PLATE_IDS, region)) return <GameIcon name="pin" />;
  const plate = REGION_PLATE_IDS[region as keyof typeof REGION_PLATE_IDS];
  return (
    <>
      <img alt="" src={assetUrl(`/game/atlas/${plate}-plate-v1.webp`)} />
      <GameIcon name="pin" />
    </>
  );
}

/**
 * The order matters: a full group is named first, so at 16 of 16 the button reads "Group full"
 * even if a request was sent. Without a group `isFull` is false and the last label applies, but
 * the card doesn't show the button then.
 */
function joinLabel(t: Translate, lead: CompanionLead): string {
  if (isFull(lead)) return t("trail.full", {}, "Group full");
  if (lead.group?.requested) return t("group.requestSent", {}, "Request sent");
  return lead.group?.mode === "open"
    ? t("group.join", {}, "Join Group")
    : t("group.requestJoin", {}, "Request to join");
}
