import type { CharacterAppearance } from "@brindova/content/characters";
import type { Affinity, SpecializationId } from "@brindova/content/specializations";

export interface Account {
  id: string;
  username: string;
  email?: string;
  /** Both in hexadecimal digits. */
  password: { salt: string; hash: string };
  createdAt: number;
  affinity: Affinity;
  specialization: SpecializationId;
  characterId: string;
  characterName: string;
  appearance?: CharacterAppearance;
  /** The language that the player chose on some device. */
  locale?: string;
  /** Takes part in what is written nearby. */
  nearbyChat?: boolean;
}

/** Tokens are kept as their digests: whoever reads the file can't sign in with them. */
export interface Session {
  accountId: string;
  access: string;
  accessUntil: number;
  refresh: string;
  refreshUntil: number;
}

export interface Recovery {
  accountId: string;
  code: string;
  until: number;
}
