/*
 * Sets the shapes for signing up, signing in, recovering an account and changing its email,
 * character or language. Names, characters and appearance reuse the shared schemas, so a limit
 * changed there applies here too. The request types at the end are derived from the schemas and
 * follow their changes.
 */
import { AppearanceSchema } from "../messages";
import { closed, matching, type Of, oneOf, optional, orNull, text, whole } from "../schema";
import {
  AffinitySchema,
  CharacterIdSchema,
  CharacterName,
  Digest,
  SpecializationSchema,
  Username,
} from "../values";

/** Bodies and answers of the account calls. */

const Password = text(12, 128);
const Email = matching(/^(?=.{5,254}$)[^\s@]+@[^\s@]+\.[^\s@]+$/);
const Identifier = text(3, 254);

export const RegisterBody = closed({
  username: Username,
  password: Password,
  email: optional(Email),
  affinity: optional(AffinitySchema),
  specialization: optional(SpecializationSchema),
  character_id: optional(CharacterIdSchema),
  character_name: optional(CharacterName),
  appearance: optional(AppearanceSchema),
});

export const LoginBody = closed({ username: Username, password: Password });

export const RecoveryRequestBody = closed({ identifier: Identifier });

export const RecoveryRequestAnswer = closed({
  status: oneOf(["recovery_email_dispatched"]),
  expires_in_minutes: whole(1, 60),
});

/**
 * Only the password is required: a body with neither code nor token still fits, so its reader must
 * test which came. A string of 32 to 64 characters can fit both patterns.
 */
export const RecoverBody = closed({
  identifier: optional(Identifier),
  username: optional(Username),
  /** The new one. */
  password: Password,
  code: optional(matching(/^[0-9a-fA-F-]{6,64}$/)),
  token: optional(matching(/^[0-9a-fA-F-]{32,128}$/)),
});

export const EmailBody = closed({ email: Email, password: Password });

export const EmailAnswer = closed({ email: orNull(text(0, 254)) });

export const CharacterBody = closed({
  character_id: CharacterIdSchema,
  character_name: optional(CharacterName),
  appearance: optional(AppearanceSchema),
});

/** The language's code, such as "zh-Hans". */
export const LocaleBody = closed({ locale: matching(/^[A-Za-z-]{2,16}$/) });

/** Where no cookie carries the token. */
export const RefreshBody = closed({ refresh_token: optional(Digest) });

export const LogoutBody = closed({});

export const DeleteAccountBody = closed({ password: Password });

export const ModerationAnswer = closed({ status: oneOf(["blocked", "reported"]) });

export type RegisterRequest = Of<typeof RegisterBody>;
export type LoginRequest = Of<typeof LoginBody>;
export type RecoverRequest = Of<typeof RecoverBody>;
