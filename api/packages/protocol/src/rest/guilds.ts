import {
  GUILD_CREST_COLOURS,
  GUILD_CREST_SHAPES,
  GUILD_ENDEAVOR_TEMPLATES,
  GUILD_HEARTH_BOONS,
  GUILD_PROFESSIONS,
  type GUILD_ROLES,
  type GuildProfession,
  HOME_PRIVACY_LEVELS,
  type HomePrivacy,
  RALLY_ACTIVITIES,
} from "@brindova/content/guilds";
import type { ItemId, ScrollId } from "@brindova/content/items/ids";
import type { SpecializationId } from "@brindova/content/specializations";
import {
  always,
  closed,
  distinct,
  either,
  flag,
  list,
  matching,
  type Of,
  oneOf,
  optional,
  text,
  whole,
} from "../schema";
import { ItemIdSchema, ScrollIdSchema, TileCellX, TileCellY, Uuid } from "../values";

/** Guilds: what the page sends, and what it is told. */

export const JOIN_POLICIES = ["open", "apply", "invite"] as const;

export type JoinPolicy = (typeof JOIN_POLICIES)[number];
export type GuildRole = (typeof GUILD_ROLES)[number];
export type CrestShape = (typeof GUILD_CREST_SHAPES)[number];
export type CrestColour = (typeof GUILD_CREST_COLOURS)[number];
export type EndeavorId = (typeof GUILD_ENDEAVOR_TEMPLATES)[number]["id"];
export type BoonId = (typeof GUILD_HEARTH_BOONS)[number]["id"];
export type RallyActivity = (typeof RALLY_ACTIVITIES)[number];

/** A new one for each action, and the same when it is sent again: it is done once. */
const action = { actionId: Uuid };
const about = { ...action, targetId: Uuid };

export const GuildActionBody = closed(action);
export const GuildMemberBody = closed(about);

/** Nobody sees account ids, so a user name will do. */
export const GuildInviteBody = closed({ ...action, targetId: either([Uuid, matching(/^@?\w{3,24}$/)]) });

export const FoundGuildBody = closed({
  ...action,
  name: text(3, 40),
  tag: matching(/^[A-Z0-9]{2,5}$/),
  joinPolicy: oneOf(JOIN_POLICIES),
});

export const GuildRecoverBody = closed({ ...action, deliveryId: optional(Uuid) });
export const HomePrivacyBody = closed({ ...action, access: oneOf(HOME_PRIVACY_LEVELS) });
export const GuildMotdBody = closed({ ...action, text: text(0, 500) });
export const GuildChatBody = closed({ ...action, body: text(1, 500) });
export const GuildApplyBody = closed({ ...action, note: text(0, 200) });
export const GuildRespondBody = closed({ ...action, accept: flag() });

/** Nobody is made guildmaster but by the transfer of the leadership. */
export const GuildRoleBody = closed({
  ...about,
  role: oneOf(["steward", "artisan", "member", "initiate"]),
});

export const GuildMentorBody = either([
  closed({ ...about, action: always("offer") }),
  closed({ ...about, action: always("accept"), offerId: Uuid }),
  /** One's own mentorship, or that of a mentee. */
  closed({ ...action, action: always("end"), targetId: optional(Uuid) }),
]);

const HeraldrySchema = closed({
  crestId: oneOf(GUILD_CREST_SHAPES),
  primaryColor: oneOf(GUILD_CREST_COLOURS),
  secondaryColor: oneOf(GUILD_CREST_COLOURS),
});

export const GuildCharterBody = closed({
  ...action,
  description: text(0, 500),
  joinPolicy: oneOf(JOIN_POLICIES),
  regionId: matching(/^[a-z-]{1,40}$/),
  language: matching(/^[a-zA-Z-]{2,10}$/),
  playstyleTags: list(text(1, 180), 0, 90),
  listedInDirectory: flag(),
  heraldry: HeraldrySchema,
});

export const GuildArtisanBody = closed({
  ...action,
  optIn: flag(),
  note: text(0, 200),
  professionTags: distinct(oneOf(GUILD_PROFESSIONS), 0, GUILD_PROFESSIONS.length),
});

export const GuildRallyBody = closed({ title: text(1, 80), activity: oneOf(RALLY_ACTIVITIES) });

export const ChapterhouseBody = either([
  closed({ ...action, action: always("place"), x: TileCellX, y: TileCellY }),
  closed({ ...action, action: always("upgrade") }),
]);

const goods = { itemId: ItemIdSchema, quantity: whole(1, 99) };

export const GuildStationBody = either([
  closed({ ...action, action: always("donate"), quantity: whole(1, 10_000) }),
  closed({ ...action, action: always("rank") }),
  closed({
    ...action,
    action: always("endeavor"),
    templateId: oneOf(GUILD_ENDEAVOR_TEMPLATES.map(({ id }) => id)),
  }),
  closed({ ...action, action: always("boon"), boonId: oneOf(GUILD_HEARTH_BOONS.map(({ id }) => id)) }),
  closed({ ...action, action: always("deposit"), ...goods }),
  closed({ ...action, action: always("withdraw"), ...goods }),
  closed({ ...action, action: always("dine") }),
  closed({ ...action, action: always("feast"), itemId: ItemIdSchema }),
  closed({ ...action, action: always("study"), scrollId: ScrollIdSchema }),
  closed({ ...action, action: always("archive"), scrollId: ScrollIdSchema }),
]);

