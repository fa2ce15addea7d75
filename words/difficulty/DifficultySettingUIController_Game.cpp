#include "words/difficulty/DifficultySettingUIController_Game.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "ui/stage/StagePart.h"
#include "words/difficulty/DifficultySettingManager.h"

using This = DifficultySettingUIController_Game;
static const auto described = Describe<This, Component>("DifficultySettingUIController_Game")
                                  .Required("tooltip", &This::tooltip)
                                  .Field("displayDuration", &This::displayDuration)
                                  .Function("HideTooltip", &This::HideTooltip);

static const StagePart part(kWordGames, StagePart::TopBar, 50, "words/difficulty/ChallengingLevel",
                            &DifficultySettingManager::IsOffered);

void This::ShowTooltip() {
  tooltip->SetActive(true);
  tooltip->SetScale(0.6f);
  Tween::Scale(tooltip, 1, 0.25f).SetEase(Ease::kOutBack);
  After(displayDuration, "tooltip", {this, &This::HideTooltip});
}

void This::HideTooltip() {
  tooltip->SetActive(false);
}
