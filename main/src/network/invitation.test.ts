/*
 * Round-trips a fresh token through its link and the parser, then tries near misses that must all
 * give null.
 */
import { expect, test } from "vitest";
import { PUBLIC_SITE } from "../page/build-env";
import { createInvitationToken, invitationLink, parseInvitationToken } from "./invitation";

test("only a bare token or this site's own link carries an invitation", () => {
  const token = createInvitationToken();
  const link = invitationLink(token);
  expect([` ${token} `, link, link.replace("/invite/", "/invite")].map(parseInvitationToken)).toEqual([
    token,
    token,
    token,
  ]);
  // A URL's origin leaves out the login, so this link passes the origin check and must be refused
  // separately.
  const withLogin = link.replace("https://", "https://a:b@");
  const strangers = [
    token.toUpperCase(),
    token.slice(1),
    `https://other.example/invite/#${token}`,
    withLogin,
    `${PUBLIC_SITE}/x#${token}`,
    "",
  ];
  expect(strangers.map(parseInvitationToken)).toEqual(strangers.map(() => null));
});
