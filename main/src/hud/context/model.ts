/*
 * Works out, from the game state and the chosen target, what the context corner shows and allows.
 * contextTarget first decides whether the thing is within reach, shelfFor picks the shelf, and
 * contextModel gathers power, lacking affinities, sources and progress for it. The text helpers
 * then name the hearts, apparatus and people involved. Everything is computed anew from the
 * arguments and no state is kept, so the caller supplies the current time.
 */
import { stoneLaneOf, tideChannelOf } from "@brindova/content/expeditions/observatory-controls";
import { HEART_ABILITIES, type HeartAbilityName } from "@brindova/content/game/hearts-charts";
import { actionOf, isUsable } from "@brindova/content/usables";
import type { Point } from "@brindova/content/world-geography/units";
import type { PowerActivity, PowerSource } from "@brindova/protocol/families/interaction";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import { planeDistance } from "@brindova/rules/game/tiles";
import { type PowerSourceChoices, powerSourceChoices } from "../../engine3d/observatory/power";
import type { PowerChoice } from "../../harbour/shell/store";
import type { Translate } from "../../i18n";
import { abilityName } from "../../i18n/ability-name";
import { heartName, powerName } from "../../i18n/content-names";
import { tenthsHere, toldHere } from "../../i18n/told";
import { commitmentOf, isPower } from "../../scene/contribution";
import { isPuzzleControl } from "../../scene/puzzleControl";
import { interactionRange } from "../../scene/reach";
import { ownCrew } from "../../scene/whereabouts";
import { secondsLabel } from "../../ui/times";

/** What can be done with the thing that the player has chosen, and what they are doing anywhere. */

const EXPEDITIONS = ["OBSERVATORY", "LANTERN_SHOAL", "HANGING_GARDEN"];

/** The chosen thing, if the player stands near enough to use it. */
export function contextTarget(
  { targets }: Pick<GameState, "targets">,
  actor: Readonly<Point> | null,
  selected: string | null,
): GameTarget | undefined {
  const target = targets.find(({ id }) => id === selected);
  // Doors and mazes are left out before any distance is measured, so standing right at one still
  // gives nothing. Without a known position of the player nothing is in reach either.
  if (!actor || !target || isWayIn(target.action)) return undefined;
  return planeDistance(actor, target) <= interactionRange(target) ? target : undefined;
}

/**
 * An action that actionOf does not know is no way in, unless it is ENTER_MAZE, which is named here
 * directly.
 */
const isWayIn = (action: string) => action === "ENTER_MAZE" || actionOf(action)?.tap === "door";

export type ContextShelf = "observatory" | "context" | null;

/** Which shelf the corner shows for it. Most things are used in the world and need none. */
export function shelfFor(game: GameState, target: GameTarget | undefined): ContextShelf {
  const { encounter, activities, you } = game;
  // An encounter without a kind counts as an Observatory. Outside any encounter this is undefined,
  // which the test below treats as no.
  const isObservatory = encounter && (encounter.kind ?? "OBSERVATORY") === "OBSERVATORY";
  // Comes before the commitment check, so a puzzle control in reach keeps its own shelf even while
  // the player is giving power somewhere.
  if (isObservatory && target && (isPuzzleControl(target) || target.action === "OBSERVE")) {
    return "observatory";
  }
  // Comes before the check for a target, so a player who walked away from the mechanism still has
  // a shelf from which to take the power back.
  if (commitmentOf(activities, you.id)) return "context";
  if (!target) return null;
  const { id, action, power, powers, destination = "" } = target;
  // One reason is enough. In an encounter other than the Observatory any chosen target gets the
  // shelf; elsewhere it must take power, lead to an expedition, be one of the named ways, or have
  // an action marked for the shelf.
  const isOffered =
    Boolean(power || powers?.length) ||
    (encounter !== undefined && !isObservatory) ||
    EXPEDITIONS.includes(destination) ||
    id === "observatory-door" ||
    isUsable(id, "waygate") ||
    actionOf(action)?.shelf === true;
  return isOffered ? "context" : null;
}

/**
 * Committed means that the player gives power to an activity, here or anywhere. Working means that
 * something runs at this target, which can also be a channel of others. The fields are separate
 * because one can hold without the other.
 */
