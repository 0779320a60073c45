/*
 * Lets a group's leader invite players by username or from those nearby, and change the group's
 * settings. An invitation by name is a network request run through the shared `contacts`, while
 * the other two send game commands and wait on `pending`. The settings form edits a copy of its
 * own, which reaches the group only when it is saved.
 */
import { LONGEST_ADDRESS, SHORTEST_ADDRESS } from "@brindova/protocol/constants";
import type { Flotilla } from "@brindova/protocol/gameState";
import { useState } from "react";
import type { ExplorerRosterEntry } from "../../harbour/shell/roster";
import { usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { inviteGroupByUsername } from "../../network/social";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import type { Contacts } from "../../ui/useActions";
import { AddForm } from "../friends/AddForm";
import { candidates, GROUP_SIZES, wishesOf } from "./groups";
import { SettingsFields } from "./SettingsFields";

interface GroupSettingsProps {
  crew: Flotilla;
  explorers: readonly ExplorerRosterEntry[];
  contacts: Contacts;
}

/** What only the leader can do for the whole Group. */
export function GroupSettings({ crew, explorers, contacts }: GroupSettingsProps) {
  const { t } = useI18n();
  // Its serialised form is the key of `Settings`. A new `crew` object with equal settings
  // therefore leaves a half-typed goal alone, and only a changed value starts the form anew.
  const wishes = wishesOf(crew.group);
  const near = candidates(explorers, crew.members);
  return (
    <Disclosure
      summary={t("group.settings", {}, "Invite players & Group settings")}
      className="groups-section"
    >
      <ByName {...contacts} />
      <Nearby explorers={near} />
      {/* What was typed gives way to what was settled meanwhile. */}
      <Settings key={JSON.stringify(wishes)} crew={crew} />
    </Disclosure>
  );
}

/**
 * A rejected invitation skips everything after the request, so the name stays in the field to be
 * corrected.
 */
function ByName({ isBusy, run }: Contacts) {
  const { t } = useI18n();
  const [name, setName] = useState("");
  const invite = () =>
    run(async () => {
      // Once this succeeds, the field is emptied only if it still holds what was sent. If "bob" is
      // sent and "ann" typed before the answer comes, "ann" stays.
      const { character_name, username } = await inviteGroupByUsername(name.trim());
      setName((typed) => (typed === name ? "" : typed));
      return t(
        "group.invited",
        { name: `${character_name} (@${username})` },
        "Invited {{name}} to the Group.",
      );
    });
  return (
    <AddForm
      value={name}
      maxLength={LONGEST_ADDRESS}
      label={t("group.inviteByName", {}, "Invite player to Group by username")}
      placeholder={t("group.invitePlaceholder", {}, "Invite online player by @username…")}
      button={t("guild.invite", {}, "Invite")}
      disabled={isBusy || name.trim().length < SHORTEST_ADDRESS}
      onChange={setName}
      onSubmit={invite}
    />
  );
}

function Nearby({ explorers }: { explorers: readonly ExplorerRosterEntry[] }) {
  const { t } = useI18n();
  const pending = usePending();
  const send = useSend();
  // Has to stay below the hooks, which must run in the same order on every render. Without it the
  // label would stand before an empty list.
  if (explorers.length === 0) return null;
  return (
    <div className="groups-row">
      <span>{t("group.onlineNearby", {}, "Online nearby:")}</span>
      <KeptList className="groups-row groups-near">
        {explorers.map(({ accountId, characterName }) => (
          <li key={accountId}>
            <HudButton pending={pending} onPress={() => send("DOCK_INVITE", { account_id: accountId })}>
              {`+ ${characterName}`}
            </HudButton>
          </li>
        ))}
      </KeptList>
    </div>
  );
}

function Settings({ crew }: { crew: Flotilla }) {
  const { t } = useI18n();
  const pending = usePending();
  const send = useSend();
  // A size too small for the present members isn't offered: with five of them, four is left out.
  const sizes = GROUP_SIZES.filter((size) => size >= crew.members.length);
  // Read from the group once per mount. Later settings arrive through the parent's key and not
  // through this state.
  const [kept, setWishes] = useState(() => wishesOf(crew.group));
  // Members can join while the form is open. If 3 was picked but not saved and a fourth member
  // makes 4 the first size offered, this raises the choice to 4. It relies on `sizes` being in
  // rising order with at least one entry.
  const wishes = { ...kept, max_size: Math.max(kept.max_size, sizes[0]) };
  // Changes are laid over `wishes` and not over `kept`, so a raised size is stored with the next
  // edit. The title is trimmed only on saving, which lets spaces be typed.
  return (
    <div className="groups-form">
      <SettingsFields
        wishes={wishes}
        sizes={sizes}
        words={{
          goal: t("group.editGoal", {}, "Edit Group goal"),
          placeholder: t("group.editGoalPlaceholder", {}, "Group goal…"),
          size: t("group.editSize", {}, "Edit maximum group size"),
          listed: t("group.listed", {}, "Listed in Group Finder"),
        }}
        change={(change) => setWishes({ ...wishes, ...change })}
      />
      <HudButton
        pending={pending}
        onPress={() => send("GROUP_UPDATE", { ...wishes, title: wishes.title.trim() })}
      >
        {t("group.saveSettings", {}, "Save Group Settings")}
      </HudButton>
    </div>
  );
}
