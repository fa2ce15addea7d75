#include "events/leaderboard/LeaderboardViews.h"

#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
#include "common/MetricSystem.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/leaderboard/LeaderboardEventHandler.h"
#include "social/clubscreens/profile/AvatarSlotPanelry.h"

using Handler = LeaderboardEventHandler;

// ---- prizes ----

using TierRow = LeaderboardTierGridItem;
static const auto tierRow = Describe<TierRow, Component>("LeaderboardTierGridItem")
                                .Required("tierRank", &TierRow::tierRank)
                                .Required("tierReward", &TierRow::tierReward)
                                .Field("medals", &TierRow::medals);
static const auto tiers =
    Describe<LeaderboardTierGridView, UIListViewController>("LeaderboardTierGridView");
static const auto icon = Describe<LeaderboardRewardIcon, Component>("LeaderboardRewardIcon");

void TierRow::UpdateTier(const LeaderboardTier& tier) {
  std::string ranks = ToText(tier.upperLevel);
  if (tier.lowerLevel != tier.upperLevel)
    ranks += tier.lowerLevel == LeaderboardTier::kOpen ? "+" : Concat("-", tier.lowerLevel);
  tierRank->SetText(ranks);
  const bool one = tier.lowerLevel == tier.upperLevel;
  for (int place = 0; place < std::ssize(medals); ++place)
    medals[place]->SetActive(one && tier.upperLevel == place + 1);
  tierRank->object()->SetActive(!one || tier.upperLevel > std::ssize(medals));
  tierReward->SetText(AmountText(tier.reward));
}

void LeaderboardTierGridView::DisplayPrizeTiers() {
  if (!Handler::Instance) return;
  curr_total = static_cast<int>(Handler::Instance->leaderboardTiers.size());
  OnToggleLoadingUI.Set([](bool) {});  // a few rows need no sign
  UpdateMembersGrid();
}

SceneObject* LeaderboardTierGridView::GetMemberItemMoldkit() {
  return MoldkitLoader::LoadMoldkit("Events", "tier_leaderboard_grid_item");
}

void LeaderboardTierGridView::SetupGridItem(int i) {
  if (Handler::Instance && i < std::ssize(Handler::Instance->leaderboardTiers))
    memberGridItems[i]->Get<TierRow>()->UpdateTier(Handler::Instance->leaderboardTiers[i]);
}

void LeaderboardRewardIcon::OnCreated() {
  Get<Image>()->SetSprite(
      Sprites::Get(Handler::EventRewardsGems() ? "ui/currencies/gem" : "ui/currencies/coin"));
}

// ---- players ----

using MemberRow = LeaderboardUIMemberGridItem;
using Members = LeaderboardUIMembersView;
static const auto memberRow = Describe<MemberRow, Component>("LeaderboardUIMemberGridItem")
                                  .Required("rank", &MemberRow::rank)
                                  .Required("profileName", &MemberRow::profileName)
                                  .Required("apples", &MemberRow::apples)
                                  .Required("profileImage", &MemberRow::profileImage)
                                  .Field("background_me", &MemberRow::background_me)
                                  .Field("background_others", &MemberRow::background_others)
                                  .Field("medals", &MemberRow::medals);
static const auto members = Describe<Members, Component>("LeaderboardUIMembersView");

void MemberRow::UpdateUIFromMember(const LeaderboardPlayerInfo& info) {
  rank->SetText(ToText(info.rank()));
  rank->object()->SetActive(info.rank() < 1 || info.rank() > std::ssize(medals));
  for (int place = 0; place < std::ssize(medals); ++place)
    medals[place]->SetActive(info.rank() == place + 1);
  profileName->SetText(info.name());
  apples->SetText(MetricSystem::Abbreviate(info.apples()));

  KVQ::Social::Profile profile;
  profile.AvatarId = info.avatar();
  profile.FacebookId = info.fbid();
  profile.UseFacebook = !profile.FacebookId.empty();
  profileImage->Setup(profile);

  const bool isMe = Handler::Instance && Handler::Instance->OwnEntry() == &info;
  if (background_me) background_me->SetActive(isMe);
  if (background_others) background_others->SetActive(!isMe);
  object()->SetActive(true);
}

void MemberRow::ScrollCellIndex(int index) {
  if (Members* const list = object()->GetAbove<Members>()) list->SetupGridItem(index);
}

void Members::DisplayMembers() {
  RecyclingList& list = *Get<RecyclingList>();
  list.row = GetMemberItemMoldkit();
  list.SetCount(Handler::Instance ? std::ssize(Handler::Instance->rankedPlayerInfo) : 0);
}

SceneObject* Members::GetMemberItemMoldkit() {
  return MoldkitLoader::LoadMoldkit("Events", "member_leaderboard_grid_item");
}

void Members::SetupGridItem(int i) {
  const SceneObject* const row = Get<RecyclingList>()->RowOf(i);
  if (row && Handler::Instance && i < std::ssize(Handler::Instance->rankedPlayerInfo))
    row->Get<MemberRow>()->UpdateUIFromMember(Handler::Instance->rankedPlayerInfo[i]);
}

// ---- in the list of events ----

using Content = EventListItemContentLeaderboard;
static const auto content =
    Describe<Content, EventListItemContent>("EventListItemContentLeaderboard")
        .Required("rank_text", &Content::rank_text)
        .Required("rank_suffix_text", &Content::rank_suffix_text)
        .Required("rank_suffix_plus_text", &Content::rank_suffix_plus_text)
        .Required("apples_text", &Content::apples_text);

void Content::SetupLeaderboardPlayerInfo(std::string_view rank, std::string_view suffix,
                                         std::string_view apples) {
  rank_text->SetText(rank);
  rank_suffix_text->SetText(suffix);
  rank_suffix_text->object()->SetActive(!rank.empty() && !suffix.empty());
  rank_suffix_plus_text->SetActive(!rank.empty() && suffix.empty());
  apples_text->SetText(apples);
}