export interface ContextModel {
  /** The power that the player would give, or nothing for the target's own action. */
  power?: HeartAbilityName;
  /**
   * Affinities still lacking: those of the activity if there is one, else all that the power
   * takes. Empty when no power is chosen.
   */
  missing: readonly string[];
  choices?: PowerSourceChoices<PowerSource>;
  activity?: PowerActivity;
  isCommittedHere: boolean;
  isCommitted: boolean;
  isWorking: boolean;
  isWaiting: boolean;
  /** Until a player may give power again, in milliseconds. */
  restMs: number;
  /** What keeps the player busy at another place. */
  elsewhere?: string;
  /**
   * The share runs from 0 to 1 and stays in that range even if the clock is before the start or
   * past the end.
   */
  progress?: { label: string; share: number };
  sources: readonly PowerSource[];
  canRelease: boolean;
}

export function contextModel(
  t: Translate,
  game: GameState,
  target: GameTarget | undefined,
  choice: PowerChoice | null,
  now: number,
): ContextModel {
  const { you, activities } = game;
  const power = target && chosenPower(target, activities, choice);
  // Both target and power must match. An activity with another power at the same target does not
  // count, so switching the choice also switches what is lacking and who gives.
  const activity = power && activities.find((one) => one.targetId === target.id && one.power === power);
  const needed: readonly string[] = power ? HEART_ABILITIES[power].affinities : [];
  const missing = activity?.missing ?? needed;
  const committed = commitmentOf(activities, you.id);
  // Asks about this one activity alone, as the player's commitment may belong to another target.
  const isCommittedHere = activity !== undefined && commitmentOf([activity], you.id) !== undefined;
  const { interaction } = you;
  const isOwnWork = target !== undefined && interaction?.targetId === target.id;
  const isChanneling = activity?.status === "channeling";
  // The player's own interaction goes first, then a channel that others run here. A waiting
  // activity gives no progress, since nothing runs yet.
  const shown = isOwnWork ? interaction : isChanneling ? activity : undefined;
  const busy = interaction ?? committed;
  // With no target chosen, any work of the player is elsewhere. An interaction hides a commitment
  // at a third place, because busy holds just one of them.
  const elsewhere = busy && busy.targetId !== target?.id ? busyLabel(t, game, busy) : undefined;
  // Falls back to the player's interaction at another place, so its time stays visible here. Only
  // then is the place handed to progressOf: "Anchor" at the wreck itself, "Anchor at Wreck" from
  // afar.
  const running = shown ?? interaction;
  return {
    power,
    missing,
    activity,
    isCommittedHere,
    elsewhere,
    choices: target && power && powerSourceChoices(game, needed, missing, target),
    isCommitted: committed !== undefined,
    isWorking: isOwnWork || isChanneling,
    isWaiting: isCommittedHere && activity?.status === "waiting",
    restMs: Math.max(0, you.cooldownUntil - now),
    progress: running && progressOf(t, running, now, shown ? undefined : elsewhere),
    sources: shown?.sources ?? activity?.sources ?? [],
    canRelease: busy !== undefined,
  };
}

/** What the player wants, as long as the target still takes it; else what is under way there; else what it asks for. */
function chosenPower(
  { id, action, power, powers = [] }: GameTarget,
  activities: readonly PowerActivity[],
  choice: PowerChoice | null,
): HeartAbilityName | undefined {
  // A choice is bound to its target, so one made for another thing is ignored here. A power that
  // the target no longer lists is ignored too, and the search goes on below.
  if (choice?.targetId === id) {
    if (choice.power === null) {
      // Null stands for the target's own action. A POWER target has none, so there the choice
      // falls through to the power under way or the one it asks for.
      if (action !== "POWER") return undefined;
    } else if (powers.includes(choice.power)) return choice.power;
  }
  const underWay = activities.find(({ targetId }) => targetId === id)?.power;
  // Takes the first of the two that really is a power; undefined or any other word is passed over.
  return [underWay, power].find(isPower);
}

function busyLabel(
  t: Translate,
  { targets }: GameState,
  { targetId, power }: { targetId: string; power: string },
): string {
  const target = targets.find(({ id }) => id === targetId);
  // The target may be gone from the list while the work still runs, so the name of the power
  // stands in for it. An empty label ends in the general words.
  const label = target ? toldHere(target.label) : abilityName(t, power);
  return label || t("context.anotherMechanism", {}, "another mechanism");
}

function progressOf(
  t: Translate,
  { power, startedAt, endsAt }: { power: string; startedAt: number; endsAt: number },
  now: number,
  place: string | undefined,
): NonNullable<ContextModel["progress"]> {
  // From 0 to 2000 at time 500 this leaves 1.5 seconds and a share of 0.25. Past the end it is
  // held at exactly 0, which the comparison below relies on.
  const left = Math.max(0, endsAt - now) / 1000;
  // A length of at least 1 ms keeps the division sound when start and end are the same, for
  // example both 0.
  const share = Math.min(1, Math.max(0, (now - startedAt) / Math.max(1, endsAt - startedAt)));
  if (left === 0) {
    return { label: t("context.awaitingServer", {}, "Waiting for server confirmation…"), share };
  }
  const name = abilityName(t, power);
  const work = place ? t("context.workAt", { power: name, place }, "{{power}} at {{place}}") : name;
  return { label: `${work} · ${secondsLabel(t, tenthsHere(left))}`, share };
}

