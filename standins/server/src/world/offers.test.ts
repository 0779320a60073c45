/*
 * Holds the protocol's table of command payloads against the commands that all subjects offer
 * together.
 */
import { COMMAND_PAYLOADS } from "@brindova/protocol/commands";
import { expect, test } from "vitest";
import { SUBJECTS } from "../subjects/index";
import { offersOf } from "./offers";

test("some subject answers to every command, but for those that no page sends", () => {
  const { commands } = offersOf(SUBJECTS);
  // The order counts too: names come as the payload table lists them.
  expect(Object.keys(COMMAND_PAYLOADS).filter((kind) => !(kind in commands))).toEqual([
    "TOOL_USE",
    "HELM_REQUEST",
    "HELM_RELEASE",
    "PLAYER_INTENT",
    "STRUCTURE_APPEARANCE_ATTACH",
  ]);
});
