/*
 * Lists a guild's milestones inside a fold-out, each with its local date and a translated text.
 * The list is read over the network through useReadings and read again when a guild event arrives
 * that is not about chat. Each reading replaces the whole list.
 */
import type { GuildChronicleEntry } from "@brindova/protocol/rest/guilds";
import { useEffect, useState } from "react";
import { useI18n, withPlainDigits } from "../../i18n";
import { readGuilds } from "../../network/guilds";
import { listen } from "../../page/events";
import { Disclosure } from "../../ui/Disclosure";
import { ErrorLine } from "../../ui/StatusLine";
import { chronicleEntryText } from "./chronicleText";
import { useReadings } from "./useReadings";

/** The guild's milestones. They are read only while somebody looks. */
export function GuildChronicle({ guildId }: { guildId: string }) {
  const { t } = useI18n();
  return (
    <Disclosure summary={t("guild.chronicle", {}, "Living Guild Chronicle")}>
      <Entries guildId={guildId} />
    </Disclosure>
  );
}

function Entries({ guildId }: { guildId: string }) {
  const { t, locale } = useI18n();
  const [entries, setEntries] = useState<readonly GuildChronicleEntry[]>([]);
  // When a reading fails, setEntries is not reached, so the entries shown before stay under the
  // error line.
  const { error, readAgain } = useReadings(async (signal) => {
    const path = [guildId, "chronicle"];
    setEntries((await readGuilds<{ messages: GuildChronicleEntry[] }>(path, signal)).messages);
  }, guildId);
  useEffect(() => {
    // What listen returns is handed to React as the cleanup, so the listener goes when the list
    // does. Chat events are passed over, or every line said in the guild would cause another
    // reading.
    return listen("guild", ({ type }) => {
      if (type !== "guild_chat") void readAgain();
    });
  }, [readAgain]);
  return (
    <>
      <ErrorLine>{error}</ErrorLine>
      <ul className="hud-list">
        {entries.map(({ _id, createdAt, body }) => (
          <li key={_id}>
            <span>
              <small>{new Date(createdAt).toLocaleString(withPlainDigits(locale))}</small>
              {chronicleEntryText(t, body)}
            </span>
          </li>
        ))}
      </ul>
    </>
  );
}
