import { type RoomFurnishingId, VERTICAL_MODULE_COSTS } from "@brindova/content/cabin";
import type { DecorationUsage } from "@brindova/content/game/home-island";
import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import { readHouseLayout } from "@brindova/rules/house/read";
import type { VerticalHomeLayout } from "@brindova/rules/house/rooms";
import { useEffect, useRef, useState } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useGame, usePending } from "../../harbour/shell/world";
import { type Translate, useI18n } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import { ownedCount } from "../../inventory/crafting/workplace";
import { costText, meetsRequirements } from "../../inventory/materials";
import { PickField, usePick } from "../../ui/choices";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { ErrorLine } from "../../ui/StatusLine";
import { order } from "../manage/link";
import { componentStock } from "../parts/ComponentStockLine";
import {
  type CellState,
  type FloorPlan,
  FURNISHING_OPTIONS,
  floorName,
  furnishingSpot,
  groundCells,
  planFloor,
  roomPlaceAt,
  type VerticalSurvey,
} from "./board";
import { PartsNeeded } from "./PartsNeeded";
import "./floors.css";

const FLOOR_CHOICES = [1, 2, -1, -2];

function tabName(t: Translate, floor: number): string {
  return floor > 0
    ? t("floors.upper", { number: floor }, "Upper {{number}} (+{{number}})")
    : t("floors.basement", { number: -floor }, "Basement {{number}} (-{{number}})");
}

const EMPTY: VerticalHomeLayout = { rooms: [], stairs: [], furnishings: [] };

interface Refused {
  kind: CommandKind;
  reason: string;
}

interface Orders {
  order<Kind extends CommandKind>(kind: Kind, payload: CommandPayloads[Kind]): void;
  /** What the server did not do last. */
  refused: Refused | undefined;
}

/** The board on the ground floor of one's house, from which it grows up and down. */
export default function FloorBoard({ close }: { close(): void }) {
  const { you, verticalHome } = useGame();
  if (!you.surface) return null;
  return (
    <OpenBoard
      layout={readHouseLayout(verticalHome) ?? EMPTY}
      revision={verticalHome?.revision ?? 1}
      standsOn={you.surface.floor}
      decorations={you.homeDecorations}
      close={close}
    />
  );
}

function useOrders(): Orders {
  const shell = useShellServices();
  const [refused, setRefused] = useState<Refused>();
  return {
    refused,
    order(kind, payload) {
      setRefused(undefined);
      order(shell, kind, payload, ({ status, message = "" }) => {
        if (status === "error") setRefused({ kind, reason: message });
      });
    },
  };
}

interface BoardProps {
  layout: VerticalHomeLayout;
  revision: number;
  standsOn: number;
  decorations: DecorationUsage | undefined;
  close(): void;
}

function OpenBoard({ layout, revision, standsOn, decorations, close }: BoardProps) {
  const { t } = useI18n();
  const { order, refused } = useOrders();
  const pending = usePending();
  const [floor, setFloor] = useState(1);
  const latest = useShell(({ homeSurvey }) => homeSurvey) as VerticalSurvey | null;
  const survey = latest?.revision === revision ? latest : null;

  // Another way to send is no reason to look again.
  const send = useRef(order);
  send.current = order;
  // biome-ignore lint/correctness/useExhaustiveDependencies: every change of the house is looked at anew
  useEffect(() => send.current("HOME_VERTICAL_SURVEY", { preview_floor: floor }), [floor, revision]);

  const plan = planFloor(t, layout, survey, floor);
  return (
    <Dialog title={t("floors.title", {}, "Starter Floor Board")} shape="side" closesOutside onClose={close}>
      <fieldset
        className="floor-tabs"
        aria-label={t("floors.toSurvey", {}, "Floor to survey")}
        disabled={pending}
      >
        {FLOOR_CHOICES.map((choice) => (
          <HudButton
            key={choice}
            pressed={choice === floor}
            onPress={() =>
              choice === floor ? order("HOME_VERTICAL_SURVEY", { preview_floor: floor }) : setFloor(choice)
            }
          >
            {tabName(t, choice)}
          </HudButton>
        ))}
      </fieldset>
      <p role="status">
        {survey
          ? t(
              "floors.surveyed",
              { rooms: plan.rooms.length, slots: plan.legalRooms.length },
              "{{rooms}} built · {{slots}} legal slots",
            )
          : t("floors.surveying", {}, "Surveying supported ground…")}
        {decorations &&
          ` · ${t("build.houseDecorations", { used: decorations.used, limit: decorations.limit }, "{{used}}/{{limit}} House decorations")}`}
      </p>
      {!plan.isSupported && (
        <p>
          {t(
            "floors.unsupported",
            { inner: floorName(t, plan.inner), floor: floorName(t, floor) },
            "Build a {{inner}} room first to support {{floor}}.",
          )}
        </p>
      )}
      {standsOn === 0 ? (
        // Another floor begins with none of the choices of the last one.
        <Works
          key={floor}
          plan={plan}
          survey={survey}
          layout={layout}
          revision={revision}
          decorations={decorations}
          order={order}
          refused={refused}
          pending={pending}
        />
      ) : (
        <>
          <Grounds plan={plan} survey={survey} />
          <p>
            {t(
              "floors.returnToGround",
              {},
              "Return to the ground-floor Starter Floor Board to build or dismantle levels.",
            )}
          </p>
        </>
      )}
    </Dialog>
  );
}

