/*
 * Draws one of two groups of device settings, chosen by the section: chat text size with screen
 * reader announcements, or the quiet hours. Both take their values and their ways to save from the
 * social presentation context, and keep no state of their own. A change goes to the context's
 * functions and comes back as new values.
 */
import { useI18n } from "../../i18n";
import { PickField, Switch } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { NO_QUIET_HOURS } from "../quietHours";
import {
  type Announcement,
  type AnnouncementKind,
  type SocialPresentationServices,
  useSocialPresentation,
} from "../socialPresentation";
import { QuietHoursFields } from "./QuietHoursFields";
import "./settings.css";

/** How this device tells the player what others say, and when it does not. */
export function SocialPresentationSettings({ section }: { section: "display" | "schedule" }) {
  const presentation = useSocialPresentation();
  // The context is null outside its provider. There is nothing to read or save then, so nothing is
  // drawn.
  if (!presentation) return null;
  return section === "display" ? <Display {...presentation} /> : <Schedule {...presentation.schedule} />;
}

/**
 * The update function replaces the whole presentation, so both handlers copy the current value
 * first. Setting group to off copies the announcements too, which leaves the other channels and
 * the text size as they were.
 */
function Display({ value, update }: SocialPresentationServices) {
  const { t } = useI18n();
  const channels: [AnnouncementKind, string][] = [
    ["nearby", t("social.tabNearby", {}, "Nearby Chat")],
    ["group", t("hud.group", {}, "Group")],
    ["messages", t("social.messages", {}, "Messages")],
    ["neighbourhood", t("hall.chatTitle", {}, "Neighbourhood Chat")],
  ];
  const ways: { id: Announcement; label: string }[] = [
    { id: "off", label: t("settings.announceOff", {}, "Off") },
    { id: "count", label: t("settings.announceCount", {}, "New message alert") },
    { id: "message", label: t("settings.announceMessage", {}, "Sender and text") },
  ];
  return (
    <>
      <div className="switches">
        <Switch
          label={t("settings.largeChat", {}, "Larger chat text")}
          on={value.large}
          turn={(large) => update({ ...value, large })}
        />
      </div>
      <fieldset className="settings-group">
        <legend>{t("settings.chatAnnouncements", {}, "Screen reader announcements")}</legend>
        {channels.map(([channel, label]) => (
          <PickField
            key={channel}
            label={label}
            options={ways}
            picked={value.announcements[channel]}
            pick={(way) =>
              update({ ...value, announcements: { ...value.announcements, [channel]: way as Announcement } })
            }
          />
        ))}
      </fieldset>
    </>
  );
}

/**
 * The clear button appears as soon as either end is set, so a half-filled schedule can be emptied
 * too. It saves both ends at once.
 */
function Schedule({ hours, save }: SocialPresentationServices["schedule"]) {
  const { t } = useI18n();
  const labels = {
    start: t("settings.quietFrom", {}, "Start"),
    end: t("settings.quietTo", {}, "End"),
  };
  return (
    <fieldset className="settings-group">
      <legend>{t("settings.quietHours", {}, "Quiet hours")}</legend>
      <p>
        {t(
          "settings.quietSocialDetails",
          {},
          "Silences social alerts on this device. Open Chat or Friends to catch up.",
        )}
      </p>
      <QuietHoursFields hours={hours} labels={labels} save={save} />
      {(hours.start || hours.end) && (
        <HudButton onPress={() => save(NO_QUIET_HOURS)}>
          {t("settings.clearQuietHours", {}, "Clear quiet hours")}
        </HudButton>
      )}
    </fieldset>
  );
}
