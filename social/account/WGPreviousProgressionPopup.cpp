#include "social/account/WGPreviousProgressionPopup.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(WGPreviousProgressionPopup, Component) {
  REQUIRED(progressionText, okButton, noButton, cancelButton);
}

void WGPreviousProgressionPopup::OnCreated() {
  const auto answer = [this](Result result) { return [this, result] { OnClickButton(result); }; };
  okButton->clicked.Add(this, answer(Result::OkButton));
  noButton->clicked.Add(this, answer(Result::NoButton));
  cancelButton->clicked.Add(this, answer(Result::CancelButton));
}

void WGPreviousProgressionPopup::LoadProgression(
    const RestoreProgressManager::Progression& progression) {
  progressionText->SetText(Format(
      Localization::Localize("previous_progression",
                             "Last Played: {0}\nLevel: {1}\nCoins: {2}\n#currency: {3}"),
      progression.lastPlayed.Format(Localization::Localize("date_pattern", "MM/dd/yyyy")),
      progression.level, AmountText(progression.coins), AmountText(progression.goldenCurrency)));
}
