/*
 * Renders one pick field per socket and a single button that hands all picked part ids over
 * together. The picks live here as wishes; on each render socketChoices turns them into what is
 * really chosen, so a part that has vanished drops out by itself. The button stays disabled while
 * a reason to block is given or a socket is still empty.
 */
import { useState } from "react";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { isFillable, type Part, type Socket, socketChoices } from "./sockets";
import "./parts.css";

interface PavilionFittingsPickerProps {
  sockets: readonly Socket[];
  parts?: readonly Part[];
  pending: boolean;
  /** Why nothing can be fitted at the moment. */
  blocked?: string;
  /** What the button says. */
  label: string;
  /** Takes the chosen parts in the order of the sockets. */
  onFit(partIds: string[]): void;
}

/** A part for each socket, and then all are fitted at once. */
export function PavilionFittingsPicker(props: PavilionFittingsPickerProps) {
  const { t, locale } = useI18n();
  const { sockets, parts = [], pending, blocked, label, onFit } = props;
  // Keyed by the index in `sockets`, so the picks keep their meaning only while that list keeps
  // its order.
  const [wishes, setWishes] = useState<Readonly<Record<number, string>>>({});
  const choices = socketChoices(sockets, parts, wishes, t);
  // In socket order, with an empty string for an open socket; that string is what keeps the button
  // disabled below.
  const chosen = choices.map((choice) => choice.chosen);
  // Decides only the wording of the hint, not whether it shows.
  const needsLens = sockets.some(({ item }) => item === "LENS_ASSEMBLY");
  return (
    <div className="fittings-picker">
      {choices.map((choice, index) => (
        <PickField
          key={sockets[index].label}
          label={told(locale, sockets[index].label)}
          options={choice.options}
          picked={choice.chosen}
          pick={(id) => setWishes({ ...wishes, [index]: id })}
          disabled={pending}
        />
      ))}
      {!choices.every(isFillable) && (
        <p>
          {needsLens
            ? t(
                "build.prepareWithLens",
                {},
                "Prepare Frames and Footings at the public Workbench and a Lens Assembly at public Optics.",
              )
            : t("build.prepareParts", {}, "Prepare Frames and Footings at the public Workbench.")}
        </p>
      )}
      {blocked && <p role="status">{blocked}</p>}
      <HudButton
        look="primary"
        pending={pending}
        disabled={blocked !== undefined || chosen.includes("")}
        onPress={() => onFit(chosen)}
      >
        {label}
      </HudButton>
    </div>
  );
}
