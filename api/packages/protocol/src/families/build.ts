/*
 * Payloads for placing, moving, upgrading and fitting structures, and the views that show how much
 * of a home's allowances is used. Most permitted names come from the content package, so a new
 * style or fitting is accepted here once it is listed there. The commands join those of the other
 * families in `COMMAND_PAYLOADS`.
 */
import { COMMISSIONED_DEPENDENCY_IDS } from "@brindova/content/buildings/hierarchy-data";
import { HOUSE_DECORATION_LIMIT_MAX, HOUSE_LAYOUT_LIMIT } from "@brindova/content/game/home-island";
import { HOUSE_FINISHES, HOUSE_STYLES } from "@brindova/content/house-styles";
import { FITTING_SOURCE_IDS } from "@brindova/content/regional/fittings";
import { REGIONAL_FITTING_IDS } from "@brindova/content/regional/ids";
import { always, closed, distinct, flag, list, oneOf, optional, text, whole } from "../schema";
import {
  BuildingTemplateIdSchema,
  ItemIdSchema,
  MAX_REVISION,
  MachineIdSchema,
  NamedX,
  NamedY,
  PlaceableTemplateIdSchema,
  Rotation,
  TileCellX,
  TileCellY,
  Uuid,
} from "../values";

/** Placing structures and looking after them. */

export const HouseStyleSchema = oneOf(HOUSE_STYLES);
export const HouseFinishSchema = oneOf(HOUSE_FINISHES);
export const RegionalFittingIdSchema = oneOf(REGIONAL_FITTING_IDS);

/**
 * The limit holds for one entry, not for the command: eight entries for a machine can bring up to
 * 40,000 items, and sixteen for a building up to 80,000.
 */
const Contribution = closed({ item_id: ItemIdSchema, qty: whole(1, 5000) });

/**
 * Shared by placing and moving, so a move names its full destination: the cell must be sent even
 * when only the rotation changes.
 */
const place = {
  island_id: Uuid,
  cell_x: TileCellX,
  cell_y: TileCellY,
  rotation: Rotation,
  /** Placed in the open world, not on the home's own grid. */
  world: optional(flag()),
};

/**
 * Ids of single pieces are optional because they matter to some templates only, but
 * `pavilion_components` must hold exactly five different ids when it is sent. The revision of a
 * house's appearance stops one below `MAX_REVISION`, so the number after any accepted one still
 * fits. That style and finish exclude `reset` is not part of the shape, since all three are merely
 * optional.
 */
export const BUILD_COMMANDS = {
  BUILD_PLACE: closed({
    ...place,
    template_id: PlaceableTemplateIdSchema,
    /** The planter bed or the flower that is set down. */
    cultivation_item_id: optional(Uuid),
    pavilion_components: optional(distinct(Uuid, 5, 5)),
    wayboard_frame_id: optional(Uuid),
  }),
  BUILD_MOVE: closed({ ...place, structure_id: Uuid }),
  /** Either `style` and `finish`, or `reset` alone. */
  HOUSE_APPEARANCE_SET: closed({
    structure_id: Uuid,
    revision: whole(0, MAX_REVISION - 1),
    reset: optional(always(true)),
    style: optional(HouseStyleSchema),
    finish: optional(HouseFinishSchema),
  }),
  BUILD_REMOVE: closed({ island_id: Uuid, structure_id: Uuid }),
  /** Begins it; the input frames that follow keep it going. */
  BUILD_DISMANTLE: closed({ structure_id: Uuid }),
  BUILD_UPGRADE: closed({ structure_id: Uuid }),
  PLOT_CLAIM: closed({ target_x: NamedX, target_y: NamedY, label: optional(text(1, 64)) }),
  PLOT_ABANDON: closed({}),
  REGIONAL_FIT: closed({ structure_id: Uuid, item_id: RegionalFittingIdSchema }),
  REGIONAL_UNFIT: closed({ structure_id: Uuid }),
  REGIONAL_SURVEY: closed({ structure_id: Uuid, source_id: oneOf(FITTING_SOURCE_IDS) }),
  MACHINE_BUILD: closed({ structure_id: Uuid, machine_id: MachineIdSchema }),
  MACHINE_CONTRIBUTE: closed({
    structure_id: Uuid,
    machine_id: MachineIdSchema,
    contributions: list(Contribution, 1, 8),
  }),
  BUILDING_UPGRADE_CONTRIBUTE: closed({ structure_id: Uuid, contributions: list(Contribution, 1, 16) }),
};

/** How much of the home's allowance of installed works is used. */
export const HomeInfrastructure = closed({
  used: whole(0),
  limit: whole(1),
  commissioned: list(oneOf(COMMISSIONED_DEPENDENCY_IDS), 0, COMMISSIONED_DEPENDENCY_IDS.length),
  installedBuildings: list(BuildingTemplateIdSchema, 0, 32),
  installedMachines: list(MachineIdSchema, 0, 16),
});

/**
 * `limit` is one of two fixed values, and a number between them is refused. `used` has no upper
 * bound, so a home above its limit can still be shown.
 */
export const HomeDecorations = closed({
  used: whole(0),
  limit: oneOf([HOUSE_LAYOUT_LIMIT, HOUSE_DECORATION_LIMIT_MAX]),
});
