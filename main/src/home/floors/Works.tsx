/*
 * Offers the work on one floor: a room, the stairs to it, furnishings and dismantling. The plan
 * says what is possible, the picks hold what the player chose, and the stock decides whether it
 * can be paid. Each order names the revision of the layout it was planned on, and a refusal is
 * shown under the button it belongs to. Stairs are offered only while the floor has a room,
 * support and no stairs yet; furnishing needs a room, and dismantling something to take down.
 */
import { upgradeCostItems } from "@brindova/content/buildings/upgrades";
import { ROOM_FURNISHINGS, type RoomFurnishingId, VERTICAL_MODULE_COSTS } from "@brindova/content/cabin";
import type { DecorationUsage } from "@brindova/content/game/home-island";
import type { VerticalHomeLayout } from "@brindova/rules/house/rooms";
import { useGame } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import { costText, meetsRequirements } from "../../inventory/materials";
import { PickField, usePick } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { ComponentStockLine, stockFor } from "../parts/ComponentStockLine";
import { type FloorPlan, FURNISHING_OPTIONS, floorName, furnishingSpot, type VerticalSurvey } from "./board";
import { Grounds, slotId } from "./Grounds";
import { type Orders, Refusal } from "./orders";
import { PartsNeeded } from "./PartsNeeded";

/**
 * Takes in order and refused from Orders, so the parts below send and report through the same pair
 * as the board.
 */
interface WorksProps extends Orders {
  layout: VerticalHomeLayout;
  /** Of the layout. */
  revision: number;
  decorations: DecorationUsage | undefined;
  plan: FloorPlan;
  survey: VerticalSurvey | null;
  pending: boolean;
}

/** What can be built, furnished and taken down on a floor. */
export function Works({ plan, survey, pending, ...props }: WorksProps) {
  // Kept whole besides t, because costText takes the whole object.
  const i18n = useI18n();
  const { t } = i18n;
  // What stays in props goes on to Furnishing and Dismantling as it is. The plan and pending were
  // taken out above and are handed over by name; the survey is not, since neither part needs it.
  const { revision, order, refused } = props;
  const { floor, inner, isSupported, legalRooms, legalStairs, rooms, stair } = plan;
  const { you } = useGame();
  // The price of a room depends on the floor, so it comes from the plan. A stair link costs the
  // same on every floor.
  const roomStock = stockFor(you, plan.roomCost);
  const stairStock = stockFor(you, VERTICAL_MODULE_COSTS.stairLink);
  // The id is the one that Grounds gives for a tap, so the plan and the field move the same
  // choice. A place at x 2, y 3 becomes "2:3" with the label "(2, 3)".
  const slots = legalRooms.map((place) => ({ ...place, id: slotId(place), label: at(place) }));
  // Undefined when there is nothing to choose, as before the survey has come. The button is then
  // disabled, and its handler checks again.
  const [slot, pickSlot] = usePick(slots);
  // The rotation is part of the id, as one cell may be offered in several directions: x 4, y 2 at
  // 90 degrees is "4:2:90", and at 180 it is another option.
  const steps = legalStairs.map((place) => ({
    ...place,
    id: `${place.x}:${place.y}:${place.rotation}`,
    label: `${at(place)} · ${place.rotation}°`,
  }));
  const [step, pickStep] = usePick(steps);
  return (
    <>
      <Grounds
        plan={plan}
        survey={survey}
        chosen={slot}
        pick={isSupported && !pending ? pickSlot : undefined}
      />
      <PickField
        label={t("floors.roomSlot", {}, "Room slot")}
        options={
          slots.length > 0
            ? slots
            : [{ id: "", label: t("floors.noRoomSlot", {}, "No supported room position") }]
        }
        picked={slot?.id}
        pick={pickSlot}
        disabled={pending || slots.length === 0 || !isSupported}
      />
      {slots.length > 0 && (
        <small>
          {t(
            "floors.slotMeans",
            {},
            "The numbers count the squares of the plan: first to the right, then down.",
          )}
        </small>
      )}
      <PartsNeeded stock={roomStock} needs={plan.roomCost} />
      <HudButton
        look="primary"
        disabled={pending || !slot || !isSupported || !meetsRequirements(roomStock, plan.roomCost)}
        onPress={() => slot && order("HOME_VERTICAL_BUILD_ROOM", { floor, x: slot.x, y: slot.y, revision })}
      >
        {t("floors.buildRoom", { cost: costText(i18n, plan.roomCost) }, "Build room · {{cost}}")}
      </HudButton>
      <Refusal of="HOME_VERTICAL_BUILD_ROOM" refused={refused} />
      {!stair && rooms.length > 0 && isSupported && (
        <>
          <PickField
            label={t("floors.stairsBetween", { inner, floor }, "Stairs ({{inner}}↔{{floor}})")}
            options={
              steps.length > 0
                ? steps
                : [{ id: "", label: t("floors.noStairSlot", {}, "No clear stair position") }]
            }
            picked={step?.id}
            pick={pickStep}
            disabled={pending || steps.length === 0}
          />
          <PartsNeeded stock={stairStock} needs={VERTICAL_MODULE_COSTS.stairLink} />
          <HudButton
            look="primary"
            disabled={pending || !step || !meetsRequirements(stairStock, VERTICAL_MODULE_COSTS.stairLink)}
            onPress={() => {
              // Narrows the type for the lines below; the button is disabled without a step.
              if (!step) return;
              // The floors keep the direction of the survey, from the inner floor to this one.
              // Only their names change to the form that the order uses.
              const { fromFloor: from_floor, toFloor: to_floor, x, y, rotation } = step;
              order("HOME_VERTICAL_BUILD_STAIR", { from_floor, to_floor, x, y, rotation, revision });
            }}
          >
            {t(
              "floors.buildStairs",
              { cost: costText(i18n, VERTICAL_MODULE_COSTS.stairLink) },
              "Build stairs · {{cost}}",
            )}
          </HudButton>
          <Refusal of="HOME_VERTICAL_BUILD_STAIR" refused={refused} />
        </>
      )}
      {rooms.length > 0 && <Furnishing {...props} plan={plan} pending={pending} />}
      {plan.targets.length > 0 && <Dismantling {...props} plan={plan} pending={pending} />}
    </>
  );
}

