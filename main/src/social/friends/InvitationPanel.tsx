/*
 * Offers friend codes and private invitation links, and lists the invitations with their next
 * steps. The directory is read through useInvitations, while a link just created is kept apart in
 * state, since it is built from a token made on this device. All expiry is judged against one held
 * time, which moves on with each read, each creation and a timer set for the next expiry. Changes
 * go through the parent's runAction, so they share its busy flag and status line.
 */
import { REFERRAL_REWARD } from "@brindova/content/guilds";
import type { FriendEntry, InvitationAction, InvitationsDirectory } from "@brindova/protocol/rest/friends";
import { useEffect, useState } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useI18n, withPlainDigits } from "../../i18n";
import { createInvitationToken, invitationLink, readInvitationToken } from "../../network/invitation";
import { changeInvitation, createInvitation, updateFriendship } from "../../network/social";
import { serverClock } from "../../page/serverClock";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import type { Action } from "../../ui/useActions";
import { CreatedLink } from "./CreatedLink";
import { FriendCodePanel } from "./FriendCodePanel";
import { InvitationRow } from "./InvitationRow";
import { nextStep } from "./invitationSteps";
import { SavedInvitation } from "./SavedInvitation";
import { useInvitations } from "./useInvitations";
import { WelcomeBonus } from "./WelcomeBonus";

const MINUTE_MS = 60_000;
/**
 * Serves until the first read, so that the lists can be used without a check for null.
 */
const NOTHING: InvitationsDirectory = { invitations: [], friends: [] };

export interface InvitationPanelProps {
  username: string;
  /** The player has finished the introduction. */
  introduced: boolean;
  friends: readonly FriendEntry[];
  revision: number;
  busy: boolean;
  runAction(action: Action): void;
  setStatusMsg(text: string): void;
  onRefreshFriends(): Promise<void>;
  onSignOut(): void;
}

interface Created {
  id: string;
  link: string;
  /** In milliseconds. */
  expires: number;
}

