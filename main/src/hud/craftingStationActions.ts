/*
 * Turns the machine the player stands at into the set of crafting wishes that can be sent from
 * there. The machine decides which shelves exist, the player's practice fills them, and all wishes
 * leave through the one send that is passed in. The sending helpers add the place themselves, so a
 * shelf only names what it wants.
 */
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { GameState } from "@brindova/protocol/gameState";
import type { GatedSend } from "../harbour/shell/commands";
import type { CraftQuote } from "../inventory/crafting/CraftQuoteReview";
import type { Practised } from "../inventory/crafting/expertise";
import type { StationSend } from "../inventory/crafting/station";
import type { CraftActions, CraftGroup } from "../inventory/goods";

type AtMachine = Pick<CommandPayloads["CRAFT_ITEM"], "structure_id" | "machine_id">;

export interface CraftingStationActions
  extends Pick<CraftActions, "onCraft" | "onCraftQuote">,
    Pick<CraftGroup, "lapidary">,
    Omit<Practised, "stationTier"> {}

/** Learned at the station, not at one of its machines. */
const OF_THE_STATION: readonly string[] = ["JOINERY_LEARN", "JOINERY_RECOVER", "CRAFT_DESIGN"];

/** What can be asked for at a machine, by the machine and by what the player practises. */
export function craftingStationActions(
  { you }: GameState,
  pending: boolean,
  machineId: string | null,
  structureId: string | null,
  send: GatedSend,
): CraftingStationActions {
  // Crafting stays callable but does nothing; quote and shelves are left out, so that their
  // absence tells the interface what to hide.
  if (!machineId || !structureId) return { onCraft: () => {} };
  const at = { structure_id: structureId, machine_id: machineId } as AtMachine;
  const { structure_id } = at;
  // The payload is spread after the place, so a field named in both is taken from the payload.
  const sendHere: StationSend = (kind, payload, succeeded) => {
    const place = OF_THE_STATION.includes(kind) ? { structure_id } : at;
    send(kind, { ...place, ...payload } as CommandPayloads[typeof kind], succeeded);
  };
  const sendForGems: StationSend = (kind, payload) => {
    // Equipping is sent without a place; the other gem wishes name the structure but no machine.
    const place = kind === "GEM_EQUIP" ? {} : { structure_id };
    send(kind, { ...place, ...payload } as CommandPayloads[typeof kind]);
  };
  const isWorkbench = machineId === "MACHINE_WORKBENCH";
  const isOptics = machineId === "MACHINE_OPTICS";
  const practice = isWorkbench ? "masonry" : isOptics ? "lightcraft" : undefined;
  // Undefined at other machines, or where the player has no such workshop; the spread below then
  // adds no key at all.
  const technical = practice && you.technicalWorkshops?.[practice];
  const shelf = { parts: you.pavilionComponents ?? [], pending, send: sendHere };
  return {
    onCraft: ({ id: recipe_id }, batch, quote_id) =>
      send("CRAFT_ITEM", {
        ...at,
        recipe_id,
        ...(batch > 1 && { batch_qty: batch }),
        ...(quote_id && { quote_id }),
      }),
    onCraftQuote: ({ id: recipe_id }, batch_qty, receive) =>
      send("CRAFT_QUOTE", { ...at, recipe_id, batch_qty }, ({ quote }) => {
        // An answer without a quote is dropped, and the receiver is not called.
        if (quote) receive(quote as CraftQuote);
      }),
    ...(isWorkbench && you.joinery && { joinery: { ...shelf, view: you.joinery } }),
    ...(technical && { technical: { ...shelf, practice, view: technical } }),
    ...(isOptics && { lapidary: { gemSettings: you.gemSettings ?? [], send: sendForGems } }),
  };
}
