/*
 * Maps the names under which panels are requested to the screens that serve them. `panelFor` turns
 * a requested tab into the key of a row in `HUD_PANELS`, and the row says what to render, how to
 * frame it and when it is over. Most screens are loaded lazily, so listing them here does not load
 * their code. A guild station's tab also carries the station's id, which its row reads back out of
 * the name.
 */
import { GUILD_STATIONS } from "@brindova/content/guilds";
import { GOODS_TABS } from "../inventory/tabs";
import { isOutdoors } from "../scene/whereabouts";
import { chosenStation, isAtGuildStation } from "../social/guilds/station/reach";
import { lazy } from "../ui/lazy";
import { GuildPanel } from "./GuildPanel";
import { isInside } from "./hudState";
import type { Panel, Station } from "./panel";
import { hasLeftDesk, hasLeftHall, hasLeftStation } from "./stationReach";
import { GameGuideModal } from "./tips/GameGuideModal";

const GuildStation = lazy(() => import("../social/guilds/station/GuildStation"));

/** Begins the names of the tabs for the stations of a Chapterhouse. */
export const GUILD_STATION_TAB = "guild_station:";

/**
 * Cuts the prefix off, so that `guild_station:` followed by an id leaves the id, and joins it with
 * the building where the panel was opened.
 */
const stationIn = ({ tab, structureId }: Station) =>
  chosenStation({ structure_id: structureId, station: tab.slice(GUILD_STATION_TAB.length) });

/** The panels over the shared world, one row each. The server's answers and the dock open them by name. */
export const HUD_PANELS = {
  build: {
    Screen: lazy(() => import("./build/BuildPanel")),
    title: (t) => t("hud.build", {}, "Build"),
    // Going indoors closes the panel, as building needs the open world.
    isOver: (game) => !isOutdoors(game),
  },
  around: {
    Screen: lazy(() => import("./people/AroundPanel")),
    title: (t, { you }) =>
      isInside(you) ? t("hud.cabinControls", {}, "Cabin controls") : t("hud.nearby", {}, "Nearby"),
  },
  materials: {
    Screen: lazy(() => import("./GoodsPanel")),
    tabs: Object.keys(GOODS_TABS),
    isOver: hasLeftStation,
  },
  cultivation: {
    Screen: lazy(() => import("./CultivationPanel")),
    withNotices: true,
    isOver: hasLeftStation,
  },
  chart_house: {
    Screen: lazy(() => import("../stations/chart-house/ChartHouseDesk")),
    isOver: hasLeftDesk,
  },
  pavilion: {
    Screen: lazy(() => import("../stations/pavilion/PavilionBoard")),
    inCorner: true,
    isOver: hasLeftStation,
  },
  guild: { Screen: GuildPanel, title: (t) => t("hud.guild", {}, "Guild") },
  guild_station: {
    // Renders nothing when the tab and building yield no station; `isOver` reports the same case
    // as over.
    Screen: ({ station, close }) => {
      const selected = stationIn(station);
      // The tabs are built with the same prefix that `stationIn` removes, so the two must change
      // together.
      return selected && <GuildStation selected={selected} close={close} />;
    },
    tabs: GUILD_STATIONS.map((id) => GUILD_STATION_TAB + id),
    isOver: (game, _actor, station) => {
      const selected = stationIn(station);
      return !selected || !isAtGuildStation(game, selected);
    },
  },
  group: { Screen: lazy(() => import("../social/groups/GroupDrawer")) },
  friends: { Screen: lazy(() => import("../social/friends/FriendsDrawer")), withNotices: true },
  home_project: {
    Screen: lazy(() => import("../projects/ProjectPanel")),
    isOver: ({ you }) => isInside(you),
  },
  lookout: {
    Screen: lazy(() => import("../projects/LookoutPanel")),
    isOver: ({ you }) => isInside(you),
  },
  community_hall_board: {
    Screen: lazy(() => import("../projects/hall/CommunityHallBoard")),
    isOver: hasLeftHall,
  },
  guide: { Screen: ({ close }) => <GameGuideModal onClose={close} /> },
} satisfies Record<string, Panel>;

/** The chat has a place of its own: signals can be given without it. */
export type HudPanel = keyof typeof HUD_PANELS | "chat";

/** Nothing where there is no such panel. */
export function panelFor(tab: string): HudPanel | undefined {
  // Answered first because the chat has no row in the table.
  if (tab === "chat") return tab;
  // `satisfies` keeps the exact type of each row, and some have no `tabs`. Widening them to
  // `Panel` lets the search read it on all.
  const panels: [string, Panel][] = Object.entries(HUD_PANELS);
  // Rows are tried in the order of the table and the first match wins, so a tab should belong to
  // one row only. `farm_plot` is no row's name but one of the goods tabs, and gives `materials`.
  return panels.find(([name, { tabs }]) => name === tab || tabs?.includes(tab))?.[0] as HudPanel | undefined;
}
