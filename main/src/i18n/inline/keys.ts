/** The keys of the texts that live beside the code, family by family; the order binds the rows of every language. */
// biome-ignore format: a key a line
export const REPLY_REPORT_KEYS = [
  "voice.reportTitle",
  "social.reportSaved",
  "social.closeReport",
  "invite.claimedStatus",
  "invite.expiredShort",
  "social.replyingTo",
  "social.originalUnavailable",
  "social.backToMessages",
] as const;

// biome-ignore format: a key a line
export const VOICE_KEYS = [
  "voice.state.off",
  "voice.state.connecting",
  "voice.state.listening",
  "voice.state.live",
  "voice.state.interrupted",
  "voice.state.unavailable",
  "voice.join",
  "voice.rejoin",
  "voice.startMic",
  "voice.mute",
  "voice.deafen",
  "voice.deafened",
  "voice.leave",
  "voice.play",
  "voice.denied",
  "voice.participants",
  "voice.report",
] as const;

// biome-ignore format: a key a line
export const CHAT_CONSENT_KEYS = [
  "social.enableNearby",
  "social.enableDm",
  "social.disableNearby",
  "social.disableDm",
  "social.nearConsent",
  "social.dmConsent",
  "social.dmWaiting",
  "social.send",
  "social.checkDelivery",
  "social.retrySameMessage",
  "social.discardDraft",
  "social.threadUnavailable",
  "social.loadError",
  "social.messageNearbyLabel",
  "social.messageFriendLabel",
  "social.sent",
] as const;

// biome-ignore format: a key a line
export const CHAT_SETTINGS_KEYS = [
  "settings.largeChat",
  "settings.chatAnnouncements",
  "settings.announceOff",
  "settings.announceCount",
  "settings.announceMessage",
  "settings.quietSocialDetails",
  "settings.quietFrom",
  "settings.quietTo",
  "settings.clearQuietHours",
  "settings.presenceQuiet",
  "settings.socialSaveError",
  "settings.textMuted",
  "settings.muteVoice",
] as const;

// biome-ignore format: a key a line
export const REPORT_FORM_KEYS = [
  "social.report.profile",
  "social.report.signal",
  "social.report.invitation",
  "social.report.message",
  "social.reportReason",
  "social.reportReason.NAME",
  "social.reportReason.HARASSMENT",
  "social.reportReason.THREAT",
  "social.reportReason.SPAM",
  "social.reportReason.OTHER",
  "social.submitReport",
  "common.done",
  "social.reportUnavailable",
  "social.reportRateLimited",
  "social.reportFailed",
] as const;

// biome-ignore format: a key a line
export const CONTACTS_KEYS = [
  "social.presetSignals",
  "social.peopleNearby",
  "social.blockExplorer",
  "social.contactBlocked",
  "social.friendRequestSent",
  "social.startDirect",
  "social.channels",
  "social.dismissNotice",
  "signals.choose",
  "signals.audience",
  "social.contactActionError",
  "social.unavailable",
  "social.leader",
  "social.leaveGroup",
  "project.tab",
  "social.addFriendsDm",
] as const;

// biome-ignore format: a key a line
export const MESSAGE_THREAD_KEYS = [
  "social.newMessage",
  "social.messageOptions",
  "social.messageActionsFor",
  "social.jumpLatest",
  "social.onlyYou",
  "social.groupAudience",
  "social.groupLog",
  "social.reactionSaved",
  "social.messageActionError",
  "social.removeMessage",
  "social.removeConfirm",
  "social.removeReaction",
  "social.cancelReply",
  "social.markRead",
  "social.audienceFriend",
  "social.audienceNearby",
  "social.tooLong",
  "social.checkSend",
  "social.sending",
  "social.sendRateLimited",
  "social.audienceChanged",
  "social.intentUnavailable",
] as const;

// biome-ignore format: a key a line
export const GROUP_CHAT_KEYS = [
  "social.groupOptions",
  "social.groupRules",
  "social.groupConsent",
  "social.groupAccept",
  "social.groupCompose",
  "social.groupSend",
  "social.groupDisable",
  "social.checkingAccess",
  "social.rallyHere",
] as const;

// biome-ignore format: a key a line
export const FRIEND_CODE_KEYS = [
  "friends.codes",
  "friends.enterCode",
  "friends.useCode",
  "friends.createCode",
  "friends.revokeCode",
  "friends.codeExpires",
  "common.copy",
  "friends.codeCopied",
  "friends.codeRevoked",
  "friends.codeAccepted",
  "friends.codeSent",
  "friends.codeError",
  "friends.askMeet",
] as const;

// biome-ignore format: a key a line
export const INVITE_MEETING_KEYS = [
  "invite.awaitingClaim",
  "invite.requestedMeeting",
  "invite.awaitingApproval",
  "invite.meetingApproved",
  "invite.met",
  "invite.unclaimed",
  "invite.expiresAt",
  "invite.askAgain",
  "invite.approveMeeting",
  "invite.meetFriend",
  "invite.stayFriends",
  "invite.revoke",
  "invite.dismiss",
] as const;

// biome-ignore format: a key a line
export const INVITE_LINK_KEYS = [
  "invite.link",
  "invite.create",
  "invite.yours",
  "invite.copyLink",
  "invite.share",
  "invite.savedLink",
  "invite.save",
  "invite.switchAccount",
  "invite.haveLink",
  "invite.linkOrCode",
  "invite.continue",
  "invite.copySuccess",
  "invite.copyManually",
  "invite.savedNext",
] as const;

// biome-ignore format: a key a line
export const INVITE_ARRIVAL_KEYS = [
  "invite.loadError",
  "invite.arrived",
  "invite.privateReward",
  "invite.welcomeGranted",
  "invite.welcomeProgress",
  "invite.referralsRewarded",
  "invite.shareTitle",
  "invite.shareText",
  "invite.expiryDescription",
  "invite.acceptAs",
  "invite.pasteLink",
] as const;

// biome-ignore format: a key a line
export const SOCIAL_TAB_KEYS = [
  "social.tabNearby",
  "social.directMessages",
  "social.reply",
  "social.react",
  "social.messageRemoved",
  "voice.title",
  "settings.chatDisplay",
  "settings.quietHours",
] as const;
