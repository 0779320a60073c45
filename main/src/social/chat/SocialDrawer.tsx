import { memo, type ReactNode, useMemo, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { useModalFocusTrap } from "../../ui/focus-trap";
import { HudButton } from "../../ui/HudButton";
import { ConversationPanel } from "./ConversationPanel";
import type { ChatAction } from "./records";
import { useChatKeyboardInset } from "./useChatKeyboardInset";
import "./chat.css";

interface SocialDrawerProps {
  youId: string;
  textMuted?: boolean;
  /** The signal wheel while it is open. */
  signals?: ReactNode;
  onOpenSignals(): void;
  onCloseSignals(): void;
  onLocalMessage?(text: string): boolean;
  onClose(): void;
  /** Another page of the drawer, for those who have projects. */
  projects?: ReactNode;
}

/** The world around the chat is drawn anew many times a second; what was said is not. */
const Conversation = memo(ConversationPanel);

/** The chat beside the world. */
export default function SocialDrawer(props: SocialDrawerProps) {
  const { youId, textMuted = false, signals, projects, onCloseSignals, onClose } = props;
  const [isAtProjects, showProjects] = useState(false);
  const page = isAtProjects && projects;
  const { t } = useI18n();
  const drawer = useRef<HTMLElement>(null);
  const inset = useChatKeyboardInset();
  useModalFocusTrap(drawer, true, signals ? onCloseSignals : onClose);
  const title = t("hud.chatShort", {}, "Chat");
  const latest = useRef(props);
  latest.current = props;
  const [takeLocally] = useState(() => (text: string) => latest.current.onLocalMessage?.(text) ?? false);
  const options = useMemo((): ChatAction[] => {
    const label = t("social.presetSignals", {}, "Preset signals");
    return [{ label, icon: "signals", run: () => latest.current.onOpenSignals() }];
  }, [t]);
  return (
    <section
      ref={drawer}
      role="dialog"
      aria-label={signals ? t("signals.wheel", {}, "Communication wheel") : title}
      className="dialog chat-drawer"
      style={inset ? { bottom: inset } : undefined}
    >
      {signals}
      <div className="chat-page" hidden={Boolean(signals)}>
        <header className="dialog-head">
          <h2>{title}</h2>
          {projects && (
            <HudButton pressed={isAtProjects} onPress={() => showProjects(!isAtProjects)}>
              {t("project.tab", {}, "Projects")}
            </HudButton>
          )}
          <HudButton
            icon="close"
            look="quiet"
            aria-label={t("social.closeChat", {}, "Close chat")}
            onPress={onClose}
          />
        </header>
        {page || <Conversation {...{ youId, textMuted }} actions={options} onLocalMessage={takeLocally} />}
      </div>
    </section>
  );
}
