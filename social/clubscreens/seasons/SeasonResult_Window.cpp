/*
 * Shows the last season's result and pays its reward. Whoever queues the window must call Show,
 * which fills the texts and sets isShowing. A tap then collects the reward, plays the coin or gem
 * animation and ends in OnCoinsAnimFinished, which queues SeasonBegin_Window for a member and
 * closes. That last step does nothing unless isShowing is set.
 */
#include "social/clubscreens/seasons/SeasonResult_Window.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/GemCounter.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/Guild.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/lists/LeaguesUIGuildListView.h"
#include "social/clubscreens/scene/LeaguesWindowManager.h"
#include "social/clubscreens/seasons/LeaguesUIGuildTierDisplay.h"
#include "social/clubscreens/seasons/SeasonBegin_Window.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

DESCRIBE(SeasonResult_Window, Component) {
  REQUIRED(tierText, rewardAmount, collectButton, listView, coinsAnimControl);
  FIELDS(seasonNumber, gemAnimControl);
}

void SeasonResult_Window::OnCreated() {
  collectButton->clicked.Add(this, &SeasonResult_Window::OnCollectClicked);
  listView->OnGuildListFinishedUIUpdate = {this, &SeasonResult_Window::OnListViewUpdate};
  PlaySound("ClubFanfare");
}

// Who was called away before he took the prize finds it here again.
void SeasonResult_Window::OnDestroyed() {
  // An amount above zero is still to be collected; at quitting there is no session left to remind.
  if (!World::quitting() && Clubs() && Clubs()->SeasonRewardAmount > 0)
    Clubs()->needToShowSeasonResultsThisSession = true;
}

void SeasonResult_Window::Show() {
  if (std::exchange(isShowing, true)) return;
  reward = std::max(Clubs()->SeasonRewardAmount, Decimal());
  rewardAmount->SetText(AmountText(reward));
  // Whoever has left the club since then has won all the same.
  const GuildPtr club = Clubs()->MyGuild();
  if (!club && reward == 0) {
    Clubs()->SeasonRewardAmount = 0;
    return KVQWindow::CloseWindow(object());
  }
  // The club is read only if the tier is negative, and then the condition has made sure that there
  // is one.
  if (const int tier = Clubs()->LastSeasonTier; tier >= 0 || club)
    tierText->UpdateTierUI(tier < 0 ? club->tier : tier);
  collectButton->SetInteractable(true);
}

// Brings the club's own row into view.
void SeasonResult_Window::OnListViewUpdate(ScrollView& scroll) {
  // Cast before subtracting, as the unsigned size of an empty list would wrap around. With fewer
  // than two rows the next line avoids dividing by zero.
  const float last = static_cast<float>(Clubs()->LastSeasonGuildRanking.size()) - 1;
  const float down = last < 1 ? 0 : (Clubs()->LastSeasonRank - 1) / last;
  // Position 1 is the top: of 15 clubs, rank 1 gives 1, rank 8 gives 1 - 7/14 = 0.5 and rank 15
  // gives 0.
  scroll.SetPosition({0, 1 - std::clamp(down, 0.f, 1.f)});
}

void SeasonResult_Window::OnCollectClicked() {
  constexpr float kLongestAnimation = 8;  // seconds
  // Locked first, so that a second tap can't collect again during the animation.
  collectButton->SetInteractable(false);
  reward = Clubs()->CollectSeasonReward();
  const bool coins = MetaGame().leaguesRewardsCoins();
  if (reward <= 1 || (!coins && !gemAnimControl)) return OnCoinsAnimFinished();
  // Finishes the window even if the animation never reports its end.
  After(kLongestAnimation, "Finish", {this, &SeasonResult_Window::OnCoinsAnimFinished});
  const Action then(this, &SeasonResult_Window::OnCoinsAnimFinished);
  coins ? coinsAnimControl->PlayGain(reward, then) : gemAnimControl->PlayGain(reward, then);
}

void SeasonResult_Window::OnCoinsAnimFinished() {
  // Timer and animation both lead here; the first clears isShowing, and the other then returns.
  if (!std::exchange(isShowing, false) || !running()) return;
  if (Clubs()->MyGuild()) ShowNextInClubs<SeasonBegin_Window>();
  KVQWindow::CloseWindow(object());
}

}  // namespace KVQ::Social::Leagues
