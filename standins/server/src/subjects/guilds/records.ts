import type { HomePrivacy } from "@brindova/content/guilds";
import type { ScrollId } from "@brindova/content/items/ids";
import type {
  BoonId,
  EndeavorId,
  Guild,
  GuildAuditEntry,
  GuildChatMessage,
  GuildChronicleEntry,
  GuildDelivery,
  GuildMembership,
  GuildWorkOrder,
  RallyActivity,
} from "@brindova/protocol/rest/guilds";
import type { FittedPart, WithParts } from "../parts/parts";

/** What is saved of a guild. Pages are told parts of it. */
export interface GuildRecord
  extends Omit<Guild, "_id" | "memberCount" | "chapterhouse" | "foundingSignatories" | "successionNotice"> {
  id: string;
  createdAt: number;
  signatories: string[];
  /** Who paid for the charter. Their Crowns come back if it is never signed. */
  founderId: string;
  /** In the order in which they came. */
  members: Member[];
  /** Everybody who ever did something for the guild's rank. */
  contributors: string[];
  succession?: { executesAt: number; candidateId: string };
  chapterhouseId?: string;
  /** What boons are paid with. */
  seals: number;
  boons: { id: BoonId; until: number }[];
  chat: GuildChatMessage[];
  chronicle: GuildChronicleEntry[];
  /** The newest first, as all that follows. */
  audit: AuditEntry[];
  requests: JoinRequest[];
  mentorOffers: { id: string; mentorId: string; menteeId: string }[];
  rallies: Rally[];
  endeavors: Endeavor[];
  /** By item. */
  depot: Record<string, number>;
  /** Among these, with their looks. */
  depotParts?: readonly FittedPart[];
  /** Dishes on the banquet table, by item. */
  banquet: Record<string, number>;
  archivedScrollIds: ScrollId[];
  /** What members took out of the depot on one day, by account and item. */
  withdrawn: { day: number; taken: Record<string, Record<string, number>> };
  workOrders: GuildWorkOrder[];
  patronage?: { cityId: string; pledgedAt: number };
}

export interface Member extends GuildMembership {
  activeAt: number;
  mentorRenown: number;
  /** The level up to which the mentor has been thanked. */
  mentoredLevel?: number;
}

/** Older ones hold a name in place of the account. */
export interface AuditEntry extends Omit<GuildAuditEntry, "actorName"> {
  actorName?: string;
  actorId?: string;
}

/** Somebody who asked to join, or was asked to. */
export interface JoinRequest {
  id: string;
  kind: "application" | "invitation";
  accountId: string;
  note: string;
}

export interface Rally {
  id: string;
  title: string;
  activity: RallyActivity;
  hostId: string;
}

export interface Endeavor {
  id: string;
  templateId: EndeavorId;
  currentUnits: number;
  /** Units by account; missing until somebody gives some. */
  given?: Record<string, number>;
}

declare module "../../world/records" {
  interface WorldRecord {
    /** By their ids. */
    guilds: Record<string, GuildRecord>;
  }
  interface PlayerRecord {
    guildId?: string;
    /** When the player last left a guild. */
    leftGuildAt?: number;
    /** Crowns of the player's work orders that nobody can supply any more. */
    guildRefunds: number;
    guildDeliveries: (GuildDelivery & WithParts)[];
    /** The World Gateways to which the player is attuned in the guild's courtyard. */
    guildWaygates: string[];
    /** The latest answers, so that nothing is done twice. */
    guildAnswers: { actionId: string; answer: unknown }[];
    homePrivacy: HomePrivacy;
  }
}
