import { TEXT_SCREENING_FAILURES, type TextScreeningFailure } from "@brindova/protocol/constants";

interface ApiErrorDetails {
  nextAction?: "account_status";
  textScreeningFailure?: TextScreeningFailure;
}

/**
 * The server's own words for a failure, meant for the player. A server that could not be reached raises an ordinary
 * error instead.
 */
export class ApiError extends Error {
  readonly code: string;
  readonly nextAction?: "account_status";
  readonly textScreeningFailure?: TextScreeningFailure;

  constructor(code: string, message: string, details: ApiErrorDetails = {}) {
    super(message);
    this.name = "ApiError";
    this.code = code;
    this.nextAction = details.nextAction;
    this.textScreeningFailure = details.textScreeningFailure;
  }
}

/** What a player reads whose line has broken. */
export const INTERRUPTED = "Connection interrupted. Please try again.";

/** Whether nobody knows what became of a call: the server may have done it, and only its answer is lost. */
export function isAnswerLost(failure: unknown): boolean {
  return !(failure instanceof ApiError) || failure.code === "SERVER_BUSY";
}

/** Reads what the server said of a failed call, whatever it sent. */
export function apiErrorOf(body: unknown): ApiError {
  const { code, message, next_action, text_screening_failure } = (
    typeof body === "object" && body !== null ? body : {}
  ) as Record<string, unknown>;
  return new ApiError(textOr(code, "SERVER_BUSY"), textOr(message, "Please try again shortly."), {
    nextAction: next_action === "account_status" ? next_action : undefined,
    textScreeningFailure: TEXT_SCREENING_FAILURES.find((known) => known === text_screening_failure),
  });
}

function textOr(value: unknown, fallback: string): string {
  return typeof value === "string" && value !== "" ? value : fallback;
}
