import type { MazeRunView } from "@brindova/rules/labyrinth/view";
import { DestinationGuide } from "../../maps/DestinationGuide";
import { mazeGuide, mazeLead } from "../../scene/mazeLead";
import type { PracticeControl } from "../types";

interface MazeGuideProps {
  maze: MazeRunView;
  cameraYaw: number | undefined;
  control: PracticeControl;
  close(): void;
}

/** Takes the tip's place in a labyrinth: where to go on. */
export default function MazeGuide({ maze, cameraYaw = 0, control, close }: MazeGuideProps) {
  const lead = mazeLead(maze, maze);
  const guide = lead && mazeGuide(lead, cameraYaw);
  const go = () => {
    control.lookTowards = guide?.way;
    if (guide) control.errand = { x: maze.x, y: maze.y };
  };
  return guide ? <DestinationGuide guide={guide} show={go} clear={close} /> : null;
}
