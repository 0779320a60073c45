/*
 * Lists the Groups one can join or ask to join, narrowed by a search text and a tick box. The
 * filter runs in the browser on the fetched list at each render and sends nothing. Each row gets
 * its group and a ready-made text for the way there, and decides by join mode which command its
 * button sends.
 */
import type { OpenGroupEntry } from "@brindova/protocol/rest/groups";
import { memo, useState } from "react";
import { usePending, usePlaceOnMap, useSend } from "../../harbour/shell/world";
import { type Translate, useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import { coveOf, matchingGroups, wayTo } from "./groups";
import { useOpenGroups } from "./useOpenGroups";

export function OpenGroups() {
  const { t } = useI18n();
  // Has no value until there is an answer. The count then reads 0, but the line about no open
  // Groups waits for a real list.
  const groups = useOpenGroups();
  // The place is turned into text before it reaches a row. Small steps that leave "12t N"
  // unchanged give the memoised row equal props.
  const place = usePlaceOnMap();
  // Search and tick box also form the list's key, so changing either makes React build the list
  // afresh instead of updating the old one.
  const [search, setSearch] = useState("");
  const [freeOnly, setFreeOnly] = useState(false);
  const shown = matchingGroups(groups ?? [], search, freeOnly);
  return (
    <section className="groups-form" aria-label={t("group.openGroups", {}, "Open Groups")}>
      <h3>{`${t("group.findGroup", {}, "Find a Group")} (${shown.length})`}</h3>
      <div className="groups-row">
        <div className="field">
          <input
            value={search}
            placeholder={t("group.searchPlaceholder", {}, "Search goals or leaders…")}
            aria-label={t("group.searchOpen", {}, "Search open Groups")}
            onChange={(event) => setSearch(event.target.value)}
          />
        </div>
        <label className="groups-check">
          <input type="checkbox" checked={freeOnly} onChange={(event) => setFreeOnly(event.target.checked)} />
          {t("group.freeOnly", {}, "Free only")}
        </label>
      </div>
      <KeptList key={`${freeOnly} ${search}`} className="hud-list">
        {shown.map((group) => (
          <OpenGroup key={group.groupId} group={group} way={wayTo(t, place, group)} />
        ))}
      </KeptList>
      {groups && shown.length === 0 && <p>{t("group.noOpenGroups", {}, "No open groups right now.")}</p>}
    </section>
  );
}

/**
 * memo compares props by identity, so it helps only as long as an unchanged group stays the same
 * object, which is what mergedGroups takes care of.
 */
const OpenGroup = memo(function OpenGroup({ group, way }: { group: OpenGroupEntry; way: string }) {
  const { t } = useI18n();
  const pending = usePending();
  const send = useSend();
  const { groupId: group_id, joinMode, memberCount, maxSize, requested } = group;
  // An open Group is joined at once with GROUP_JOIN_OPEN. Any other mode only asks, and that
  // button stays disabled once requested is set.
  const isFree = joinMode === "open";
  const mode = isFree ? t("group.freeToJoin", {}, "Free to Join") : t("group.inviteOnly", {}, "Invite Only");
  const leader = `${group.leaderName} (@${group.leaderUsername})`;
  // An empty way is dropped before joining, so an unknown place leaves no dangling dot after the
  // cove.
  const place = [coveOf(group.regionId), way].filter(Boolean).join(" · ");
  return (
    <li>
      <span dir="auto">
        <b>{titleOf(t, group)}</b>
        <small>{`${mode} · ${memberCount}/${maxSize}`}</small>
        <small>{`${t("group.ledBy", { name: leader }, "Leader: {{name}}")} · ${place}`}</small>
      </span>
      {isFree ? (
        <HudButton look="primary" pending={pending} onPress={() => send("GROUP_JOIN_OPEN", { group_id })}>
          {t("group.join", {}, "Join Group")}
        </HudButton>
      ) : (
        <HudButton
          pending={pending}
          disabled={requested}
          onPress={() => send("GROUP_REQUEST_JOIN", { group_id })}
        >
          {requested
            ? t("group.requestSent", {}, "Request Sent")
            : t("group.requestJoin", {}, "Request to Join")}
        </HudButton>
      )}
    </li>
  );
});

/** The server calls a Group without a name after its leader. */
function titleOf(t: Translate, { title, leaderName }: OpenGroupEntry): string {
  // Only an exact match, curly apostrophe included, is translated: for the leader Mara, "Mara’s
  // Group" is, while "Mara's Group" with a straight one is shown as written.
  return title === `${leaderName}’s Group` ? t("group.of", { name: leaderName }, "{{name}}’s Group") : title;
}
