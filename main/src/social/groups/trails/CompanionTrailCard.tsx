import { VOYAGE_PACES } from "@brindova/content/voyages";
import type { CompanionLead } from "@brindova/protocol/rest/groups";
import type { GatedSend } from "../../../harbour/shell/commands";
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
  const { name, pace, minutes, meeting, group, contributions, wants } = lead;
  const offers = [
    contributions.length > 0 && `Sharing ${contributions.join(", ")}`,
    wants && `Seeking ${wants}`,
  ].filter(Boolean);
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
        <small>{`${VOYAGE_PACES[pace]} · ${minutes} min`}</small>
        <small>{`${meeting.name} · ${group ? `${group.size}/${group.capacity}` : "Solo player"}`}</small>
        {offers.length > 0 && <small>{offers.join(" · ")}</small>}
      </span>
      <div className="groups-row">
        <HudButton look="primary" onPress={() => follow(lead)}>
          Follow compass trail
        </HudButton>
        {group && !grouped && (
          <HudButton pending={pending} disabled={isFull(lead) || group.requested} onPress={() => join(group)}>
            {joinLabel(lead)}
          </HudButton>
        )}
      </div>
    </li>
  );
}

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

function joinLabel(lead: CompanionLead): string {
  if (isFull(lead)) return "Group full";
  if (lead.group?.requested) return "Request sent";
  return lead.group?.mode === "open" ? "Join Group" : "Request to join";
}
