/*
 * Fills one row of the rewards window from its number and a tier, taking the outcome and the prize
 * from SeasonRules.
 */
#include "social/clubscreens/seasons/LeaguesUI_TierRewardDisplay.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/seasons/LeaguesUIGuildTierDisplay.h"
#include "social/clubscreens/seasons/SeasonRules.h"

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUI_TierRewardDisplay, Component) {
  REQUIRED(leagueText);
  FIELDS(rankText, rewardText, upArrows, downArrows);
}

void LeaguesUI_TierRewardDisplay::UpdateFromLeagueTier(int rank, int tier) {
  constexpr std::string_view kRanks[] = {"1", "2", "3", "4", "5", "6-11", "12-15"};
  const bool known = rank >= 1 && rank <= std::ssize(kRanks);
  // Row 7 stands for ranks from 12 on, so it asks with 12; a plain 7 would be treated like row 6.
  const int best = rank == 7 ? SeasonRules::kFirstDemoted : rank;
  const bool up = known && SeasonRules::Promoted(best, tier);
  const bool down = known && SeasonRules::Demoted(best, tier);

  if (rankText) rankText->SetText(known ? kRanks[rank - 1] : "");
  if (rewardText)
    rewardText->SetText(Abbreviated(known ? SeasonRules::Reward(best, tier) : 0, true));
  // The bools count as 0 or 1: in tier 5, row 1 leads to 4, row 3 stays and row 7 leads to 6.
  if (known) leagueText->UpdateTierUI(tier - up + down);
  for (SceneObject* arrow : upArrows) arrow->SetActive(up);
  for (SceneObject* arrow : downArrows) arrow->SetActive(down);
}

}  // namespace KVQ::Social::Leagues
