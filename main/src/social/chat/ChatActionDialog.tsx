import { createContext, type ReactNode, useContext, useId, useLayoutEffect, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import type { ChatAction } from "./records";
import "./chat.css";

interface ChatActionDialogProps {
  title: string;
  actions?: readonly ChatAction[];
  closeLabel?: string;
  /** Stands above the actions. */
  children?: ReactNode;
  close(): void;
}

/** A list of actions over everything else. One that is chosen closes it first. */
export function ChatActionDialog({
  title,
  closeLabel,
  actions = [],
  children,
  close,
}: ChatActionDialogProps) {
  const { t } = useI18n();
  const dialog = useRef<HTMLDialogElement>(null);
  const titleId = useId();
  useLayoutEffect(() => dialog.current?.showModal(), []);

  const leave = () => {
    // Gives the focus back, which taking the element off the page would not.
    dialog.current?.close();
    close();
  };
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: Escape does what a press on the backdrop does
    <dialog
      ref={dialog}
      className="chat-actions"
      aria-labelledby={titleId}
      onCancel={(event) => {
        event.preventDefault();
        leave();
      }}
      onClick={({ target }) => target === dialog.current && leave()}
    >
      <div>
        <header className="dialog-head">
          <h2 id={titleId}>{title}</h2>
          <HudButton
            icon="close"
            look="quiet"
            aria-label={closeLabel ?? t("common.close", {}, "Close")}
            onPress={leave}
          />
        </header>
        {children}
        {actions.length > 0 && (
          <ul>
            {actions.map(({ label, icon, run, disabled }) => (
              <li key={label}>
                <HudButton
                  icon={icon}
                  look="quiet"
                  disabled={disabled}
                  onPress={() => {
                    leave();
                    run();
                  }}
                >
                  {label}
                </HudButton>
              </li>
            ))}
          </ul>
        )}
      </div>
    </dialog>
  );
}

const OpenOptions = createContext<{ title: string; open(): void } | null>(null);

interface ChatOptionsProps {
  actions: readonly ChatAction[];
  title?: string;
  children: ReactNode;
}

/** A channel with its options. Their list stays open while the field beside their button goes and comes back. */
export function ChatOptions({ actions, title, children }: ChatOptionsProps) {
  const { t } = useI18n();
  const heading = title ?? t("chat.options", {}, "Chat options");
  const [isOpen, setOpen] = useState(false);
  return (
    <OpenOptions value={actions.length > 0 ? { title: heading, open: () => setOpen(true) } : null}>
      {children}
      {isOpen && <ChatActionDialog title={heading} actions={actions} close={() => setOpen(false)} />}
    </OpenOptions>
  );
}

export function ChatOptionsButton() {
  const options = useContext(OpenOptions);
  if (!options) return null;
  const { title, open } = options;
  return (
    <HudButton
      icon="menu"
      look="quiet"
      title={title}
      aria-label={title}
      aria-haspopup="dialog"
      onPress={open}
    />
  );
}
