/*
 * Shows the floors that a house can grow by, one at a time, and asks for a survey of the chosen
 * one. A change of floor or of the house's revision sends a survey order; the answer arrives
 * through the shell store, not as a result of the call. planFloor joins the layout with that
 * survey into a plan, which Works turns into building controls when the player stands on the
 * ground floor, and Grounds into a mere picture elsewhere.
 */
import type { DecorationUsage } from "@brindova/content/game/home-island";
import { readHouseLayout } from "@brindova/rules/house/read";
import type { VerticalHomeLayout } from "@brindova/rules/house/rooms";
import { useEffect, useRef, useState } from "react";
import { useShell } from "../../harbour/shell/store";
import { useGame, usePending } from "../../harbour/shell/world";
import { type Translate, useI18n } from "../../i18n";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { floorName, planFloor, type VerticalSurvey } from "./board";
import { Grounds } from "./Grounds";
import { useOrders } from "./orders";
import { Works } from "./Works";
import "./floors.css";

/**
 * In the order of the tabs. Zero is left out: it is the ground floor, and tabName would call it a
 * basement.
 */
const FLOOR_CHOICES = [1, 2, -1, -2];

function tabName(t: Translate, floor: number): string {
  // Basements are negative inside but counted upwards in the text: floor -2 gives number 2, so the
  // English reads "Basement 2 (-2)".
  return floor > 0
    ? t("floors.upper", { number: floor }, "Upper {{number}} (+{{number}})")
    : t("floors.basement", { number: -floor }, "Basement {{number}} (-{{number}})");
}

/**
 * Stands in for a layout that cannot be read, so that planFloor can search its lists without a
 * check for null.
 */
const EMPTY: VerticalHomeLayout = { rooms: [], stairs: [], furnishings: [] };

/** The board on the ground floor of one's house, from which it grows up and down. */
export default function FloorBoard({ close }: { close(): void }) {
  const { you, verticalHome } = useGame();
  // Without a surface there is no floor to stand on, and no board. The hooks with the board's
  // state are in OpenBoard, so this early return does not change their order.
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
  // Goes to Works in place of the plain pending, which still locks the floor tabs.
  const isBusy = useUntilSeen(pending);
  const [floor, setFloor] = useState(1);
  const latest = useShell(({ homeSurvey }) => homeSurvey) as VerticalSurvey | null;
  // A survey counts only for the layout it was made of: at revision 7 one of revision 6 is
  // dropped, and the status line says that surveying goes on. The floor is not compared here,
  // since planFloor keeps only the places that belong to the open floor.
  const survey = latest?.revision === revision ? latest : null;

  // Another way to send is no reason to look again.
  const send = useRef(order);
  // Renewed at each render, so the effect sends with the latest order without running again when
  // that function changes. Pressing the open floor's tab sends the same survey by hand, because
  // setting an equal floor would not start the effect.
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
          pending={isBusy}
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
