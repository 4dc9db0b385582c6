/*
 * Shows the people offered for a mention and hands the index that is hovered or chosen back to its
 * owner, which keeps the highlight.
 */
import type { UserProfile } from "../../base/store/session-records.ts";

type Props = {
  users: readonly UserProfile[] | null;
  selectedIndex: number;
  setSelectedIndex: (index: number) => void;
  handleSelectUser: (index: number) => void;
  language: string;
  /** Opens upwards. */
  above: boolean;
};

export function Shared_MentionList(props: Props) {
  const { users, selectedIndex, setSelectedIndex, handleSelectUser, language, above } = props;
  // Null means that no search is going on. An empty array still draws the popover.
  if (!users) return null;
  return (
    <quelby-popover above={above ? "" : undefined}>
      <quelby-user-list
        items={users}
        selected={selectedIndex}
        language={language}
        ononHovered={({ detail }) => setSelectedIndex(detail)}
        ononSelected={({ detail }) => handleSelectUser(detail)}
      />
    </quelby-popover>
  );
}
