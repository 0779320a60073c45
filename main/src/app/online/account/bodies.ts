/*
 * Turns the fields of the account forms into request bodies. Names and codes of the recovery form
 * are trimmed, while passwords are passed on as `textOf` gives them.
 */
import type { CharacterAppearance } from "@brindova/content/characters";
import { affinityForSpecialization, type SpecializationId } from "@brindova/content/specializations";
import { textOf } from "../../../ui/textOf";

/** What the account forms send. */

export interface Credentials {
  username: string;
  password: string;
}

export interface NewCharacter {
  characterId: string;
  appearance: CharacterAppearance;
  specialization: SpecializationId;
  name: string;
}

export function loginBody(fields: FormData): Credentials {
  return { username: textOf(fields, "username"), password: textOf(fields, "password") };
}

export function registerBody(fields: FormData, character: NewCharacter) {
  const email = textOf(fields, "email").trim();
  // Spreading an empty string adds no key, so an address left blank is absent from the body.
  return {
    ...loginBody(fields),
    ...(email && { email }),
    affinity: affinityForSpecialization(character.specialization),
    specialization: character.specialization,
    character_id: character.characterId,
    character_name: character.name,
    appearance: character.appearance,
  };
}

/** `heldCode` is the token of a recovery link, for which the form shows no field. */
export function recoverBody(fields: FormData, heldCode: string) {
  const identifier = textOf(fields, "identifier").trim();
  // A typed code wins over the held token, which steps in only when the field is missing or blank.
  const code = textOf(fields, "code").trim() || heldCode;
  return {
    ...(identifier && { identifier }),
    password: textOf(fields, "password"),
    ...(isLinkToken(code) ? { token: code } : { code }),
  };
}

/**
 * Exactly 64 hex digits in either case; a code such as "123456" is too short and is sent as
 * `code`.
 */
export function isLinkToken(code: string): boolean {
  return /^[0-9a-f]{64}$/i.test(code);
}
