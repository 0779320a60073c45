/*
 * Stubs the transport and reads back the arguments its functions were called with, so the
 * addresses that the mail, craft and studio clients build are checked without a network. The one
 * test makes all its calls first and then compares the recorded paths in call order.
 */
import { expect, test, vi } from "vitest";
import { fetchCraftCredits, fetchCraftHistory } from "./craftCreditsClient";
import { claimParcel, listMail } from "./mailClient";
import { searchStudioCatalogue, withdrawStudioSubmission } from "./studioClient";
import { request, submit } from "./transport";

vi.mock("./transport", () => ({ request: vi.fn(), submit: vi.fn(), requestStudioPng: vi.fn() }));

test("calls name what they mean, whatever stands in an id", () => {
  listMail("box 1");
  claimParcel("a/b", { mailboxId: "box", decision: "decline" });
  fetchCraftHistory(undefined, "a/+");
  fetchCraftHistory();
  fetchCraftCredits("an object");
  searchStudioCatalogue("", "prop_skin");
  searchStudioCatalogue();
  expect(vi.mocked(request).mock.calls.map(([path]) => path)).toEqual([
    "/v1/mail?mailboxId=box%201&folder=inbox&offset=0&limit=30",
    "/v1/craft/history?before=a%2F%2B",
    "/v1/craft/history",
    "/v1/craft/credits/an%20object",
    "/v1/studio/catalogue?category=prop_skin",
    "/v1/studio/catalogue?",
  ]);
  expect(vi.mocked(submit).mock.calls.map(([path]) => path)).toEqual(["/v1/mail/a%2Fb/claim"]);
  // Percent-encoding leaves dots as they are, so ".." has to be refused before any path is built.
  expect(() => claimParcel("..", { mailboxId: "box", decision: "decline" })).toThrow();
  // Two equal withdrawals must still send different bodies, the third argument of request.
  withdrawStudioSubmission("s", "x");
  withdrawStudioSubmission("s", "x");
  const [first, second] = vi
    .mocked(request)
    .mock.calls.slice(-2)
    .map(([, , body]) => body);
  expect(first).not.toEqual(second);
});
