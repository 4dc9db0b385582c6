import type { Random } from "../test/random.ts";
import type { Script } from "../workspace/requests.ts";

/** What a sync begins with: without these nothing would ever be sent. */
const beginnings = ["ping", "info", "user.get", "sync.v2", "forms.getAll", "buzz.getFixes"];

/** What becomes of one request. */
export function badLuck(operation: string, random: Random): Script {
  if (!random.happens(beginnings.includes(operation) ? 0.05 : 0.5)) return { delay: random.number() * 100 };
  const delay = random.number() * 300;
  return random.pick<Script>([
    { answer: "broken" },
    { answer: "lost" },
    { answer: "lost", delay },
    { status: 503, message: "Server is busy" },
    { delay },
    { isRepeated: true },
  ]);
}
