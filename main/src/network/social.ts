import type {
  FriendCode,
  FriendRequestAnswer,
  FriendshipAction,
  Invitation,
  InvitationAction,
  InvitationsDirectory,
} from "@brindova/protocol/rest/friends";
import type { CompanionDiscovery, GroupChatView, OpenGroupEntry } from "@brindova/protocol/rest/groups";
import type { CompanionSignalChange, Report } from "@brindova/protocol/rest/social";
import { announce } from "../page/events";
import { randomUuid } from "./random";
import { request } from "./transport";

/** Calls between players that more than one screen needs. */

/** Every screen then forgets the account. */
export async function blockAccount(accountId: string): Promise<unknown> {
  const answer = await request("/v1/blocks", "POST", { account_id: accountId });
  announce("social-refresh", { hidden_account_id: accountId });
  return answer;
}

/** The same report may be sent again: its `request_id` makes it one. */
export function fileReport(report: Report): Promise<{ receipt?: string }> {
  return request("/v1/reports", "POST", report);
}

export function reportAccount(targetId: string): Promise<unknown> {
  return fileReport({ target_id: targetId, reason: "OTHER", request_id: randomUuid() });
}

/** Travels to another player. The message tells about the arrival. */
export function visitExplorer(
  accountId: string,
): Promise<{ message?: string; data?: Record<string, unknown> }> {
  return request("/v1/world/visit", "POST", { account_id: accountId });
}

export function fetchOpenGroups(): Promise<{ groups: OpenGroupEntry[] }> {
  return request("/v1/groups/open");
}

export function fetchCompanions(follow?: string, cancel?: AbortSignal): Promise<CompanionDiscovery> {
  const query = follow ? `?follow=${encodeURIComponent(follow)}` : "";
  return request(`/v1/groups/discovery${query}`, "GET", undefined, true, cancel);
}

export function publishCompanionSignal(change: CompanionSignalChange): Promise<CompanionDiscovery> {
  return request("/v1/groups/discovery", "PUT", change, false);
}

/** What the group says now, or what one group said after a message. */
export function fetchGroupChat(groupId?: string, after?: number): Promise<GroupChatView> {
  const isPage = groupId !== undefined && after !== undefined;
  return request(`/v1/groups/chat${isPage ? `?group=${encodeURIComponent(groupId)}&after=${after}` : ""}`);
}

export function inviteGroupByUsername(
  username: string,
): Promise<{ character_name: string; username: string }> {
  return request("/v1/groups/invite-by-username", "POST", { username });
}

export function fetchFriendsDirectory(): Promise<InvitationsDirectory> {
  return request("/v1/invitations");
}

export function requestFriendByUsername(username: string): Promise<FriendRequestAnswer> {
  return request("/v1/friends/request-by-username", "POST", { username });
}

/** `requestId` names the request that is answered or taken back. */
export function updateFriendship(
  accountId: string,
  action: FriendshipAction,
  requestId?: string,
): Promise<unknown> {
  const named = requestId === undefined ? {} : { request_id: requestId };
  return request("/v1/friends", "POST", { account_id: accountId, action, ...named });
}

/** Asks a friend for a meeting, which then takes the steps of an invitation. */
export async function askToMeet(accountId: string): Promise<void> {
  const body = { account_id: accountId, request_id: randomUuid() };
  const { id } = await request<{ id: string }>("/v1/friends/meet", "POST", body);
  await changeInvitation(id, "request");
}

/** The same token may be sent again: it stays one invitation. */
export function createInvitation(token: string): Promise<Pick<Invitation, "id" | "expiresAt">> {
  return request("/v1/invitations", "POST", { token });
}

/** Whether an invitation can still be used, and who sent it. */
export function previewInvitation(token: string): Promise<{ available: boolean; from?: string }> {
  return request("/v1/invitations/preview", "POST", { token }, false);
}

/** Saves an invitation to the player's account. */
export function claimInvitation(token: string): Promise<unknown> {
  return request("/v1/invitations/claim", "POST", { token });
}

export function changeInvitation(id: string, action: InvitationAction): Promise<unknown> {
  return request("/v1/invitations/action", "POST", { id, action });
}

export function createFriendCode(): Promise<FriendCode> {
  return request("/v1/friends/code", "POST", {});
}

export function revokeFriendCode(): Promise<unknown> {
  return request("/v1/friends/code", "DELETE");
}

/** The state is "accepted" when the two are friends now. */
export function claimFriendCode(code: string): Promise<{ state: string }> {
  return request("/v1/friends/code/claim", "POST", { code });
}
