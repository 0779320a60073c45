/*
 * Handles what makers learn, the Frames they take apart and the credit they get when their parts
 * are used. Lessons and designs are checked by the rules, and learned then stores the new
 * practices. Taking a Frame apart goes through world.apply instead, as it changes goods and parts
 * as well. Handlers that work at a machine call requireMachine first, while creditMakers needs no
 * machine and may change the record of somebody other than the acting player.
 */
import type { ModuleKind } from "@brindova/content/cabin";
import type { CraftAccomplishment } from "@brindova/content/crafting/expertise";
import { CONFIGURED_FRAME_LIMIT, type FrameConfiguration } from "@brindova/content/crafting/joinery";
import { forDevelopers } from "@brindova/content/result";
import type { Player } from "@brindova/protocol/gameState";
import { disassembleFrame } from "@brindova/rules/play/practice/frames";
import {
  checkPart,
  checkWayboardLayout,
  earn,
  learnJoinery,
  type PracticeId,
  type Practices,
  practiceProgress,
} from "@brindova/rules/play/practice/practices";
import { turnedInto } from "@brindova/rules/play/trade/goods";
import { Refusal } from "../../refusal";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import { granted } from "../../world/settle";
import type { Command, Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { type FittedPart, isRegular, partsOf } from "../parts/parts";
import { requireMachine } from "./machine";

/** What makers learn at a Workbench and at an Optics Bench. */

export const learn: Command<"JOINERY_LEARN"> = (world, player, { structure_id, lesson, layout }) => {
  requireMachine(world, player, structure_id, "MACHINE_WORKBENCH");
  const { practices } = player.record;
  // A layout is checked as a design, and the other lessons go through learnJoinery. The layout is
  // optional in the message, so it has to be asked for here.
  if (lesson !== "layout") return learned(player, granted(learnJoinery(practices, lesson)));
  if (!layout) throw new Refusal("BAD_MESSAGE", forDevelopers("Choose a layout."));
  return learned(player, granted(checkWayboardLayout(practices, layout)));
};

export const showDesign: Command<"CRAFT_DESIGN"> = (world, player, { structure_id, practice, part }) => {
  const machine = practice === "masonry" ? "MACHINE_WORKBENCH" : "MACHINE_OPTICS";
  requireMachine(world, player, structure_id, machine);
  return learned(player, granted(checkPart(player.record.practices, practice, part)));
};

function learned({ record }: LivePlayer, { practices, text }: { practices: Practices; text: string }): Reply {
  // The record is written directly, so its version is raised here as well. Callers pass only
  // granted results, and a refusal leaves both untouched.
  record.practices = practices;
  record.stateVersion++;
  return { message: text };
}

/** Takes one particular Frame apart. */
export const recoverFrame: Command<"JOINERY_RECOVER"> = (world, player, { structure_id, frame_id }) => {
  requireMachine(world, player, structure_id, "MACHINE_WORKBENCH");
  // Only bowed or painted Frames are searched, so the id of a plain one is answered with NOT_FOUND
  // too.
  const frame = shapedFrames(player).find(({ id }) => id === frame_id);
  if (!frame) throw new Refusal("NOT_FOUND", "You no longer have that Frame.");
  const maker = makerOf(world, player);
  const apart = granted(disassembleFrame(maker, configurationOf(frame)));
  // The Frame is exchanged for the inputs that disassembleFrame names. Both steps can refuse, and
  // they run before apply, so goods, parts and the count change together or not at all.
  const taken = granted(turnedInto(maker, apart, [{ itemId: frame.item }], apart.inputs));
  const parts = partsOf(player).filter(({ id }) => id !== frame_id);
  const framesTakenApart = player.record.framesTakenApart + 1;
  return {
    message: world.apply(player, { ...taken, changes: { ...taken.changes, parts, framesTakenApart } }),
  };
};

/** Bowed or painted: plain ones are as good as each other. */
function shapedFrames(player: LivePlayer): FittedPart[] {
  return partsOf(player).filter((part) => part.item === "FRAME" && (part.finish || !isRegular(part)));
}

function configurationOf({ variant, finish }: FittedPart): FrameConfiguration {
  // Any variant other than "bowed" counts as straight, and an unpainted Frame gets no finish key
  // at all.
  return { shape: variant === "bowed" ? "bowed" : "straight", ...(finish && { finish }) };
}

export function progressOf(player: LivePlayer): Pick<Player, "joinery" | "technicalWorkshops"> {
  const { joinery, masonry, lightcraft, lessons } = player.record.practices;
  // Shows only the last Frames in the list, up to the limit. Earlier ones are still owned, and
  // recoverFrame still finds them by id.
  const configuredFrames = shapedFrames(player)
    .slice(-CONFIGURED_FRAME_LIMIT)
    .map((frame) => ({ id: frame.id, ...configurationOf(frame) }));
  return {
    joinery: { ...practiceProgress(joinery), lessons: [...lessons], configuredFrames },
    technicalWorkshops: { masonry: practiceProgress(masonry), lightcraft: practiceProgress(lightcraft) },
  };
}

const CRAFTS: Readonly<Record<ModuleKind, PracticeId>> = {
  FRAME: "joinery",
  FOOTING: "masonry",
  LENS_ASSEMBLY: "lightcraft",
};

/** Where a fitted part counts for its craft, and for how much. */
const USES = {
  wayboard: { FRAME: "first-installed-output" },
  room: {
    FRAME: "second-purpose",
    FOOTING: "first-installed-output",
    LENS_ASSEMBLY: "first-installed-output",
  },
  greenhouse: { FOOTING: "second-purpose" },
  chartHouse: { LENS_ASSEMBLY: "second-purpose" },
  lookout: { FRAME: "lasting-place" },
  project: {
    FRAME: "accepted-component-job",
    FOOTING: "accepted-component-job",
    LENS_ASSEMBLY: "accepted-component-job",
  },
} as const;

/** Parts were fitted somewhere, or given for a project. It counts for who made them, also when they are away. */
export function creditMakers(world: World, place: keyof typeof USES, parts: readonly FittedPart[]): void {
  // The wider type lets a kind that does not count in this place come out as undefined. In a
  // greenhouse a FOOTING earns its maker "second-purpose" in masonry, and a FRAME earns nothing.
  const uses: Readonly<Partial<Record<ModuleKind, CraftAccomplishment>>> = USES[place];
  for (const { item, makerId } of parts) {
    const use = uses[item];
    const maker = use && makerId ? world.playerWith(makerId) : undefined;
    // Practices are read afresh for each part, so two parts by the same maker build on each other.
    // Parts without a known maker are passed over.
    if (use && maker) maker.record.practices = earn(maker.record.practices, CRAFTS[item], use);
  }
}
