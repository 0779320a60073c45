/*
 * Lets the player lend the second channel of a home work to a crewmate, or withdraw it. A
 * permission already given by the player takes precedence and leaves just the withdraw button.
 * Otherwise the target decides which family is needed, the family picks the work, and the approval
 * sends that work's id and revision with the target and the operator. The picked operator is local
 * state, while the permission itself is read from the game.
 */
import { stoneConsoleLane, tideValveChannel } from "@brindova/content/expeditions/observatory-controls";
import type { GameTarget } from "@brindova/protocol/gameState";
import { useState } from "react";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { crewmatesOf } from "../../scene/whereabouts";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";

/** A fitting of the breadth branch has a second channel, which its owner can lend to somebody of their Group. */
export function SecondChannelPermission({ target }: { target: GameTarget }) {
  const { t } = useI18n();
  const game = useGame();
  const { you, contributionPermissions = [] } = game;
  const pending = usePending();
  const send = useSend();
  // Holds the raw pick. Whether it still counts is checked against the connected members on each
  // render.
  const [wish, choose] = useState("");
  // Takes the player's first permission, whichever target it was given for, so the withdraw button
  // can also appear at another target.
  const given = contributionPermissions.find(({ ownerId }) => ownerId === you.id);
  if (given) {
    // `as const` keeps `action` as the literal "revoke" instead of widening it to string.
    const revoke = { action: "revoke", structure_id: given.structureId } as const;
    return (
      <HudButton pending={pending} onPress={() => send("CONTRIBUTION_PERMISSION", revoke)}>
        {t("context.withdrawSecond", {}, "Withdraw second channel")}
      </HudButton>
    );
  }
  const family = neededFamily(target);
  // When the target asks for no breadth family, `family` is undefined and matches no work that has
  // one, so nothing is shown.
  const work = you.homeWorks?.find((one) => one.branch === "breadth" && one.family === family);
  const members = crewmatesOf(game).filter(({ connected }) => connected);
  if (!work || members.length === 0) return null;
  // If the picked member disconnects, this becomes undefined: the field returns to its placeholder
  // and the approve button is disabled.
  const operator = members.find(({ accountId }) => accountId === wish)?.accountId;
  return (
    <div className="context-row">
      <PickField
        label={t("context.secondOperator", {}, "Second channel operator")}
        options={[
          { id: "", label: t("context.chooseOperator", {}, "Choose operator"), disabled: true },
          ...members.map(({ accountId, characterName, username }) => {
            return { id: accountId, label: characterName || username };
          }),
        ]}
        picked={operator ?? ""}
        pick={choose}
      />
      <HudButton
        aria-label={t("context.approveSecond", {}, "Approve second channel")}
        pending={pending}
        disabled={!operator}
        onPress={() =>
          operator &&
          send("CONTRIBUTION_PERMISSION", {
            action: "approve",
            structure_id: work.id,
            revision: work.revision,
            target_id: target.id,
            operator_id: operator,
          })
        }
      >
        {t("context.approveChannel", {}, "Approve channel")}
      </HudButton>
    </div>
  );
}

/**
 * The id checks come first, so a tide valve or stone console wins over whatever `specialist` says.
 * A specialist of another branch gives undefined.
 */
function neededFamily({ id, specialist }: GameTarget): string | undefined {
  if (tideValveChannel(id)) return "Tide";
  if (stoneConsoleLane(id)) return "Stone";
  return specialist?.branch === "breadth" ? specialist.family : undefined;
}
