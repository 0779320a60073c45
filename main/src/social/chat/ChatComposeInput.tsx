/*
 * Draws the form in which a chat message is typed and sent. The text belongs to the caller: each
 * change goes out through onChange and comes back as value, so nothing is cleared here after
 * sending. The button and the Enter key both end in the form's submit handler, which alone calls
 * onSend.
 */
import { type RefObject, useRef } from "react";
import { GameIcon } from "../../ui/GameIcon";
import { ChatOptionsButton } from "./ChatActionDialog";

interface ChatComposeInputProps {
  label: string;
  placeholder: string;
  sendLabel: string;
  value: string;
  limit: number;
  disabled?: boolean;
  /** The player can write, but not send yet. */
  busy?: boolean;
  invalid?: boolean;
  inputRef?: RefObject<HTMLInputElement | null>;
  onChange(text: string): void;
  onSend(): void;
}

/** One line to write in. What is typed here never reaches the world's keys. */
export function ChatComposeInput(props: ChatComposeInputProps) {
  const { label, placeholder, sendLabel, value, limit, inputRef, onChange, onSend } = props;
  const { disabled = false, busy = false, invalid = false } = props;
  // A ref and not state, as the submit handler has to read it at once and nothing drawn depends on
  // it.
  const isComposing = useRef(false);
  // Text of nothing but spaces counts as empty, though value itself is passed on untrimmed.
  const isReady = !disabled && !busy && !invalid && value.trim() !== "";
  return (
    <form
      className="chat-compose"
      onSubmit={(event) => {
        event.preventDefault();
        if (isReady && !isComposing.current) onSend();
      }}
    >
      <ChatOptionsButton />
      <input
        ref={inputRef}
        type="text"
        dir="auto"
        autoComplete="off"
        enterKeyHint="send"
        maxLength={limit}
        aria-label={label}
        aria-invalid={invalid}
        aria-disabled={disabled}
        // A disabled field would lose the focus with every message, and a phone its keyboard.
        readOnly={disabled}
        placeholder={placeholder}
        value={value}
        onChange={(event) => onChange(event.target.value)}
        onCompositionStart={() => {
          isComposing.current = true;
        }}
        onCompositionEnd={() => {
          isComposing.current = false;
        }}
        onKeyDown={(event) => {
          event.stopPropagation();
          const { isComposing, keyCode } = event.nativeEvent;
          // While an input method is composing, Enter picks a word and must not submit the form.
          // Some browsers tell this by the flag, others only by key code 229.
          if (event.key === "Enter" && (isComposing || keyCode === 229)) event.preventDefault();
        }}
      />
      <button
        type="submit"
        data-hud-activation=""
        className="hud-button hud-button--primary"
        title={sendLabel}
        aria-label={sendLabel}
        disabled={!isReady}
      >
        <GameIcon name="send" />
      </button>
    </form>
  );
}