/** Whether a power takes more than the player's own heart: nobody can give that of two hearts alone. */
export function needsPartner(game: GameState, target: GameTarget, power: HeartAbilityName): boolean {
  const { affinities } = HEART_ABILITIES[power];
  const missing = game.activities.find((one) => one.targetId === target.id && one.power === power)?.missing;
  // What friends already give no longer counts. A power of two affinities needs a partner at
  // first, but once one is given, a player whose own heart has the other can finish it.
  const lacking = missing ?? affinities;
  const { ownChoices, apparatusAvailable } = powerSourceChoices(game, affinities, lacking, target);
  // An available apparatus settles it without a partner. Otherwise more than one lacking affinity,
  // or none that the player can give, calls for somebody else.
  return !apparatusAvailable && (lacking.length > 1 || ownChoices.length === 0);
}

export function needsRest({ action }: GameTarget): boolean {
  // An action that actionOf does not know is not free, so it needs rest.
  return !actionOf(action)?.free;
}

export function isSpecialistWork({ id, specialist }: GameTarget): boolean {
  return Boolean(specialist || tideChannelOf(id) || stoneLaneOf(id));
}

/** What to do where the player has nothing to give. */
export function powerAdvice(t: Translate, { id }: GameTarget, ownsHome: boolean): string {
  if (stoneLaneOf(id))
    return t("context.adviseBrace", {}, "Seat the hand brace and use the winch to extend the span.");
  if (tideChannelOf(id))
    return t(
      "context.adviseValve",
      {},
      "Use the hand controls beside this valve to work the flow in stages.",
    );
  return ownsHome
    ? t("context.adviseOther", {}, "Choose another mechanism or use the local apparatus.")
    : t("context.adviseHeart", {}, "Fit your starter heart in Build first.");
}

export function ownerName(t: Translate, game: GameState, source: PowerSource): string {
  // A heart belongs to the account of its home, whoever operates it. A relay goes by the one who
  // attuned it.
  const ownerId = source.kind === "home" ? source.accountId : attunerOf(game, source);
  const home = game.homes.find((one) => one.ownerId === ownerId);
  // Homes are searched first, then the player's own crew. An owner found in neither is called by
  // the general word for an explorer.
  const owner = home ?? ownCrew(game)?.members.find(({ accountId }) => accountId === ownerId);
  return owner?.characterName || owner?.username || t("map.role.other", {}, "Explorer");
}

/** An apparatus works for whoever uses it, but is owed to whoever attuned it. */
function attunerOf({ powerSources }: GameState, used: Extract<PowerSource, { kind: "relay" }>): string {
  // The source in use can name its user as controller, so the attuner is looked up by relayId
  // among the game's sources. If it is not listed there, the controller of the used one has to do.
  const attuned = powerSources.find((source) => source.kind === "relay" && source.relayId === used.relayId);
  return (attuned ?? used).controllerId;
}

export function memberName(t: Translate, game: GameState, accountId: string): string {
  const member = ownCrew(game)?.members.find((one) => one.accountId === accountId);
  return member?.characterName || member?.username || t("map.role.group", {}, "Group member");
}

export function sourceDescription(t: Translate, game: GameState, source: PowerSource): string {
  const { kind, affinity, channel, controllerId } = source;
  const whose = { name: ownerName(t, game, source), family: heartName(t, affinity) };
  if (kind === "relay") return t("context.theirApparatus", whose, "{{name}}’s {{family}} apparatus");
  const fitting = t("context.theirHeart", whose, "{{name}}’s {{family}} fitting");
  // Only on channel 1 is the one who operates the fitting named besides its owner.
  if (channel !== 1) return fitting;
  const name = memberName(t, game, controllerId);
  return `${fitting} · ${t("context.operating", { name }, "{{name}} operating")}`;
}

export function sourceRole(
  t: Translate,
  game: GameState,
  { kind, affinity, channel, controllerId }: PowerSource,
): string {
  if (kind === "relay")
    return t("context.apparatus", { family: heartName(t, affinity) }, "{{family}} apparatus");
  return channel === 1 ? memberName(t, game, controllerId) : powerName(t, affinity);
}
