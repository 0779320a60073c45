/*
 * Puts the shared interface pieces on one page, wired to local state so that they can be tried
 * out. Buttons, fields and tabs stand in the page itself, while the dialog and the shelf open over
 * it. Most actions end in `notice`, which the status line shows and the dialog repeats. No server
 * is involved: a short timer plays the part of a slow command.
 */
import { useState } from "react";
import { PickField, useArmed, usePick } from "../src/ui/choices";
import { Dialog } from "../src/ui/Dialog";
import { Disclosure } from "../src/ui/Disclosure";
import { HudButton } from "../src/ui/HudButton";
import { ItemChip } from "../src/ui/ItemChip";
import { KeptList } from "../src/ui/KeptList";
import { Meter } from "../src/ui/Meter";
import { NumberDraft } from "../src/ui/NumberDraft";
import { Shelf } from "../src/ui/Shelf";
import { StatusLine } from "../src/ui/StatusLine";
import { type TabItem, TabPanel, Tabs } from "../src/ui/Tabs";

/**
 * The ids tie each tab to its panel, and "bag" must stay among them as the tab chosen at first.
 * The counts show a tab with no badge, one with a single digit and one with two.
 */
const TABS: TabItem[] = [
  { id: "bag", label: "Bag", icon: "bag" },
  { id: "craft", label: "Craft", icon: "build", unread: 3 },
  { id: "farm", label: "Farm", icon: "farm", unread: 12 },
];

const SPOTS = [
  { id: "beach", label: "Beach" },
  { id: "ridge", label: "Ridge" },
];

/** Every shared piece once, in use. */
export function SharedPieces() {
  // One value for both overlays, so the dialog and the shelf can't be open together. The empty
  // string means that neither is.
  const [open, setOpen] = useState<"" | "dialog" | "shelf">("");
  const [tab, setTab] = useState("bag");
  // Shared by the number field, the order button and the meter: at 5 the meter stands at 5 of 20
  // and ordering reports "5 ordered."
  const [amount, setAmount] = useState(5);
  const [spot, pickSpot] = usePick(SPOTS);
  // `ask` wraps the action and returns the props for the button, and `armed` changes its label to
  // ask for a second press.
  const [armed, ask] = useArmed();
  const [pending, setPending] = useState(false);
  // Goes only from false to true. As it lives here and not in the dialog, the Sign button is still
  // there when the dialog is opened again.
  const [isReviewed, review] = useState(false);
  const [notice, setNotice] = useState("");
  // Also outlives the dialog, so a boat that was cast off stays gone. The names serve as keys and
  // as the test for removal, so they must differ.
  const [boats, setBoats] = useState(["Gull", "Heron"]);
  // Shows the waiting state for 300 ms and then the result. Both Gather and "Ask for wood" use it
  // and share `pending`, so pressing one shows both as waiting.
  const sendCommand = () => {
    setPending(true);
    setTimeout(() => {
      setPending(false);
      setNotice("The wood is in your bag.");
    }, 300);
  };
  // Review and Sign have keys of their own, so React replaces the button instead of giving the old
  // one a new label. Whatever the pressed button held, such as focus, doesn't pass to Sign.
  return (
    <>
      <h1>Shared pieces</h1>
      <section className="makers-row" aria-label="Buttons">
        <HudButton icon="build" look="primary" pending={pending} onPress={sendCommand}>
          Gather
        </HudButton>
        <HudButton icon="bag" tally={32}>
          Bag
        </HudButton>
        <HudButton icon="chat" badge={4}>
          Chat
        </HudButton>
        <HudButton pressed icon="gust">
          Sprint
        </HudButton>
        <HudButton disabled>Not now</HudButton>
        <HudButton look="danger" {...ask(() => setNotice("All dropped."))}>
          {armed ? "Press again to drop all" : "Drop all"}
        </HudButton>
        <HudButton onPress={() => setOpen("dialog")}>Open dialog</HudButton>
        <HudButton onPress={() => setOpen("shelf")}>Open shelf</HudButton>
      </section>
      <StatusLine tone="good">{notice}</StatusLine>
      <Tabs tabs={TABS} active={tab} prefix="makers" label="Sections" select={setTab} />
      {TABS.map(({ id, label }) => (
        <TabPanel key={id} prefix="makers" id={id} active={tab}>
          <p>{label}</p>
        </TabPanel>
      ))}
      <section className="makers-row" aria-label="Fields">
        <NumberDraft label="Amount" value={amount} min={1} max={20} onValue={setAmount} />
        <HudButton disabled={amount > 20} onPress={() => setNotice(`${amount} ordered.`)}>
          Order
        </HudButton>
        <PickField label="Spot" options={SPOTS} picked={spot?.id} pick={pickSpot} />
        <Meter label="Stamina" value={amount} max={20} />
        <ItemChip itemId="MARSH_TIMBER" name="Marsh Timber" count={2} need={5} />
      </section>
      <Disclosure summary="What does this need?">
        <p>Two planks and a quiet hour.</p>
      </Disclosure>
      {open === "dialog" && (
        <Dialog
          title="Harbour board"
          notice={notice}
          onClose={() => setOpen("")}
          actions={<HudButton look="primary">Post</HudButton>}
        >
          <KeptList className="hud-list">
            {boats.map((boat) => (
              <li key={boat}>
                {`The ${boat} leaves with the tide.`}
                <HudButton onPress={() => setBoats(boats.filter((other) => other !== boat))}>
                  Cast off
                </HudButton>
              </li>
            ))}
          </KeptList>
          <HudButton pending={pending} onPress={sendCommand}>
            Ask for wood
          </HudButton>
          {isReviewed ? (
            <HudButton key="sign">Sign</HudButton>
          ) : (
            <HudButton key="review" onPress={() => review(true)}>
              Review
            </HudButton>
          )}
        </Dialog>
      )}
      {open === "shelf" && (
        <Shelf
          title="Driftwood pile"
          onClose={() => setOpen("")}
          actions={<HudButton look="primary">Take</HudButton>}
        >
          <p>Dry enough to burn.</p>
        </Shelf>
      )}
    </>
  );
}
