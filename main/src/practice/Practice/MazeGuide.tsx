/*
 * Works out where to go on in a labyrinth and offers it as a guide; with no lead it draws nothing.
 */
import type { MazeThing } from "@brindova/rules/labyrinth/things";
import type { MazeRunView } from "@brindova/rules/labyrinth/view";
import { DestinationGuide } from "../../maps/DestinationGuide";
import { mazeGuide, mazeLead } from "../../scene/mazeLead";
import type { PracticeControl } from "../types";

interface MazeGuideProps {
  maze: MazeRunView;
  things: readonly MazeThing[] | undefined;
  cameraYaw: number | undefined;
  control: PracticeControl;
  close(): void;
}

/** Takes the tip's place in a labyrinth: where to go on. */
export default function MazeGuide({ maze, things, cameraYaw = 0, control, close }: MazeGuideProps) {
  const lead = mazeLead(maze, maze, things);
  // A missing lead passes straight through as a falsy guide. Until the camera's yaw is known, the
  // guide is worked out for a yaw of 0.
  const guide = lead && mazeGuide(lead, cameraYaw);
  // Turns the view along the guide and sets an errand at the run's own `x` and `y`.
  const go = () => {
    control.lookTowards = guide?.way;
    if (guide) control.errand = { x: maze.x, y: maze.y };
  };
  return guide ? <DestinationGuide guide={guide} show={go} clear={close} /> : null;
}
