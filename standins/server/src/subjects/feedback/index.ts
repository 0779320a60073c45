import { closed, matching, type Of, text } from "@brindova/protocol/schema";
import { withBody } from "../../api/routes";
import { Refusal } from "../../refusal";
import type { Subject } from "../subject";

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

const MOST_REPORTS = 1000;

/** The makers' inbox. */
export const FEEDBACK: Subject = {
  newWorld: () => ({ feedback: [] }),
  routes: {
    "POST /feedback": withBody(FeedbackReport, ({ world }, report) => {
      const { feedback } = world.record;
      // An answer that got lost on its way makes the page send the same report again.
      if (feedback.some(({ id }) => id === report.id)) return { id: report.id };
      if (report.message.trim() === "") throw new Refusal("BAD_MESSAGE", "Tell us what you noticed.");
      if (feedback.length >= MOST_REPORTS) throw new Refusal("FULL", "The feedback inbox is full.", 507);
      feedback.push(report);
      world.changed();
      return { id: report.id };
    }),
  },
};
