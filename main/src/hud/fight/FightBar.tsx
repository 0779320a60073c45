import type { GameplayHudProps } from "../../harbour/shell/hudProps";
import { CoastalCombatBar } from "../../quests/combat/SwatControls";
import type { GatedSend } from "../GameplayHUD";
import { MazeBar } from "./MazeBar";
import { swat } from "./swat";
import type { Chalk } from "./useChalk";

interface FightBarProps extends GameplayHudProps {
  now: number;
  chalk: Chalk;
  send: GatedSend;
}

/** What is at hand where creatures bite. */
export function FightBar({ game, now, pending, chalk, send }: FightBarProps) {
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
