/*
 * Fills the standings window from the manager's running tournament and keeps its own copy for the
 * timer and the panels. Enabling the popup fills it from the start, while profile news refreshes
 * it in place unless a different tournament has begun. When the time is up, the timer asks the
 * server for the next one at intervals. If there is no running tournament to show, it puts up a
 * message and closes itself.
 */
#include "social/tournaments/TournamentsPopup.h"

#include "app/NotificationCenter.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/FrameSkipper.h"
#include "common/ClockText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "social/contests/ContestStyle.h"
#include "social/contests/ContestText.h"
#include "social/tournaments/TournamentsButton.h"
#include "social/tournaments/TournamentsEconomy.h"
#include "social/tournaments/TournamentsManager.h"
#include "social/tournaments/TournamentsViews.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/WGFlyoutManager.h"

using KVQ::Social::Leagues::LeaguesManager;
using KVQ::Social::Leagues::LeaguesUIManager;
DESCRIBE(TournamentsPopup, Component) {
  REQUIRED(main_tier_display, prizes_tier_display, text_timer, infoDescription, membersView,
           fixedPlayerGridItem, prizesButton, infoButton, pizesTooltip, infoTooltip, veil);
  FIELDS(allowProfileAccess, rankGroups, prizeGifts, prizeCoins, prizeGems, prizePromotion,
         prizeDemotion);
  // The names have to equal those observed in OnCreated, as that is how the notifications find
  // their function.
  Function("OnMyProfileUpdate", &TournamentsPopup::OnNews);
  Function("OnFacebookPluginUpdate", &TournamentsPopup::OnNews);
}

void TournamentsPopup::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this,
                                                   {"OnMyProfileUpdate", "OnFacebookPluginUpdate"});
  prizesButton->clicked.Add(this, &TournamentsPopup::OnPrizesClicked);
  infoButton->clicked.Add(this, &TournamentsPopup::OnInfoClicked);
  // Runs UpdateTimer repeatedly while the popup is there.
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &TournamentsPopup::UpdateTimer};
}

void TournamentsPopup::OnEnabled() {
  veil->MoveToBack();
  // Only a popup that sits in a flyout window needs the veil.
  veil->SetActive(Get<WGFlyoutWindow>());
  RefreshUI(true);
}

// Without a copy, nothing has been filled yet or the popup is closing after a failure. A refresh
// would then put up the message again.
void TournamentsPopup::OnNews() {
  if (running() && tournamentInfo) RefreshUI(false);
}

// refill asks the list to start over; OnNews passes false for the tournament already on show.
void TournamentsPopup::RefreshUI(bool refill) {
  const TournamentInfo* const info = TournamentsManager::Running();
  if (!info || !info->me) {
    // Dropping the copy stops the timer and OnNews while the window closes.
    tournamentInfo.reset();
    WGMessagePopup::TellIn(MetaGame().ShowPanelryFlyOut<WGMessagePopup>(),
                           Localization::Localize("try_again_upper", "TRY AGAIN"),
                           TournamentsButton::ProcessingText());
    return OnCloseClicked();
  }
  // Has to be worked out before the copy is replaced. The end time tells one tournament from
  // another, and a new one refills the list even when the caller did not ask.
  const bool next = tournamentInfo && tournamentInfo->endTime != info->endTime;
  // A copy, because the manager clears its own with each server answer. The two panels below read
  // it, so it has to be set before they are refreshed.
  tournamentInfo = *info;
  // From now on the introduction stays away, and results that won nothing are told as well.
  TournamentsManager::SetKnown();
  main_tier_display->RefreshDisplay(info->tierIndex);
  membersView->Refresh(object(), *info, refill || next);
  RefreshPrizesTooltip();
  RefreshInfoTooltip();
  fixedPlayerGridItem->UpdateUIFromMember(info->me->ToProfile(), info->tierIndex, info->myRank,
                                          info->myScore,
                                          {this, &TournamentsPopup::ShowMyProfileFlyout}, true);
}

