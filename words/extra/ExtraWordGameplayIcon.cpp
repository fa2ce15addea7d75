/*
 * Shows a running count on the extra-words button and registers the button and the window behind
 * it. The count comes from ExtraWord, once in OnStart and then through its OnExtraWordAdded event.
 */
#include "words/extra/ExtraWordGameplayIcon.h"

#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "ui/stage/StagePart.h"
#include "ui/windows/Doors.h"
#include "words/extra/ExtraWord.h"

DESCRIBE(ExtraWordGameplayIcon, Component) {
  REQUIRED(wordCountLabel, descriptionLabel);
}

static const StagePart extraWordGameplayIconPart(kWordGames, StagePart::WheelLowerLeft, 10,
                                                 "words/extra/ExtraWords",
                                                 [] { return Gameplay().SupportExtraWords(); });

static const Door door(kWordGames, "ExtraWords", [](const Visit& visit) {
  // The window follows the game's reward: a list of words where that is supported, the other popup
  // elsewhere.
  visit.Show(MetaGame().supportsExtraWordsList() ? "WGExtraWordsFoundPopup" : "WGExtraWordsPopup");
});

void ExtraWordGameplayIcon::OnStart() {
  ExtraWord* const extraWords = ExtraWord::instance();
  if (extraWords) extraWords->OnExtraWordAdded.Add(this, &ExtraWordGameplayIcon::Show);
  // Events sent before this subscription are missed, so the present count is fetched as well.
  Show(extraWords ? static_cast<int>(extraWords->extraWordsFound.size()) : 0);
}

void ExtraWordGameplayIcon::Show(int count) {
  SceneObject* const number = wordCountLabel->object();
  if (count < 1) {
    isWordCountDisplayed = false;
    wordCountLabel->SetAlpha(0);
    // Made small and clear so that the first word can fade and grow it into place.
    number->SetScale(0.1f);
    descriptionLabel->SetAlpha(1);
    return;
  }
  wordCountLabel->SetText(ToText(count));
  // The flag is set and its old value tested in one step: later words change the text alone.
  if (std::exchange(isWordCountDisplayed, true)) return;
  // The description is gone at 0.18 seconds, the number starts to appear at 0.27, and its fade and
  // growth end together at 0.54.
  Sequence(this)
      .Insert(0, Tween::Alpha(descriptionLabel->object(), 0, 0.18f).SetEase(Ease::kLinear))
      .Insert(0.27f, Tween::Alpha(number, 1, 0.27f).SetEase(Ease::kLinear))
      .Insert(0.36f, Tween::Scale(number, 1, 0.18f).SetEase(Ease::kLinear));
}