/** Ways to friends who are not in the list yet: codes, and private links for those who do not play. */
export function InvitationPanel(props: InvitationPanelProps) {
  const { introduced, friends, revision, busy, runAction, setStatusMsg, onRefreshFriends } = props;
  const { t, locale } = useI18n();
  const { hidden } = useShellServices().social;
  const [directory, setDirectory] = useState(NOTHING);
  const [isLoaded, setLoaded] = useState(false);
  // Held in state so that the link and the rows are judged by the same moment, and so that moving
  // it draws them again.
  const [now, setNow] = useState(() => serverClock());
  // The callback names setOpen, which is declared only on the next line. That works because it
  // runs on a later event and not during this render.
  const [saved, setSaved] = useSavedToken(() => setOpen(true));
  const [isOpen, setOpen] = useState(saved !== null);
  const [created, setCreated] = useState<Created | null>(null);
  // Made ahead and kept after a failure: the same token sent again is the same invitation.
  const [prepared, setPrepared] = useState(createInvitationToken);
  const { invitations, referral, earnedReferrals = 0 } = directory;
  // At the very moment of expiry the link is gone already: it needs expires to be greater than
  // now.
  const shownLink = created && created.expires > now ? created : null;

  const { refresh, invalidate } = useInvitations({
    revision,
    sharing: shownLink !== null,
    // The created link survives a read only while the directory lists its id as open. Once it is
    // used, revoked or no longer listed, it goes.
    onRead(next) {
      setNow(serverClock());
      setDirectory(next);
      setCreated((link) =>
        next.invitations.some(({ id, state }) => id === link?.id && state === "open") ? link : null,
      );
      // Only the first successful read may open the section. Later ones leave it as the player has
      // set it.
      if (!isLoaded && next.invitations.length > 0) setOpen(true);
      setLoaded(true);
    },
    // This hidden is the id of one account, not the set above. Its invitations leave the list at
    // once, without waiting for another read.
    onHide: (hidden) =>
      setDirectory((known) => ({
        ...known,
        invitations: known.invitations.filter(({ accountId }) => accountId !== hidden),
      })),
    onLoadError: () => setStatusMsg(t("invite.loadError", {}, "Could not load invitations. Try again.")),
  });
  useNextExpiry(
    [...invitations.map(({ expiresAt }) => Date.parse(expiresAt)), created?.expires],
    now,
    setNow,
  );

  const create = () =>
    runAction(async () => {
      const { id, expiresAt } = await createInvitation(prepared);
      // A list read before the creation lacks the new id, and onRead would take the link away
      // again. So this comes before the link is set.
      invalidate();
      setNow(serverClock());
      setCreated({ id, link: invitationLink(prepared), expires: Date.parse(expiresAt) });
      // Reached only after success. The next invitation needs a token of its own.
      setPrepared(createInvitationToken());
      return "";
    });
  const change = (id: string, action: InvitationAction) =>
    runAction(async () => {
      await changeInvitation(id, action);
      // Takes away the shown link only if it belongs to the revoked invitation. Revoking an older
      // one leaves it in view.
      if (action === "revoke") setCreated((link) => (link?.id === id ? null : link));
      return action === "join"
        ? t("invite.arrived", {}, "You have arrived. Meet up with your friend when you’re ready.")
        : t("common.done", {}, "Done");
    });
  const stayFriends = (accountId: string) =>
    runAction(async () => {
      await updateFriendship(accountId, "request");
      return t("friends.codeSent", {}, "Friend request sent.");
    });
  const reload = () =>
    runAction(async () => {
      await refresh();
      return "";
    });

  const deadline = new Intl.DateTimeFormat(withPlainDigits(locale), {
    dateStyle: "medium",
    timeStyle: "short",
  });
  // The two amounts are named after the places in the translated sentence.
  const { Vurozore: wood, Vudadorov: glass } = REFERRAL_REWARD.inviter;
  const count = invitations.length > 0 ? ` (${invitations.length})` : "";
  // Takes in each entry it is given. The drawer passes its unsplit list, so open requests count
  // here too.
  const friendIds = new Set(friends.map(({ accountId }) => accountId));
  // The steps towards a meeting wait until the player has finished the introduction.
  const next = saved || !introduced ? null : nextStep(invitations, now, friendIds);
  // The next step goes to the one row whose id it names. The other rows get undefined.
  return (
    <>
      <FriendCodePanel refresh={onRefreshFriends} />
      <Disclosure
        summary={t("invite.link", {}, "Invite link") + count}
        className="friends-section"
        open={isOpen}
        onToggle={setOpen}
      >
        <p>
          {t(
            "invite.privateReward",
            { wood, glass, minutes: REFERRAL_REWARD.activeMs / MINUTE_MS },
            "Private link for friends outside Brindova. Earn {{wood}} Vurozore and {{glass}} Vudadorov when your friend joins and plays for {{minutes}} minutes.",
          )}
        </p>
        {referral && <WelcomeBonus {...referral} />}
        {earnedReferrals > 0 && (
          <p>{t("invite.referralsRewarded", { count: earnedReferrals }, "Rewarded referrals: {{count}}")}</p>
        )}
        <div className="friends-actions">
          <HudButton icon="add" disabled={busy} onPress={create}>
            {t("invite.create", {}, "Create invitation")}
          </HudButton>
          {!isLoaded && (
            <HudButton disabled={busy} onPress={reload}>
              {t("common.retry", {}, "Retry")}
            </HudButton>
          )}
        </div>
        {shownLink && <CreatedLink link={shownLink.link} setStatusMsg={setStatusMsg} />}
        <SavedInvitation {...props} token={saved} setToken={setSaved} />
        <KeptList blocked={hidden.size} className="hud-list">
          {invitations.map((invite) => (
            <InvitationRow
              key={invite.id}
              invite={invite}
              now={now}
              deadline={deadline}
              busy={busy}
              introduced={introduced}
              alreadyFriends={invite.accountId !== undefined && friendIds.has(invite.accountId)}
              next={next?.id === invite.id ? next.action : undefined}
              onAction={change}
              onStayFriends={stayFriends}
            />
          ))}
        </KeptList>
      </Disclosure>
    </>
  );
}

/** The invitation that this device keeps. Another part of the page may find one or forget it. */
function useSavedToken(onFound: () => void) {
  const [token, setToken] = useState(readInvitationToken);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it only opens the section
  useEffect(() => {
    // Reads the token again instead of taking it from the event, so one listener serves for
    // finding and forgetting. A forgotten token leaves the section as it is.
    const read = () => {
      const found = readInvitationToken();
      setToken(found);
      if (found) onFound();
    };
    // Keeps the onFound of the first render. That one stays good as long as it only calls a state
    // setter, which React never replaces.
    window.addEventListener("invitationchange", read);
    return () => window.removeEventListener("invitationchange", read);
  }, []);
  return [token, setToken] as const;
}

/** Lets what expires show it in time, also between two reads. */
function useNextExpiry(
  times: readonly (number | undefined)[],
  now: number,
  setNow: (now: number) => void,
): void {
  // The earliest time still ahead: with now at 1000 and times of 900, 1500, undefined and 4000 it
  // is 1500. With nothing ahead, Math.min of no values gives Infinity, and no timer is set.
  const next = Math.min(...times.filter((time) => time !== undefined && time > now).map(Number));
  // biome-ignore lint/correctness/useExhaustiveDependencies: a timer that comes a moment early is set once more
  useEffect(() => {
    if (next === Number.POSITIVE_INFINITY) return;
    // Waits at least one millisecond. When it fires, the new now drops the expired time from the
    // list, and the one after it becomes next.
    const timer = setTimeout(() => setNow(serverClock()), Math.max(1, next - serverClock()));
    return () => clearTimeout(timer);
  }, [next, now, setNow]);
}
