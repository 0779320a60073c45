import type { AppealState } from "@brindova/protocol/rest/standing";
import type { Subject } from "../world/subject";
import { decideAppeal } from "./standing/decisions";

/** A tool for makers: an administrator who decides every appeal alike. Without it appeals wait. */
export const appealReview = (outcome: Exclude<AppealState, "pending">): Subject => ({
  everySecond(world) {
    for (const decision of world.record.decisions) {
      if (decision.appeal === "pending") decideAppeal(world, decision, outcome);
    }
  },
});
