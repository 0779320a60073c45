import type { AuthSession } from "@brindova/protocol/messages";
import { isShowable } from "./answers";
import { ApiError, apiErrorOf } from "./api-error";
import { IS_NATIVE } from "./endpoints";
import { fetchWithFailover } from "./failover";

/** Held in memory only. */
let session: AuthSession | null = null;
let runningRefresh: Promise<void> | null = null;

export function holdSession(next: AuthSession | null): void {
  session = next;
}

interface SendSettings {
  method?: string;
  body?: unknown;
  /** Whether a 401 is answered with a refresh of the session and one repeat. */
  refresh?: boolean;
  cancel?: AbortSignal;
  failover?: boolean;
}

/** Calls the server and gives its parsed answer. Fails with the server's `ApiError` or with a transport error. */
export async function request<Answer = unknown>(
  path: string,
  method = "GET",
  body?: unknown,
  refresh = true,
  cancel?: AbortSignal,
): Promise<Answer> {
  const answer = await parsed<Answer>(await sendRequest(path, { method, body, refresh, cancel }));
  if (!isShowable(method, path, answer)) throw unreadable();
  return answer;
}

/** One attempt at the active endpoint, for what must not happen twice. */
export async function sendOnce<Answer = unknown>(path: string, body: unknown): Promise<Answer> {
  return parsed(await sendRequest(path, { method: "POST", body, refresh: false, failover: false }));
}

export async function requestStudioPng(path: string, cancel?: AbortSignal): Promise<ArrayBuffer> {
  return (await sendRequest(path, { cancel })).arrayBuffer();
}

/**
 * For what moves goods or payments, and for what is said: a time-out never repeats it at another endpoint.
 * A session that has run out is renewed, because the refused call did nothing.
 */
export async function submit<Answer = unknown>(
  path: string,
  body: unknown,
  method = "POST",
): Promise<Answer> {
  return parsed(await sendRequest(path, { method, body, failover: false }));
}

async function parsed<Answer>(response: Response): Promise<Answer> {
  try {
    return (await response.json()) as Answer;
  } catch {
    throw unreadable();
  }
}

const unreadable = () => new ApiError("SERVER_BUSY", "Brindova could not be reached. Try again shortly.");

async function sendRequest(path: string, settings: SendSettings): Promise<Response> {
  const { method = "GET", body, refresh = true, cancel, failover = true } = settings;
  const init: RequestInit = {
    method,
    credentials: "include",
    headers: headersFor(body),
    body: encoded(body),
  };
  const response = await fetchWithFailover(path, init, cancel, failover);
  if (
    response.status === 401 &&
    refresh &&
    !path.startsWith("/v1/auth/") &&
    !path.startsWith("/v1/social/appeals/")
  ) {
    await refreshSession();
    return sendRequest(path, { ...settings, refresh: false });
  }
  if (!response.ok) throw apiErrorOf(await response.json().catch(() => null));
  return response;
}

function headersFor(body: unknown): Record<string, string> {
  const headers: Record<string, string> = {};
  if (body !== undefined) headers["Content-Type"] = body instanceof Blob ? "image/png" : "application/json";
  if (IS_NATIVE) {
    headers["X-Brindova-Client"] = "native";
    if (session?.access_token) headers.Authorization = `Bearer ${session.access_token}`;
  }
  return headers;
}

function encoded(body: unknown): BodyInit | undefined {
  if (body === undefined || body instanceof Blob) return body;
  return JSON.stringify(body);
}

/** Renews the session. Calls that fail together share one refresh. */
export function refreshSession(): Promise<void> {
  runningRefresh ??= renew().finally(() => {
    runningRefresh = null;
  });
  return runningRefresh;
}

async function renew(): Promise<void> {
  const refresh_token = session?.refresh_token;
  if (IS_NATIVE && !refresh_token) throw new ApiError("UNAUTHENTICATED", "Sign in to return to your home.");
  session = await request<AuthSession>("/v1/auth/refresh", "POST", IS_NATIVE ? { refresh_token } : {}, false);
}
