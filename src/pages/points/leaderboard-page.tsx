/*
 * Loads the person's points and the leaderboard when the page mounts and draws them one above the
 * other. The two loads are separate, so either can show or fail without the other. The ranking
 * request is weighed against the connection: offline it yields undefined, which still draws three
 * rankings, while online a failure passes on to the promise state. Whatever the page fetches comes
 * in through `deps`, with the real functions as defaults.
 */
import { sendWatched } from "../../api/server-methods.ts";
import { Base_commonDeps, type CommonDeps } from "../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { UI_Col, UI_Row } from "../../app-core/ui/grid.tsx";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import type { User } from "../../base/store/session-records.ts";
import { Gami_getTotalPoints } from "../../domain/points/points.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { User_get, User_teamIds } from "../../session/user.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "../frame/app-bar.tsx";
import { Gami_PointsHeader } from "./parts/points-header.tsx";
import type { Leaderboard } from "./parts/ranking.ts";
import { Gami_RankingTable } from "./parts/ranking-table.tsx";
import "./leaderboard.css";

type Deps = {
  commonDeps: CommonDeps;
  Gami_getTotalPoints: typeof Gami_getTotalPoints;
  Gami_fetchLeaderboard: typeof Gami_fetchLeaderboard;
  User_get: typeof User_get;
};

/** The person's points, and how they and their teams stand among the others. */
export function Gami_Leaderboard({ deps = {} }: { deps?: Partial<Deps> }) {
  // `deps` is spread last so that a given entry replaces its default; a key that is present but
  // undefined would replace it too.
  const use: Deps = {
    commonDeps: Base_commonDeps(),
    Gami_getTotalPoints,
    Gami_fetchLeaderboard,
    User_get,
    ...deps,
  };
  const title = I18N_pickCurrent({ enGB: "Leaderboard" });
  return (
    <div className="Gami_Leaderboard">
      <AppCore__page__Page
        deps={use.commonDeps}
        header={<Navi_DefaultTopBar title={title} leftButton={<Navi_LeftMenuButton />} />}
        hideFooter
      >
        <Gami_LeaderboardBody {...use} />
      </AppCore__page__Page>
    </div>
  );
}

export async function Gami_fetchLeaderboard(): Promise<Leaderboard> {
  return (await sendWatched("leaderboard.refreshV2", {})).leaderboard;
}

function Gami_LeaderboardBody({ commonDeps, ...use }: Deps) {
  const total = PromiseState_useOnMount(commonDeps, use.Gami_getTotalPoints);
  const leaderboard = PromiseState_useOnMount(commonDeps, async () => {
    // The request starts before the connection check, so the two run side by side and an online
    // page does not wait for one after the other.
    const answer = use.Gami_fetchLeaderboard();
    answer.catch(() => {}); // a failure only counts when there is a connection
    // `catch` above made a new promise and left `answer` as it was, so returning it online still
    // rejects with the server's error. Offline the result is undefined and the error goes
    // unreported.
    return (await commonDeps.isOnline()) ? answer : undefined;
  });
  // `Rankings` reads `user.id` at once, so `User_get` must give a user by the time the leaderboard
  // is drawn.
  return (
    <div className="Gami_Leaderboard_body leaderboard-page">
      <div className="leaderboard-inner">
        {total.render((points) => (
          <Gami_PointsHeader total={points} />
        ))}
        {leaderboard.render((answer) => (
          <Rankings user={use.User_get()!} leaderboard={answer} />
        ))}
      </div>
    </div>
  );
}

/** Without the server's answer each ranking says that there is none. */
function Rankings({ user, leaderboard }: { user: User; leaderboard?: Leaderboard }) {
  // Only the ranking between teams gets these ids, since its rows stand for teams; `userId` goes
  // to all three tables.
  const userTeams = User_teamIds({ user });
  // The names double as React keys below, so they must differ from each other.
  const rankings = [
    { name: I18N_pickCurrent({ enGB: "Your team" }), rankings: leaderboard?.teamsByUser },
    { name: I18N_pickCurrent({ enGB: "Inter team" }), rankings: leaderboard?.globalByTeam, userTeams },
    { name: I18N_pickCurrent({ enGB: "Global" }), rankings: leaderboard?.globalByUser },
  ];
  // Each ranking takes the full 12 columns on a narrow screen and 4 from the `md` width on, which
  // puts the three in one row.
  return (
    <UI_Row className="ranking-row">
      {rankings.map((ranking) => (
        <UI_Col key={ranking.name} xs={12} md={4}>
          <Gami_RankingTable userId={user.id} {...ranking} />
        </UI_Col>
      ))}
    </UI_Row>
  );
}
