/*
 * Lets a player without a guild find one, join or apply to it, answer invitations, found a guild
 * or co-sign a charter. The search text does two jobs: it narrows the guilds already loaded with
 * every key, and on sending the form it goes with the filters into a query for the hub. Whatever
 * changes something runs through the hub's act with a path and, where needed, a body. The busy
 * flag disables all those buttons meanwhile.
 */
import { GUILD_RANKS } from "@brindova/content/guilds";
import type { GuildDirectoryEntry, JoinPolicy } from "@brindova/protocol/rest/guilds";
import { useState } from "react";
import { useI18n } from "../../i18n";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import { PlayerText } from "../../ui/PlayerText";
import { TextField } from "../../ui/TextField";
import { directoryQuery } from "./directoryQuery";
import { FormCheck, FormPick, GuildForm, PlainField, TextInput, textIn } from "./GuildForm";
import type { HubPart } from "./GuildHub";

/**
 * The order here is the order in the pick lists, both for searching and for editing a charter.
 */
const POLICIES: readonly JoinPolicy[] = ["open", "apply", "invite"];

/** For the pick lists of forms. */
export function usePolicies() {
  const { t } = useI18n();
  // The ids become plain strings, as the options of FormPick are, and the directory puts an empty
  // id for no choice in front of them.
  return POLICIES.map((id) => ({ id: id as string, label: t(`guild.policy.${id}`) }));
}

/** Guilds to join, and how to found one. */
export function Directory({ hub, view }: HubPart) {
  const { t } = useI18n();
  const { directory, busy, act } = hub;
  // Kept as state and not read from the form, because the list below narrows while the player
  // types.
  const [search, setSearch] = useState("");
  // One note serves every row: it is sent with whichever application is made, and joining an open
  // guild leaves it out.
  const [note, setNote] = useState("");
  const policies = usePolicies();
  const find = t("guild.search", {}, "Find a fellowship");
  const wanted = search.toLowerCase();
  // Name and tag are searched as one text without regard to case. For the name "Red Foxes" and the
  // tag "RFX" that text is "red foxes rfx", so "FOX", "rfx" and "foxes rfx" all find it. An empty
  // search lists everything.
  const listed = directory.filter(({ name, tag }) => `${name} ${tag}`.toLowerCase().includes(wanted));
  // The line about an empty list looks at what was loaded, not at what the search left over, so
  // narrowing to nothing does not bring it up. The key of KeptList is made of the listed ids in
  // order: when a guild comes, goes or moves, React mounts a new list, while a changed member
  // count keeps the old one.
  return (
    <>
      <h3>{t("guild.compass", {}, "Charter Compass")}</h3>
      <TextInput label={find} text={search} maxLength={60} setText={setSearch} />
      <GuildForm button={find} disabled={busy} send={(fields) => hub.search(directoryQuery(search, fields))}>
        <div className="guild-filters">
          <FormPick
            name="joinPolicy"
            label={t("guild.joinPolicy", {}, "Membership")}
            options={[{ id: "", label: "—" }, ...policies]}
            defaultValue=""
          />
          <TextField
            name="minActive"
            type="number"
            min={0}
            max={150}
            label={t("guild.activeMembers", {}, "Active members (14 days)")}
            advice={t("guild.activeAdvice", {}, "A number from 0 to 150.")}
          />
          <PlainField name="regionId" label={t("guild.region", {}, "Region")} maxLength={40} />
          <PlainField name="language" label={t("guild.language", {}, "Language")} maxLength={10} />
          <PlainField name="playstyle" label={t("guild.playstyle", {}, "Playstyle")} maxLength={30} />
        </div>
        <FormCheck name="vacancies" label={t("guild.vacancies", {}, "Guilds with open places")} />
      </GuildForm>
      <TextInput label={t("guild.message", {}, "Message")} text={note} maxLength={200} setText={setNote} />
      {directory.length === 0 && <p>{t("guild.empty", {}, "No active guilds listed yet.")}</p>}
      <KeptList key={listed.map(({ _id }) => _id).join()} className="hud-list guild-list">
        {listed.map((guild) => (
          <GuildRow key={guild._id} guild={guild} busy={busy} note={note} act={act} />
        ))}
      </KeptList>
      {view.requests?.map(({ _id, guildId }) => (
        <p key={_id} className="guild-row">
          <span>{t("guild.invitation", {}, "Guild invitation")}</span>
          <HudButton
            disabled={busy}
            onPress={() => void act([guildId, "invites", _id, "respond"], { accept: true })}
          >
            {t("guild.join", {}, "Join")}
          </HudButton>
        </p>
      ))}
      <Founding busy={busy} act={act} />
      <Cosigning busy={busy} act={act} />
    </>
  );
}

