/**
 * From now on the time that the game reads runs on when the computer's clock is set back. Else everybody would wait as
 * long for whatever was to take a moment. Set forward, it is taken over, and set right again, the two agree.
 */
export function keepClockRunning(): void {
  const read = Date.now;
  let time = read();
  let readAt = performance.now();
  Date.now = () => {
    const now = performance.now();
    time = Math.max(read(), time + now - readAt);
    readAt = now;
    return Math.floor(time);
  };
}
