/*
 * Drives the rules of the shell with Vitest and without a page or a network: a real store, scene
 * model and set of notices are joined to a stubbed scene and a stubbed link. `openWorld` starts a
 * world session on a shell from `newShell` and keeps the events object that the session hands to
 * its link, so a test plays the server by calling those events and then reads the store. Rules
 * that need no session are checked on states from `inGame`, many of them passed through
 * `settleScreens` first. The clock is faked, so time moves only when a test advances it, and the
 * order of events, taps and waits within a test is part of what it checks.
 */
import { DRIFTLINE_ANCHOR } from "@brindova/content/world-geography/units";
import { DEFAULT_SOCIAL_SETTINGS } from "@brindova/protocol/constants";
import type { CommandResult, ResultData, Snapshot } from "@brindova/protocol/messages";
import { busySnapshot, plainSnapshot, uuid } from "@brindova/protocol/testing/snapshots";
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { INTERRUPTED } from "../../network/api-error";
import { createSceneModel } from "../../scene/sceneModel";
import { meetingPlace, playerOnMap } from "../scene/place";
import {
  isBesidePanel,
  isCovered,
  isPortalToolAvailable,
  isSuspended,
  mapOfPlace,
  settleScreens,
} from "./availability";
import { interact, send, sendForJournal } from "./commands";
import type { SessionEvents } from "./events";
import { portalCountdown } from "./HomePortalTool";
import { createNotices } from "./notices";
import { panelForResult, soundsOfResult } from "./results";
import { explorerRoster, mapPeers, mapStructures, onlineCount } from "./roster";
import type { Shell } from "./shell";
import { createShellStore, freshShellState, type ShellState } from "./store";
import { closePanel, guideTo, openPanel } from "./view";
import { startWorld } from "./worldSession";

