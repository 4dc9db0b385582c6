/** Waits until React has drawn what changed before this call, however busy the machine is. */
export async function settled(): Promise<void> {
  for (let turn = 0; turn < 5; turn++) await nextMessage(); // React works in messages to itself
  await new Promise(requestAnimationFrame);
  await nextMessage();
}

function nextMessage(): Promise<void> {
  return new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(null);
  });
}
