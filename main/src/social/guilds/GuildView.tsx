/*
 * Shows the head of the player's own guild, with crest, tag, name, rank and member count, and
 * below it one of three tabs. It passes its props on whole, so the tabs work on the same hub and
 * guild and report back through them. Only the open tab is mounted.
 */
import { GUILD_RANKS } from "@brindova/content/guilds";
import type { Point } from "@brindova/content/world-geography/units";
import type { Guild } from "@brindova/protocol/rest/guilds";
import { useState } from "react";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { PlayerText } from "../../ui/PlayerText";
import { CharterTab } from "./CharterTab";
import { ChatTab } from "./ChatTab";
import { GuildCrest } from "./GuildCrest";
import type { HubPart } from "./GuildHub";
import { RosterTab } from "./RosterTab";

export interface OwnGuildPart extends HubPart {
  youId: string;
  guild: Guild;
}

/**
 * The buttons and the type of the tab state both come from this list. A new id also needs a label
 * and a line that draws its tab.
 */
const TABS = ["charter", "roster", "chat"] as const;

/** The guild that the player belongs to. */
export function GuildView(props: OwnGuildPart & { location: Readonly<Point> | undefined }) {
  const { t } = useI18n();
  // Changing tabs unmounts the old one, and state that it held itself is lost; what has to outlast
  // that belongs in the hub.
  const [tab, open] = useState<(typeof TABS)[number]>("charter");
  const { guild } = props;
  const { tag, name, rank, memberCount, heraldry } = guild;
  const labels = {
    charter: t("guild.charter", {}, "My Guild"),
    roster: t("guild.roster", {}, "Roster"),
    chat: t("guild.chat", {}, "Guild chat"),
  };
  // The rank shown counts from 1, but its member cap is at rank - 1 in the table: rank 1 reads
  // index 0.
  return (
    <>
      <header className="guild-head">
        <GuildCrest {...heraldry} />
        <div>
          <h3>
            <PlayerText>{`[${tag}] ${name}`}</PlayerText>
          </h3>
          <p>{`${t("guild.rank", {}, "Rank")} ${rank} · ${memberCount}/${GUILD_RANKS[rank - 1]?.memberCap}`}</p>
        </div>
      </header>
      <div className="item-actions">
        {TABS.map((id) => (
          <HudButton key={id} pressed={id === tab} onPress={() => open(id)}>
            {labels[id]}
          </HudButton>
        ))}
      </div>
      {tab === "charter" && <CharterTab {...props} />}
      {tab === "roster" && <RosterTab {...props} />}
      {tab === "chat" && <ChatTab {...props} />}
    </>
  );
}
