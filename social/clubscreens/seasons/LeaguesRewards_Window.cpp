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

using This = LeaguesRewards_Window;

static const auto described = Describe<This, Component>("LeaguesRewards_Window")
                                  .Required("mainTierDisplay", &This::mainTierDisplay)
                                  .Required("prevButtonDisplay", &This::prevButtonDisplay)
                                  .Required("nextButtonDisplay", &This::nextButtonDisplay)
                                  .Required("rewards", &This::rewards)
                                  .Required("prevButton", &This::prevButton)
                                  .Required("nextButton", &This::nextButton)
                                  .Required("closeButton", &This::closeButton);

static constexpr int kTiers = LeaguesUIGuildTierDisplay::kBottom;

void This::OnStart() {
  prevButton->clicked.Add(this, &This::OnClick_Previous);
  nextButton->clicked.Add(this, &This::OnClick_Next);
  closeButton->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
}

void This::OnEnabled() {
  const GuildPtr club = Clubs()->MyGuild();
  currentTier = club ? std::clamp(club->tier, 1, kTiers) : 1;
  UpdateUITier();
}

int This::TierBelow() const {
  return (buttonIndex() + 1) % kTiers + 1;
}

int This::TierAbove() const {
  return (buttonIndex() + kTiers - 1) % kTiers + 1;
}

void This::OnClick_Previous() {
  currentTier = TierBelow();
  UpdateUITier();
}

void This::OnClick_Next() {
  currentTier = TierAbove();
  UpdateUITier();
}

void This::UpdateUITier() {
  mainTierDisplay->UpdateTierUI(currentTier);
  for (int i = 0; i < std::ssize(rewards); ++i)
    rewards[i]->UpdateFromLeagueTier(i + 1, currentTier);
  nextButtonDisplay->UpdateTierUI(TierAbove());
  prevButtonDisplay->UpdateTierUI(TierBelow());
}

}  // namespace KVQ::Social::Leagues
