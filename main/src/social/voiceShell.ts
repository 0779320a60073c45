/** The Android app's part in voice rooms. Anywhere else the browser needs no help, and these say yes. */

interface VoicePlugin {
  beginPlayback(): Promise<{ granted: boolean }>;
  prepareMicrophone(): Promise<{ granted: boolean }>;
  cancelMicrophone(): Promise<void>;
  stopVoice(): Promise<void>;
  addListener(event: "voiceInterrupted", heard: () => void): Promise<{ remove(): Promise<void> }>;
}

/** The app announces itself before the page's scripts run. */
interface ShellGlobal {
  Capacitor?: { getPlatform?(): string };
}

let voice: VoicePlugin | null = null;

/** Wrapped: the plugin answers to every name, `then` among them, and must not be awaited itself. */
async function withPlugin<Answer>(use: (voice: VoicePlugin) => Promise<Answer>): Promise<Answer> {
  const { registerPlugin } = await import("@capacitor/core");
  voice ??= registerPlugin<VoicePlugin>("BrindovaVoice");
  return use(voice);
}

export function isAndroidShell(): boolean {
  return (globalThis as ShellGlobal).Capacitor?.getPlatform?.() === "android";
}

/** Whether the device lets the page be heard. */
export async function beginVoicePlayback(): Promise<boolean> {
  return !isAndroidShell() || (await withPlugin((voice) => voice.beginPlayback())).granted;
}

export async function prepareVoiceMicrophone(): Promise<boolean> {
  return !isAndroidShell() || (await withPlugin((voice) => voice.prepareMicrophone())).granted;
}

export function cancelVoiceMicrophone(): void {
  if (isAndroidShell()) withPlugin((voice) => voice.cancelMicrophone()).catch(() => {});
}

export function stopNativeVoice(): void {
  if (isAndroidShell()) withPlugin((voice) => voice.stopVoice()).catch(() => {});
}

/** Calls back when a call or another app takes the sound away. Gives what ends it. */
export function onVoiceInterrupted(interrupted: () => void): () => void {
  if (!isAndroidShell()) return () => {};
  let isHeard = true;
  const subscription = withPlugin((voice) =>
    voice.addListener("voiceInterrupted", () => {
      if (isHeard) interrupted();
    }),
  );
  subscription.catch(() => {});
  return () => {
    isHeard = false;
    subscription.then((handle) => handle.remove()).catch(() => {});
  };
}

interface VoiceRoom {
  localParticipant: { audioTrackPublications: ReadonlyMap<string, { track?: { stop(): void } }> };
}

/** Silences the microphone without leaving the room. */
export function stopLocalAudio({ localParticipant }: VoiceRoom): void {
  for (const { track } of localParticipant.audioTrackPublications.values()) track?.stop();
}
