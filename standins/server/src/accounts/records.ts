import type { CharacterAppearance } from "@brindova/content/characters";
import type { Affinity, SpecializationId } from "@brindova/content/specializations";

export interface Account {
  id: string;
  username: string;
  email?: string;
  password: Sealed;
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

/** What can be compared but not read. Both in hexadecimal digits. */
export interface Sealed {
  salt: string;
  hash: string;
}

/** One sign-in. Its tokens change every few minutes, and it stays. */
export interface Session {
  /** The digest of what all its tokens begin with. */
  id: string;
  accountId: string;
  keys: SessionKey[];
}

/** Tokens are kept as their digests: whoever reads the file can't sign in with them. */
export interface SessionKey {
  access: string;
  accessUntil: number;
  refresh: string;
  refreshUntil: number;
}

/** A way back into an account whose password is lost: six digits to type, or a link. */
export interface Recovery {
  accountId: string;
  code: Sealed;
  triesLeft: number;
  token: string;
  until: number;
  /** It sets no second password. */
  isUsed?: boolean;
}
