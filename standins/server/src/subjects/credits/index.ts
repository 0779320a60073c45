/*
 * Joins the credits to the world: what a new player starts with, the routes, the desk in each
 * finished Chart House, and what happens when a work is finished or an account deleted. The desk's
 * target and its handler share the prefix "chart-desk", and both take their place from
 * workPointOf, so the two agree on where it stands.
 */
import { projectWorkPoint } from "@brindova/content/home-projects/sites";
import type { PlacedStructure } from "../../world/records";
import { stationAt } from "../../world/stations";
import type { Subject } from "../../world/subject";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import { readCredits, readHistory, setMark, setPrivacy } from "./routes";
import { rememberWork } from "./works";

/** Who made what, told at the finished work and in each maker's own history. */
export const CREDITS: Subject = {
  newPlayer: () => ({ showsCredits: true, craftHistory: [] }),
  routes: {
    "GET /v1/craft/credits/:id": readCredits,
    "PUT /v1/craft/credits/:id/mark": setMark,
    "GET /v1/craft/history": readHistory,
    "PUT /v1/craft/privacy": setPrivacy,
  },
  around: ({ structures }) => desks(structures),
  use: {
    "chart-desk": (world, player, id) => {
      // Its result isn't used; it runs first so that a refusal keeps the panel shut.
      stationAt(world, player, id, ["CHART_HOUSE"], workPointOf);
      return { data: { open_panel: "chart_house", structure_id: id } };
    },
  },
  finished: rememberWork,
  /** What a deleted account fitted keeps nobody from taking it down. */
  forget: (world, accountId) => {
    for (const work of world.structures) {
      const credits = work.credits?.filter((credit) => credit.accountId !== accountId);
      // Works without stored credits compare undefined with undefined and are left alone. A list
      // that becomes empty stays stored, so creditsOf doesn't fall back on the parts and the
      // owner.
      if (credits?.length !== work.credits?.length) world.rebuild(work, { credits });
    }
  },
};

function workPointOf({ x, y, rotation }: PlacedStructure) {
  return projectWorkPoint({ x, y, rotation });
}

const desks = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ templateId, complete }) => templateId === "CHART_HOUSE" && complete)
    .map((house) => target(`chart-desk:${house.id}`, "Chart House", workPointOf(house))),
);
