import { Refusal } from "../refusal";

/** Line breaks, marks that turn the direction of what follows, and halves of characters. */
const HARMFUL = /[\p{Cc}\p{Zl}\p{Zp}\p{Cs}\p{Bidi_Control}]/u;
/** Fillers and the like count as letters, and yet nobody sees them. */
const INVISIBLE = /[\s\p{Default_Ignorable_Code_Point}\u2800]/gu;

/** A name that others read beside their own. Refuses one that they couldn't see, or that would spoil the line. */
export function readableName(name: string): string {
  if (HARMFUL.test(name)) {
    throw new Refusal(
      "BAD_NAME",
      "That name has characters that can't be shown. Use letters, digits and blanks.",
    );
  }
  if (name.replace(INVISIBLE, "") === "") throw new Refusal("BAD_NAME", "A name needs something to read.");
  return name.trim();
}

/** The same for names that one would take for each other. */
export function alike(name: string): string {
  return name.normalize("NFKC").replace(INVISIBLE, "").toLowerCase();
}
