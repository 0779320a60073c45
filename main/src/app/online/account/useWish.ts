import {
  type CharacterAppearance,
  DEFAULT_APPEARANCE,
  DEFAULT_CHARACTER_ID,
} from "@brindova/content/characters";
import type { SpecializationId } from "@brindova/content/specializations";
import { useState } from "react";

/** Who a newcomer wants to be. The password is no part of it: nothing keeps that. */
export interface Wish {
  username: string;
  email: string;
  /** Until the player gives the character a name of its own, it is called like the account. */
  ownName: string | null;
  characterId: string;
  appearance: CharacterAppearance;
  specialization: SpecializationId;
}

const FIRST_WISH: Wish = {
  username: "",
  email: "",
  ownName: null,
  characterId: DEFAULT_CHARACTER_ID,
  appearance: DEFAULT_APPEARANCE,
  specialization: "Shipwright",
};

let kept = FIRST_WISH;

/** What was filled in outlives a look at the other forms and at the title screen. */
export function useWish(): [Wish, (change: Partial<Wish>) => void] {
  const [wish, setWish] = useState(kept);
  const changeWish = (change: Partial<Wish>) => {
    kept = { ...kept, ...change };
    setWish(kept);
  };
  return [wish, changeWish];
}

/** Whoever comes next to this device begins anew. */
export function forgetWish(): void {
  kept = FIRST_WISH;
}
