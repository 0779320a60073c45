import type { fits } from "@brindova/protocol/faults";
import type { Of } from "@brindova/protocol/schema";
import type { Accounts } from "../accounts/Accounts";
import type { Account } from "../accounts/records";
import type { LivePlayer } from "../world/players";
import type { World } from "../world/World";
import { type ApiRequest, read } from "./http";

export const ACCESS_COOKIE = "brindova_access";
export const REFRESH_COOKIE = "brindova_refresh";

/** What answers the page's calls. The calls themselves stand with their subjects. */
export interface Services {
  accounts: Accounts;
  world: World;
}

/** A call of the page, and all that it can be answered from. */
export interface Call extends Services {
  readonly request: ApiRequest;
  /** What the path names: `id` for `/v1/mail/:id`. */
  readonly ids: Readonly<Record<string, string>>;
  /** Whoever has signed in; asking for them refuses everybody else. */
  readonly account: Account;
  /** The same person in the world, whether they are there now or not. */
  readonly player: LivePlayer;
}

/** Answers with a record, or with the bytes of a PNG. */
export type Answer = (call: Call) => unknown;

type Schema = Parameters<typeof fits>[0];

/** For calls with a body. One that does not fit its schema is refused. */
export function withBody<Body extends Schema>(
  schema: Body,
  answer: (call: Call, body: Of<Body>) => unknown,
): Answer {
  return (call) => answer(call, read(schema, call.request.body));
}

/** The same for what a call asks behind the question mark of its address. */
export function withQuery<Query extends Schema>(
  schema: Query,
  answer: (call: Call, query: Of<Query>) => unknown,
): Answer {
  return (call) => answer(call, read(schema, Object.fromEntries(call.request.query)));
}

export type Route = (request: ApiRequest, services: Services) => unknown;

export function routeFor({ offers }: World, method: string, path: string): Route | undefined {
  const call = `${method} ${path}`;
  const exact = offers.routes.get(call);
  if (exact) return (request, services) => exact(callOf(request, services, {}));
  for (const [pattern, answer] of offers.routes) {
    const ids = idsIn(pattern, call);
    if (ids) return (request, services) => answer(callOf(request, services, ids));
  }
  return undefined;
}

/** What stands in the places that the pattern names with a colon; nothing when the two differ otherwise. */
function idsIn(pattern: string, call: string): Record<string, string> | undefined {
  if (!pattern.includes(":")) return undefined;
  const names = pattern.split("/");
  const parts = call.split("/");
  if (names.length !== parts.length) return undefined;
  const ids: Record<string, string> = {};
  for (const [index, name] of names.entries()) {
    if (name.startsWith(":")) ids[name.slice(1)] = decoded(parts[index]);
    else if (name !== parts[index]) return undefined;
  }
  return Object.values(ids).includes("") ? undefined : ids;
}

function decoded(part: string): string {
  try {
    return decodeURIComponent(part);
  } catch {
    return "";
  }
}

function callOf(request: ApiRequest, services: Services, ids: Record<string, string>): Call {
  return {
    ...services,
    request,
    ids,
    get account() {
      return request.account;
    },
    get player() {
      return services.world.playerOf(request.account);
    },
  };
}
