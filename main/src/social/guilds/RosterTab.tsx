/*
 * Lists the guild's members with the controls that the viewer has over them, and asks once more
 * before removing somebody. RosterRow sends mentorship and role changes itself through hub.act,
 * but a removal goes up to RosterTab, which remembers the member and opens the dialog. The role
 * rules in rolesToGive and mayRemove decide which controls a row gets.
 */
import type { GuildRosterMember } from "@brindova/protocol/rest/guilds";
import { useId, useState } from "react";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { PickField } from "../../ui/choices";
import { HudButton, RowSubject } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import { PlayerText } from "../../ui/PlayerText";
import { ChatActionDialog } from "../chat/ChatActionDialog";
import type { OwnGuildPart } from "./GuildView";
import { mayRemove, rolesToGive } from "./roles";

export function RosterTab(props: OwnGuildPart) {
  const { t } = useI18n();
  const { hub, guild } = props;
  // The member whose removal awaits an answer, or null when no dialog is open. It keeps the object
  // from the moment of the press, so a newer roster does not change the name or the target of an
  // open dialog.
  const [leaving, askToRemove] = useState<GuildRosterMember | null>(null);
  const remove = t("guild.remove", {}, "Remove");
  return (
    <>
      <KeptList className="hud-list guild-list">
        {hub.roster.map((member) => (
          <RosterRow
            key={member.accountId}
            {...props}
            member={member}
            askToRemove={() => askToRemove(member)}
          />
        ))}
      </KeptList>
      {leaving && (
        <ChatActionDialog
          title={`${remove}: ${leaving.displayName}`}
          actions={[
            {
              label: remove,
              icon: "crew",
              // The kick is sent from here alone; pressing Remove in the row merely opens the
              // dialog.
              run: () => void hub.act([guild._id, "kick"], { targetId: leaving.accountId }),
            },
            { label: t("common.cancel", {}, "Cancel"), icon: "back", run: () => {} },
          ]}
          close={() => askToRemove(null)}
        />
      )}
    </>
  );
}

interface RosterRowProps extends OwnGuildPart {
  member: GuildRosterMember;
  /**
   * Takes no member, because RosterTab has already bound the one of this row.
   */
  askToRemove(): void;
}

function RosterRow({ hub, view, guild, youId, member, askToRemove }: RosterRowProps) {
  const { t, locale } = useI18n();
  // Ties the row's controls to the name through RowSubject; useId keeps the ids of different rows
  // apart.
  const nameId = useId();
  const { act, busy } = hub;
  const { accountId: targetId, displayName, specialization, role, mentorRenown, mentorAccountId } = member;
  const { _id: id } = guild;
  // Undefined without a membership, and then rolesToGive returns nothing and mayRemove returns
  // false.
  const own = view.membership?.role;
  const isYou = targetId === youId;
  // Your own row has to be left out here, since rolesToGive would offer a guildmaster roles even
  // for themselves. A steward gets two choices for an initiate and none for a member, which hides
  // the picker.
  const roles = isYou ? [] : rolesToGive(own, role);
  const honour = mentorRenown > 0 ? ` · ${t("guild.mentor", {}, "Mentor")}: ${mentorRenown}` : "";
  const label = t("guild.role", {}, "Role");
  return (
    <li>
      <span>
        <span id={nameId}>
          <PlayerText>{isYou ? t("guild.you", {}, "You") : displayName}</PlayerText>
        </span>
        {` · ${told(locale, specialization)}`}
        <small>{t(`guild.role.${role}`) + honour}</small>
      </span>
      <RowSubject value={nameId}>
        {!isYou && (
          <HudButton disabled={busy} onPress={() => void act([id, "mentor"], { action: "offer", targetId })}>
            {t("guild.offerMentorship", {}, "Offer mentorship")}
          </HudButton>
        )}
        {mentorAccountId === youId && (
          <HudButton disabled={busy} onPress={() => void act([id, "mentor"], { action: "end", targetId })}>
            {t("guild.endMentorship", {}, "End mentorship")}
          </HudButton>
        )}
        {roles.length > 0 && (
          <PickField
            label={label}
            spoken={`${label}: ${displayName}`}
            options={roles.map((one) => ({ id: one, label: t(`guild.role.${one}`) }))}
            picked={role}
            disabled={busy}
            pick={(picked) => void act([id, "roles"], { targetId, role: picked })}
          />
        )}
        {!isYou && mayRemove(own, role) && (
          <HudButton look="danger" disabled={busy} onPress={askToRemove}>
            {t("guild.remove", {}, "Remove")}
          </HudButton>
        )}
      </RowSubject>
    </li>
  );
}
