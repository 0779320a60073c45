import { FLOOR_IDS, ROOM_FURNISHING_IDS } from "@brindova/content/cabin";
import { HOUSE_DECORATION_LIMIT_MAX } from "@brindova/content/game/home-island";
import { always, anything, closed, flag, list, number, type Of, oneOf, optional, whole } from "../schema";
import { PortalAccess, Rotation, Uuid } from "../values";

/** The player's own house: its portal, its bed, and the floors above and below. */

/** 0 is the ground floor. */
export const Floor = whole(-2, 2);

/** What an interior belongs to. */
export const InteriorTemplateId = oneOf([
  "GUILD_CHAPTERHOUSE",
  "CABIN",
  "WORKSHOP",
  "SAWMILL",
  "BLACKSMITH",
  "FOUNDRY",
  "BOATHOUSE",
  "STUDIO_HALL",
  "FARM_BARN",
]);

const FloorPart = oneOf(["furnishing", "stair", "room"]);

/** The revision that the player's board shows. */
const seen = { revision: optional(whole(1)) };
const module = { x: whole(-10, 20), y: whole(-10, 20) };

export const HOME_COMMANDS = {
  HOME_PORTAL_SUMMON: closed({ access: PortalAccess }),
  HOME_PORTAL_DISMISS: closed({ portal_id: Uuid }),
  CABIN_SLEEP: closed({}),
  HOME_VERTICAL_SURVEY: closed({ preview_floor: optional(Floor), cancel: optional(flag()) }),
  HOME_VERTICAL_BUILD_ROOM: closed({ ...seen, floor: Floor, ...module }),
  HOME_VERTICAL_BUILD_STAIR: closed({
    ...seen,
    /** The one nearer to the ground. */
    from_floor: Floor,
    to_floor: Floor,
    ...module,
    rotation: oneOf([0, 90]),
  }),
  /** `x` and `y` are measured inside the room. */
  HOME_VERTICAL_FURNISH: closed({
    ...seen,
    floor: Floor,
    module_id: Uuid,
    template_id: oneOf(ROOM_FURNISHING_IDS),
    x: number(0, 256),
    y: number(0, 192),
    rotation: Rotation,
  }),
  HOME_VERTICAL_USE_STAIR: closed({ stair_id: Uuid }),
  /** One part by its id, or with "plan" all of `steps` in their order. */
  HOME_VERTICAL_DISMANTLE: closed({
    ...seen,
    target_kind: oneOf(["furnishing", "stair", "room", "plan"]),
    target_id: optional(Uuid),
    steps: optional(list(closed({ kind: FloorPart, id: Uuid }), 1, 128)),
  }),
};

/** Rooms, stairs and furnishings are read by the rules of the house's layout, which drop what they don't know. */
export const VerticalHomeSchema = closed({
  homeId: Uuid,
  ownerId: Uuid,
  revision: whole(1),
  floors: list(oneOf(FLOOR_IDS), 1, 5),
  rooms: list(anything(), 0, 64),
  stairs: list(anything(), 0, 32),
  furnishings: list(anything(), 0, HOUSE_DECORATION_LIMIT_MAX),
  migratedFromGround: always(true),
});

export type VerticalHome = Of<typeof VerticalHomeSchema>;