beforeEach(() => {
  vi.useFakeTimers();
  // A bare `EventTarget` with a size is all there is of a window here: listeners can be added and
  // fired, but any other browser property reads as undefined.
  vi.stubGlobal("window", Object.assign(new EventTarget(), { innerWidth: 1280, innerHeight: 800 }));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * The session stays null, so a shell made here refuses commands until `startWorld` has run on it.
 * That is the state which the first test of the commands relies on.
 */
function newShell(social: Partial<Shell["social"]> = {}) {
  // The store gets the same `settleScreens` that later tests call directly on plain states, so
  // both routes follow one set of rules about which screens may be open together.
  const store = createShellStore(freshShellState(), settleScreens);
  const shell: Shell = {
    account: { id: plainSnapshot().you_id, username: "mira", character_id: "sailor", character_name: "Mira" },
    model: createSceneModel(false),
    store,
    notices: createNotices(store),
    sounds: { play: vi.fn(), playPavilionNote: vi.fn() },
    social: {
      preferences: DEFAULT_SOCIAL_SETTINGS,
      hidden: new Set(),
      friends: new Set(),
      quietHours: false,
      refreshFriends: vi.fn(async () => {}),
      refreshSettings: vi.fn(async () => {}),
      changeSettings: vi.fn(async () => {}),
      // Spread after the defaults, `social` lets a test replace single entries, such as `hidden`
      // or `quietHours`, and keep the stubs for the rest.
      receiveSignal: () => undefined,
      ...social,
    },
    session: null,
    leave: vi.fn(),
    signOut: vi.fn(),
  };
  return shell;
}

/** A shell whose world is open, with a session that takes every command. */
function openWorld(social?: Partial<Shell["social"]>) {
  const shell = newShell(social);
  const steps: string[] = [];
  // Filled in by `openLink` below. The assertion holds only because `startWorld` calls `openLink`
  // before it returns; if it opened the link later, tests would call events on undefined.
  let events!: SessionEvents;
  let finish: (result: CommandResult) => void = () => {};
  const link = {
    busy: false,
    travelling: false,
    sail: vi.fn(() => true),
    command: vi.fn((_kind: string, _payload: object, done?: typeof finish) => {
      // A command without a callback leaves the earlier one in place, so `finish` answers the last
      // command that asked for an answer. Returning true tells the caller that the command was
      // accepted.
      finish = done ?? finish;
      return true;
    }),
    // Closing answers with an error, as if an action had still been on its way. The first test
    // then expects an empty notice, so a session that is being stopped must not report this to the
    // player.
    close() {
      steps.push("close the session");
      events.onCommandResult(result({ status: "error", message: "Connection closed." }), "FISH");
    },
  };
  const stop = startWorld({} as HTMLElement, shell, {
    mountScene(_, model) {
      // Whether `model.interact` is set at this moment shows where in the start the scene is
      // mounted: "early" means before the session has put its handlers on the model.
      steps.push(`scene, ${model.interact ? "late" : "early"}`);
      // The suffix appears if the handlers are still on the model when the scene is removed. The
      // expected list has no suffix, so they must be cleared first.
      return () => void steps.push(`take the scene away${model.interact ? " too early" : ""}`);
    },
    openLink(_, made) {
      steps.push("session");
      events = made;
      return link;
    },
  });
  // `finish` is wrapped so that the variable is read when the test calls it. Handing out the
  // variable itself would fix it to the empty function it holds at this point.
  return { shell, steps, events, link, stop, finish: (answer: CommandResult) => finish(answer) };
}

/**
 * A successful answer without data, unless `change` says otherwise; its fields are spread last and
 * so win over the defaults.
 */
const result = (change: Partial<CommandResult>): CommandResult => ({
  v: 1,
  type: "command_result",
  request_id: "",
  status: "ok",
  ...change,
});

/**
 * Starts on land with a House built. `edit` alters a snapshot made for this call, so tests don't
 * share changes, and `change` is spread last, so it could even replace the snapshot.
 */
const inGame = (change: Partial<ShellState>, edit: (snapshot: Snapshot) => void = () => {}): ShellState => {
  const snapshot = plainSnapshot();
  snapshot.game.you.openWorld = true;
  snapshot.game.you.homeBuilt = true;
  edit(snapshot);
  return { ...freshShellState(), snapshot, ...change };
};
/**
 * `inGame` spreads its changes only one level deep, so a partial `open` would wipe out the other
 * flags. This fills them in from a fresh state.
 */
const withOpen = (open: Partial<ShellState["open"]>) => ({ open: { ...freshShellState().open, ...open } });

describe("the world's session", () => {
  test("opens scene, then session, and closes in the order that both bear", () => {
    const { shell, steps, stop } = openWorld();
    expect(shell.model.interact).toBeDefined();
    stop();
    // The session closes before the scene goes, so nothing from the link arrives for a scene that
    // has already been taken down.
    expect(steps).toEqual(["scene, early", "session", "close the session", "take the scene away"]);
    expect(shell.model.interact).toBeUndefined();
    expect(shell.store.get().notice).toBe("");
    // A late call of the scene finds nothing to break.
    shell.model.travel?.("OCEAN");
    shell.model.hint?.("Too late");
  });

  test("ends with the server's reason", () => {
    const { shell, events } = openWorld();
    events.onStatus("signed_out", "Signed in elsewhere.");
    // Without a reason from the server, the shell supplies its own words, hence the second
    // expected call with "Sign in again."
    events.onStatus("signed_out");
    expect(vi.mocked(shell.leave).mock.calls).toEqual([["Signed in elsewhere."], ["Sign in again."]]);
  });

  test("keeps buttons busy after a cut line, as long as what was on its way is sent again", () => {
    const { shell, events, link } = openWorld();
    link.busy = true;
    const isBusyAt = (status: "reconnecting" | "connected") => {
      // `link.busy` is true throughout. While the line is down `pending` must still be false, and
      // only "connected" takes over the link's busy state, which gives false and then true.
      events.onStatus(status);
      return shell.store.get().pending;
    };
    expect([isBusyAt("reconnecting"), isBusyAt("connected")]).toEqual([false, true]);
  });

  test("tells no news with each attempt to be back", () => {
    const { shell, events } = openWorld();
    // Each failed attempt reports the same status again. `noticeCount` must stay at 1, or the same
    // message would be announced anew with every try.
    for (let attempt = 0; attempt < 3; attempt++) events.onStatus("reconnecting", "The connection paused.");
    expect(shell.store.get().noticeCount).toBe(1);
  });

  test.each([
    ["that an action was lost", INTERRUPTED, INTERRUPTED],
    ["nothing more of a short pause", "", ""],
  ])("whoever is back reads %s", (_, lost, read) => {
    const { shell, events } = openWorld();
    // An empty `lost` means that no action failed. Then the notice of the pause must be gone after
    // reconnecting, while a lost action must still be readable although the pause was reported
    // after it.
    if (lost) events.onCommandResult(result({ status: "error", message: lost }), "FARM_PLANT");
    events.onStatus("reconnecting", "The connection paused.");
    events.onStatus("connected");
    expect(shell.store.get().notice).toBe(read);
  });

  // The last column counts the commands sent over two cuts. One for each cut makes 2 for a player
  // who stays; leaving, an hour's absence (3,600,000 ms) or a refusal must bring it to 0.
  test.each<[string, { hasLeft?: boolean; awayMs?: number; isRefused?: boolean }, number]>([
    ["whoever stays at it, also after the next cut", {}, 2],
    ["nobody who has left it", { hasLeft: true }, 0],
    ["nobody who was away for an hour, not even after the next cut", { awayMs: 3_600_000 }, 0],
    ["nobody whom the server refused", { isRefused: true }, 0],
  ])("after a cut line, work goes on for %s", (_, { hasLeft, awayMs = 0, isRefused }, times) => {
    const { shell, events, link } = openWorld();
    const { model } = shell;
    let { now } = plainSnapshot().game;
    // Sends a snapshot at the game time `now`, with or without running work. The target is put on
    // the player's own position, so distance can't be the reason why work isn't taken up again.
    const at = (interaction?: object) => {
      const { snapshot } = inGame({}, ({ game, entities, you_id }) => {
        const { x, y } = entities.find(({ id }) => id === you_id)!;
        game.now = now;
        game.targets = [{ id: "construct:a", label: "Sawmill", action: "CONSTRUCT", x, y }];
        Object.assign(game.you, { interaction });
      });
      events.onSnapshot(snapshot!);
    };
    const work = { targetId: "construct:a", power: "CONSTRUCT", startedAt: 0, endsAt: 9000, sources: [] };
    // In the refused case no snapshot ever shows the work as running; there is only the target on
    // the model and then an error for the start.
    at(isRefused ? undefined : work);
    model.atWork = hasLeft ? undefined : work.targetId;
    if (isRefused) events.onCommandResult(result({ status: "error" }), "INTERACT_START");
    // Moves the time told by the snapshots, not the faked clock, so the length of the absence is
    // measured in game time.
    now += awayMs;
    // Each pass is a new connection followed by two snapshots without the work. The second one
    // must not send the command again, or a player who stays would reach 4 instead of 2.
    for (let cuts = 0; cuts < 2; cuts++) {
      model.connection++;
      at();
      at();
    }
    expect(link.command).toHaveBeenCalledTimes(times);
  });

  test("a lone captain sails at once, a crew is asked", () => {
    const { shell, link } = openWorld();
    const { model, store } = shell;
    model.snapshot = plainSnapshot();
    // These are references into the snapshot on the model, so the changes made to them further
    // down are what the next call of `travel` sees.
    const { you, flotillas } = model.snapshot.game;
    const crew = busySnapshot().game.flotillas[0];
    // Replaces the flotillas by a single one that carries the player's own flotilla id and has one
    // member, which makes the player a lone captain.
    flotillas.splice(0, 9, { ...crew, id: you.flotillaId, members: crew.members.slice(0, 1) });
    model.travel?.("OCEAN");
    expect(link.sail).toHaveBeenCalledWith("OCEAN");
    // Lets the link turn down a single sail and reads what the player is told. With one member
    // both calls go to `sail`; only `tutorial.complete` changes between them, and with it the
    // reason given.
    const refused = () => {
      link.sail.mockReturnValueOnce(false);
      model.travel?.("OCEAN");
      return store.get().notice;
    };
    expect(refused()).toContain("you need the Compass");
    you.tutorial.complete = true;
    expect(refused()).toBe("Wait for the current action to finish.");
    // A second member turns the same call into a proposal to the crew, sent as a command instead
    // of through `sail`.
    flotillas[0].members = crew.members.slice(0, 2);
    model.travel?.("OCEAN");
    expect(link.command.mock.lastCall?.slice(0, 2)).toEqual([
      "DESTINATION_PROPOSE",
      { destination: "OCEAN" },
    ]);
    expect(store.get().crewRequest).toBe(1);
  });
});

describe("snapshots", () => {
  const withStamps = (Stamp: number) => {
    const snapshot = plainSnapshot();
    snapshot.game.you.inventory.Stamp = Stamp;
    return snapshot;
  };

  test("tell what was won, but never across two sockets", () => {
    const { shell, events } = openWorld();
    const line = () => shell.store.get().materialNotice;
    events.onSnapshot(withStamps(1));
    // The first snapshot only sets the count to compare with; the second one is told as the
    // difference, 4 - 1 = 3.
    events.onSnapshot(withStamps(4));
    expect(line()).toBe("+3 Discovery Stamps");
    vi.advanceTimersByTime(4000);
    // This snapshot wins nothing and must not prolong the line: 6 seconds after the win it has to
    // be gone.
    events.onSnapshot(withStamps(4));
    vi.advanceTimersByTime(2000);
    expect(line()).toBe("");
    // A new connection number marks another socket. The count now goes from 4 to 2 and the line
    // must stay empty, since counts from before the cut are no basis for news.
    shell.model.connection = 1;
    events.onSnapshot(withStamps(2));
    expect(line()).toBe("");
  });

  test("tell whoever comes back of their unread mail, once", () => {
    const { shell, events } = openWorld();
    const snapshot = plainSnapshot();
    snapshot.game.you.unreadMailCount = 2;
    events.onSnapshot(snapshot);
    expect(shell.store.get().notice).toBe("Coastal Post: 2 unread");
    shell.notices.notify("");
    // A copy, so that it counts as a new snapshot with the same unread mail. Sending the very same
    // object would not show that repeated news is held back.
    events.onSnapshot({ ...snapshot });
    expect(shell.store.get().notice).toBe("");
  });

  test("drop a selection whose target is gone", () => {
    const { shell, events } = openWorld();
    // A selected person is written as `peer:` and the account id. The player's own id is among the
    // entities of the snapshot and stays selected; `uuid(99)` is not, and the selection falls back
    // to null.
    shell.store.set({ selected: `peer:${shell.account.id}` });
    events.onSnapshot(plainSnapshot());
    expect(shell.store.get().selected).not.toBeNull();
    shell.store.set({ selected: `peer:${uuid(99)}` });
    events.onSnapshot(plainSnapshot());
    expect(shell.store.get().selected).toBeNull();
  });
});

describe("results", () => {
  test("the same panel can be asked for twice, and its notice stays away", () => {
    const { shell, events } = openWorld();
    shell.notices.notify("Before");
    // `tick` rises with each request, so a second wish for the same tab differs from the first.
    // The message that comes with a panel isn't shown, and the older notice goes as well.
    for (let time = 0; time < 2; time++) {
      events.onCommandResult(
        result({ data: { open_panel: "storage", message: "Opened." } }),
        "INTERACT_START",
      );
    }
    expect(shell.store.get()).toMatchObject({ hubTabRequest: { tab: "storage", tick: 2 }, notice: "" });
    events.onCommandResult(result({ data: { message: "Planted." } }), "FARM_PLANT");
    expect(shell.store.get().notice).toBe("Planted.");
  });

  // Each row returns what the player opens between the tap and its answer; the test then expects
  // exactly that to be left as it was.
  test.each<[string, (state: ShellState) => Partial<ShellState>]>([
    ["a panel", () => ({ hubTabRequest: { tab: "friends", tick: 1 } })],
    ["the Account", ({ open }) => ({ open: { ...open, profile: true } })],
    ["a plan", () => ({ preview: { templateId: "LANTERN", x: 1, y: 1, rotation: 0 } })],
  ])("a late answer opens nothing over %s that the player has opened since", (_, openNext) => {
    const { shell, events } = openWorld();
    const since = openNext(shell.store.get());
    shell.session = { ...shell.session!, command: () => true };
    const opened = result({ data: { open_panel: "pavilion", structure_id: "bells" } });
    // The order matters: tap, then something else opens, then the answer. When the tap is repeated
    // below, nothing opens after it, so the same answer may show its panel although the earlier
    // choice was still there.
    interact(shell, "INTERACT_START", { target_id: "bells" });
    shell.store.set(since);
    events.onCommandResult(opened, "INTERACT_START");
    expect(shell.store.get()).toMatchObject(since);
    interact(shell, "INTERACT_START", { target_id: "bells" });
    events.onCommandResult(opened, "INTERACT_START");
    expect(shell.store.get().hubTabRequest?.tab).toBe("pavilion");
  });

  test("a late answer takes no plan away that the player has chosen since", () => {
    const { shell, events } = openWorld();
    shell.session = { ...shell.session!, command: () => true };
    // Makes a new object with each call, so two plans for the same template are equal but not
    // identical. The first case still expects the plan to go, which a comparison by identity would
    // miss.
    const planFor = (templateId: "BENCH" | "LANTERN") => ({ templateId, x: 1, y: 1, rotation: 0 }) as const;
    const placed = result({ data: { structure_id: uuid(1) } });
    const keptOf = (next: "BENCH" | "LANTERN") => {
      shell.store.set({ preview: planFor("BENCH") });
      interact(shell, "INTERACT_STOP", {});
      shell.store.set({ preview: planFor(next) });
      // The answer to a placed building clears the plan if its template is the one from the time
      // of the tap (BENCH, BENCH gives undefined) and leaves a different one alone (BENCH, LANTERN
      // keeps LANTERN).
      events.onCommandResult(placed, "BUILD_PLACE");
      return shell.store.get().preview?.templateId;
    };
    expect([keptOf("BENCH"), keptOf("LANTERN")]).toEqual([undefined, "LANTERN"]);
  });

  test("a notice that was read goes, and not the one that has taken its place", () => {
    const { notices, store } = openWorld().shell;
    notices.notify("Fitted.");
    notices.notify("It stands!");
    // `forget` takes the text that was read, not just any notice: by now "It stands!" is showing,
    // so this call must change nothing.
    notices.forget("Fitted.");
    expect(store.get().notice).toBe("It stands!");
    notices.forget("It stands!");
    expect(store.get().notice).toBe("");
  });

  test("a mailbox opens once with the letter that waited for it", () => {
    const { shell, events } = openWorld();
    const mailPrefill = { recipientUsername: "tom", kind: "letter" as const };
    shell.store.set({ mailPrefill });
    const opened = result({ data: { open_panel: "mail", structure_id: "box" } });
    events.onCommandResult(opened, "INTERACT_START");
    expect(shell.store.get().mailbox).toEqual({ mailboxId: "box", prefill: mailPrefill });
    // The waiting letter is used up by the first opening. If it stayed in the store, each later
    // visit to a mailbox would start with the same recipient again.
    events.onCommandResult(opened, "INTERACT_START");
    expect(shell.store.get().mailbox?.prefill).toBeNull();
  });

  // Ids that the answer lacks become null in the panel instead of being left out. Some values of
  // `open_panel` lead to no panel at all, and so does an answer without data.
  test.each<[ResultData | undefined, object | null]>([
    [{ open_panel: "farm" }, { tab: "farm_plot", plotId: null }],
    [{ open_panel: "lookout" }, null],
    [{ open_panel: "barn" }, { tab: "barn", structureId: null }],
    // Its tier says what it pays.
    [
      { open_panel: "market", structure_id: "s" },
      { tab: "market", structureId: "s" },
    ],
    [
      { open_panel: "craft", structure_id: "s", machine_id: "m" },
      { tab: "craft", structureId: "s", machineId: "m" },
    ],
    [{ open_panel: "vertical_home" }, null],
    [undefined, null],
  ])("%o asks for the panel %o", (data, panel) => {
    expect(panelForResult(data)).toEqual(panel);
  });

  // Sounds come from the data and from the kind of command: picking up and opening give two, in
  // this order, while planting sounds even with empty data. A command without a sound yields an
  // empty list, not null.
  test.each<[string, ResultData, string[]]>([
    ["INTERACT_START", { picked_up: "x", open_panel: "storage" }, ["item-pickup", "cabinet-open"]],
    ["FARM_PLANT", {}, ["coin-trade"]],
    ["CABIN_SLEEP", {}, ["bed-rest"]],
    ["PING", {}, []],
  ])("%s with %o sounds like %o", (kind, data, sounds) => {
    expect(soundsOfResult(kind, data)).toEqual(sounds);
  });
});

describe("commands", () => {
  test("that are refused say so to buttons, and reject for the journal", async () => {
    // Without a session all three ways of sending fail, each in its own manner: `interact` returns
    // false and stays silent, `send` shows a notice and leaves nothing pending, and
    // `sendForJournal` rejects. Callers of `interact` therefore have to look at what it returns.
    const shell = newShell();
    expect(interact(shell, "CABIN_SLEEP", {})).toBe(false);
    expect(shell.store.get().notice).toBe("");
    send(shell, "CABIN_SLEEP", {});
    expect(shell.store.get()).toMatchObject({
      notice: "Reconnecting to server — please try again in a moment.",
      pending: false,
    });
    await expect(sendForJournal(shell, "CABIN_SLEEP", {})).rejects.toThrow("Reconnect before");
  });

  test("of two quick taps only one gets the player out of bed", () => {
    const { shell, link } = openWorld();
    // The waits follow the taps, which fall at 0, 100 and 1100 ms. The one at 100 ms is swallowed
    // and the one at 1100 ms counts again, which makes two commands.
    for (const waitMs of [100, 1000, 0]) {
      shell.model.onSleepBed?.();
      vi.advanceTimersByTime(waitMs);
    }
    expect(link.command).toHaveBeenCalledTimes(2);
  });

  test("report only a success", () => {
    const { shell, finish } = openWorld();
    const succeeded = vi.fn();
    send(shell, "CABIN_SLEEP", {}, succeeded);
    // The stub keeps the callback after an answer, so one command can be answered twice here: the
    // error must not reach `succeeded`, and the success hands over its data alone, not the whole
    // result.
    finish(result({ status: "error" }));
    expect(succeeded).not.toHaveBeenCalled();
    finish(result({ data: { slept: true } }));
    expect(succeeded).toHaveBeenCalledWith({ slept: true });
  });
});

describe("talk", () => {
  const line = { type: "chat" as const, event_id: "1", account_id: uuid(9), username: "tom", text: "Hello" };

  test("is counted once, shown over the head, and kept from those who are muted", () => {
    // Of the four lines that follow, the one from `uuid(8)` leaves no trace because that account
    // is hidden, and the player's own line gets a bubble but isn't counted as unread.
    const { shell, events } = openWorld({ hidden: new Set([uuid(8)]) });
    events.onChat({ ...line, account_id: uuid(8) });
    events.onChat({ ...line, channel: "group", ping: "Help" });
    events.onChat({ ...line, channel: "group" });
    events.onChat({ ...line, account_id: shell.account.id });
    const { bubbles, groupMessages, notice, unreadChat, unreadGroupChat } = shell.store.get();
    // One bubble for each speaker: tom's two lines share one, and the player's own comes after it.
    expect(bubbles.map(({ accountId }) => accountId)).toEqual([uuid(9), shell.account.id]);
    expect(groupMessages).toHaveLength(1);
    expect([notice, unreadChat, unreadGroupChat]).toEqual(["tom [Help]: Hello", 0, 2]);
    // Speaking to the Group counts as having read it, so the unread number drops from 2 to 0.
    events.onChat({ ...line, account_id: shell.account.id, channel: "group", ping: "Ready" });
    expect(shell.store.get(), "answered, and so read").toMatchObject({ unreadGroupChat: 0, unheard: {} });
  });

  test("that gathers the Group waits as a question, with the way there", () => {
    const { shell, events } = openWorld();
    // Unlike the "Help" ping above, which ends up as a notice, this one becomes a question that
    // keeps the sender's account, so that an answer can lead to them.
    events.onChat({ ...line, channel: "group", ping: "RALLY", text: "Rally here" });
    expect(shell.store.get().asked).toMatchObject({
      about: "rally",
      text: "tom [RALLY]: Rally here",
      accountId: uuid(9),
    });
  });

  test("about somebody in a cave of whom one's Group knows nothing comes with the way to invite them", () => {
    const { shell, events } = openWorld();
    const message = "Tom (@tom) is in there.";
    // The invite fields make the difference: a message alone would be a passing notice, but with
    // somebody to invite it turns into a question.
    const data = { message, invite_id: uuid(9), invite_name: "Tom" };
    events.onCommandResult(result({ data }), "MAZE_ENTER");
    expect(shell.store.get().asked).toMatchObject({ text: message, about: "invite", accountId: uuid(9) });
  });

  test("that somebody nearby wants waits as a question, also in the chat's count", () => {
    const { shell, events } = openWorld();
    events.onFriendEvent({ type: "friend_event", account_id: uuid(9), kind: "talk", username: "tom" });
    // Read before the next result arrives, because the check below compares `asked` by identity:
    // news about an activity must leave the waiting question untouched, not even replace it by an
    // equal one.
    const { asked, unreadChat, unheard } = shell.store.get();
    events.onCommandResult(result({ data: { activity_id: "1", message: "Gathering." } }), "INTERACT_START");
    expect(asked).toMatchObject({ about: "talk", name: "tom", accountId: uuid(9) });
    expect(shell.store.get().asked).toBe(asked);
    expect(unreadChat).toBe(1);
    expect(unheard.nearby?.isTold, "not said a second time").toBe(true);
  });

  test("whoever asks while another waits takes nobody's place, and has their turn afterwards", () => {
    const { shell, events } = openWorld();
    for (const [id, username] of [
      [9, "tom"],
      [8, "ada"],
    ] as const) {
      events.onFriendEvent({ type: "friend_event", account_id: uuid(id), kind: "request", username });
    }
    // Only one question shows at a time. The second person is announced by a notice and put in the
    // queue, so that tom's question isn't swapped under the player's finger.
    expect(shell.store.get()).toMatchObject({
      asked: { name: "tom" },
      notice: "ada sent you a friend request.",
    });
    shell.notices.dismissQuestion();
    // The next question doesn't follow at once; there is a gap, over within a second, in which
    // `asked` is null.
    expect(shell.store.get().asked).toBeNull();
    vi.advanceTimersByTime(1000);
    expect(shell.store.get()).toMatchObject({ asked: { name: "ada" }, asksNext: [] });
  });

  test("a friend who waits is asked about first, and again until the player has answered", () => {
    const { shell, events } = openWorld();
    for (const kind of ["approved", "write"] as const) {
      events.onFriendEvent({ type: "friend_event", account_id: uuid(9), kind, username: "tom" });
    }
    expect(shell.store.get()).toMatchObject({ asked: { about: "join" }, asksNext: [{ about: "letters" }] });
    // A question left unanswered gives way after a while and goes to the back of the queue, so the
    // two change places within 46 seconds.
    vi.advanceTimersByTime(46_000);
    expect(shell.store.get()).toMatchObject({ asked: { about: "letters" }, asksNext: [{ about: "join" }] });
    // Dismissing counts as an answer: the question about letters doesn't come back, while the one
    // that merely ran out of time returns. An empty array in `toMatchObject` demands an empty
    // queue.
    shell.notices.dismissQuestion();
    vi.advanceTimersByTime(60_000);
    expect(shell.store.get()).toMatchObject({ asked: { about: "join" }, asksNext: [] });
    // Here the newer event about the same friend displaces the question that is showing, which
    // isn't put back in the queue either.
    events.onFriendEvent({ type: "friend_event", account_id: uuid(9), kind: "met", username: "tom" });
    expect(shell.store.get()).toMatchObject({ asked: { about: "befriend" }, asksNext: [] });
    events.onFriendEvent({ type: "friend_event", account_id: uuid(9), kind: "approved", username: "tom" });
    shell.notices.nobodyWaits();
    expect(shell.store.get().asked).toBeNull();
  });

  test("nobody asks for what the player has agreed to in the chat", () => {
    const { shell, events } = openWorld();
    for (const id of [9, 8]) {
      events.onFriendEvent({ type: "friend_event", account_id: uuid(id), kind: "talk", username: "tom" });
      events.onFriendEvent({ type: "friend_event", account_id: uuid(id), kind: "write", username: "tom" });
    }
    events.onFriendEvent({ type: "friend_event", account_id: uuid(9), kind: "project", username: "tom" });
    // Only the fields given are compared. Five questions were raised: this removes the project,
    // the next call, naming nobody, removes both talks, and the last one removes the letters of
    // `uuid(9)`, which leaves 5 - 1 - 2 - 1 = 1.
    shell.notices.answered({ about: "project", name: "tom" });
    shell.notices.answered({ about: "talk" });
    shell.notices.answered({ about: "letters", accountId: uuid(9) });
    vi.advanceTimersByTime(1000);
    const { asked, asksNext } = shell.store.get();
    expect([asked, ...asksNext]).toMatchObject([{ about: "letters", accountId: uuid(8) }]);
  });

  test("in quiet hours friends are refreshed without a word", () => {
    const refreshFriends = vi.fn();
    const { shell, events } = openWorld({ quietHours: true, refreshFriends });
    events.onFriendEvent({ type: "friend_event", account_id: uuid(9), kind: "request", username: "tom" });
    events.onChat(line);
    expect(refreshFriends).toHaveBeenCalled();
    // Quiet hours silence the notice and the bubble but not the bookkeeping: the line still counts
    // as unread, and the list of friends is still refreshed.
    expect(shell.store.get()).toMatchObject({ notice: "", bubbles: [], unreadChat: 1 });
  });

  test("in quiet hours letters wait, but what stands in no letter is told", () => {
    const { shell, events } = openWorld({ quietHours: true });
    // Both events carry the same summary, and only `isUnwritten` differs. News that can't be read
    // later in a letter has to be told now, even in quiet hours.
    const heard = [{}, { isUnwritten: true } as const].map((kind) => {
      events.onMail({ type: "mail_event", unreadCount: 1, summary: "tom took your parcel.", ...kind });
      return shell.store.get().notice;
    });
    expect(heard).toEqual(["", "Coastal Post: tom took your parcel."]);
  });
});

describe("what may show", () => {
  test("the portal's tool stops the player without closing itself, until something else opens", () => {
    // The tool suspends the player and must still survive the settling. If whatever suspends the
    // player also closed the tool, it would shut itself the moment it opened.
    const state = settleScreens(inGame(withOpen({ portalTool: true })));
    expect(state.open.portalTool).toBe(true);
    expect(isSuspended(state)).toBe(true);
    expect(settleScreens(inGame(withOpen({ portalTool: true, worldMap: true }))).open.portalTool).toBe(false);
  });

  test.each(["worldMap", "profile", "portalTool"] as const)("the tip is over once the %s opens", (screen) => {
    expect(settleScreens(inGame(withOpen({ tip: true, [screen]: true }))).open.tip).toBe(false);
  });

  test("whoever has no House has the portal's tool only far from the shore where everybody begins", () => {
    const at = (x: number) =>
      inGame({}, ({ game }) => {
        // Without a House the position decides. Only `x` is moved away from the anchor, by 1,000
        // and by 100,000, and the tool is there only for the larger distance.
        Object.assign(game.you, { homeBuilt: false, worldLocation: { ...DRIFTLINE_ANCHOR, x } });
      });
    const { x } = DRIFTLINE_ANCHOR;
    expect([at(x + 1000), at(x + 100_000)].map(isPortalToolAvailable)).toEqual([false, true]);
  });

  test("a portal whose time is up needs a home to be opened again", () => {
    const portalUntil = (wait: number) =>
      inGame({}, ({ game }) => {
        game.you.homeBuilt = false;
        // With a wait of 1 the portal is still open, with 0 it expires exactly now and already
        // counts as over, so the last moment doesn't belong to it.
        const times = { openedAt: game.now, expiresAt: game.now + wait };
        game.you.homePortal = { id: uuid(1), access: "private", ...times };
      });
    expect([portalUntil(1), portalUntil(0)].map(isPortalToolAvailable)).toEqual([true, false]);
    // Seconds are rounded up: 61,200 ms are 61.2 s, shown as 62 s or 1:02, so the display doesn't
    // reach zero while time is left. Once the end has passed it stays at 0:00 instead of turning
    // negative.
    expect(portalCountdown(61_200, 0)).toBe("1:02");
    expect(portalCountdown(0, 5000)).toBe("0:00");
  });

  test("neither the shelf of a building nor a plan comes along to sea or into a House", () => {
    const preview = { templateId: "BENCH", x: 1, y: 1, rotation: 0 } as const;
    // Without `leave` the player stays on land, and both values must survive. That case shows that
    // they are dropped because of the boat or the House and not by every settling.
    const keptAfter = (leave?: Parameters<typeof inGame>[1]) => {
      const state = settleScreens(inGame({ heldBuilding: uuid(1), preview }, leave));
      return [state.heldBuilding, state.preview];
    };
    const putToSea = ({ game }: Snapshot) => {
      game.you.skiff = { x: 0, y: 0 } as typeof game.you.skiff;
    };
    const goIn = ({ game }: Snapshot) => {
      game.you.surface = { kind: "cabin", homeId: uuid(2), floor: 0, x: 0, y: 0 };
    };
    expect(keptAfter()).toEqual([uuid(1), preview]);
    expect([keptAfter(putToSea), keptAfter(goIn)]).toEqual([
      [null, null],
      [null, null],
    ]);
  });

  test("the Group's buttons stay under the question that one of them asks", () => {
    const state = settleScreens(inGame(withOpen({ question: true })));
    // A question suspends the world, yet the crew's buttons must not count as covered, or the
    // button that raised the question would vanish beneath it.
    expect([isSuspended(state), isCovered("crew", state)]).toEqual([true, false]);
  });

  test("a followed story leads the way alone, but tracks are read all the same", () => {
    const following = { questGuidance: { label: "Pier", hint: "", mode: "walk" } } as const;
    // `isWord` marks a guide that is there to be read. A followed story hides the ordinary guide,
    // but not this one, hence false, true, false.
    const word = { id: "tracks", label: "Tracks", isWord: true } as ShellState["guide"];
    const isGuideHidden = (change: Partial<ShellState>) => isCovered("guide", inGame(change));
    expect([{}, following, { ...following, guide: word }].map(isGuideHidden)).toEqual([false, true, false]);
  });

  // Not every panel covers the world: the pavilion leaves it running. Within this test the
  // parameter `isCovered` hides the imported function of that name.
  test.each([
    ["guild", true],
    ["pavilion", false],
  ])("while the panel %s is open, the world is covered: %s", (tab, isCovered) => {
    const state = settleScreens(inGame({ hubTabRequest: { tab, tick: 1 } }));
    expect(isSuspended(state)).toBe(isCovered);
  });

  // A tap beside the panel leads back to the world only if the panel is on top; with a question or
  // the map over it, the tap belongs to that.
  test.each([
    ["a panel", {}, true],
    ["a question over a panel", { question: true }, false],
    ["the map over a panel", { worldMap: true }, false],
  ])("one gets back to the world from %s by a tap beside it: %s", (_, open, isBeside) => {
    const state = inGame({ ...withOpen(open), hubTabRequest: { tab: "chat", tick: 1 } });
    expect(isBesidePanel(settleScreens(state))).toBe(isBeside);
  });

  test("the chat stays open on a journey", () => {
    const { shell, events } = openWorld();
    openPanel(shell, { tab: "chat" });
    // The same journey is made twice: the chat and the panel that holds it stay open, while the
    // guild's panel is closed.
    events.onTravel(false, undefined, true);
    expect(shell.store.get()).toMatchObject({ open: { chat: true, hudPanel: true } });
    openPanel(shell, { tab: "guild" });
    events.onTravel(false, undefined, true);
    expect(shell.store.get().open).toMatchObject({ chat: false, hudPanel: false });
  });

  test("M opens the map of where one is", () => {
    // The maze wins over the world map, also while its own map is open, so the same key can close
    // it again. An open panel, journal or mailbox gives null, and then the key has no map to open.
    const inMaze = ({ game }: Snapshot) => {
      game.tunnelMaze = busySnapshot().game.tunnelMaze;
    };
    expect(mapOfPlace(inGame({}))).toBe("worldMap");
    expect(mapOfPlace(inGame(withOpen({ mazeMap: true }), inMaze))).toBe("mazeMap");
    expect(mapOfPlace(inGame(withOpen({ hudPanel: true })))).toBeNull();
    expect(mapOfPlace(inGame(withOpen({ journal: true })))).toBeNull();
    expect(mapOfPlace(inGame({ mailbox: { mailboxId: "post", prefill: null } }))).toBeNull();
  });
});

describe("the people around", () => {
  test("only those in sight can be waved to, and only the list of all knows more of them", () => {
    const snapshot = busySnapshot();
    const self = snapshot.entities.find(({ id }) => id === snapshot.you_id);
    const other = snapshot.entities.find(({ id }) => id !== snapshot.you_id);
    if (!self || !other) throw new Error("nobody there");
    // Put on the player's own spot, so that only the missing entity can be the reason why this
    // explorer can't be waved to: being in sight depends on the entities, not on the distance.
    const explorer = { ...snapshot.game.onlineExplorers?.[0], x: self.x, y: self.y, canVisit: true } as never;
    snapshot.game.onlineExplorers = [Object.assign({}, explorer, { accountId: uuid(77) })];
    expect(explorerRoster(snapshot, new Set())).toMatchObject([{ canSignal: false, canVisit: true }]);
    snapshot.game.onlineExplorers = [];
    // Close by, but not on the same spot: 15.9 away still reads as "Here", and the distance is
    // given as 1 tile, not 0.
    other.x = self.x + 15.9;
    other.y = self.y;
    snapshot.entities = [self, other];
    expect(explorerRoster(snapshot, new Set([other.id]))).toMatchObject([
      { canSignal: true, canVisit: false, isFriend: true, direction: "Here", distanceTiles: 1 },
    ]);
    // Without a number from the server, the count falls back to those who are known here: the
    // player and one other make 2.
    snapshot.game.onlineExplorerCount = undefined;
    expect(onlineCount(snapshot)).toBe(2);
    const people = explorerRoster(snapshot, new Set());
    const { id, flotillaId } = snapshot.game.you;
    // The other person is still among the entities, but on land neither a flotilla nor the list of
    // explorers names them. The roster must then leave them out instead of showing somebody who is
    // hidden from the player.
    const onLand = { flotillas: [], onlineExplorers: [], you: { id, flotillaId, openWorld: true } };
    expect(explorerRoster({ ...snapshot, game: onLand } as never, new Set()), "a block hides them").toEqual(
      [],
    );
    // Nobody is selected, so `isTracked` can come only from `guidedTo`, and a way that leads to
    // something else must not mark the person.
    const wayTo = (guidedTo: string) =>
      mapPeers(people, undefined, { selected: null, guidedTo }, { x: 0, y: 0 }).map((peer) => peer.isTracked);
    expect([`peer:${other.id}`, "tree"].map(wayTo), "tracked while the way leads there").toEqual([
      [true],
      [false],
    ]);
  });

  test("whoever asks in the list for the way to somebody has their card when it closes", () => {
    const shell = newShell();
    const id = `peer:${uuid(99)}`;
    openPanel(shell, { tab: "around" });
    // The way is chosen while the list is still open, and the check comes after closing it:
    // `closePanel` must not clear the selection that `guideTo` has made.
    guideTo(shell, id);
    closePanel(shell);
    expect(shell.store.get()).toMatchObject({ selected: id, guidedTo: id });
  });

  test("whoever is in a house or at sea stands on the map where they left the land", () => {
    const snapshot = busySnapshot();
    const { you } = snapshot.game;
    const [inside, left] = [
      { x: 64, y: 62 },
      { x: 2_397_000, y: 3_098_000 },
    ];
    const place = (change: object) => {
      // A running encounter or maze is taken out, so that only the surface or the boat in `change`
      // decides which position is used.
      const game = { ...snapshot.game, encounter: undefined, tunnelMaze: undefined };
      game.you = {
        ...you,
        openWorld: true,
        worldLocation: left,
        surface: undefined,
        skiff: undefined,
        ...change,
      };
      // The second argument is the position in the place where the player is now. On land it is
      // the one for the map; in a house or at sea it has no meaning there, and `worldLocation` is
      // used.
      return playerOnMap({ snapshot: { ...snapshot, game } }, inside);
    };
    expect(place({})).toEqual(inside);
    for (const away of [{ surface: {} }, { skiff: {} }]) expect(place(away)).toEqual(left);
  });

  test("at sea the place where the Group meets counts from the shore that was left, as the boat does", () => {
    const { game } = busySnapshot();
    const { you, flotillas } = game;
    const crew = flotillas.find(({ id }) => id === you.flotillaId);
    Object.assign(crew!, { group: { waypoint: { x: 5300, y: 700, label: "Pier" } } });
    Object.assign(you, { worldLocation: { x: 5000, y: 900 }, skiff: undefined });
    expect(meetingPlace(game)).toMatchObject({ x: 5300, y: 700 });
    // The boat's own position must not enter the result. Counted from the shore, the place is 5300
    // - 5000 = 300 and 700 - 900 = -200; with the boat subtracted too, it would be 260 and -140.
    Object.assign(you, { skiff: { x: 40, y: -60 } });
    expect(meetingPlace(game)).toEqual({ x: 300, y: -200, label: "Pier" });
  });

  test("a Waygate shows on maps once it is found, and a home island where it lies in the world", () => {
    const { game } = busySnapshot();
    const [gate] = game.worldStructures ?? [];
    // A structure of a home lies relative to its home, and the home relative to the offset passed
    // in. The expected x fits 32 units to a tile: 5000 + 100 + 1 * 32 = 5132.
    game.homes = [
      { ...game.homes[0], x: 100, y: 0, structures: [{ ...gate, templateId: "CABIN", x: 1, y: 0 }] },
    ];
    // Two gates that differ in `waygateDiscovered`: the one without it must be left out. The other
    // lands in the middle of its tile, 2 * 32 + 16 = 80 and 3 * 32 + 16 = 112, and isn't shifted
    // by the offset for homes.
    game.worldStructures = [
      { ...gate, templateId: "WAYGATE_PORTAL", waygateDiscovered: undefined },
      { ...gate, templateId: "WAYGATE_PORTAL", waygateDiscovered: true, x: 2, y: 3 },
    ];
    expect(mapStructures(game, { x: 5000, y: 7 })).toMatchObject([
      { templateId: "CABIN", x: 5132, y: 7 },
      { templateId: "WAYGATE_PORTAL", x: 80, y: 112 },
    ]);
  });
});
