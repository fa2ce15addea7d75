/*
 * Fills the rows of the tiers and of the ranked players, and the leaderboard's row in the list of
 * events. The two lists copy nothing: a display call hands over the number of rows, and
 * SetupGridItem later looks up each index in the handler's vector. Between the two the handler may
 * have gone or its vector shrunk, so both are checked again for each row. The tiers use the grid
 * of UIListViewController, while the players' rows are recycled and ask for their content through
 * ScrollCellIndex.
 */
#include "events/leaderboard/LeaderboardViews.h"

#include "common/AmountText.h"
#include "common/MetricSystem.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/leaderboard/LeaderboardEventHandler.h"
#include "social/clubscreens/profile/AvatarSlotPanelry.h"

// ---- prizes ----

DESCRIBE(LeaderboardTierGridItem, Component) {
  REQUIRED(tierRank, tierReward);
  // Without medals the loops over them do nothing and the number shows for each rank.
  FIELDS(medals);
}
DESCRIBE(LeaderboardTierGridView, UIListViewController) {}
DESCRIBE(LeaderboardRewardIcon, Component) {}

// Ranks 1 to 1 give "1", 4 to 10 give "4-10", and 11 with kOpen gives "11+".
void LeaderboardTierGridItem::UpdateTier(const LeaderboardTier& tier) {
  std::string ranks = ToText(tier.upperLevel);
  if (tier.lowerLevel != tier.upperLevel)
    ranks += tier.lowerLevel == LeaderboardTier::kOpen ? "+" : Concat("-", tier.lowerLevel);
  tierRank->SetText(ranks);
  const bool one = tier.lowerLevel == tier.upperLevel;
  // A medal stands only for a tier of one single rank. With three medals, the tier 2 to 2 shows
  // the second medal and hides its text, 1 to 3 shows "1-3" without a medal, and 4 to 4 shows "4".
  for (int place = 0; place < std::ssize(medals); ++place)
    medals[place]->SetActive(one && tier.upperLevel == place + 1);
  tierRank->object()->SetActive(!one || tier.upperLevel > std::ssize(medals));
  tierReward->SetText(AmountText(tier.reward));
}

void LeaderboardTierGridView::DisplayPrizeTiers() {
  if (!LeaderboardEventHandler::Instance) return;
  curr_total = static_cast<int>(LeaderboardEventHandler::Instance->leaderboardTiers.size());
  OnToggleLoadingUI.Set([](bool) {});  // a few rows need no sign
  UpdateMembersGrid();
}

SceneObject* LeaderboardTierGridView::GetMemberItemMoldkit() {
  return MoldkitLoader::LoadMoldkit("Events", "tier_leaderboard_grid_item");
}

void LeaderboardTierGridView::SetupGridItem(int i) {
  if (LeaderboardEventHandler::Instance &&
      i < std::ssize(LeaderboardEventHandler::Instance->leaderboardTiers))
    memberGridItems[i]->Get<LeaderboardTierGridItem>()->UpdateTier(
        LeaderboardEventHandler::Instance->leaderboardTiers[i]);
}

void LeaderboardRewardIcon::OnCreated() {
  Get<Image>()->SetSprite(Sprites::Get(
      LeaderboardEventHandler::EventRewardsGems() ? "ui/currencies/gem" : "ui/currencies/coin"));
}

// ---- players ----

DESCRIBE(LeaderboardUIMemberGridItem, Component) {
  REQUIRED(rank, profileName, apples, profileImage);
  FIELDS(background_me, background_others, medals);
}
DESCRIBE(LeaderboardUIMembersView, Component) {}

void LeaderboardUIMemberGridItem::UpdateUIFromMember(const LeaderboardPlayerInfo& info) {
  rank->SetText(ToText(info.rank()));
  // The number stays for ranks that have no medal, those below 1 included.
  rank->object()->SetActive(info.rank() < 1 || info.rank() > std::ssize(medals));
  // Each medal is switched on or off, not just the matching one, because a recycled row still
  // shows what the previous player left on it.
  for (int place = 0; place < std::ssize(medals); ++place)
    medals[place]->SetActive(info.rank() == place + 1);
  profileName->SetText(info.name());
  apples->SetText(MetricSystem::Abbreviate(info.apples()));

  KVQ::Social::Profile profile;
  profile.AvatarId = info.avatar();
  profile.FacebookId = info.fbid();
  profile.UseFacebook = !profile.FacebookId.empty();
  profileImage->Setup(profile);

  // The comparison is by address, so info must be the element of rankedPlayerInfo itself; a copy
  // of the player's entry would get the ground of the others.
  const bool isMe =
      LeaderboardEventHandler::Instance && LeaderboardEventHandler::Instance->OwnEntry() == &info;
  if (background_me) background_me->SetActive(isMe);
  if (background_others) background_others->SetActive(!isMe);
  object()->SetActive(true);
}

// The row knows only its index, so it asks the view above it, which finds the entry and calls
// UpdateUIFromMember on this same row.
void LeaderboardUIMemberGridItem::ScrollCellIndex(int index) {
  if (LeaderboardUIMembersView* const list = object()->GetAbove<LeaderboardUIMembersView>())
    list->SetupGridItem(index);
}

void LeaderboardUIMembersView::DisplayMembers() {
  RecyclingList& list = *Get<RecyclingList>();
  // The row's moldkit is set before the count, so that the list knows what to build its rows from.
  // Without a handler the count is 0.
  list.row = GetMemberItemMoldkit();
  list.SetCount(LeaderboardEventHandler::Instance
                    ? std::ssize(LeaderboardEventHandler::Instance->rankedPlayerInfo)
                    : 0);
}

SceneObject* LeaderboardUIMembersView::GetMemberItemMoldkit() {
  return MoldkitLoader::LoadMoldkit("Events", "member_leaderboard_grid_item");
}

void LeaderboardUIMembersView::SetupGridItem(int i) {
  // An index that has no row at the moment is skipped; it gets its content when a row scrolls to
  // it.
  const SceneObject* const row = Get<RecyclingList>()->RowOf(i);
  if (row && LeaderboardEventHandler::Instance &&
      i < std::ssize(LeaderboardEventHandler::Instance->rankedPlayerInfo))
    row->Get<LeaderboardUIMemberGridItem>()->UpdateUIFromMember(
        LeaderboardEventHandler::Instance->rankedPlayerInfo[i]);
}

// ---- in the list of events ----

DESCRIBE(EventListItemContentLeaderboard, EventListItemContent) {
  REQUIRED(rank_text, rank_suffix_text, rank_suffix_plus_text, apples_text);
}

// "5" with "th" shows the suffix, "100" with an empty suffix shows the plus, and an empty rank
// hides both.
void EventListItemContentLeaderboard::SetupLeaderboardPlayerInfo(std::string_view rank,
                                                                 std::string_view suffix,
                                                                 std::string_view apples) {
  rank_text->SetText(rank);
  rank_suffix_text->SetText(suffix);
  rank_suffix_text->object()->SetActive(!rank.empty() && !suffix.empty());
  rank_suffix_plus_text->SetActive(!rank.empty() && suffix.empty());
  apples_text->SetText(apples);
}
