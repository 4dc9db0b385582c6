/*
 * Draws one ranking as a table, cut down by shorten, with the rows of the person or of their teams
 * highlighted, or a notice when there are no rankings.
 */
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { type RankingEntry, shorten } from "./ranking.ts";

type Props = {
  name: string;
  /** Absent when the server cannot be reached. */
  rankings?: RankingEntry[];
  userId: number;
  /** Only for a ranking of teams: those of the person. */
  userTeams?: number[];
};

export function Gami_RankingTable({ name, rankings, userId, userTeams }: Props) {
  // With userTeams the ids in the entries are those of teams and must not be compared with userId:
  // team 5 is not person 5. For the same reason shorten then gets no userId and returns the first
  // seven rows.
  const isOwn = ({ id }: RankingEntry) => (userTeams ? userTeams.includes(id) : id === userId);
  return (
    <section className="Gami_RankingTable_root">
      <h2>{name}</h2>
      {rankings ? (
        <table>
          <tbody>
            {shorten(rankings, userTeams ? undefined : userId).map((entry) =>
              entry ? (
                <tr key={entry.id} className={isOwn(entry) ? "current-user" : undefined}>
                  <td>
                    <span className="circle">{entry.pos}</span>
                  </td>
                  <td>{entry.name}</td>
                  <td>{entry.totalPoints}</td>
                </tr>
              ) : (
                <tr key="gap" className="spacer">
                  <td />
                  <td colSpan={2} />
                </tr>
              ),
            )}
          </tbody>
        </table>
      ) : (
        <div className="no-connection">{I18N_pickCurrent({ enGB: "Can't connect to cloud" })}</div>
      )}
    </section>
  );
}
