/*
 * Defines the shape of the presentation settings, reads them from storage and carries them to
 * components through a context. Reading checks each field by itself, so a damaged or partial
 * record still gives a complete value.
 */
import { createContext, useContext } from "react";
import { readStoredFlag, readStoredRecord } from "../page/readStored";
import type { QuietHours } from "./quietHours";

/** How loudly words of others are shown and read out. */
export interface SocialPresentation {
  large: boolean;
  announcements: Record<AnnouncementKind, Announcement>;
}

export type Announcement = "off" | "count" | "message";
export type AnnouncementKind = "nearby" | "group" | "messages" | "neighbourhood";

export const DEFAULT_SOCIAL_PRESENTATION: Readonly<SocialPresentation> = {
  large: false,
  announcements: { nearby: "count", group: "count", messages: "count", neighbourhood: "count" },
};

export function readSocialPresentation(key: string): SocialPresentation {
  const { large, announcements } = readStoredRecord(key);
  // An array or object passes on to the lookups below. The type of null is also object, so the
  // fallback is needed to keep Object.hasOwn from throwing.
  const stored = (typeof announcements === "object" ? announcements : null) ?? {};
  const chosen = (kind: AnnouncementKind): Announcement => {
    const value = Object.hasOwn(stored, kind) ? (stored as Record<string, unknown>)[kind] : "count";
    // An unknown word becomes count. With group stored as loud and nearby as off, group reads as
    // count and nearby stays off.
    return value === "off" || value === "message" ? value : "count";
  };
  return {
    large: large === true,
    announcements: {
      nearby: chosen("nearby"),
      group: chosen("group"),
      messages: chosen("messages"),
      neighbourhood: chosen("neighbourhood"),
    },
  };
}

/** What older versions kept on the device, before the account did. */
export function readMuteSignals(): boolean {
  return readStoredFlag("brindova.muteSignals", false);
}

export interface QuietSchedule {
  hours: QuietHours;
  save(hours: QuietHours): void;
  quiet: boolean;
}

export interface SocialPresentationServices {
  value: SocialPresentation;
  update(presentation: SocialPresentation): void;
  schedule: QuietSchedule;
  quiet: boolean;
}

/**
 * Null stands for no provider above, which readers must handle.
 */
export const SocialPresentationContext = createContext<SocialPresentationServices | null>(null);

export function useSocialPresentation(): SocialPresentationServices | null {
  return useContext(SocialPresentationContext);
}
