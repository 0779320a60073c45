import { type ButtonHTMLAttributes, createContext, type MouseEvent, type ReactNode, useContext } from "react";
import { GameIcon } from "./GameIcon";
import type { IconName } from "./icons";
import "./controls.css";

interface HudButtonProps extends Omit<ButtonHTMLAttributes<HTMLButtonElement>, "type" | "onClick"> {
  icon?: IconName;
  /** What waits for the player. Shown small at the corner, for the eyes only; nothing for 0 or an empty text. */
  badge?: number | string;
  /** In the same place while nothing waits: how much there is, which is no news. */
  tally?: number | string;
  /** A command of this screen is on its way. */
  pending?: boolean;
  pressed?: boolean;
  expanded?: boolean;
  look?: "plain" | "primary" | "danger" | "quiet";
  onPress?(event: MouseEvent<HTMLButtonElement>): void;
  children?: ReactNode;
}

/**
 * The id of what the buttons of a row are about. In a list, buttons of one name are then told apart by what is read
 * after it.
 */
export const RowSubject = createContext<string | undefined>(undefined);

/**
 * The button of every screen over the world. Its data attribute tells the world's key handler that Space and
 * Enter belong to the button.
 */
export function HudButton({
  icon,
  badge,
  tally,
  pending = false,
  pressed,
  expanded,
  look = "plain",
  className = "",
  disabled = false,
  onPress,
  children,
  ...rest
}: HudButtonProps) {
  const subject = useContext(RowSubject);
  return (
    <button
      aria-describedby={subject}
      {...rest}
      type="button"
      data-hud-activation=""
      className={`hud-button hud-button--${look} ${className}`.trimEnd()}
      disabled={disabled || pending}
      aria-pressed={pressed}
      aria-expanded={expanded}
      onClick={onPress}
    >
      {icon && <GameIcon name={icon} />}
      {children}
      {badge || tally ? (
        <span className={badge ? "hud-badge" : "hud-badge is-tally"} data-text={badge || tally} />
      ) : null}
    </button>
  );
}
