/*
 * Draws a guild's rally board: a list with buttons to join or close a rally, and a form that posts
 * a new one. The reading given to useReadings fills the list, and a timed effect asks for it again
 * while the board is mounted. Joining, closing and posting are passed as callbacks to the same
 * hook's change, whose error and busy feed the answer line and switch the buttons off.
 */
import { RALLY_ACTIVITIES, RALLY_SEATS } from "@brindova/content/guilds";
import type { GuildRally } from "@brindova/protocol/rest/guilds";
import { useEffect, useState } from "react";
import { useI18n } from "../../i18n";
import { changeRallies, readGuilds } from "../../network/guilds";
import { everyWhileSeen } from "../../page/everyWhileSeen";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import { PlayerText } from "../../ui/PlayerText";
import { AnswerLine } from "../../ui/StatusLine";
import { TextField } from "../../ui/TextField";
import { FormPick, GuildForm, textIn } from "./GuildForm";
import { useReadings } from "./useReadings";

/**
 * Ten seconds between repeated readings, so the seat counts on screen can lag behind by about that
 * much.
 */
const READ_EVERY_MS = 10_000;

/** Company for an outing, looked for among the members. */
export function GuildRallies({ guildId, youId }: { guildId: string; youId: string }) {
  const { t } = useI18n();
  const [rallies, setRallies] = useState<readonly GuildRally[]>([]);
  // Reading and posting use this path as it is, while the row buttons add to it: joining rally
  // "r1" of guild "reed" goes to reed, rallies, r1, join.
  const path = [guildId, "rallies"];
  // The rows are replaced after the answer has come; if the read throws, setRallies is not reached
  // and the earlier rows stay.
  const { error, busy, readAgain, change } = useReadings(async (signal) => {
    setRallies((await readGuilds<{ rallies: GuildRally[] }>(path, signal)).rallies);
  }, guildId);
  // The effect hands React whatever everyWhileSeen returns as its cleanup, and it starts anew when
  // readAgain becomes another function.
  useEffect(() => everyWhileSeen(READ_EVERY_MS, () => void readAgain()), [readAgain]);
  return (
    <Disclosure summary={t("guild.rallies", {}, "Group Rally Board")}>
      <p>
        {t(
          "guild.rallyHelp",
          {},
          "Join a group with up to 16 explorers. Everyone still agrees before travelling together. Leave your current group before joining another.",
        )}
      </p>
      <AnswerLine isError>{error}</AnswerLine>
      <KeptList className="hud-list guild-list">
        {rallies.map(({ id, title, activity, seats, available, joined, hostId }) => (
          <li key={id}>
            <span>
              <PlayerText>{title}</PlayerText>
              <small>{`${t(`guild.activity.${activity}`)} · ${seats}/${RALLY_SEATS}`}</small>
            </span>
            <HudButton
              disabled={busy || !available || seats >= RALLY_SEATS || joined}
              onPress={() => void change(() => changeRallies([...path, id, "join"]))}
            >
              {joined ? t("guild.joined", {}, "Joined") : t("guild.joinWing", {}, "Join Group")}
            </HudButton>
            {hostId === youId && (
              <HudButton
                disabled={busy}
                onPress={() => void change(() => changeRallies([...path, id, "close"]))}
              >
                {t("guild.closeRally", {}, "Close rally")}
              </HudButton>
            )}
          </li>
        ))}
      </KeptList>
      <GuildForm
        button={t("guild.postRally", {}, "Post rally")}
        disabled={busy}
        send={(fields) => {
          // The fields are turned into plain values before change is called, so the request does
          // not depend on the form afterwards.
          const rally = { title: textIn(fields, "title"), activity: textIn(fields, "activity") };
          void change(() => changeRallies(path, rally));
        }}
      >
        <TextField
          name="title"
          label={t("guild.rallyTitle", {}, "Rally title")}
          advice={t("guild.rallyAdvice", {}, "Say in a few words what you are up to.")}
          maxLength={80}
          required
        />
        <FormPick
          name="activity"
          label={t("guild.activity", {}, "Activity")}
          options={RALLY_ACTIVITIES.map((id) => ({ id, label: t(`guild.activity.${id}`) }))}
          defaultValue="observatory"
        />
      </GuildForm>
    </Disclosure>
  );
}
