/*
 * Steps through the tiers and shows what the ranks earn there. Enabling picks the club's tier, the
 * two arrow buttons move currentTier, and UpdateUITier then redraws the main display, the reward
 * rows and the neighbouring tiers on the buttons.
 */
#include "social/clubscreens/seasons/LeaguesRewards_Window.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "social/clubs/Guild.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/seasons/LeaguesUIGuildTierDisplay.h"
#include "social/clubscreens/seasons/LeaguesUI_TierRewardDisplay.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesRewards_Window, Component) {
  REQUIRED(mainTierDisplay, prevButtonDisplay, nextButtonDisplay, rewards, prevButton, nextButton,
           closeButton);
}

static constexpr int kTiers = LeaguesUIGuildTierDisplay::kBottom;

void LeaguesRewards_Window::OnStart() {
  prevButton->clicked.Add(this, &LeaguesRewards_Window::OnClick_Previous);
  nextButton->clicked.Add(this, &LeaguesRewards_Window::OnClick_Next);
  closeButton->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
}

void LeaguesRewards_Window::OnEnabled() {
  const GuildPtr club = Clubs()->MyGuild();
  // Keeps currentTier within 1 to 15, as the sums below expect; without a club, browsing begins at
  // the top.
  currentTier = club ? std::clamp(club->tier, 1, kTiers) : 1;
  UpdateUITier();
}

int LeaguesRewards_Window::TierBelow() const {
  // Lower tiers have higher numbers: 3 gives (2 + 1) % 15 + 1 = 4, and 15 wraps to 1.
  return (buttonIndex() + 1) % kTiers + 1;
}

int LeaguesRewards_Window::TierAbove() const {
  // Adding kTiers - 1 steps back without a negative remainder: tier 1 gives (0 + 14) % 15 + 1 =
  // 15.
  return (buttonIndex() + kTiers - 1) % kTiers + 1;
}

void LeaguesRewards_Window::OnClick_Previous() {
  currentTier = TierBelow();
  UpdateUITier();
}

void LeaguesRewards_Window::OnClick_Next() {
  currentTier = TierAbove();
  UpdateUITier();
}

void LeaguesRewards_Window::UpdateUITier() {
  mainTierDisplay->UpdateTierUI(currentTier);
  for (int i = 0; i < std::ssize(rewards); ++i)
    rewards[i]->UpdateFromLeagueTier(i + 1, currentTier);
  nextButtonDisplay->UpdateTierUI(TierAbove());
  prevButtonDisplay->UpdateTierUI(TierBelow());
}

}  // namespace KVQ::Social::Leagues
