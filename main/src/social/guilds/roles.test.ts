/*
 * Runs rolesToGive and mayRemove over the same pairs of roles, because their answers can differ: a
 * steward may remove a member but has no role to give them.
 */
import type { GuildRole } from "@brindova/protocol/rest/guilds";
import { expect, test } from "vitest";
import { mayRemove, rolesToGive } from "./roles";

test.each<[GuildRole, GuildRole, GuildRole[], boolean]>([
  ["guildmaster", "steward", ["steward", "artisan", "member", "initiate"], true],
  ["steward", "initiate", ["member", "initiate"], true],
  ["steward", "member", [], true],
  ["steward", "guildmaster", [], false],
  ["artisan", "initiate", [], false],
])("a %s may give a %s the roles %j", (own, other, roles, removes) => {
  expect(rolesToGive(own, other)).toEqual(roles);
  expect(mayRemove(own, other)).toBe(removes);
});
