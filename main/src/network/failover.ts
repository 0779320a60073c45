import { API_ENDPOINT_LIST, activateEndpoint } from "./endpoints";

const ATTEMPT_TIMEOUT_MS = 12_000;
/** A picture may take longer, at no less than so many bytes a millisecond. */
const SLOWEST_UPLOAD = 32;
const GATEWAY_FAILURES = [502, 503, 504];

/** Asks the active endpoint, and the next ones when a gateway or the way to it fails. */
export async function fetchWithFailover(
  path: string,
  settings: RequestInit,
  cancel?: AbortSignal,
  failover = true,
): Promise<Response> {
  const { origins, active: first } = API_ENDPOINT_LIST;
  const attempts = failover ? Math.max(1, origins.length) : 1;
  const pictureMs = settings.body instanceof Blob ? settings.body.size / SLOWEST_UPLOAD : 0;
  let gatewayAnswer: Response | null = null;
  let lastError: unknown = null;

  for (let attempt = 0; attempt < attempts && !(attempt > 0 && cancel?.aborted); attempt++) {
    const index = (first + attempt) % origins.length;
    const deadline = timeoutSignal(ATTEMPT_TIMEOUT_MS + pictureMs, cancel);
    try {
      const answer = await fetch(origins[index] + path, { ...settings, signal: deadline.signal });
      if (GATEWAY_FAILURES.includes(answer.status)) {
        gatewayAnswer ??= answer;
        continue;
      }
      if (index !== API_ENDPOINT_LIST.active) activateEndpoint(index);
      return answer;
    } catch (error) {
      lastError = error;
    } finally {
      deadline.release();
    }
  }
  if (gatewayAnswer) return gatewayAnswer;
  throw lastError ?? new Error("Brindova could not be reached.");
}

/** Ends one attempt at its deadline, or earlier when the caller gives up. */
function timeoutSignal(afterMs: number, cancel?: AbortSignal): { signal: AbortSignal; release(): void } {
  const controller = new AbortController();
  const giveUp = () => controller.abort(cancel?.reason);
  const timer = setTimeout(
    () => controller.abort(new DOMException("The operation timed out.", "TimeoutError")),
    afterMs,
  );
  if (cancel?.aborted) giveUp();
  cancel?.addEventListener("abort", giveUp);
  return {
    signal: controller.signal,
    release() {
      clearTimeout(timer);
      cancel?.removeEventListener("abort", giveUp);
    },
  };
}
