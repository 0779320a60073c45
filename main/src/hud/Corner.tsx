/*
 * Chooses the one shelf that the corner shows, by a chain of early returns in order of precedence.
 * Being inside wins over a placement preview, that over a held building, and that over the chosen
 * target; the explorer's card is left when nothing else fits. The hooks all stand before the first
 * return, so their order stays the same whichever shelf is drawn.
 */
import { ownOrFirstCrew } from "../harbour/scene/place";
import { areBuildingShelvesAllowed } from "../harbour/shell/availability";
import { useShellServices } from "../harbour/shell/shell";
import { useShell } from "../harbour/shell/store";
import { useGame } from "../harbour/shell/world";
import { buildingById } from "../home/manage/management";
import type { SignalContext } from "../social/chat/signalChoice";
import { lazy } from "../ui/lazy";
import { OnDemand } from "../ui/OnDemand";
import { PlacementShelf } from "./build/placement/PlacementShelf";
import { ContextPanel } from "./context/ContextPanel";
import { shelfFor } from "./context/model";
import { ObservatoryPanel } from "./context/ObservatoryPanel";
import { useChosen } from "./context/useChosen";
import { isSameTravel } from "./crew/proposal";
import { isInside } from "./hudState";
import { ExplorerCard } from "./people/ExplorerCard";

const BuildingShelf = lazy(() => import("../home/manage/BuildingShelf"));

/** The shelf in the corner, for what the player is doing or has chosen outside. The first that fits has it. */
export function Corner({ openSignals }: { openSignals(context: SignalContext): void }) {
  const { store } = useShellServices();
  const game = useGame();
  const { target, done } = useChosen();
  const preview = useShell((state) => state.preview);
  const held = buildingById(
    game,
    useShell((state) => state.heldBuilding),
  );
  const canManage = useShell(areBuildingShelvesAllowed);
  if (isInside(game.you)) return <ExplorerCard openSignals={openSignals} />;
  if (preview) return <PlacementShelf preview={preview} />;
  // When shelves aren't allowed, the held building stays in the store and the chosen target gets
  // its turn.
  if (held && canManage) {
    return (
      <OnDemand close={() => store.set({ heldBuilding: null })}>
        <BuildingShelf key={held.id} building={held} />
      </OnDemand>
    );
  }
  // Whoever was about to press it still can when a friend was quicker. From then on the Group's card tells of it.
  const proposal = ownOrFirstCrew(game)?.proposal;
  // The shelf goes only for a player who is already among the ready; for the others it stays.
  if (proposal && isSameTravel(proposal, target) && proposal.ready.includes(game.you.id)) return null;
  const shelf = shelfFor(game, target);
  if (shelf === "observatory" && game.encounter && target) {
    return <ObservatoryPanel key={target.id} encounter={game.encounter} target={target} done={done} />;
  }
  // An observatory without an encounter lands here too. The key starts the panel afresh for each
  // target, so no state carries over.
  if (shelf) return <ContextPanel key={target?.id} target={target} done={done} />;
  return <ExplorerCard openSignals={openSignals} />;
}
