/*
 * Puts together the controls for fighting: the cave button, one bar for the fight at hand, and the
 * breaker panel. A labyrinth takes precedence, so the coastal bar appears only outside one and
 * when the nearest fight is the Hollow. The bars get the same clock and the same strike.
 */
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import { useCovered } from "../../harbour/shell/availability";
import { useActor, useGame, usePending, useSend } from "../../harbour/shell/world";
import { BreakerStatusPanel } from "../../quests/combat/BreakerStatusPanel";
import { MazeBar } from "../../quests/combat/MazeBar";
import { nearestFight } from "../../quests/combat/nearest";
import { CoastalCombatBar } from "../../quests/combat/SwatControls";
import type { Chalk } from "../../quests/combat/useChalk";
import { useHudClock } from "../useHudClock";
import { CaveButton } from "./CaveButton";
import { swat } from "./swat";

/** What is at hand where creatures bite, and what one throws. */
export function FightBar({ chalk }: { chalk: Chalk }) {
  const game = useGame();
  const now = useHudClock(game);
  const pending = usePending();
  const send = useSend();
  const isCovered = useCovered("dock");
  const { tunnelMaze, coastalEncounter } = game;
  // One value decides for both the coastal bar and the breaker's round, so the two are not shown
  // together.
  const shown = nearestFight(game, useActor());
  // Both bars share this. The swat function picks the target from the game, and its answer whether
  // there was one is dropped here.
  const strike = () => void swat(game, send);
  return (
    <>
      <CaveButton />
      {tunnelMaze ? (
        <MazeBar
          maze={tunnelMaze}
          now={now}
          pending={pending}
          chalk={chalk}
          swat={strike}
          mark={(symbol) => send("MAZE_PLACE_CHALK", { symbol })}
          distract={() => send("MAZE_DISTRACT_CRITTERS", {})}
          leave={() => send("MAZE_LEAVE", {})}
          climbStairs={() => send("MAZE_INTERACT", { target_id: MAZE_TARGETS.exit })}
        />
      ) : (
        coastalEncounter &&
        shown === "hollow" && (
          <CoastalCombatBar view={coastalEncounter} now={now} pending={pending} onSwat={strike} />
        )
      )}
      <BreakerStatusPanel game={game} now={now} hidden={isCovered} showsRound={shown === "breaker"} />
    </>
  );
}