// The next tournament begins with the end of this one, but the server has to be asked for it.
void TournamentsPopup::UpdateTimer() {
  constexpr double kBetweenQuestions = 10;  // seconds
  if (!tournamentInfo) return;
  const TimeSpan left = tournamentInfo->endTime - DateTimeCheat::UtcNow();
  text_timer->SetText(FormatTimeRemaining(left));
  // Asks at once when the time runs out, then at most every 10 seconds: a question at second 100
  // allows the next at 110. The standings are not redrawn here but in OnNews.
  if (left > TimeSpan() || Time::now() < nextAsked_) return;
  nextAsked_ = Time::now() + kBetweenQuestions;
  LeaguesManager::DAO()->UpdateMyProfileInfo(true);
}

std::string TournamentsPopup::FormatTimeRemaining(TimeSpan timeSpan) {
  return ClockText::Hours(timeSpan);
}

// Switches the label's parent, so whatever stands beside the number disappears with it at 0.
static void ShowAmount(Label& text, int amount) {
  text.SetText(ToText(amount));
  text.object()->parent()->SetActive(amount > 0);
}

// Needs tournamentInfo, so it may only be called once RefreshUI has set it.
void TournamentsPopup::RefreshPrizesTooltip() {
  const int tier = tournamentInfo->tierIndex;
  prizes_tier_display->RefreshDisplay(tier);
  // A layout with fewer rows than rank groups shows just the first ones. The other lists need an
  // entry for each row shown, or at() throws.
  for (int group = 0; group < std::min<int>(rankGroups.size(), TournamentsEconomy::kRankGroups);
       ++group) {
    const TournamentsEconomy::Prize prize = TournamentsEconomy::PrizeOfGroup(tier, group);
    const int move = TournamentsEconomy::promotionByRankGroup[group];
    rankGroups[group]->SetText(TournamentsEconomy::rankGroupStrings[group]);
    ShowAmount(*prizeGifts.at(group), prize.cards);
    ShowAmount(*prizeCoins.at(group), prize.coins);
    ShowAmount(*prizeGems.at(group), prize.gemsOrPetFood);
    // The table knows only the rank, so the tier is checked too. In tier 0 the first five groups
    // have a 1 but show no promotion, while ranks 31 to 50 do show a demotion.
    prizePromotion.at(group)->SetActive(move > 0 && TournamentsEconomy::TierIndexCanPromote(tier));
    prizeDemotion.at(group)->SetActive(move < 0 && TournamentsEconomy::TierIndexCanDemote(tier));
  }
}

void TournamentsPopup::RefreshInfoTooltip() {
  // The numbers come from the constants of the rules, so the text changes with them.
  const std::string lines[] = {
      Format(Localization::Localize("tournament_info_1",
                                    "Tournaments are {0} hours long and give rewards to the "
                                    "players that earn the most #currency."),
             TournamentsEconomy::TournamentLengthHours),
      ContestStyle::OfThisGame()().playsQuizzes
          ? Localization::Localize("tournament_info_2_trv", "Earn #currency by completing quizzes!")
          : Localization::Localize("tournament_info_2",
                                   "Earn #currency by getting long streaks during levels."),
      Format(
          Localization::Localize("tournament_info_3",
                                 "The top {0} players get promoted to a higher tournament tier."),
          TournamentsEconomy::TopPromotionsCount),
      Format(
          Localization::Localize("tournament_info_4",
                                 "The bottom {0} players get demoted to a lower tournament tier."),
          TournamentsEconomy::BottomDemotionsCount),
  };
  // A line holding one space, at its own text size, sets the gap between paragraphs.
  infoDescription->SetText(Join(lines, "\n<size=20> </size>\n"));
}

// The argument is there only to fit the row's callback.
void TournamentsPopup::ShowMyProfileFlyout(int) {
  if (allowProfileAccess) LeaguesUIManager::ShowPlayerProfile(RankedPlayer::MyProfile()->ServerId);
}

void TournamentsPopup::OnCloseClicked() {
  KVQWindow::CloseWindow(object());
}
