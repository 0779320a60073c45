/*
 * Maps the codes of moderation actions, appeal states and report reasons to their English labels.
 */
import type { ReportReason } from "@brindova/protocol/constants";

export const MODERATION_ACTION_LABELS = {
  warn: "Warning",
  restrict: "Communication restriction",
  suspend: "Suspension",
};

export const APPEAL_STATE_LABELS = {
  pending: "Sent to an administrator for review",
  upheld: "Decision upheld",
  reversed: "Decision reversed",
};

/**
 * Typed by `ReportReason`, so a newly added reason fails to compile until it has a label here.
 */
export const REPORT_REASON_LABELS: Readonly<Record<ReportReason, string>> = {
  NAME: "Profile name",
  HARASSMENT: "Harassment",
  THREAT: "Threat",
  SPAM: "Spam",
  OTHER: "Other",
};