/**
 * The player picks a room and an item but no position: the first free spot is found for them. The
 * order repeats the rotation of 0 with which furnishingSpot tried that spot; another rotation here
 * would send a placement that was never checked.
 */
function Furnishing({ plan, pending, ...props }: Omit<WorksProps, "survey">) {
  const { t } = useI18n();
  const { you } = useGame();
  const { layout, decorations, revision, order, refused } = props;
  const { floor, rooms } = plan;
  // Chosen from the rooms of this floor only, so the floor and the room in the order belong
  // together.
  const [room, pickRoom] = usePick(rooms);
  const [item, pickItem] = usePick(FURNISHING_OPTIONS, "LANTERN");
  // The cast holds because the options are made from ROOM_FURNISHING_IDS.
  const template = item?.id as RoomFurnishingId;
  // Searched again at each render, so a piece just placed moves the next one on. Undefined, for
  // want of a room or of a free spot, disables the button.
  const spot = room && furnishingSpot(layout, decorations, room, template);
  // Follows the chosen item, and with it the stock line and the check on the button.
  const needs = upgradeCostItems(ROOM_FURNISHINGS[template]);
  const stock = stockFor(you, needs);
  return (
    <fieldset className="floor-works" disabled={pending}>
      <legend>{t("floors.furnish", { floor: floorName(t, floor) }, "Furnish {{floor}}")}</legend>
      <PickField
        label={t("floors.room", {}, "Room")}
        options={rooms.map((one) => ({ id: one.id, label: at(one) }))}
        picked={room?.id}
        pick={pickRoom}
      />
      <PickField
        label={t("floors.item", {}, "Item")}
        options={FURNISHING_OPTIONS.map(({ id, label }) => ({ id, label: buildingName(t, id, label) }))}
        picked={template}
        pick={pickItem}
      />
      <ComponentStockLine stock={stock} needs={needs} />
      <HudButton
        disabled={!spot || !meetsRequirements(stock, needs)}
        onPress={() =>
          room &&
          spot &&
          order("HOME_VERTICAL_FURNISH", {
            floor,
            module_id: room.id,
            template_id: template,
            ...spot,
            rotation: 0,
            revision,
          })
        }
      >
        {t("floors.placeFurnishing", {}, "Place furnishing")}
      </HudButton>
      <Refusal of="HOME_VERTICAL_FURNISH" refused={refused} />
    </fieldset>
  );
}

/**
 * Takes down either one chosen target or the whole ordered list. A blocked target stays in the
 * list, marked as locked and with its reason below, so the player learns what has to go first.
 */
function Dismantling({ plan, pending, revision, order, refused }: Omit<WorksProps, "survey">) {
  const { t } = useI18n();
  // Already in the order in which the steps can be taken, so it is sent as it stands, as one order
  // of the kind "plan". Sorting or filtering it here would break that order.
  const { targets, clearing } = plan;
  // Its blocker locks only the button for a single item. The ordered clear looks at the number of
  // steps alone, and can be open while the chosen target is locked.
  const [target, pickTarget] = usePick(targets);
  return (
    <fieldset className="floor-works" disabled={pending}>
      <legend>{t("floors.dismantling", {}, "Safe structural dismantling")}</legend>
      <PickField
        label={t("floors.target", {}, "Target")}
        options={targets.map(({ id, label, blocker }) => ({
          id,
          label: blocker ? t("floors.locked", { label }, "{{label}} (locked)") : label,
        }))}
        picked={target?.id}
        pick={pickTarget}
      />
      {target?.blocker && <p>{target.blocker}</p>}
      <div className="item-actions">
        <HudButton
          disabled={!target || Boolean(target.blocker)}
          onPress={() =>
            target &&
            order("HOME_VERTICAL_DISMANTLE", { target_kind: target.kind, target_id: target.id, revision })
          }
        >
          {t("floors.dismantle", {}, "Dismantle item")}
        </HudButton>
        <HudButton
          disabled={clearing.length === 0}
          onPress={() =>
            order("HOME_VERTICAL_DISMANTLE", { target_kind: "plan", steps: [...clearing], revision })
          }
        >
          {t("floors.orderedClear", { count: clearing.length }, "Ordered clear ({{count}})")}
        </HudButton>
      </div>
      <Refusal of="HOME_VERTICAL_DISMANTLE" refused={refused} />
    </fieldset>
  );
}

/**
 * For labels only. It does not round, unlike its namesake in board.ts, which also has to name
 * furnishings.
 */
const at = ({ x, y }: { x: number; y: number }) => `(${x}, ${y})`;
