import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { CoastalCombatBar } from "../../quests/combat/SwatControls";
import { useHudClock } from "../useHudClock";
import { MazeBar } from "./MazeBar";
import { swat } from "./swat";
import type { Chalk } from "./useChalk";

/** What is at hand where creatures bite. */
export function FightBar({ chalk }: { chalk: Chalk }) {
  const game = useGame();
  const now = useHudClock(game);
  const pending = usePending();
  const send = useSend();
  const { tunnelMaze, coastalEncounter } = game;
  if (!tunnelMaze && !coastalEncounter) return null;
  const strike = () => void swat(game, send);
  return (
    <div className="hud-fight">
      {tunnelMaze ? (
        <MazeBar maze={tunnelMaze} {...{ now, pending, chalk, send }} swat={strike} />
      ) : (
        coastalEncounter && <CoastalCombatBar view={coastalEncounter} {...{ now, pending }} onSwat={strike} />
      )}
    </div>
  );
}
