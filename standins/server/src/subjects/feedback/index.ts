import { closed, matching, type Of, text } from "@brindova/protocol/schema";
import { Brake } from "../../accounts/Brake";
import { withBody } from "../../api/routes";
import { Refusal } from "../../refusal";
import type { Subject } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

const FeedbackReport = closed({
  id: matching(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/),
  message: text(1, 5000),
  device: text(0, 200),
  contact: text(0, 254),
  build: text(1, 100),
});

declare module "../../world/records" {
  interface WorldRecord {
    /** What was written to the makers, the latest last. */
    feedback: Of<typeof FeedbackReport>[];
  }
}

/** Nobody needs to sign in to write, and what was written is never dropped: so no one may fill the inbox alone. */
const MOST_REPORTS = 1000;
const AT_ONCE = 10;
const AGAIN_S = 600;

const brakeIn = unsaved(
  (_: World) =>
    new Brake(
      AT_ONCE,
      1 / AGAIN_S,
      "That was a lot at once. Please try again in ten minutes or save a feedback file.",
    ),
);

/** The makers' inbox. */
export const FEEDBACK: Subject = {
  newWorld: () => ({ feedback: [] }),
  routes: {
    "POST /feedback": withBody(FeedbackReport, async ({ world, request }, report) => {
      const { feedback } = world.record;
      if (report.message.trim() === "") throw new Refusal("BAD_MESSAGE", "Tell us what you noticed.");
      brakeIn(world).take(request.from);
      // An answer that got lost on its way makes the page send the same report again.
      if (!feedback.some(({ id }) => id === report.id)) {
        if (feedback.length >= MOST_REPORTS) throw new Refusal("FULL", "The feedback inbox is full.", 507);
        feedback.push(report);
      }
      await world.confirm();
      return { id: report.id };
    }),
  },
};
