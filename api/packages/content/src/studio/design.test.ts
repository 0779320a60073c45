/*
 * Drives the edit history through its functions alone, starting from one small lantern design, and
 * looks up design objects by id. Each history function returns a history, so the tests pass the
 * result on to the next call.
 */
import { expect, test } from "vitest";
import {
  applyDesignEdit,
  type DesignHistory,
  newDesignHistory,
  redoDesignEdit,
  type StudioDesign,
  type StudioTexture,
  undoDesignEdit,
} from "./design";
import { studioTarget } from "./targets";

/**
 * The title "0" counts as step zero, so that a title tells how many edits lie behind a design.
 */
const LANTERN: StudioDesign = {
  title: "0",
  targetId: "LANTERN",
  primaryColor: "#000000",
  accentColor: "#000000",
  trimColor: "#000000",
  strokes: [{ x: 1, y: 2, radius: 6, color: "#000000" }],
  textures: [],
};

const retitled = (history: DesignHistory, title: string) =>
  applyDesignEdit(history, (design) => ({ ...design, title }));

test("fifty steps lead back, and forth again until the next edit", () => {
  let history = newDesignHistory(LANTERN);
  // One edit more than the limit of 50: the past would hold "0" to "50", drops "0", and fifty
  // undos therefore end at "1".
  for (let edit = 1; edit <= 51; edit++) history = retitled(history, String(edit));
  const edited = history;
  for (let step = 0; step < 50; step++) history = undoDesignEdit(history);
  expect(history.present.title).toBe("1");
  // With nothing left to undo the very same object comes back, not an equal copy.
  expect(undoDesignEdit(history)).toBe(history);
  for (let step = 0; step < 50; step++) history = redoDesignEdit(history);
  expect(history).toEqual(edited);

  // The undo leaves one step to redo, and the edit must clear it.
  const changed = retitled(undoDesignEdit(history), "new");
  expect(redoDesignEdit(changed)).toBe(changed);
});

test("an edit of the present leaves the steps before it alone", () => {
  const history = retitled(newDesignHistory(LANTERN), "1");
  // Writes into the present on purpose; a stroke shared with the past would change there too.
  history.present.strokes[0].x = 99;
  expect(undoDesignEdit(history).present).toEqual(LANTERN);
});

test("a design keeps its empty description, gains no fields and takes no fifth texture", () => {
  expect(newDesignHistory(LANTERN).present).toEqual(LANTERN);
  const described = newDesignHistory({ ...LANTERN, description: "", tags: [] });
  expect(described.present).toMatchObject({ description: "", tags: [] });

  const texture: StudioTexture = {
    id: "t",
    slotName: "Frame",
    width: 1,
    height: 1,
    bytes: 1,
    sha256Hex: "",
    dataUrl: "",
  };
  // Wrapped in a function, so that `toThrow` makes the call and catches the error.
  const five = () =>
    applyDesignEdit(described, (design) => ({ ...design, textures: Array(5).fill(texture) }));
  expect(five).toThrow("A Studio design may include at most 4 textures.");
});

test.each(["lantern", "constructor", "", undefined])("there is no object %s to design", (id) => {
  expect(studioTarget(id)).toBeUndefined();
});
