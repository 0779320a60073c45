import type { PavilionSlot } from "@brindova/content/pavilion";
import type { Translate } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { toldHere } from "../../i18n/told";

/** Which parts fit the sockets of a building. */

export interface Part {
  id: string;
  item: string;
  variant: string;
}

export type Socket = Pick<PavilionSlot, "label" | "item" | "variant">;

export interface SocketChoice {
  /** The chosen part; empty for none. */
  chosen: string;
  options: { id: string; label: string }[];
}

/** For each socket what can be chosen. A part fits one socket at a time, and one that is gone is chosen no more. */
export function socketChoices(
  sockets: readonly Socket[],
  parts: readonly Part[],
  wishes: Readonly<Record<number, string>>,
  t: Translate,
): SocketChoice[] {
  const fitting = sockets.map(({ item, variant }) =>
    parts.filter((part) => part.item === item && part.variant === variant),
  );
  const chosen = fitting.map((fits, index) => fits.find(({ id }) => id === wishes[index])?.id ?? "");
  return sockets.map(({ item, variant }, index) => {
    const isFree = (id: string) => chosen.every((other, at) => at === index || other !== id);
    const name = nameOfItem(t, item);
    const sameItem = parts.filter((part) => part.item === item);
    const options = fitting[index]
      .filter(({ id }) => isFree(id))
      .map((part) => ({ id: part.id, label: `${name} ${sameItem.indexOf(part) + 1}` }));
    return {
      chosen: chosen[index],
      options: [
        {
          id: "",
          label: t("build.choosePart", { variant: toldHere(variant), name }, "Choose {{variant}} {{name}}"),
        },
        ...options,
      ],
    };
  });
}

export function isFillable({ chosen, options }: SocketChoice): boolean {
  return chosen !== "" || options.length > 1;
}
