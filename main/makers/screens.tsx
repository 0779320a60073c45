import type { ReactNode } from "react";
import { TitleScreen } from "../src/app/TitleScreen";

/** Single screens with a canned state, by the name in the address. A new screen adds its line here. */
export const SCREENS: Record<string, () => ReactNode> = {
  title: () => <TitleScreen onNavigate={() => {}} />,
};
