/*
 * Shows the dialog of one guild station for as long as the player has a guild and stands within
 * reach of that station. The outer component checks both at each render and mounts the inner one
 * when they hold. The inner one reads the station's data through a single hook, picks the
 * component for the station's id, and gives it the hook's result and the guild. Changes go back
 * through `act` of that result, which reads the data anew.
 */
import type { GameState } from "@brindova/protocol/gameState";
import { useGame, useNotice, useSend } from "../../../harbour/shell/world";
import { useI18n } from "../../../i18n";
import { Dialog } from "../../../ui/Dialog";
import { HudButton } from "../../../ui/HudButton";
import { Banquet, Folio } from "./BanquetAndFolio";
import { CharterDesk } from "./CharterDesk";
import { Depot } from "./Depot";
import { type ChosenStation, isAtGuildStation } from "./reach";
import { type StationWork, useStationData } from "./useStationData";
import "../guilds.css";
import { KeptList } from "../../../ui/KeptList";

interface GuildStationProps {
  selected: ChosenStation;
  close(): void;
}

type OwnGuild = NonNullable<GameState["you"]["guild"]>;

/** What a member does at one of the stations of the guild's Chapterhouse. */
export default function GuildStation(props: GuildStationProps) {
  const game = useGame();
  const { guild } = game.you;
  // Walking out of reach unmounts the dialog without calling `close`, and the cleanup in
  // `useReadings` aborts what is still being read. The other hooks sit in `OpenStation`, so this
  // early return can't change their order.
  if (!guild || !isAtGuildStation(game, props.selected)) return null;
  return <OpenStation {...props} guild={guild} />;
}

/** What every station is given. */
export interface StationProps {
  work: StationWork;
  guild: OwnGuild;
}

const STATIONS = { desk: CharterDesk, depot: Depot, banquet: Banquet, folio: Folio, waygate: WaygateLink };

function OpenStation({ selected, close, guild }: GuildStationProps & { guild: OwnGuild }) {
  const { t } = useI18n();
  const { structure_id, station } = selected;
  // With `rank` 1 the orders are not requested and the depot gets the empty list. A rise to 2
  // while the dialog is open changes the key of the readings, so they are then fetched.
  const hasWorkOrders = station === "depot" && guild.rank >= 2;
  const notice = useNotice();
  const work = useStationData({
    guildId: guild.id,
    station: `${structure_id} ${station}`,
    hasWorkOrders,
    isDesk: station === "desk",
  });
  const Station = STATIONS[station];
  return (
    <Dialog
      title={t(`guild.station.${station}`)}
      closeLabel={t("common.close", {}, "Close")}
      error={work.error}
      notice={notice}
      shape="side"
      onClose={close}
    >
      <div className="guild">
        <Station work={work} guild={guild} />
      </div>
    </Dialog>
  );
}

/**
 * The two buttons go different ways. Attuning posts through `act`, and the reading after it puts
 * the id into `linkedWaygates`, which turns the button into the one for travel. Travelling sends a
 * game message, so it neither sets `busy` nor reads anything again. Until the first answer `data`
 * is null and the list is empty.
 */
function WaygateLink({ work: { data, busy, act } }: StationProps) {
  const { t } = useI18n();
  const send = useSend();
  return (
    <KeptList className="hud-list guild-list">
      {data?.waygates.map(({ _id, name, x, y }) => (
        <li key={_id}>
          <span>{`${name || t("guild.station.waygate")} · ${Math.round(x)}, ${Math.round(y)}`}</span>
          {data.linkedWaygates.includes(_id) ? (
            <HudButton disabled={busy} onPress={() => send("WAYGATE_TRAVEL", { target_waygate_id: _id })}>
              {t("guild.travel")}
            </HudButton>
          ) : (
            <HudButton disabled={busy} onPress={() => act("waygates", { targetId: _id })}>
              {t("guild.attune")}
            </HudButton>
          )}
        </li>
      ))}
    </KeptList>
  );
}
