/*
 * Shows the players who look for company and lets the player publish, change or withdraw a signal
 * of their own. One discovery record, held by `useDiscovery`, feeds both the list of trails and
 * the buttons for the own signal, and the answer to a successful save takes its place. A draft
 * switches the section between two views: while there is one, the form is shown, and search,
 * own-signal buttons and trails are hidden. Polling rests while a save runs and starts anew when
 * it has settled, whichever way it ended.
 */
import type { CompanionDiscovery, CompanionLead } from "@brindova/protocol/rest/groups";
import type { CompanionSignal, CompanionSignalChange } from "@brindova/protocol/rest/social";
import { useEffect, useState } from "react";
import type { GatedSend } from "../../../harbour/shell/commands";
import { useI18n } from "../../../i18n";
import { told } from "../../../i18n/told";
import { messageOf } from "../../../network/messageOf";
import { publishCompanionSignal } from "../../../network/social";
import { HudButton } from "../../../ui/HudButton";
import { KeptList } from "../../../ui/KeptList";
import { StatusLine } from "../../../ui/StatusLine";
import { CompanionSignalForm } from "./CompanionSignalForm";
import { CompanionTrailCard } from "./CompanionTrailCard";
import { matchingLeads } from "./leads";
import { pollCompanions } from "./pollCompanions";

/**
 * `pending`, `grouped`, `follow` and `send` aren't used by the finder itself: they travel as
 * `card` through `Trails` to each trail card.
 */
interface CompanionFinderProps {
  pending: boolean;
  grouped: boolean;
  pace: CompanionSignal["pace"];
  follow(lead: CompanionLead): void;
  send: GatedSend;
  close(): void;
}

/**
 * Has the shape of a change to the signal, so that `change` can send a draft as it stands.
 */
interface Draft {
  /** The signal that it takes the place of. */
  expected: string | null;
  signal: CompanionSignal;
}

/** Who feels like the same, and the player's own signal. */
export function CompanionFinder({ pace, close, ...card }: CompanionFinderProps) {
  const { t } = useI18n();
  const { record, hasFailed, isSaving, error, setError, save, refresh } = useDiscovery();
  const [draft, setDraft] = useState<Draft | null>(null);
  const [search, setSearch] = useState("");
  // The draft is dropped only when the save worked. After a failure the form stays open with
  // everything that was filled in, and the error is shown below it.
  const change = async (body: CompanionSignalChange) => {
    if (await save(body)) setDraft(null);
  };
  const edit = () => {
    if (!record) return;
    // A signal that is already out is edited from its present values. Without one, the draft
    // starts as "explore" for 30 minutes at the given `pace`, with the first meeting point of the
    // record if there is one. Publishing stays disabled for as long as the draft has no meeting
    // point.
    const { own, meetings } = record;
    // An error from an earlier withdrawal or sharing change would otherwise stand below the
    // freshly opened form.
    setError("");
    // Copied once, when editing begins. Polling goes on while the form is open and renews
    // `record`, but `expected` keeps naming the signal that the player saw when they started, and
    // a poll never overwrites what they chose.
    setDraft({
      expected: own?.id ?? null,
      signal: own?.signal ?? {
        activity: "explore",
        pace,
        minutes: 30,
        sharesContribution: false,
        meeting: meetings[0]?.id ?? "",
      },
    });
  };
  return (
    <section className="groups-form" aria-label={t("trail.section", {}, "Companion compass trails")}>
      {!draft && <Search search={search} setSearch={setSearch} isSaving={isSaving} refresh={refresh} />}
      {draft && record && (
        <form className="groups-form" onSubmit={(event) => event.preventDefault()}>
          <CompanionSignalForm
            signal={draft.signal}
            meetings={record.meetings}
            onChange={(signal) => setDraft({ ...draft, signal })}
          />
          <label className="groups-check">
            <input
              type="checkbox"
              checked={draft.signal.sharesContribution}
              onChange={({ target }) =>
                setDraft({ ...draft, signal: { ...draft.signal, sharesContribution: target.checked } })
              }
            />
            {t("trail.shareInstalled", {}, "Share installed contribution")}
          </label>
          <div className="groups-row">
            <HudButton
              look="primary"
              disabled={isSaving || !draft.signal.meeting}
              onPress={() => void change(draft)}
            >
              {t("trail.publish", {}, "Publish signal")}
            </HudButton>
            <HudButton
              disabled={isSaving}
              onPress={() => {
                setDraft(null);
                // The status line lies outside the form, so an error of the abandoned draft would
                // outlive it.
                setError("");
              }}
            >
              {t("common.cancel", {}, "Cancel")}
            </HudButton>
          </div>
        </form>
      )}
      {!draft && record && (
        <OwnSignal record={record} isSaving={isSaving} edit={edit} change={(body) => void change(body)} />
      )}
      <StatusLine>
        {error || (hasFailed && t("trail.notRefreshed", {}, "Could not refresh compass trails."))}
      </StatusLine>
      {!record && !error && !hasFailed && <p>{t("trail.finding", {}, "Finding public meeting points…")}</p>}
      {!draft && record && <Trails {...card} record={record} search={search} close={close} />}
    </section>
  );
}

interface OwnSignalProps {
  record: CompanionDiscovery;
  isSaving: boolean;
  edit(): void;
  change(body: CompanionSignalChange): void;
}

