import { HEART_ABILITIES, type HeartAbilityName } from "@brindova/content/game/hearts-charts";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { PowerActivity, PowerSource } from "@brindova/protocol/families/interaction";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import { powerSourceChoices } from "../engine3d/observatory/power";

/** What a player gives to a mechanism that takes the power of hearts. */

export type Contribution = CommandPayloads["INTERACT_START"];
type HomeSource = Extract<PowerSource, { kind: "home" }>;

/** As the server is told of it. */
export function contributionTo(
  { id }: Pick<GameTarget, "id">,
  power: HeartAbilityName,
  source: PowerSource | undefined,
  use_relay?: true,
): Contribution {
  return {
    target_id: id,
    power,
    ...(source?.kind === "home" && { source: sourceRef(source) }),
    ...(use_relay && { use_relay }),
  };
}

/** The second channel is lent, and names its permission. */
function sourceRef(source: HomeSource) {
  const { structureId: structure_id, revision } = source;
  return source.channel === 1
    ? ({ structure_id, channel: 1, revision, permission_id: source.permissionId } as const)
    : ({ structure_id, channel: 0, revision } as const);
}

/** The same as the golden button of its panel gives. Nothing for whoever has nothing to give there. */
export function readyContribution(game: GameState, target: GameTarget): Contribution | undefined {
  const { id, power } = target;
  if (!isPower(power)) return undefined;
  const { affinities } = HEART_ABILITIES[power];
  const begun = game.activities.find((one) => one.targetId === id && one.power === power);
  const choices = powerSourceChoices(game, affinities, begun?.missing ?? affinities, target);
  const { ownChoices, relayChoice, apparatusAvailable } = choices;
  if (apparatusAvailable && !begun) return contributionTo(target, power, relayChoice, true);
  return ownChoices.length > 0 ? contributionTo(target, power, ownChoices[0]) : undefined;
}

/** The first mechanism to which the player has given a source. */
export function commitmentOf(
  activities: readonly PowerActivity[],
  playerId: string,
): PowerActivity | undefined {
  return activities.find(({ sources }) => sources.some(({ controllerId }) => controllerId === playerId));
}

export function isPower(name: string | undefined): name is HeartAbilityName {
  return name !== undefined && Object.hasOwn(HEART_ABILITIES, name);
}
