/*
 * Maps the name of each sample screen to a function that makes its element. Part of the map comes
 * from the keys of `WORLD_STATES`, so a new world state gets its screen through `ShellScreen` by
 * itself. Screens wrapped in `lazy` load their module when first rendered and suspend until then,
 * so a Suspense boundary has to stand above them. The other screens load together with the map.
 */
import { lazy, type ReactNode } from "react";
import { TitleScreen } from "../src/app/TitleScreen";
import { AccountScreen } from "./AccountScreen";
import { CharacterScreen } from "./CharacterScreen";
import { CultivationScreen, FittingScreen, WorkbenchScreen } from "./CraftScreens";
import { GoodsScreen, SharedGoodsScreen } from "./GoodsScreen";
import { InvitationsScreen } from "./InvitationsScreen";
import { JournalScreen } from "./JournalScreen";
import { LabyrinthMapScreen, WorldMapScreen } from "./MapScreens";
import { StudioScreen } from "./StudioScreen";
import { WORLD_STATES } from "./worldStates";

/**
 * `lazy` wants a module with a default export, while these modules export by name; the loader
 * therefore wraps the named export as `default`.
 */
const DocsPage = lazy(async () => ({ default: (await import("../src/docs/DocsPage")).DocsPage }));
const GameGuideModal = lazy(async () => ({
  default: (await import("../src/hud/tips/GameGuideModal")).GameGuideModal,
}));
const GuideTables = lazy(async () => ({ default: (await import("./GuideTables")).GuideTables }));
const PicturesScreen = lazy(async () => ({ default: (await import("./PicturesScreen")).PicturesScreen }));
const ShellScreen = lazy(async () => ({ default: (await import("./ShellScreen")).ShellScreen }));
/**
 * A static import of `WorldScreen` here would pull `WorldEngine3D` into the first load of the
 * page.
 */
const WorldScreen = lazy(async () => ({ default: (await import("./WorldScreen")).WorldScreen }));

const SharedWorldScreen = lazy(async () => ({
  default: (await import("./SharedWorldScreen")).SharedWorldScreen,
}));

const LONG_NOTICE =
  "Unrolled & learned Scroll: Sea Legs Balance! (Permanent passive: +8% movement speed and +1 outdoor stamina regeneration per second. · +20 XP)";

/** Single screens with a canned state, by the name in the address. A new screen adds its line here. */
export const SCREENS: Record<string, () => ReactNode> = {
  "sign-in": () => <AccountScreen mode="login" />,
  register: () => <AccountScreen mode="register" />,
  recover: () => <AccountScreen mode="recover" />,
  "finding-shore": () => <AccountScreen mode="login" loading />,
  ...Object.fromEntries(Object.keys(WORLD_STATES).map((name) => [name, () => <ShellScreen name={name} />])),
  // Entries below the spread win over a world state of the same name, and entries above it lose to
  // one. A state called `bag` would never be reached, so names must differ across both maps.
  bag: () => <GoodsScreen tab="inventory" notice={LONG_NOTICE} />,
  crafting: () => <GoodsScreen tab="craft" />,
  workbench: () => <WorkbenchScreen />,
  greenhouse: () => (
    <CultivationScreen cultivation={{ grade: 1, upgrade: { beds: 1, lenspanes: 0, contributors: 1 } }} />
  ),
  "reed-bed": () => <CultivationScreen cultivation={{ technique: "reed" }} />,
  lookout: () => (
    <FittingScreen target={{ id: "1", templateId: "TELESCOPE", regionalFitting: "GRANITE_LOOKOUT" }} />
  ),
  "covered-plot": () => (
    <FittingScreen target={{ id: "plot-1", templateId: "FARM_PLOT", regionalFitting: "GRANITE_WINDBREAK" }} />
  ),
  // The name in the address need not be that of the tab: `cabinet` opens `storage`, and `pavilion`
  // opens `pavilion_upgrade`.
  cabinet: () => <GoodsScreen tab="storage" />,
  market: () => <GoodsScreen tab="market" />,
  "shared-market": () => <SharedGoodsScreen tab="market" />,
  "gem-bench": () => <SharedGoodsScreen tab="craft" machine="MACHINE_OPTICS" />,
  "drafting-table": () => <SharedGoodsScreen tab="studio" machine="MACHINE_DRAFTING" />,
  pavilion: () => <GoodsScreen tab="pavilion_upgrade" />,
  farm: () => <GoodsScreen tab="farm" />,
  silo: () => <GoodsScreen tab="silo" />,
  barn: () => <GoodsScreen tab="barn" />,
  journal: () => <JournalScreen />,
  "journal-lead": () => <JournalScreen isReading />,
  invitations: () => <InvitationsScreen />,
  character: () => <CharacterScreen />,
  profile: () => <CharacterScreen profile />,
  world: () => <WorldScreen />,
  "painted-pictures": () => <PicturesScreen />,
  "world-map": () => <WorldMapScreen />,
  "labyrinth-map": () => <LabyrinthMapScreen />,
  "sketch-pad": () => <StudioScreen />,
  "shared-world": () => <SharedWorldScreen />,
  guide: () => <DocsPage />,
  "guide-in-game": () => <GameGuideModal onClose={() => {}} />,
  "guide-tables": () => <GuideTables />,
  // The empty callback keeps the sample in place: asking to navigate leads nowhere, just as
  // closing `guide-in-game` does nothing.
  title: () => <TitleScreen onNavigate={() => {}} />,
};
