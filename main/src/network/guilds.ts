import { pathSegment } from "./pathSegment";
import { randomUuid } from "./random";
import { request } from "./transport";

/** The steps of an address under `/v1/guilds`. Ids may come from a player's own hand. */
export type GuildPath = readonly string[];

const addressOf = (path: GuildPath) => ["/v1/guilds", ...path.map(pathSegment)].join("/");

export function readGuilds<Answer>(path: GuildPath, cancel?: AbortSignal, query = ""): Promise<Answer> {
  return request(`${addressOf(path)}${query && `?${query}`}`, "GET", undefined, true, cancel);
}

/** Its id makes one action of all repeats. */
export async function changeGuild<Answer>(path: GuildPath, body: object = {}): Promise<Answer> {
  return request(addressOf(path), "POST", { ...body, actionId: randomUuid() });
}

/** For rallies, which may be posted, joined and closed again without harm. */
export async function changeRallies(path: GuildPath, body: object = {}): Promise<unknown> {
  return request(addressOf(path), "POST", body);
}