interface WorksProps extends Pick<BoardProps, "layout" | "revision" | "decorations">, Orders {
  plan: FloorPlan;
  survey: VerticalSurvey | null;
  pending: boolean;
}

function Works({ plan, survey, pending, ...props }: WorksProps) {
  const i18n = useI18n();
  const { t } = i18n;
  const { revision, order, refused } = props;
  const { floor, inner, isSupported, legalRooms, legalStairs, rooms, stair } = plan;
  const stock = useStock();
  const slots = legalRooms.map((place) => ({ ...place, id: slotId(place), label: at(place) }));
  const [slot, pickSlot] = usePick(slots);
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
      <PartsNeeded stock={stock} needs={plan.roomCost} />
      <HudButton
        look={meetsRequirements(stock, plan.roomCost) ? "primary" : "plain"}
        disabled={pending || !slot || !isSupported}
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
          <PartsNeeded stock={stock} needs={VERTICAL_MODULE_COSTS.stairLink} />
          <HudButton
            look={meetsRequirements(stock, VERTICAL_MODULE_COSTS.stairLink) ? "primary" : "plain"}
            disabled={pending || !step}
            onPress={() => {
              if (!step) return;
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

/** The fitted parts, and what holds them together. */
function useStock(): Readonly<Record<string, number | undefined>> {
  const { you } = useGame();
  const { bag, houseStorage } = you;
  const bindings = bag ? ownedCount({ bag, houseStorage, hasBuiltHouse: true }, "REEDBINDING") : 0;
  return { ...componentStock(you), REEDBINDING: bindings };
}

function Furnishing({ plan, pending, ...props }: Omit<WorksProps, "survey">) {
  const { t } = useI18n();
  const { layout, decorations, revision, order, refused } = props;
  const { floor, rooms } = plan;
  const [room, pickRoom] = usePick(rooms);
  const [item, pickItem] = usePick(FURNISHING_OPTIONS, "LANTERN");
  const template = item?.id as RoomFurnishingId;
  const spot = room && furnishingSpot(layout, decorations, room, template);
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
      <HudButton
        disabled={!spot}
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

function Dismantling({ plan, pending, revision, order, refused }: Omit<WorksProps, "survey">) {
  const { t } = useI18n();
  const { targets, clearing } = plan;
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

/** Why nothing came of a button, right under it. */
function Refusal({ of: kind, refused }: { of: CommandKind; refused: Refused | undefined }) {
  const line = useRef<HTMLDivElement>(null);
  const reason = refused?.kind === kind ? refused.reason : "";
  useEffect(() => {
    if (reason) line.current?.scrollIntoView({ block: "nearest" });
  }, [reason]);
  return reason ? (
    <div ref={line}>
      <ErrorLine>{reason}</ErrorLine>
    </div>
  ) : null;
}

interface GroundsProps extends Pick<WorksProps, "plan" | "survey"> {
  chosen?: { x: number; y: number };
  /** By the id of a place for a room. */
  pick?(id: string): void;
}

/** For eyes and pointers: the fields beside it say and do the same in words. */
function Grounds({ plan, survey, chosen, pick }: GroundsProps) {
  const { t } = useI18n();
  const canPick = pick !== undefined && plan.legalRooms.length > 0;
  return (
    <>
      {canPick && <p>{t("floors.pick", {}, "Tap the plan where the new room should be.")}</p>}
      <div className="floor-grounds" aria-hidden="true">
        {groundCells(plan, chosen, survey).map((state, index) => {
          const place = canPick ? roomPlaceAt(plan, index) : undefined;
          return (
            <button
              key={index}
              type="button"
              tabIndex={-1}
              data-state={state}
              disabled={!place}
              onClick={() => place && pick?.(slotId(place))}
            />
          );
        })}
      </div>
      <ul className="floor-legend" aria-hidden="true">
        {LEGEND.filter(([state]) => state !== "free" || canPick).map(([state, name]) => (
          <li key={state} data-state={state}>
            {name(t)}
          </li>
        ))}
      </ul>
    </>
  );
}

const LEGEND: readonly (readonly [CellState, (t: Translate) => string])[] = [
  ["free", (t) => t("floors.legendFree", {}, "Free")],
  ["selected", (t) => t("floors.legendChosen", {}, "Chosen")],
  ["built", (t) => t("floors.legendBuilt", {}, "Room")],
  ["protected", (t) => t("floors.legendProtected", {}, "Taken")],
];

const slotId = ({ x, y }: { x: number; y: number }) => `${x}:${y}`;

const at = ({ x, y }: { x: number; y: number }) => `(${x}, ${y})`;
