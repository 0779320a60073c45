/*
 * Holds the guild panel together: it creates the one hub state and hands it to whichever parts the
 * current view calls for. Until a view has come there is a loading line, or only the error if
 * there is one. With a view, recovery and house privacy come first, and then either the player's
 * own guild or the directory. Errors, answers and finished changes are announced here for all the
 * parts, which therefore only call act.
 */
import { HOME_PRIVACY_LEVELS } from "@brindova/content/guilds";
import type { Point } from "@brindova/content/world-geography/units";
import type { MyGuildView } from "@brindova/protocol/rest/guilds";
import { memo } from "react";
import { useI18n } from "../../i18n";
import { PickField } from "../../ui/choices";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { SaidLine } from "../../ui/SaidLine";
import { AnswerLine, StatusLine } from "../../ui/StatusLine";
import { Directory } from "./Directory";
import { GuildView } from "./GuildView";
import { type GuildHubState, useGuildHub } from "./useGuildHub";
import "./guilds.css";

interface GuildHubProps {
  youId: string;
  location: Readonly<Point> | undefined;
}

/** The player's guild, or the way to one. It leaves snapshots alone that change neither of what it is given. */
export default memo(GuildHub, (before, after) => {
  // Positions are compared by their numbers, so a new object with the same x and y causes no
  // render, while going from undefined to a point does. This holds back only renders from the
  // parent; changes in the hub's own state still come through. A new prop has to be compared here
  // too, or its changes go unseen.
  const [a, b] = [before.location, after.location];
  return before.youId === after.youId && a?.x === b?.x && a?.y === b?.y;
});

function GuildHub({ youId, location }: GuildHubProps) {
  const { t } = useI18n();
  // Called once, here, so that all parts share one view and one busy flag: an action in one of
  // them disables the buttons of the others.
  const hub = useGuildHub(youId);
  const { view, error, sent, changes, busy } = hub;
  // The text "Done" is the same after every change, so the count goes along as what it is about:
  // "1" after the first, "2" after the second. At 0 both are empty and nothing is announced.
  return (
    <section className="guild" aria-label={t("hud.guild", {}, "Guild")} aria-busy={busy}>
      <AnswerLine isError>{error}</AnswerLine>
      <AnswerLine>{sent}</AnswerLine>
      {/* Often all that one sees of it is that a button or a row has gone. */}
      <SaidLine about={changes > 0 ? String(changes) : ""}>
        {changes > 0 ? t("common.done", {}, "Done") : ""}
      </SaidLine>
      {!view && !error && <StatusLine>{t("guild.loading", {}, "Opening the charter…")}</StatusLine>}
      {view && <Recovery view={view} hub={hub} />}
      {view && <HousePrivacy view={view} hub={hub} />}
      {view?.guild && (
        <GuildView youId={youId} location={location} hub={hub} view={view} guild={view.guild} />
      )}
      {view && !view.guild && <Directory hub={hub} view={view} />}
    </section>
  );
}

export interface HubPart {
  hub: GuildHubState;
  view: MyGuildView;
}

/**
 * Both kinds of button post to the same path. Without a body it is about the refunds, with a
 * deliveryId about that one delivery. With no refunds and no deliveries nothing is drawn.
 */
function Recovery({ hub: { act, busy }, view: { recovery } }: HubPart) {
  const { t } = useI18n();
  return (
    <>
      {recovery.refunds !== 0 && (
        <HudButton disabled={busy} onPress={() => void act(["recover"])}>
          {t("guild.recoverEscrow", {}, "Recover personal Work Order escrow")}
        </HudButton>
      )}
      {recovery.deliveries.map(({ _id, itemId, quantity }) => (
        <HudButton key={_id} disabled={busy} onPress={() => void act(["recover"], { deliveryId: _id })}>
          {`${t("guild.collectDelivery", {}, "Collect delivery")} · ${itemId} ×${quantity}`}
        </HudButton>
      ))}
    </>
  );
}

function HousePrivacy({ hub: { act, busy }, view: { homePrivacy } }: HubPart) {
  const { t } = useI18n();
  // Every level in HOME_PRIVACY_LEVELS needs a label here; that list, not this object, sets the
  // order of the choices.
  const labels = {
    private: t("guild.privacy.private", {}, "Private — only me"),
    friends: t("hud.friends", {}, "Friends"),
    guild: t("guild.privacy.guild", {}, "My Guild"),
    public: t("guild.privacy.public", {}, "Public visitors"),
  };
  // A level that is not in the list is shown as "private". That only affects the display: nothing
  // is sent until the player picks.
  return (
    <Disclosure summary={t("guild.homePrivacy", {}, "Safe House privacy")}>
      <PickField
        label={t("guild.homeAccess", {}, "Who may enter")}
        options={HOME_PRIVACY_LEVELS.map((id) => ({ id, label: labels[id] }))}
        picked={HOME_PRIVACY_LEVELS.includes(homePrivacy) ? homePrivacy : "private"}
        disabled={busy}
        pick={(access) => void act(["home-privacy"], { access })}
      />
      <p>
        {t(
          "guild.privacyHelp",
          {},
          "Visitors may enter while you are online and your door is open. Blocking always prevents entry. Changing privacy sends current visitors outside.",
        )}
      </p>
    </Disclosure>
  );
}
