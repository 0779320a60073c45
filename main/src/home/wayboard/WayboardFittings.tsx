/*
 * Shows the two sockets of a Wayboard, one at a time, and sends orders to fit a Frame, swap it or
 * take the canopy off. The outer component keeps only which socket is open; Socket reads what is
 * fitted from the board and the matching Frames from the game state, and lets one be picked. An
 * order changes nothing locally: the display follows `board` and the game state as they arrive.
 */
import { WAYBOARD_SOCKET_SHAPES, type WayboardSocket } from "@brindova/content/crafting/wayboard";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { useState } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useGame, usePending } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { finishName } from "../../inventory/crafting/joinery/plans";
import { PickField, usePick } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { BuildingPartArt } from "../../ui/ItemArt/BuildingPartArt";
import { Shelf } from "../../ui/Shelf";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { order } from "../manage/link";
import { fittedIn, framesFor } from "./frames";

interface WayboardFittingsProps {
  board: WorldStructure;
  back(): void;
  close(): void;
}

/** The Frames of a Wayboard: its sign, and a canopy if one likes. */
export function WayboardFittings({ board, back, close }: WayboardFittingsProps) {
  const { t } = useI18n();
  // Also the `key` of Socket below, so switching mounts it anew and a Frame picked for the sign
  // isn't carried over to the canopy.
  const [socket, setSocket] = useState<WayboardSocket>("sign");
  // `name` is the fuller text for the accessible label. The sign has none, so its button gets no
  // aria-label and is read by its visible text.
  const sockets = [
    { id: "sign", label: t("wayboard.sign", {}, "Sign") },
    {
      id: "canopy",
      label: t("wayboard.canopyShort", {}, "Canopy"),
      name: t("wayboard.canopy", {}, "Curved canopy"),
    },
  ] as const;
  return (
    <Shelf
      corner
      title={t("wayboard.fittings", {}, "Wayboard fittings")}
      onClose={close}
      closeLabel={t("wayboard.closeFittings", {}, "Close Wayboard fittings")}
    >
      <div className="building-actions">
        <HudButton
          icon="back"
          aria-label={t("wayboard.back", {}, "Back to Wayboard actions")}
          onPress={back}
        />
        <fieldset className="building-actions" aria-label={t("wayboard.socket", {}, "Wayboard socket")}>
          {sockets.map(({ id, label, ...more }) => (
            <HudButton
              key={id}
              aria-label={"name" in more ? more.name : undefined}
              pressed={socket === id}
              onPress={() => setSocket(id)}
            >
              {label}
            </HudButton>
          ))}
        </fieldset>
      </div>
      <Socket key={socket} board={board} socket={socket} />
    </Shelf>
  );
}

function Socket({ board, socket }: { board: WorldStructure; socket: WayboardSocket }) {
  const shell = useShellServices();
  const { t } = useI18n();
  const pending = useUntilSeen(usePending());
  const frames = framesFor(useGame(), socket);
  // With no Frame chosen, the hint to make one takes the place of the field and the button.
  const [chosen, choose] = usePick(frames);
  // Nothing for an open socket; the picture then shows the chosen Frame, or the bare shape if
  // there is none.
  const fitted = fittedIn(board.wayboardFittings ?? {}, socket);
  const shape = WAYBOARD_SOCKET_SHAPES[socket];
  const isSign = socket === "sign";
  const pictureTitle = isSign
    ? t("joinery.straightPart", {}, "Straight Frame")
    : t("joinery.bowedPart", {}, "Bowed Frame");
  // One command for both: with `frame_id` it fits that Frame, without it the socket is cleared.
  // The key is left out and not sent as undefined. The button that passes no id shows only for a
  // fitted canopy, so the sign can be swapped here but not emptied.
  const refit = (frame_id?: string) =>
    order(shell, "WAYBOARD_REFIT", { structure_id: board.id, socket, ...(frame_id && { frame_id }) });
  // The full wording for the accessible label. The visible text is shorter and goes by `fitted`
  // alone, so an open sign socket shows "Fit" while its label says "Refit sign".
  const fitLabel = isSign
    ? t("wayboard.refitSign", {}, "Refit sign")
    : fitted
      ? t("wayboard.refitCanopy", {}, "Refit canopy")
      : t("wayboard.fitCanopy", {}, "Fit canopy");
  return (
    <>
      <p className="wayboard-socket" role="status">
        <svg viewBox="0 0 48 48" width="24" height="24" role="img" aria-label={pictureTitle}>
          <BuildingPartArt itemId="FRAME" frame={fitted ? { shape, ...fitted } : (chosen ?? { shape })} />
        </svg>
        {fitted
          ? t("wayboard.installedFinish", { finish: finishName(t, fitted.finish) }, "Fitted · {{finish}}")
          : t("wayboard.openSocket", {}, "Open socket")}
      </p>
      {chosen ? (
        <>
          <PickField
            label={t("wayboard.chooseFrame", {}, "Frame to fit")}
            options={frames.map(({ id, finish }) => ({ id, label: finishName(t, finish) }))}
            picked={chosen.id}
            pick={choose}
            disabled={pending}
          />
          <span>{finishName(t, chosen.finish)}</span>
          <HudButton look="primary" aria-label={fitLabel} pending={pending} onPress={() => refit(chosen.id)}>
            {fitted ? t("wayboard.refitShort", {}, "Refit") : t("wayboard.fitShort", {}, "Fit")}
          </HudButton>
        </>
      ) : (
        <p>{t("wayboard.makeFrame", { frame: pictureTitle }, "Make a {{frame}} at the Timber Workbench.")}</p>
      )}
      {!isSign && fitted && (
        <>
          <HudButton
            aria-label={t("wayboard.removeCanopy", {}, "Remove canopy")}
            aria-describedby="canopy-return"
            pending={pending}
            onPress={() => refit()}
          >
            {t("wayboard.removeShort", {}, "Remove")}
          </HudButton>
          <p id="canopy-return">
            {t("wayboard.canopyReturn", {}, "The removed Frame returns to your Folio.")}
          </p>
        </>
      )}
    </>
  );
}
