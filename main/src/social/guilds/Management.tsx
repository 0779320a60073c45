/*
 * Gives officers the applications and invitations, and the guildmaster also the charter editor and
 * the transfer of leadership. The guild and roster come in as props, while applications are read
 * here, since only this part shows them. Every change goes out through act, and its result comes
 * back as new props or, for applications, by reading again. Forms hold what is typed until it is
 * sent, so when they are remounted matters.
 */
import { GUILD_CREST_COLOURS, GUILD_CREST_SHAPES } from "@brindova/content/guilds";
import type {
  Guild,
  GuildApplication,
  GuildMembership,
  GuildRosterMember,
} from "@brindova/protocol/rest/guilds";
import { useEffect, useState } from "react";
import { useI18n } from "../../i18n";
import { readGuilds } from "../../network/guilds";
import { messageOf } from "../../network/messageOf";
import { PickField } from "../../ui/choices";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton, RowSubject } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import { PlayerText } from "../../ui/PlayerText";
import { ErrorLine } from "../../ui/StatusLine";
import { TextField } from "../../ui/TextField";
import { usePolicies } from "./Directory";
import { FormCheck, FormPick, GuildForm, PlainField, textIn } from "./GuildForm";
import { playstyleTagsIn } from "./playstyles";
import { isOfficer } from "./roles";
import type { GuildAction } from "./useGuildHub";

interface GuildManagementProps {
  guild: Guild;
  member: GuildMembership;
  roster: readonly GuildRosterMember[];
  busy: boolean;
  act: GuildAction;
}

/** What officers see to. For everybody else there is nothing here. */
export function GuildManagement(props: GuildManagementProps) {
  const { member, guild } = props;
  // These checks decide only what is drawn. The leader's parts hang on the exact role
  // "guildmaster", the applications on isOfficer.
  const isLeader = member.role === "guildmaster";
  return (
    <>
      {isOfficer(member.role) && <Applications {...props} />}
      {/* What was typed gives way to another charter, and to nobody who joins meanwhile. */}
      {isLeader && <CharterEditor key={charterOf(guild)} {...props} />}
      {isLeader && <Transfer {...props} />}
    </>
  );
}

/** What its form shows. */
function charterOf(guild: Guild): string {
  // The result is the key of the charter editor, whose fields take their default values only when
  // mounted. A new member changes the guild object but none of these values, so the key stays and
  // the typing survives. A saved description changes the key, and the form starts afresh from the
  // new charter. A field added to the editor belongs here as well.
  const { description, joinPolicy, regionId, language, playstyleTags, listedInDirectory, heraldry } = guild;
  const { crestId, primaryColor, secondaryColor } = heraldry;
  // The three values are taken out by name, so neither the order of properties in the heraldry nor
  // anything else it may carry can change the key.
  const look = [crestId, primaryColor, secondaryColor];
  // JSON keeps the values apart, which plain joining would not: "a" and "bc" would give the same
  // text as "ab" and "c".
  return JSON.stringify([
    description,
    joinPolicy,
    regionId,
    language,
    playstyleTags,
    listedInDirectory,
    look,
  ]);
}

