/*
 * Shows a tooltip over the game scene once other windows have had their turn. ShowTooltip starts
 * the routine Explain, which waits, takes the turn from OneAtATime, and pops the text up.
 * HideTooltip gives the turn back, so Begin and End have to stay paired.
 */
#include "words/difficulty/DifficultySettingUIController_Game.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "ui/stage/StagePart.h"
#include "ui/windows/OneAtATime.h"
#include "words/difficulty/DifficultySettingManager.h"

DESCRIBE(DifficultySettingUIController_Game, Component) {
  REQUIRED(tooltip);
  FIELDS(displayDuration);
  FUNCTIONS(HideTooltip);
}

static const StagePart difficultySettingUIControllerGamePart(kWordGames, StagePart::TopBar, 50,
                                                             "words/difficulty/ChallengingLevel",
                                                             &DifficultySettingManager::IsOffered);

void DifficultySettingUIController_Game::ShowTooltip() {
  StartRoutine(Explain());
}

Routine DifficultySettingUIController_Game::Explain() {
  constexpr float kUntilGreeted = 0.5f;  // by the windows that come with the level
  // Without this pause the check below could pass before those windows have opened.
  co_await Seconds(kUntilGreeted);
  co_await While([] { return OneAtATime::MustWait(); });
  OneAtATime::Begin(*tooltip);
  tooltip->SetActive(true);
  tooltip->SetScale(0.6f);
  Tween::Scale(tooltip, 1, 0.25f).SetEase(Ease::kOutBack);
  // The time runs from the moment the text appears, not from the call of ShowTooltip.
  After(displayDuration, "tooltip", {this, &DifficultySettingUIController_Game::HideTooltip});
}

void DifficultySettingUIController_Game::HideTooltip() {
  OneAtATime::End(*tooltip);
  tooltip->SetActive(false);
}
