/*
 * Decides at run time whether an answer from the server has the shape that the screens rely on. A
 * call's method and path pick an example from a table, and the answer is compared with it field by
 * field, down through lists and nested objects. The compiler holds the examples to the protocol's
 * types, so a field renamed there no longer fits here. The examples are partial on purpose: they
 * name what has to be present, and whatever else an answer holds goes unchecked.
 */
import type { ConversationView } from "@brindova/protocol/rest/conversation";
import type { CraftCreditsResult, CraftHistoryPage } from "@brindova/protocol/rest/credits";
import type { InvitationsDirectory } from "@brindova/protocol/rest/friends";
import type { CompanionDiscovery, GroupChatView, OpenGroupEntry } from "@brindova/protocol/rest/groups";
import type {
  GuildApplication,
  GuildArtisan,
  GuildChatMessage,
  GuildChronicleEntry,
  GuildDirectoryEntry,
  GuildRally,
  GuildRosterMember,
  GuildStationData,
  GuildWorkOrders,
  MyGuildView,
} from "@brindova/protocol/rest/guilds";
import type { HallBoardView, HallChatView } from "@brindova/protocol/rest/halls";
import type { MailMessage } from "@brindova/protocol/rest/mail";
import type { SocialSettings } from "@brindova/protocol/rest/social";
import type { ModerationStanding } from "@brindova/protocol/rest/standing";
import type { StudioCatalogueItem, StudioWorkspace } from "@brindova/protocol/rest/studio";
import type { VoiceStatus } from "@brindova/protocol/rest/voice";

/** Some fields of an answer, with any text for a text and any number for a number. */
type Example<Answer> = Answer extends string
  ? string
  : Answer extends number
    ? number
    : Answer extends readonly (infer Item)[]
      ? readonly [Example<Item>]
      : { readonly [Field in keyof Answer]?: Example<NonNullable<Answer[Field]>> };

/**
 * Does nothing at run time. `Answer` has to be written out at each use, so that the compiler
 * compares the example with that type; `EXPECTED` itself holds `unknown` and would accept
 * anything.
 */
const like = <Answer>(example: Example<Answer>) => example;

/**
 * Shared by reading and changing the discovery settings, which are held to the same shape. Each
 * lead needs a meeting and a list of texts.
 */
const COMPANIONS = like<CompanionDiscovery>({
  leads: [{ meeting: {}, contributions: [""] }],
  meetings: [{}],
});

/** What the screens count on in the answers that they show. `*` stands for an id after `guilds` or `credits`. */
const EXPECTED: Readonly<Record<string, unknown>> = {
  "GET /v1/craft/credits/*": like<CraftCreditsResult>({ credits: [{}] }),
  "GET /v1/craft/history": like<CraftHistoryPage>({ work: [{ roles: [""] }] }),
  "GET /v1/groups/chat": like<GroupChatView>({ audience: {}, messages: [{}] }),
  "GET /v1/groups/discovery": COMPANIONS,
  "PUT /v1/groups/discovery": COMPANIONS,
  "GET /v1/groups/open": like<{ groups: OpenGroupEntry[] }>({ groups: [{}] }),
  "GET /v1/guilds/directory": like<{ guilds: GuildDirectoryEntry[] }>({ guilds: [{}] }),
  "GET /v1/guilds/mine": like<MyGuildView>({ recovery: { refunds: 0, deliveries: [{}] } }),
  "GET /v1/guilds/*/applications": like<{ requests: GuildApplication[] }>({ requests: [{}] }),
  "GET /v1/guilds/*/artisans": like<{ members: GuildArtisan[] }>({
    members: [{ professionTags: [""], workshops: [{ machines: [""] }] }],
  }),
  "GET /v1/guilds/*/chat": like<{ messages: GuildChatMessage[] }>({ messages: [{}] }),
  "GET /v1/guilds/*/chronicle": like<{ messages: GuildChronicleEntry[] }>({ messages: [{}] }),
  "GET /v1/guilds/*/endeavors": like<GuildStationData>({
    waygates: [{}],
    linkedWaygates: [""],
    endeavors: [{}],
    audit: [{}],
    depot: { bins: [{}], archivedScrollIds: [""] },
  }),
  "GET /v1/guilds/*/rallies": like<{ rallies: GuildRally[] }>({ rallies: [{}] }),
  "GET /v1/guilds/*/roster": like<{ members: GuildRosterMember[] }>({ members: [{}] }),
  "GET /v1/guilds/*/work-orders": like<GuildWorkOrders>({ orders: [{}], deliveries: [{}] }),
  "GET /v1/hall/board": like<HallBoardView>({ events: [{ id: "", label: "" }] }),
  "GET /v1/hall/chat": like<HallChatView>({ messages: [{}] }),
  "GET /v1/invitations": like<InvitationsDirectory>({
    invitations: [{}],
    friends: [{ accountId: "", username: "" }],
  }),
  "GET /v1/mail": like<{ messages: MailMessage[] }>({ messages: [{ parcel: { items: [{}] } }] }),
  "GET /v1/social/conversation": like<ConversationView>({ audience: {}, messages: [{}] }),
  "GET /v1/social/preferences": like<SocialSettings>({ presence: "", revision: 0 }),
  "POST /v1/social/preferences": like<SocialSettings>({ presence: "", revision: 0 }),
  "GET /v1/social/standing": like<ModerationStanding>({ actions: [{}] }),
  "GET /v1/studio/catalogue": like<{ items: StudioCatalogueItem[] }>({
    items: [{ design: {}, assets: [{}] }],
  }),
  "GET /v1/studio/workspace": like<StudioWorkspace>({
    drafts: [{ design: {} }],
    submissions: [{ design: {} }],
    hiddenMakers: [""],
  }),
  "GET /v1/voice": like<VoiceStatus>({ participants: [{}] }),
};

/** Whether the screens can show this answer. One that they do not show is not looked into. */
export function isShowable(method: string, path: string, answer: unknown): boolean {
  // The query plays no part in the choice, so paging or filters do not need entries of their own.
  const [address] = path.split("?");
  const expected =
    EXPECTED[`${method} ${address}`] ??
    EXPECTED[`${method} ${address.replace(/^(\/v1\/(?:guilds|craft\/credits))\/[^/]+/, "$1/*")}`];
  return expected === undefined || resembles(answer, expected);
}

/**
 * Walks the example, not the value, so its depth is bound by the table however deeply the answer
 * is nested.
 */
function resembles(value: unknown, example: unknown): boolean {
  // `typeof null` is "object", so null needs its own test before fields are read from it. A
  // missing field is `undefined` and fails by its type.
  if (typeof value !== typeof example || value === null) return false;
  if (Array.isArray(example)) {
    // The single item of the example stands for all items. An empty list passes, but one item that
    // does not fit refuses the whole answer.
    return Array.isArray(value) && value.every((item) => resembles(item, example[0]));
  }
  // For texts and numbers the type has already been compared, and that is enough: "" and 0 in the
  // table accept any other text or number.
  if (typeof example !== "object" || example === null) return true;
  // An empty example `{}` has no entries and so asks for no field. For the hall board, `{ events:
  // [] }` passes, while `{ events: [{ id: "e1" }] }` fails for want of a label.
  return Object.entries(example).every(([field, part]) =>
    resembles((value as Record<string, unknown>)[field], part),
  );
}
