/*
 * Draws a tournament's ranked list: tier names, currency pictures, and rows with prizes and marks
 * for moving up or down. Refresh keeps its own copy of the tournament and passes the row count to
 * ShowRows; SetupGridItem then fills a row from that copy by index. The index doubles as the rank,
 * which TournamentsEconomy combines with the tier to give the prizes and moves. Clicks on a member
 * go back through the list, where the surrounding popup can hold them up.
 */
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

// ---- a tier, a currency ----

DESCRIBE(TournamentsTierDisplay, Component) {
  REQUIRED(normalTierText, fancyTierText);
}
DESCRIBE(TournamentsGemIcon, Component) {}

// Both labels get their text, but one is shown: index 0 has the fancy label in capitals, and an
// index such as 3 has the normal label with the colorized name.
void TournamentsTierDisplay::RefreshDisplay(int tierIndex) {
  fancyTierText->object()->SetActive(tierIndex == 0);
  fancyTierText->SetText(ToUpper(TournamentsEconomy::GetLocalizedTierNameForTierName(
      TournamentsEconomy::NameOfTier(tierIndex))));
  normalTierText->object()->SetActive(tierIndex != 0);
  normalTierText->SetText(TournamentsEconomy::GetFormattedColorizedTierName(tierIndex));
}

void TournamentsGemIcon::OnCreated() {
  Get<Image>()->SetSprite(Sprites::Get(
      ContestStyle::OfThisGame()().paysGems ? "ui/currencies/gem" : "ui/currencies/food"));
}

// ---- a row ----

DESCRIBE(TournamentsMemberGridItem, RankRow) {
  REQUIRED(reward_gift, reward_gem, reward_coin, promotion, demotion);
  FIELDS(reward_group);
}

void TournamentsMemberGridItem::UpdateUIFromMember(KVQ::Social::ProfilePtr memberProfile,
                                                   int tierIndex, int rankIndex, int rankedWinnings,
                                                   ClickAction clickAction, bool isMe) {
  // The profile and the click action are moved away here and must not be used below. When Show
  // declines, the row's prizes and marks stay as they were.
  if (!Show(std::move(memberProfile), rankIndex, rankedWinnings, std::move(clickAction), isMe))
    return;
  const bool ranked = TournamentsEconomy::IsRank(rankIndex);
  const TournamentsEconomy::Prize prize = TournamentsEconomy::PrizeOfRank(tierIndex, rankIndex);
  reward_gift->SetActive(prize.cards > 0);
  reward_gem->SetActive(prize.gemsOrPetFood > 0);
  reward_coin->SetActive(prize.coins > 0);
  promotion->SetActive(ranked && TournamentsEconomy::MovesUp(tierIndex, rankIndex));
  demotion->SetActive(ranked && TournamentsEconomy::MovesDown(tierIndex, rankIndex));
  // Reads the active state of the two marks, so it has to come after they are set. A row without
  // prize or move hides the whole group.
  if (reward_group)
    reward_group->SetActive(prize.any() || promotion->active() || demotion->active());
  if (ranked) return;
  Log::Error(Ordinal::GetOrdinalFormat(rankIndex),
             " TournamentsMemberGridItem attempting to set up, but will exceed econ index range. "
             "Somehow too many members in this Tournament!");
  // A row past the last rank has been logged as an error; it stays visible only where
  // CompanyDevice() holds.
  object()->SetActive(CompanyDevices::CompanyDevice());
}

// ---- the list ----

DESCRIBE(TournamentsMembersListView, RankList) {}

void TournamentsMembersListView::Refresh(SceneObject* parentWindowObject,
                                         const TournamentInfo& info, bool refillCells) {
  tournamentInfo = info;
  ShowRows(parentWindowObject,
           MoldkitLoader::LoadMoldkit("Tournaments", TypeName<TournamentsMemberGridItem>()),
           info.tournamentPlayers.size(), refillCells);
}

void TournamentsMembersListView::SetupGridItem(RankRow& row, int itemIndex) {
  // An index past the end throws here instead of reading beyond the list.
  const TournamentPlayer& entry = tournamentInfo.tournamentPlayers.at(itemIndex);
  const KVQ::Social::ProfilePtr profile = entry.ToProfile();
  dynamic_cast<TournamentsMemberGridItem&>(row).UpdateUIFromMember(
      profile, tournamentInfo.tierIndex, itemIndex, entry.score, ActionFor(profile, entry.isMe),
      entry.isMe);
}

bool TournamentsMembersListView::IsMe(int serverId) {
  return serverId == RankedPlayer::MyProfile()->ServerId;
}

void TournamentsMembersListView::OnMemberClickedCallback(int memberId) {
  const auto* const parentTournamentsPopup =
      parentWindow ? parentWindow->Get<TournamentsPopup>() : nullptr;
  // The click goes on when there is no TournamentsPopup around the list; a popup that is there
  // must allow profile access.
  if (!parentTournamentsPopup || parentTournamentsPopup->allowProfileAccess)
    RankList::OnMemberClickedCallback(memberId);
}
