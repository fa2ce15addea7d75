/*
 * Puts ranks on the screen, as a medal and as a dressed progress bar. When the bar is enabled it
 * takes the current and the next rank from the MinigameManager, gives the medal or flag to
 * rankSprite, and sets the tooltip, colour, ticks and checkpoint flags. It does so only on
 * enabling, so progress made while the bar is visible shows after it has been enabled again.
 */
#include "minigames/frame/ranks/RankWidgets.h"

#include "common/Localization.h"
#include "common/MetricSystem.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/MinigamePacks.h"

namespace KVQ::Minigames {

DESCRIBE(MinigameRankSpriteDisplay, Component) {
  REQUIRED(rankImage);
  FIELDS(typeOfDisplay);
}

void MinigameRankSpriteDisplay::DisplaySprite(const MinigameLevelRank& rank) {
  rankImage->SetEnabled(rank.rankLevel > 0);
  // Rank level 0 is the first rank, for which the image is switched off and no sprite is asked
  // for. A small medal for Gold is "Icon_Small_Gold".
  if (rank.rankLevel > 0)
    rankImage->SetSprite(
        MinigamePacks::Icon(Format("Icon_{0}_{1}", NameOf(typeOfDisplay), rank.rankName)));
}

void MinigameRankSpriteDisplay::OverrideRankWithFlag() {
  // An earlier DisplaySprite for the first rank may have switched the image off.
  rankImage->SetEnabled(true);
  rankImage->SetSprite(MinigamePacks::Icon("Icon_Progress_Bar_Flag"));
}

DESCRIBE(MinigameRankProgressBar, Component) {
  REQUIRED(sliderImage, rankSprite);
  FIELDS(showTooltip, showRankIcon, showFlagInsteadOfIcon, tooltipContainer, sliderRect,
         sliderTicks, checkpointFlags);
}

void MinigameRankProgressBar::OnEnabled() {
  const MinigameManager* const manager = MinigameManager::Instance();
  // Without a running session there is no rank to show, and the bar stays as it was laid out.
  if (!manager) return;
  const MinigameLevelRank &rank = manager->GetCurrentRank(), &next = manager->GetNextRank();
  rankSprite->object()->SetActive(showRankIcon);
  if (showRankIcon)
    showFlagInsteadOfIcon ? rankSprite->OverrideRankWithFlag() : rankSprite->DisplaySprite(next);
  if (tooltipContainer) {
    // The label's parent is switched, so that the whole tooltip goes and not just its text.
    tooltipContainer->object()->parent()->SetActive(showTooltip);
    // The percentage comes from the current rank but the name from the next one: a player in
    // Platinum, at 30, is told that only so many reach Ruby.
    const std::string text =
        MinigamesUtils::AreFew(rank.percentPlayersComplete)
            ? Localization::Localize("minigames_reach_rank", "Only {0}% of players reach {1}")
            : Localization::Localize("minigames_many_reach_rank", "{0}% of players reach {1}");
    tooltipContainer->SetText(
        Format(text, MetricSystem::Abbreviate(rank.percentPlayersComplete, 3, true, true),
               next.LocalName()));
  }
  sliderImage->SetColor(rank.Color());
  if (sliderRect) PlaceTicks(rank.rankCheckpoints);
  const int completed = manager->currentPlayerData.GetCheckpointsCompletedInRank();
  // At most one flag is lit, that of the latest checkpoint: with 3 done it is checkpointFlags[2],
  // with none done no flag.
  for (int i = 0; i < std::ssize(checkpointFlags); ++i)
    checkpointFlags[i]->SetActive(completed == i + 1);
}

// By the rank's length, as the slider's value is; usually that is 100.
void MinigameRankProgressBar::PlaceTicks(const std::vector<int>& checkpoints) const {
  // With a width of 700 and the usual checkpoints the ticks stand at 35, 105, 175, 245, 350, 525
  // and 700.
  const float width = std::floor(sliderRect->width());
  for (size_t i = 0; i < sliderTicks.size(); ++i) {
    // Spare ticks are hidden; checkpoints beyond the number of ticks go unmarked.
    sliderTicks[i]->SetActive(i < checkpoints.size());
    if (i < checkpoints.size())
      sliderTicks[i]->SetAnchored({float(checkpoints[i]) / float(checkpoints.back()) * width, 0});
  }
}

}  // namespace KVQ::Minigames
