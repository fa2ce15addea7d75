/*
 * Fills the rows of a ranking and ties them to their list. The list sets a row count, each row
 * that scrolls into sight asks the list above it for its content, and the list's subclass answers,
 * with Show doing the common part. A press goes back through the action that the row was given,
 * which for the player's own row opens the profile.
 */
#include "social/contests/RankRow.h"

#include "common/AmountText.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubscreens/profile/AvatarSlotPanelry.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"

using KVQ::Social::ProfilePtr;
using KVQ::Social::Leagues::LeaguesUIManager;

DESCRIBE(RankRow, Component) {
  REQUIRED(mainButton, text_rank, text_memberName, text_winnings, memberAvatar, background_me,
           background_others);
  FIELDS(special_rank_1st, special_rank_2nd, special_rank_3rd);
}
DESCRIBE(RankList, Component) {
  REQUIRED(coilreel);
}

// ---- a row ----

void RankRow::OnCreated() {
  mainButton->clicked.Add(this, &RankRow::OnClick);
}

// A row that has not yet shown a member has no profile, and a press on it does nothing.
void RankRow::OnClick() {
  if (profile) onClickAction(profile->ServerId);
}

// The list is looked up once and kept, as rows are used again for other indexes.
void RankRow::ScrollCellIndex(int index) {
  if (!ListViewParent) ListViewParent = object()->GetAbove<RankList>();
  if (ListViewParent) ListViewParent->SetupGridItem(*this, index);
}

// rankIndex counts from 0, so index 3 reads as "4". A row that hides keeps its former profile and
// action.
bool RankRow::Show(ProfilePtr member, int rankIndex, int winnings, ClickAction clickAction,
                   bool isMe) {
  object()->SetActive(member != nullptr);
  if (!member) return false;
  profile = std::move(member);
  onClickAction = std::move(clickAction);

  SceneObject* const medals[] = {special_rank_1st, special_rank_2nd, special_rank_3rd};
  for (int place = 0; place < std::ssize(medals); ++place) {
    if (!medals[place]) continue;
    medals[place]->SetActive(place == rankIndex);
    // The number gives way to a medal for indexes 0 to 2. This stands inside the loop so that rows
    // without medals leave their number alone.
    text_rank->object()->SetActive(rankIndex >= std::ssize(medals));
  }
  text_rank->SetText(ToText(rankIndex + 1));
  text_memberName->SetText(profile->Name);
  text_winnings->SetText(AmountText(winnings, "#,##0"));
  memberAvatar->Setup(*profile);
  background_me->SetActive(isMe);
  background_others->SetActive(!isMe);
  return true;
}

// ---- the list ----

void RankList::ShowRows(SceneObject* window, SceneObject* rowMoldkit, size_t count,
                        bool refillCells) {
  parentWindow = window;
  coilreel->row = rowMoldkit;
  coilreel->SetCount(static_cast<int>(count));
  if (refillCells) coilreel->JumpTo(0);
}

// Other members get an empty action. The player's own profile is remembered here, because the
// callback opens that one and ignores the id it is passed.
RankRow::ClickAction RankList::ActionFor(const ProfilePtr& member, bool isMe) {
  if (!isMe) return {};
  myProfile = member;
  return {this, &RankList::OnMemberClickedCallback};
}

void RankList::OnMemberClickedCallback(int) {
  if (myProfile) LeaguesUIManager::ShowPlayerProfile(myProfile->ServerId);
}

void RankList::OnDisabled() {
  // The next ShowRows then starts from an empty list.
  if (coilreel) coilreel->SetCount(0);
}
