import type { CHAT_REACTIONS, TEXT_SCREENING_FAILURES } from "@brindova/protocol/constants";
import type {
  CHAT_CONSENT_KEYS,
  CHAT_SETTINGS_KEYS,
  CONTACTS_KEYS,
  FRIEND_CODE_KEYS,
  GROUP_CHAT_KEYS,
  INVITE_ARRIVAL_KEYS,
  INVITE_LINK_KEYS,
  INVITE_MEETING_KEYS,
  MESSAGE_THREAD_KEYS,
  REPLY_REPORT_KEYS,
  REPORT_FORM_KEYS,
  SOCIAL_TAB_KEYS,
  VOICE_KEYS,
} from "./keys";

type Keyed<Keys extends readonly string[]> = Readonly<Record<Keys[number], string>>;

/** One language's texts of all families, by key: a missing or misspelt key does not compile. */
export interface InlineTexts {
  /** What a refused message says, and the names of the reactions. */
  screening: {
    notSent: string;
    reasons: Keyed<typeof TEXT_SCREENING_FAILURES>;
    reactions: Keyed<typeof CHAT_REACTIONS>;
  };
  signalWheel: string;
  replyReport: Keyed<typeof REPLY_REPORT_KEYS>;
  voice: Keyed<typeof VOICE_KEYS>;
  chatConsent: Keyed<typeof CHAT_CONSENT_KEYS>;
  chatSettings: Keyed<typeof CHAT_SETTINGS_KEYS>;
  reportForm: Keyed<typeof REPORT_FORM_KEYS>;
  contacts: Keyed<typeof CONTACTS_KEYS>;
  messageThread: Keyed<typeof MESSAGE_THREAD_KEYS>;
  groupChat: Keyed<typeof GROUP_CHAT_KEYS>;
  friendCode: Keyed<typeof FRIEND_CODE_KEYS>;
  inviteMeeting: Keyed<typeof INVITE_MEETING_KEYS>;
  inviteLink: Keyed<typeof INVITE_LINK_KEYS>;
  inviteArrival: Keyed<typeof INVITE_ARRIVAL_KEYS>;
  socialTab: Keyed<typeof SOCIAL_TAB_KEYS>;
  /** The tab of the building projects, three signals of their helpers, and the three slots of a component. */
  project: {
    tab: string;
    prepare: string;
    ready: string;
    review: string;
    foundation: string;
    frame: string;
    lens: string;
  };
}