function Applications({ guild, busy, act }: GuildManagementProps) {
  const { t } = useI18n();
  const { _id: id, updatedAt } = guild;
  // A failed reading leaves this list as it was and shows the error above it; the next good one
  // replaces the list and clears the error.
  const [applications, setApplications] = useState<readonly GuildApplication[]>([]);
  const [error, setError] = useState("");
  const [targetId, setTargetId] = useState("");
  // biome-ignore lint/correctness/useExhaustiveDependencies: read again around every action, and when the guild changes
  useEffect(() => {
    // Each run gets its own controller, and the cleanup aborts it before the next run begins. As
    // busy is among the dependencies, an action causes one reading when it starts and another when
    // it ends, and the first is dropped if it is still under way. The reading at the end is the
    // one that can show what the action did.
    const page = new AbortController();
    readGuilds<{ requests: GuildApplication[] }>([id, "applications"], page.signal).then(
      ({ requests }) => {
        // An answer may already have arrived when the abort comes, so the signal is checked here
        // too. Without this an older list could replace a newer one.
        if (page.signal.aborted) return;
        setApplications(requests);
        setError("");
      },
      (failure: unknown) => !page.signal.aborted && setError(messageOf(failure, t("guild.error"))),
    );
    return () => page.abort();
  }, [id, updatedAt, busy]);
  // Accepting and declining differ only in the flag. The directory posts to the same kind of path
  // when a player accepts an invitation.
  const respond = (applicationId: string, accept: boolean) =>
    void act([id, "invites", applicationId, "respond"], { accept });
  // An applicant without a display name is shown by account ID. The account to invite is trimmed
  // while typed, so a pasted " abc " is sent as "abc".
  return (
    <>
      <ErrorLine>{error}</ErrorLine>
      <Disclosure summary={t("guild.applications", {}, "Invitations & applications")}>
        <GuildForm
          button={t("guild.invite", {}, "Invite")}
          disabled={busy}
          send={() => void act([id, "invite"], { targetId })}
        >
          <TextField
            name="targetId"
            label={t("guild.accountId", {}, "Explorer account ID")}
            advice={t("guild.accountAdvice", {}, "The account ID or the user name of an explorer.")}
            value={targetId}
            autoComplete="off"
            spellCheck={false}
            required
            onChange={(event) => setTargetId(event.target.value.trim())}
          />
        </GuildForm>
        <KeptList className="hud-list guild-list">
          {applications.map(({ _id, note, accountId, displayName = accountId }) => (
            <li key={_id}>
              <span className="pieces guild-id">
                <b id={`asks-${_id}`}>
                  <PlayerText>{displayName}</PlayerText>
                </b>
                {note && ": "}
                <PlayerText>{note}</PlayerText>
              </span>
              <RowSubject value={`asks-${_id}`}>
                <HudButton disabled={busy} onPress={() => respond(_id, true)}>
                  {t("guild.accept", {}, "Accept")}
                </HudButton>
                <HudButton disabled={busy} onPress={() => respond(_id, false)}>
                  {t("guild.decline", {}, "Decline")}
                </HudButton>
              </RowSubject>
            </li>
          ))}
        </KeptList>
      </Disclosure>
    </>
  );
}

