#include "social/tournaments/TournamentsViews.h"

#include "app/support/CompanyDevices.h"
#include "common/Ordinal.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "social/contests/ContestStyle.h"
#include "social/tournaments/TournamentsEconomy.h"
#include "social/tournaments/TournamentsPopup.h"

using Economy = TournamentsEconomy;

// ---- a tier, a currency ----

using Tier = TournamentsTierDisplay;
static const auto tier = Describe<Tier, Component>("TournamentsTierDisplay")
                             .Required("normalTierText", &Tier::normalTierText)
                             .Required("fancyTierText", &Tier::fancyTierText);
static const auto icon = Describe<TournamentsGemIcon, Component>("TournamentsGemIcon");

void Tier::RefreshDisplay(int tierIndex) {
  fancyTierText->object()->SetActive(tierIndex == 0);
  fancyTierText->SetText(
      ToUpper(Economy::GetLocalizedTierNameForTierName(Economy::NameOfTier(tierIndex))));
  normalTierText->object()->SetActive(tierIndex != 0);
  normalTierText->SetText(Economy::GetFormattedColorizedTierName(tierIndex));
}

void TournamentsGemIcon::OnCreated() {
  Get<Image>()->SetSprite(Sprites::Get(ContestStyle::OfThisGame().paysGems ? "ui/currencies/gem"
                                                                           : "ui/currencies/food"));
}

// ---- a row ----

using Item = TournamentsMemberGridItem;
static const auto item = Describe<Item, RankRow>("TournamentsMemberGridItem")
                             .Field("reward_group", &Item::reward_group)
                             .Required("reward_gift", &Item::reward_gift)
                             .Required("reward_gem", &Item::reward_gem)
                             .Required("reward_coin", &Item::reward_coin)
                             .Required("promotion", &Item::promotion)
                             .Required("demotion", &Item::demotion);

void Item::UpdateUIFromMember(KVQ::Social::ProfilePtr memberProfile, int tierIndex, int rankIndex,
                              int rankedWinnings, ClickAction clickAction, bool isMe) {
  if (!Show(std::move(memberProfile), rankIndex, rankedWinnings, std::move(clickAction), isMe))
    return;
  const bool ranked = Economy::IsRank(rankIndex);
  const Economy::Prize prize = Economy::PrizeOfRank(tierIndex, rankIndex);
  reward_gift->SetActive(prize.cards > 0);
  reward_gem->SetActive(prize.gemsOrPetFood > 0);
  reward_coin->SetActive(prize.coins > 0);
  promotion->SetActive(ranked && Economy::MovesUp(tierIndex, rankIndex));
  demotion->SetActive(ranked && Economy::MovesDown(tierIndex, rankIndex));
  if (reward_group)
    reward_group->SetActive(prize.any() || promotion->active() || demotion->active());
  if (ranked) return;
  Log::Error(Ordinal::GetOrdinalFormat(rankIndex),
             " TournamentsMemberGridItem attempting to set up, but will exceed econ index range. "
             "Somehow too many members in this Tournament!");
  object()->SetActive(CompanyDevices::CompanyDevice());
}

// ---- the list ----

using List = TournamentsMembersListView;
static const auto list = Describe<List, RankList>("TournamentsMembersListView");

void List::Refresh(SceneObject* parentWindowObject, const TournamentInfo& info, bool refillCells) {
  tournamentInfo = info;
  ShowRows(parentWindowObject, MoldkitLoader::LoadMoldkit("Tournaments", TypeName<Item>()),
           info.tournamentPlayers.size(), refillCells);
}

void List::SetupGridItem(RankRow& row, int itemIndex) {
  const TournamentPlayer& entry = tournamentInfo.tournamentPlayers.at(itemIndex);
  const KVQ::Social::ProfilePtr profile = entry.ToProfile();
  dynamic_cast<Item&>(row).UpdateUIFromMember(profile, tournamentInfo.tierIndex, itemIndex,
                                              entry.score, ActionFor(profile, entry.isMe),
                                              entry.isMe);
}

bool List::IsMe(int serverId) {
  return serverId == RankedPlayer::MyProfile()->ServerId;
}

void List::OnMemberClickedCallback(int memberId) {
  const auto* const parentTournamentsPopup =
      parentWindow ? parentWindow->Get<TournamentsPopup>() : nullptr;
  if (!parentTournamentsPopup || parentTournamentsPopup->allowProfileAccess)
    RankList::OnMemberClickedCallback(memberId);
}
