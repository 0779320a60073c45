import { type RefObject, useEffect, useRef, useState } from "react";

interface FieldFocusInputs {
  /** One can write. */
  isOpen: boolean;
  /** Somebody has come to write, or has just agreed to. */
  isWanted: boolean;
  /** The message that is answered. */
  replyId: string | null | undefined;
  draft: string;
}

/** Gives the field to write in the focus, so that nobody's first words are lost. */
export function useFieldFocus(inputs: FieldFocusInputs): RefObject<HTMLInputElement | null> {
  const { isOpen, isWanted, replyId, draft } = inputs;
  const field = useRef<HTMLInputElement>(null);
  // The field may have gone while somebody was in the middle of a word.
  const [found] = useState(draft);
  const isWriting = draft !== "" && draft !== found;
  useEffect(() => {
    // On a touch screen the keyboard would rise over the messages.
    const hasKeys = window.matchMedia("(hover: hover)").matches;
    if (replyId || (isOpen && hasKeys && (isWanted || isWriting))) field.current?.focus();
  }, [replyId, isOpen, isWanted, isWriting]);
  return field;
}
