/**
 * From now on the time that the game reads runs on when the computer's clock is set back. Else everybody would wait as
 * long for whatever was to take a moment. Set forward, it is taken over.
 */
export function keepClockRunning(): void {
  const read = Date.now;
  let last = read();
  let ahead = 0;
  Date.now = () => {
    const now = read();
    ahead += Math.max(0, last - now);
    last = now;
    return now + ahead;
  };
}
