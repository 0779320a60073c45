/*
 * Lists the artisans of a guild and, for some roles, gives the player a form for their own entry
 * in that directory. `useReadings` is handed the function that fills the list, and gives back the
 * error, the busy flag and `change`, through which a save is sent. Reading and saving use the same
 * path. The form starts from the membership and afterwards from what was last submitted.
 */
import { GUILD_PROFESSIONS } from "@brindova/content/guilds";
import type { GuildArtisan, GuildMembership } from "@brindova/protocol/rest/guilds";
import { useState } from "react";
import { useI18n } from "../../i18n";
import { changeGuild, readGuilds } from "../../network/guilds";
import { Disclosure } from "../../ui/Disclosure";
import { PlayerText } from "../../ui/PlayerText";
import { AnswerLine } from "../../ui/StatusLine";
import { FormCheck, GuildForm, PlainField, textIn } from "./GuildForm";
import { useReadings } from "./useReadings";
import { workshopLevels } from "./workshopLevels";

/**
 * The roles that get the form for a profile of their own. Members with another role see the
 * directory only.
 */
const ARTISANS = ["guildmaster", "steward", "artisan"];

/** Who makes what, and what the player wants known of their own craft. */
export function GuildArtisans({ guildId, member }: { guildId: string; member: GuildMembership }) {
  const { t } = useI18n();
  const [artisans, setArtisans] = useState<readonly GuildArtisan[]>([]);
  const path = [guildId, "artisans"];
  // The list is put in place as a whole by each reading, so an artisan who is no longer in the
  // answer disappears.
  const { error, busy, change } = useReadings(async (signal) => {
    setArtisans((await readGuilds<{ members: GuildArtisan[] }>(path, signal)).members);
  }, guildId);
  // Kept here, because a section that was folded up forgets its form.
  const [profile, keep] = useState({
    optIn: member.artisanOptIn,
    note: member.artisanNote,
    professionTags: member.professionTags as readonly string[],
  });
  // A browser puts only ticked checkboxes into the form data, so `has` answers whether a box was
  // ticked. With the opt-in and one craft ticked, `optIn` is true and `professionTags` holds that
  // one craft. The tags come out in the order of `GUILD_PROFESSIONS`, and with nothing ticked as
  // an empty list, which clears them.
  const save = (fields: FormData) => {
    const next = {
      optIn: fields.has("optIn"),
      note: textIn(fields, "note"),
      professionTags: GUILD_PROFESSIONS.filter((id) => fields.has(id)) as readonly string[],
    };
    // Kept before the answer is there, and also if the change fails. The fields read their
    // defaults only when they are mounted, so a section folded up and opened again shows what was
    // last submitted, not the older membership.
    keep(next);
    void change(() => changeGuild(path, next));
  };
  return (
    <Disclosure summary={t("guild.artisans", {}, "Artisan Directory")}>
      <AnswerLine isError>{error}</AnswerLine>
      <ul className="hud-list">
        {artisans.map((artisan) => (
          <li key={artisan.accountId}>
            <span>
              <PlayerText>{artisan.displayName}</PlayerText>
              <small>{artisan.professionTags.map((id) => t(`guild.profession.${id}`)).join(" · ")}</small>
              <PlayerText>{artisan.artisanNote}</PlayerText>
              <small>
                {workshopLevels(artisan)
                  .map((id) => `${t(`guild.profession.${id}`)} III`)
                  .join(" · ")}
              </small>
            </span>
          </li>
        ))}
      </ul>
      {ARTISANS.includes(member.role) && (
        <GuildForm button={t("guild.save", {}, "Save")} disabled={busy} send={save}>
          <FormCheck
            name="optIn"
            label={t("guild.artisanOptIn", {}, "Show my artisan profile")}
            defaultChecked={profile.optIn}
          />
          <PlainField
            name="note"
            label={t("guild.artisanNote", {}, "About my craft")}
            maxLength={200}
            defaultValue={profile.note}
          />
          <fieldset className="guild-crafts">
            <legend>{t("guild.professions", {}, "Crafts")}</legend>
            {GUILD_PROFESSIONS.map((id) => (
              <FormCheck
                key={id}
                name={id}
                label={t(`guild.profession.${id}`)}
                defaultChecked={profile.professionTags.includes(id)}
              />
            ))}
          </fieldset>
        </GuildForm>
      )}
    </Disclosure>
  );
}
