#include "social/tournaments/TournamentsPopup.h"

#include "app/NotificationCenter.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/FrameSkipper.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "social/contests/ContestStyle.h"
#include "social/contests/ContestText.h"
#include "social/tournaments/TournamentsButton.h"
#include "social/tournaments/TournamentsEconomy.h"
#include "social/tournaments/TournamentsManager.h"
#include "social/tournaments/TournamentsViews.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/WGFlyoutManager.h"

using This = TournamentsPopup;
using Economy = TournamentsEconomy;
using KVQ::Social::Leagues::LeaguesUIManager;
static const auto described = Describe<This, Component>("TournamentsPopup")
                                  .Field("allowProfileAccess", &This::allowProfileAccess)
                                  .Required("main_tier_display", &This::main_tier_display)
                                  .Required("prizes_tier_display", &This::prizes_tier_display)
                                  .Required("text_timer", &This::text_timer)
                                  .Required("infoDescription", &This::infoDescription)
                                  .Required("membersView", &This::membersView)
                                  .Required("fixedPlayerGridItem", &This::fixedPlayerGridItem)
                                  .Required("prizesButton", &This::prizesButton)
                                  .Required("infoButton", &This::infoButton)
                                  .Required("pizesTooltip", &This::pizesTooltip)
                                  .Required("infoTooltip", &This::infoTooltip)
                                  .Required("veil", &This::veil)
                                  .Field("rankGroups", &This::rankGroups)
                                  .Field("prizeGifts", &This::prizeGifts)
                                  .Field("prizeCoins", &This::prizeCoins)
                                  .Field("prizeGems", &This::prizeGems)
                                  .Field("prizePromotion", &This::prizePromotion)
                                  .Field("prizeDemotion", &This::prizeDemotion)
                                  .Function("OnMyProfileUpdate", &This::OnNews)
                                  .Function("OnFacebookPluginUpdate", &This::OnNews);

void This::OnCreated() {
  for (const char* notice : {"OnMyProfileUpdate", "OnFacebookPluginUpdate"})
    NotificationCenter::DefaultCenter()->AddObserver(this, notice);
  prizesButton->clicked.Add(this, &This::OnPrizesClicked);
  infoButton->clicked.Add(this, &This::OnInfoClicked);
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &This::UpdateTimer};
}

void This::OnEnabled() {
  veil->MoveToBack();
  veil->SetActive(Get<WGFlyoutWindow>());
  RefreshUI(true);
}

void This::OnNews() {
  if (running() && tournamentInfo) RefreshUI(false);
}

void This::RefreshUI(bool refill) {
  const TournamentInfo* const info = TournamentsManager::Running();
  if (!info || !info->me) {
    tournamentInfo.reset();
    if (auto* const message = MetaGame().ShowPanelryFlyOut<WGMessagePopup>())
      message->SetupMessage(Localization::Localize("try_again_upper", "TRY AGAIN"),
                            TournamentsButton::ProcessingText(), {true},
                            {Localization::Localize("ok_upper", "OK")});
    return OnCloseClicked();
  }
  tournamentInfo = *info;
  main_tier_display->RefreshDisplay(info->tierIndex);
  membersView->Refresh(object(), *info, refill);
  RefreshPrizesTooltip();
  RefreshInfoTooltip();
  fixedPlayerGridItem->UpdateUIFromMember(info->me->ToProfile(), info->tierIndex, info->myRank,
                                          info->myScore, {this, &This::ShowMyProfileFlyout}, true);
}

void This::UpdateTimer() {
  if (tournamentInfo)
    text_timer->SetText(FormatTimeRemaining(tournamentInfo->endTime - DateTimeCheat::UtcNow()));
}

std::string This::FormatTimeRemaining(TimeSpan timeSpan) {
  return ContestText::Hours(timeSpan);
}

static void ShowAmount(Label& text, int amount) {
  text.SetText(ToText(amount));
  text.object()->parent()->SetActive(amount > 0);
}

void This::RefreshPrizesTooltip() {
  const int tier = tournamentInfo->tierIndex;
  prizes_tier_display->RefreshDisplay(tier);
  for (int group = 0; group < std::min<int>(rankGroups.size(), Economy::kRankGroups); ++group) {
    const Economy::Prize prize = Economy::PrizeOfGroup(tier, group);
    const int move = Economy::promotionByRankGroup[group];
    rankGroups[group]->SetText(Economy::rankGroupStrings[group]);
    ShowAmount(*prizeGifts.at(group), prize.cards);
    ShowAmount(*prizeCoins.at(group), prize.coins);
    ShowAmount(*prizeGems.at(group), prize.gemsOrPetFood);
    prizePromotion.at(group)->SetActive(move > 0 && Economy::TierIndexCanPromote(tier));
    prizeDemotion.at(group)->SetActive(move < 0 && Economy::TierIndexCanDemote(tier));
  }
}

void This::RefreshInfoTooltip() {
  const std::string lines[] = {
      Format(Localization::Localize("tournament_info_1",
                                    "Tournaments are {0} hours long and give rewards to the "
                                    "players that earn the most #currency."),
             Economy::TournamentLengthHours),
      ContestStyle::OfThisGame().playsQuizzes
          ? Localization::Localize("tournament_info_2_trv", "Earn #currency by completing quizzes!")
          : Localization::Localize("tournament_info_2",
                                   "Earn #currency by getting long streaks during levels."),
      Format(
          Localization::Localize("tournament_info_3",
                                 "The top {0} players get promoted to a higher tournament tier."),
          Economy::TopPromotionsCount),
      Format(
          Localization::Localize("tournament_info_4",
                                 "The bottom {0} players get demoted to a lower tournament tier."),
          Economy::BottomDemotionsCount),
  };
  infoDescription->SetText(Join(lines, "\n<size=20> </size>\n"));
}

void This::ShowMyProfileFlyout(int) {
  if (allowProfileAccess) LeaguesUIManager::ShowPlayerProfile(RankedPlayer::MyProfile()->ServerId);
}

void This::OnCloseClicked() {
  KVQWindow::CloseWindow(object());
}
