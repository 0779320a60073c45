import type { MazeRunView } from "@brindova/rules/labyrinth/run";
import { DestinationGuide } from "../../maps/DestinationGuide";
import { mazeGuide } from "../../scene/mazeLead";
import type { PracticeControl } from "../types";

interface MazeGuideProps {
  maze: MazeRunView;
  cameraYaw: number | undefined;
  control: PracticeControl;
  close(): void;
}

/** Takes the tip's place in a labyrinth: where to go on. */
export default function MazeGuide({ maze, cameraYaw = 0, control, close }: MazeGuideProps) {
  const guide = mazeGuide(maze, maze, cameraYaw);
  const look = () => {
    control.lookTowards = guide?.way;
  };
  return guide && <DestinationGuide guide={guide} show={look} clear={close} />;
}