function CharterEditor({ guild, busy, act }: GuildManagementProps) {
  const { t } = useI18n();
  const policies = usePolicies();
  const { crestId, primaryColor, secondaryColor } = guild.heraldry;
  // One list serves both the primary and the secondary colour, so a guild may choose the same
  // colour twice.
  const colours = GUILD_CREST_COLOURS.map((id) => ({ id, label: t(`guild.color.${id}`) }));
  // Sends every field of the charter, changed or not, so a field left out of the form would be
  // missing from the request too.
  const save = (fields: FormData) => {
    const text = (name: string) => textIn(fields, name);
    // A box that is not ticked does not appear in FormData at all, so its presence is the answer,
    // not its value. The playstyles are one text in the form, joined with ", ", and become a list
    // again through playstyleTagsIn.
    void act([guild._id, "charter"], {
      description: text("description"),
      joinPolicy: text("joinPolicy"),
      regionId: text("regionId"),
      language: text("language"),
      playstyleTags: playstyleTagsIn(text("playstyles")),
      listedInDirectory: fields.has("listed"),
      heraldry: {
        crestId: text("crestId"),
        primaryColor: text("primaryColor"),
        secondaryColor: text("secondaryColor"),
      },
    });
  };
  // The hyphens in the patterns are escaped because browsers compile the attribute with the v
  // flag, under which a bare hyphen at the end of a class is an error and the pattern would be
  // ignored. A pattern has to match the whole value: "pt-BR" fits the language, "e" is too short.
  return (
    <Disclosure summary={t("guild.editCharter", {}, "Edit charter & heraldry")}>
      <GuildForm button={t("guild.save", {}, "Save")} disabled={busy} send={save}>
        <PlainField
          name="description"
          label={t("guild.description", {}, "Description")}
          maxLength={500}
          defaultValue={guild.description}
        />
        <FormPick
          name="joinPolicy"
          label={t("guild.joinPolicy", {}, "Membership")}
          options={policies}
          defaultValue={guild.joinPolicy}
        />
        <TextField
          name="regionId"
          label={t("guild.region", {}, "Region")}
          advice={t("guild.regionAdvice", {}, "Small letters from a to z and hyphens, 40 at most.")}
          defaultValue={guild.regionId}
          pattern="[a-z\-]{1,40}"
          required
        />
        <TextField
          name="language"
          label={t("guild.language", {}, "Language")}
          advice={t("guild.languageAdvice", {}, "2 to 10 letters, such as en or pt-BR.")}
          defaultValue={guild.language}
          pattern="[a-zA-Z\-]{2,10}"
          required
        />
        <PlainField
          name="playstyles"
          label={t("guild.playstyles", {}, "Playstyles (comma separated)")}
          maxLength={180}
          defaultValue={guild.playstyleTags.join(", ")}
        />
        <FormPick
          name="crestId"
          label={t("guild.crest", {}, "Crest")}
          options={GUILD_CREST_SHAPES.map((id) => ({ id, label: t(`guild.crest.${id}`) }))}
          defaultValue={crestId}
        />
        <FormPick
          name="primaryColor"
          label={t("guild.primary", {}, "Primary colour")}
          options={colours}
          defaultValue={primaryColor}
        />
        <FormPick
          name="secondaryColor"
          label={t("guild.secondary", {}, "Secondary colour")}
          options={colours}
          defaultValue={secondaryColor}
        />
        <FormCheck
          name="listed"
          label={t("guild.listed", {}, "List in Charter Compass")}
          defaultChecked={guild.listedInDirectory}
        />
      </GuildForm>
    </Disclosure>
  );
}

/**
 * Handing over takes three steps: choose a member, press the button, confirm. Only the last one
 * sends anything.
 */
function Transfer({ guild, member, roster, busy, act }: GuildManagementProps) {
  const { t } = useI18n();
  const [chosenId, choose] = useState("");
  const [isAsking, ask] = useState(false);
  // The leader and all initiates are left out. The choice is checked against this list at every
  // render: if the chosen member leaves or becomes an initiate, targetId turns to "", the button
  // is disabled and an open question disappears, though chosenId still holds the old id.
  const heirs = roster.filter(({ accountId, role }) => accountId !== member.accountId && role !== "initiate");
  // Whoever was chosen may have left since.
  const targetId = heirs.some(({ accountId }) => accountId === chosenId) ? chosenId : "";
  const transfer = t("guild.transfer", {}, "Transfer leadership");
  return (
    <Disclosure summary={transfer}>
      <PickField
        label={t("guild.successor", {}, "New Guildmaster")}
        options={[
          { id: "", label: t("guild.choose", {}, "Choose a member") },
          ...heirs.map(({ accountId: id, displayName: label }) => ({ id, label })),
        ]}
        picked={targetId}
        pick={(id) => {
          // A new choice also takes back the question. Otherwise a question opened for one member
          // would stay open and its Confirm would hand the guild to another.
          choose(id);
          ask(false);
        }}
      />
      <HudButton disabled={busy || targetId === ""} onPress={() => ask(true)}>
        {transfer}
      </HudButton>
      {isAsking && targetId && (
        <div role="alert" className="guild-question">
          <p>
            {t("guild.transferHelp", {}, "You will become a member. Transfer leadership to this explorer?")}
          </p>
          <div className="item-actions">
            <HudButton
              look="danger"
              disabled={busy}
              onPress={() => void act([guild._id, "transfer"], { targetId })}
            >
              {t("guild.confirm", {}, "Confirm")}
            </HudButton>
            <HudButton onPress={() => ask(false)}>{t("guild.cancel", {}, "Cancel")}</HudButton>
          </div>
        </div>
      )}
    </Disclosure>
  );
}