type Acting = Pick<HubPart["hub"], "busy" | "act">;

/**
 * The membership policy picks the button: "open" joins at once, "apply" sends the note, and
 * "invite" leaves the row without one, since invitations are answered further down in the
 * directory.
 */
function GuildRow({ guild, busy, note, act }: Acting & { guild: GuildDirectoryEntry; note: string }) {
  const { t } = useI18n();
  // Ranks count from 1 and the table of ranks from 0, so a guild of rank 3 takes its member cap
  // from index 2.
  const { _id: id, tag, name, rank, memberCount, activeMemberCount14d, description, joinPolicy } = guild;
  const active = t("guild.activeMembers", {}, "Active members (14 days)");
  return (
    <li>
      <span>
        <PlayerText>{`[${tag}] ${name}`}</PlayerText>
        <small>
          {`${memberCount}/${GUILD_RANKS[rank - 1]?.memberCap} · ${active}: ${activeMemberCount14d}`}
          {description && (
            <>
              {" · "}
              <PlayerText>{description}</PlayerText>
            </>
          )}
        </small>
      </span>
      {joinPolicy === "open" && (
        <HudButton disabled={busy} onPress={() => void act([id, "join"])}>
          {t("guild.join", {}, "Join")}
        </HudButton>
      )}
      {joinPolicy === "apply" && (
        <HudButton disabled={busy} onPress={() => void act([id, "apply"], { note })}>
          {t("guild.apply", {}, "Apply")}
        </HudButton>
      )}
    </li>
  );
}

/**
 * Founding posts to the empty path, as there is no guild id yet. A new guild starts with the
 * policy "open"; its leader can change that later in the charter editor.
 */
function Founding({ busy, act }: Acting) {
  const { t } = useI18n();
  // The tag is state because it is rewritten while typed: "ab1" is held, shown and sent as "AB1".
  // The name needs no such change and is read from the form on sending.
  const [tag, setTag] = useState("");
  const found = t("guild.found", {}, "Found a guild");
  return (
    <Disclosure summary={found}>
      <p>
        {t(
          "guild.foundingHelp",
          {},
          "Level 3, a built House and Workshop, 150 Crowns in Trust, and two co-signers.",
        )}
      </p>
      <GuildForm
        button={found}
        disabled={busy}
        send={(fields) => void act([], { name: textIn(fields, "name"), tag, joinPolicy: "open" })}
      >
        <TextField
          name="name"
          label={t("guild.name", {}, "Guild name")}
          advice={t("guild.nameAdvice", {}, "A guild's name has 3 to 40 characters.")}
          minLength={3}
          maxLength={40}
          required
        />
        <TextField
          name="tag"
          label={t("guild.tag", {}, "Tag")}
          advice={t("guild.tagAdvice", {}, "A tag has 2 to 5 letters from A to Z, or digits.")}
          value={tag}
          // Small letters become capitals only after they were looked at.
          pattern="[A-Za-z0-9]{2,5}"
          maxLength={5}
          autoComplete="off"
          required
          onChange={(event) => setTag(event.target.value.toUpperCase())}
        />
      </GuildForm>
    </Disclosure>
  );
}

function Cosigning({ busy, act }: Acting) {
  const { t } = useI18n();
  // The ID becomes part of the request's path, so spaces around a pasted one are cut off at once:
  // " abc " is held as "abc".
  const [charterId, setCharterId] = useState("");
  const cosign = t("guild.cosign", {}, "Co-sign a charter");
  return (
    <Disclosure summary={cosign}>
      <GuildForm button={cosign} disabled={busy} send={() => void act([charterId, "cosign"])}>
        <TextField
          name="charterId"
          label={t("guild.charterId", {}, "Charter ID")}
          advice={t("guild.charterAdvice", {}, "Paste the ID that the founder gave you.")}
          value={charterId}
          autoComplete="off"
          spellCheck={false}
          required
          onChange={(event) => setCharterId(event.target.value.trim())}
        />
      </GuildForm>
    </Disclosure>
  );
}
