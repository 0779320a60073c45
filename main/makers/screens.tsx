import { lazy, type ReactNode } from "react";
import { TitleScreen } from "../src/app/TitleScreen";
import { CharacterScreen } from "./CharacterScreen";

const WorldScreen = lazy(async () => ({ default: (await import("./WorldScreen")).WorldScreen }));

/** Single screens with a canned state, by the name in the address. A new screen adds its line here. */
export const SCREENS: Record<string, () => ReactNode> = {
  character: () => <CharacterScreen />,
  profile: () => <CharacterScreen profile />,
  world: () => <WorldScreen />,
  title: () => <TitleScreen onNavigate={() => {}} />,
};