/**
 * Each button sends a different kind of change. Withdrawing sends a null signal together with the
 * id that is to be replaced; sharing sends only the opposite of the present state. The sharing
 * button also shows when `canShareGroup` is false but sharing is on, because the player could not
 * stop it otherwise.
 */
function OwnSignal({ record, isSaving, edit, change }: OwnSignalProps) {
  const { t } = useI18n();
  const { own, canSignal, canShareGroup, sharingGroup } = record;
  return (
    <div className="groups-row">
      {canSignal && (
        <HudButton disabled={isSaving} onPress={edit}>
          {own ? t("trail.edit", {}, "Edit my signal") : t("trail.share", {}, "Share an activity signal")}
        </HudButton>
      )}
      {own && (
        <HudButton disabled={isSaving} onPress={() => change({ expected: own.id, signal: null })}>
          {t("trail.withdraw", {}, "Withdraw signal")}
        </HudButton>
      )}
      {(canShareGroup || sharingGroup) && (
        <HudButton
          pressed={sharingGroup}
          disabled={isSaving}
          onPress={() => change({ shareGroup: !sharingGroup })}
        >
          {sharingGroup
            ? t("trail.stopSharing", {}, "Stop sharing my contribution")
            : t("trail.shareGroup", {}, "Share my Group contribution")}
        </HudButton>
      )}
    </div>
  );
}

interface SearchProps {
  search: string;
  setSearch(search: string): void;
  isSaving: boolean;
  refresh(): void;
}

/**
 * Typing only filters the leads that were already read and sends no request. Refresh starts a new
 * round of polling, which is pointless during a save, since polling rests then.
 */
function Search({ search, setSearch, isSaving, refresh }: SearchProps) {
  const { t } = useI18n();
  return (
    <div className="groups-row">
      <div className="field">
        <input
          type="search"
          value={search}
          aria-label={t("trail.search", {}, "Search companion trails")}
          placeholder={t("trail.searchHint", {}, "Search activity, pace or place")}
          onChange={(event) => setSearch(event.target.value)}
        />
      </div>
      <HudButton disabled={isSaving} onPress={refresh}>
        {t("mail.refresh", {}, "Refresh")}
      </HudButton>
    </div>
  );
}

interface TrailsProps extends Omit<CompanionFinderProps, "pace"> {
  record: CompanionDiscovery;
  search: string;
}

function Trails({ record, search, close, ...card }: TrailsProps) {
  const { t, locale } = useI18n();
  // The names are matched as the player reads them: `told` is bound to the current locale here, as
  // `matchingLeads` would compare the untranslated texts by default.
  const leads = matchingLeads(record.leads, search, (text) => told(locale, text));
  if (leads.length === 0) {
    // Trimmed just as in `matchingLeads`: three blanks match every lead, so an empty list then
    // means that there are no signals, not that the search missed.
    return (
      <div className="groups-row">
        <p>
          {search.trim()
            ? t("trail.noMatch", {}, "No matching trails.")
            : t("trail.none", {}, "No eligible signals right now.")}
        </p>
        <HudButton onPress={close}>{t("trail.solo", {}, "Explore solo")}</HudButton>
      </div>
    );
  }
  // The search is the key, so a changed search mounts a new list and nothing that the old one held
  // in its state is carried over to other results.
  return (
    <KeptList key={search} className="hud-list" aria-label={t("trail.list", {}, "Available trails")}>
      {leads.map((lead) => (
        <CompanionTrailCard key={lead.id} lead={lead} {...card} />
      ))}
    </KeptList>
  );
}

/** Kept fresh, but not while something is being saved: an older answer would undo it. */
function useDiscovery() {
  const { t } = useI18n();
  const [record, setRecord] = useState<CompanionDiscovery | null>(null);
  // Kept apart from `error`: this one tells of reading and goes away with the next good answer,
  // while `error` tells of saving and isn't touched by polls.
  const [hasFailed, setFailed] = useState(false);
  const [isSaving, setSaving] = useState(false);
  const [error, setError] = useState("");
  // Its value is shown nowhere. A changed number makes the effect below run again, which ends the
  // old polling and reads at once.
  const [round, setRound] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new round reads at once
  useEffect(() => {
    // React has run the cleanup of the previous effect by now, so its timer and its open request
    // are ended. When `isSaving` falls back to false the effect runs again and reads at once.
    if (isSaving) return;
    return pollCompanions({
      answered(answer) {
        setRecord(answer);
        setFailed(false);
      },
      // The last record stays, so the list remains usable beside the notice that it could not be
      // refreshed.
      failed: () => setFailed(true),
    });
  }, [isSaving, round]);
  /** Answers whether it worked. */
  const save = async (body: CompanionSignalChange) => {
    // This is what halts the polling, through the effect above. `finally` lowers it after success
    // and failure alike; if it stayed up, nothing would be read again and the buttons would stay
    // disabled.
    setSaving(true);
    try {
      // The answer is a complete record, so trails and own signal change together without waiting
      // for the next poll.
      setRecord(await publishCompanionSignal(body));
      setError("");
      return true;
    } catch (failure) {
      setError(messageOf(failure, t("trail.notSaved", {}, "Could not update your signal.")));
      return false;
    } finally {
      setSaving(false);
    }
  };
  return { record, hasFailed, isSaving, error, setError, save, refresh: () => setRound(round + 1) };
}
