import { type KeyboardEvent, type ReactNode, useRef } from "react";
import { GameIcon } from "./GameIcon";
import type { IconName } from "./icons";
import "./controls.css";

export interface TabItem<Id extends string = string> {
  id: Id;
  label: string;
  icon?: IconName;
  /** Shown on a tab that is not the active one; "9+" above nine. */
  unread?: number;
}

interface TabsProps<Id extends string> {
  tabs: readonly TabItem<Id>[];
  active: Id;
  /** Begins the ids of the tabs and of their panels; unique on the page. */
  prefix: string;
  label: string;
  /** The id of what all tabs change, when they have no panels of their own. */
  panelId?: string;
  select(id: Id): void;
}

/** A row of tabs with one stop for the Tab key; the arrows follow the writing direction. */
export function Tabs<Id extends string>({ tabs, active, prefix, label, panelId, select }: TabsProps<Id>) {
  const row = useRef<HTMLDivElement>(null);
  const move = (event: KeyboardEvent<HTMLButtonElement>, index: number) => {
    if (event.defaultPrevented || event.nativeEvent.isComposing) return;
    const rightToLeft = getComputedStyle(event.currentTarget).direction === "rtl";
    const next = nextTab(event.key, index, tabs.length, rightToLeft);
    if (next === null) return;
    event.preventDefault();
    select(tabs[next].id);
    row.current?.querySelectorAll<HTMLElement>('[role="tab"]')[next]?.focus();
  };
  return (
    <div ref={row} role="tablist" aria-label={label} className="tabs">
      {tabs.map((tab, index) => (
        <button
          key={tab.id}
          id={`${prefix}-tab-${tab.id}`}
          type="button"
          role="tab"
          data-hud-activation=""
          aria-selected={tab.id === active}
          aria-controls={panelId ?? `${prefix}-panel-${tab.id}`}
          tabIndex={tab.id === active ? 0 : -1}
          onClick={() => select(tab.id)}
          onKeyDown={(event) => move(event, index)}
        >
          {tab.icon && <GameIcon name={tab.icon} />}
          <span>{tab.label}</span>
          {tab.id !== active && tab.unread ? (
            <span className="hud-badge">{tab.unread > 9 ? "9+" : tab.unread}</span>
          ) : null}
        </button>
      ))}
    </div>
  );
}

interface TabPanelProps {
  prefix: string;
  id: string;
  active: string;
  /** Keeps its content while another tab is active, with what was typed into it. */
  keeps?: boolean;
  children: ReactNode;
}

/** The panel of a tab. It stays on the page, empty and hidden, while another tab is active. */
export function TabPanel({ prefix, id, active, keeps = false, children }: TabPanelProps) {
  return (
    <div
      role="tabpanel"
      id={`${prefix}-panel-${id}`}
      aria-labelledby={`${prefix}-tab-${id}`}
      hidden={id !== active}
    >
      {(keeps || id === active) && children}
    </div>
  );
}

/** The tab that a key leads to; nothing for a key that leads nowhere. */
export function nextTab(key: string, index: number, count: number, rightToLeft: boolean): number | null {
  const step = rightToLeft ? -1 : 1;
  switch (key) {
    case "ArrowRight":
      return (index + step + count) % count;
    case "ArrowLeft":
      return (index - step + count) % count;
    case "Home":
      return 0;
    case "End":
      return count - 1;
    default:
      return null;
  }
}
