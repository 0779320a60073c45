/*
 * Checks the pure functions behind the account screens: which screen a hash opens, and which body
 * the recovery and register forms send.
 */
import { presetAppearance } from "@brindova/content/characters";
import { expect, test } from "vitest";
import { readAccountHash } from "./accountHash";
import { recoverBody, registerBody } from "./bodies";

/**
 * 64 hex digits, "ab" 32 times, the length that `isLinkToken` asks for.
 */
const TOKEN = "ab".repeat(32);

function fields(values: Record<string, string>): FormData {
  const form = new FormData();
  for (const [name, value] of Object.entries(values)) form.set(name, value);
  return form;
}

// The user " mira " loses its encoded spaces. "#constructor" names something that plain objects
// inherit, so it gives null only because the lookup takes own keys alone.
test.each([
  ["#harbour?from=mail", { mode: "login" }],
  ["#register", { mode: "register" }],
  [`#recover?token=${TOKEN}&user=%20mira%20`, { mode: "recover", identifier: "mira", token: TOKEN }],
  ["#appeal", { mode: "appeal" }],
  ["#title", null],
  ["#constructor", null],
])("the address %s opens its screen", (hash, address) => {
  expect(readAccountHash(hash)).toEqual(address);
});

// The columns are the typed fields, the held token and the expected body. Capitals in a token are
// accepted and sent unchanged, and an empty identifier is left out.
test.each([
  ["a code", { identifier: " mira ", code: " 123456 " }, "", { identifier: "mira", code: "123456" }],
  ["a typed token", { identifier: "", code: TOKEN.toUpperCase() }, "", { token: TOKEN.toUpperCase() }],
  ["a link's token", { identifier: "mira" }, TOKEN, { identifier: "mira", token: TOKEN }],
])("a new password is asked for with %s", (_, typed, held, sent) => {
  expect(recoverBody(fields({ ...typed, password: "long enough it is" }), held)).toEqual({
    ...sent,
    password: "long enough it is",
  });
});

test("an empty recovery address is not sent", () => {
  const character = {
    characterId: "sailor",
    appearance: presetAppearance(),
    specialization: "Wayfinder" as const,
    name: "Mira",
  };
  const body = registerBody(
    fields({ username: "mira", password: "long enough it is", email: " " }),
    character,
  );
  // The address " " is trimmed to nothing, so the key itself must be missing.
  expect(body).not.toHaveProperty("email");
  expect(body).toMatchObject({ affinity: "Gale", character_name: "Mira" });
});
