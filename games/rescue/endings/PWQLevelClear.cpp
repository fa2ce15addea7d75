#include "games/rescue/endings/PWQLevelClear.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/endings/PWQChapterRewardPopup.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/player/PWQGameEcon.h"
#include "games/rescue/shelter/PWQPetJournalPopup.h"
#include "games/rescue/shelter/PetDisplays.h"
#include "ui/audio/Play.h"
#include "ui/windows/CloseOnce.h"

#include <cmath>

using namespace Pawlexa;

DESCRIBE(PWQLevelClear, Component) {
  REQUIRED(upperGroup, centerGroup, levelDisplay, chapterDisplay, petCapturedTransform, chapterText,
           progressText, journalButtonText, progressSlider, petCapturedMoldkit, continueButton,
           journalButton);
}

void PWQLevelClear::OnStart() {
  continueButton->clicked.Add(this, &PWQLevelClear::OnContinueButtonClicked);
  journalButton->clicked.Add(this, &PWQLevelClear::OnJournalButtonClicked);
  for (const auto& [type, isNew] : Mode().ShelterRescuedPets())
    petDisplayList.push_back(
        PWQCapturedPetDisplay::Make(petCapturedMoldkit, petCapturedTransform, type, isNew));
  PWQCapturedPetDisplay::LineUp(petCapturedTransform, 5);
  journalButtonText->SetText(PWQPetJournalPopup::ButtonText());

  const PWQGameEcon& econ = *PWQGameEcon::Instance();
  const int completed = MetaGame().PlayerLevel() - 1;
  const int chapter = econ.GetCurrentChapter(completed);
  const int left = econ.GetLastLevelInChapter(chapter) - completed;
  const auto levels = static_cast<float>(econ.levelsPerChapter);
  chapterText->SetText(Format(Localization::Localize("pwq_chapter", "CHAPTER {0}"), chapter));
  chapterDisplay->SetActive(econ.IsLastLevelInChapter(completed));
  levelDisplay->SetActive(!chapterDisplay->active());
  StartRoutine(
      Reveal(1 - static_cast<float>(left + 1) / levels, 1 - static_cast<float>(left) / levels));
}

static int Percent(float share) {
  return static_cast<int>(std::lround(share * 100));
}

void PWQLevelClear::ShowPercent(int percent) {
  progressText->SetText(Format("{0}%", percent));
}

Routine PWQLevelClear::Reveal(float initial, float current) {
  const int from = Percent(initial), to = Percent(current);
  progressSlider->SetFill(initial);
  ShowPercent(from);
  for (const auto& pet : petDisplayList) pet->SetScale(0);
  continueButton->object()->SetScale(0);
  centerGroup->SetScale(0);
  Tween::Scale(upperGroup, 1, 0.45f).From(0).SetEase(Ease::kOutBack);
  Tween::Scale(centerGroup, 1, 0.45f).SetDelay(0.2f).SetEase(Ease::kOutBack);
  PlaySound(GeneralClip::LevelComplete);
  co_await Seconds(0.65);

  Tween::Fill(progressSlider->object(), current, 0.4f);
  Tween::Number(this, from, to, 0.4f, [this](float now) { ShowPercent(static_cast<int>(now)); });
  for (size_t i = 0; i < petDisplayList.size(); ++i) {
    Tween::Scale(petDisplayList[i], 1, 0.25f).SetEase(Ease::kOutBack);
    PlaySound("RescueArrival");
    co_await Seconds(0.1);
  }
  co_await Seconds(0.15);
  Tween::Scale(continueButton->object(), 1, 0.3f).SetEase(Ease::kOutBack);
}

void PWQLevelClear::OnContinueButtonClicked() {
  if (!CloseOnce(this)) return;
  PlaySound(GeneralClip::SelectLevel);
  if (auto* const reward = PWQChapterRewardPopup::ShowIfOwed())
    reward->SetOnCloseCallback([] { Mode().NextLevel(); });
  else
    Mode().NextLevel();
}

void PWQLevelClear::OnJournalButtonClicked() {
  PWQPetJournalPopup::Show();
}