export const GuildWorkOrderBody = either([
  closed({ ...action, action: always("post"), ...goods, pricePerUnit: whole(1, 1_000_000) }),
  closed({ ...action, action: oneOf(["cancel", "claim", "fulfill", "collect"]), orderId: Uuid }),
]);

export const GuildPatronageBody = either([
  closed({ ...action, action: always("pledge"), cityId: Uuid }),
  closed({ ...action, action: always("donate"), crowns: whole(1, 10_000) }),
]);

export type GuildStationAction = Of<typeof GuildStationBody>;
export type GuildWorkOrderAction = Of<typeof GuildWorkOrderBody>;
export type GuildCharter = Omit<Of<typeof GuildCharterBody>, "actionId">;
export type Heraldry = Of<typeof HeraldrySchema>;

export interface Guild extends GuildCharter {
  _id: string;
  name: string;
  tag: string;
  /** From 1. */
  rank: number;
  /** Forming until the founding charter is signed. */
  status: "forming" | "active";
  renown: number;
  trustCrowns: number;
  memberCount: number;
  motd: string;
  /** The accounts that have signed, the founder first. */
  foundingSignatories: string[];
  /** The guildmaster has been away for long. */
  successionNotice?: { executesAt: number; candidateAccountId: string };
  /** Its site, as soon as there is one. */
  chapterhouse?: { structureId: string; x: number; y: number };
  /** Of the charter, the members and the applications. */
  updatedAt: number;
}

export interface GuildMembership {
  accountId: string;
  role: GuildRole;
  mentorAccountId?: string;
  artisanOptIn: boolean;
  artisanNote: string;
  professionTags: GuildProfession[];
}

export interface GuildDelivery {
  _id: string;
  itemId: ItemId;
  quantity: number;
}

/** Of `/v1/guilds/mine`. */
export interface MyGuildView {
  guild?: Guild | null;
  membership?: GuildMembership;
  homePrivacy: HomePrivacy;
  /** What still belongs to the player of work orders that are over. */
  recovery: { refunds: number; deliveries: GuildDelivery[] };
  requests?: { _id: string; guildId: string }[];
  mentorOffers?: { offerId: string; mentorId: string }[];
}

export interface GuildRosterMember {
  accountId: string;
  displayName: string;
  specialization: SpecializationId;
  role: GuildRole;
  mentorRenown: number;
  mentorAccountId?: string;
}

export interface GuildChatMessage {
  _id: string;
  guildId: string;
  channel: string;
  accountId: string;
  displayName: string;
  body: string;
  createdAt: number | string;
}

export interface GuildDirectoryEntry
  extends Pick<Guild, "_id" | "name" | "tag" | "rank" | "memberCount" | "description" | "joinPolicy"> {
  activeMemberCount14d: number;
}

export interface GuildApplication {
  _id: string;
  note: string;
  accountId: string;
  displayName?: string;
}

/** `body` may hold a record of what was achieved. */
export interface GuildChronicleEntry {
  _id: string;
  createdAt: number | string;
  body: string;
}

export interface GuildArtisan {
  accountId: string;
  displayName: string;
  professionTags: GuildProfession[];
  artisanNote: string;
  workshops: { machines: string[] }[];
}

export interface GuildRally {
  id: string;
  title: string;
  activity: RallyActivity;
  /** That are taken. */
  seats: number;
  /** Whether the player could join it. */
  available: boolean;
  joined: boolean;
  hostId: string;
}

export interface GuildAuditEntry {
  _id: string;
  createdAt: number | string;
  actorName: string;
  action: string;
  delta?: { quantity?: number; crowns?: number; units?: number };
}

/** Of `/v1/guilds/<id>/endeavors`: what the stations of a Chapterhouse show. */
export interface GuildStationData {
  waygates: { _id: string; name?: string; x: number; y: number }[];
  /** Those to which the player is attuned. */
  linkedWaygates: string[];
  endeavors: { _id: string; templateId: EndeavorId; currentUnits: number; targetUnits: number }[];
  /** What the guild has to light boons with, and those that burn. */
  hearths?: { seals: number; burning: { id: BoonId; until: number }[] };
  /** The dishes on the Banquet Table. */
  banquet?: { itemId: ItemId; quantity: number }[];
  audit: GuildAuditEntry[];
  depot: { bins: { itemId: ItemId; quantity: number }[]; archivedScrollIds: ScrollId[] };
}

export interface GuildWorkOrder {
  _id: string;
  itemId: ItemId;
  quantity: number;
  pricePerUnit: number;
  status: "open" | "claimed";
  requesterAccountId: string;
  claimedByAccountId?: string;
}

/** Of `/v1/guilds/<id>/work-orders`. */
export interface GuildWorkOrders {
  orders: GuildWorkOrder[];
  deliveries: GuildDelivery[];
}
