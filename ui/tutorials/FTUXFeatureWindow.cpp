/*
 * Presents a new feature: the window pops in while a mask dims the rest and leaves the window and
 * the feature's targets lifted. Setup fills in the texts and targets, and Highlight works out from
 * the player's level which hint art to show. Tapping a target's button closes the window, and
 * disabling the window closes the mask.
 */
#include "ui/tutorials/FTUXFeatureWindow.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/audio/Play.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

DESCRIBE(FTUXFeatureWindow, Popup) {
  REQUIRED(window, description, buttonText, shuffleFtux, pickerHintFtux);
  FIELDS(pickerArt);
}

void FTUXFeatureWindow::Setup(std::string_view sentence, std::string_view buttonLabel,
                              const std::vector<SceneObject*>& featureTargets) {
  description->SetText(sentence);
  buttonText->SetText(buttonLabel);
  for (SceneObject* const target : featureTargets) {
    if (!target) continue;
    // What the button itself does, it does all the same.
    if (auto* const button = target->GetBelow<Button>())
      button->clicked.AddOnce(this, &FTUXFeatureWindow::Close);
    highlightFeatures.push_back(target);
  }
  // Targets that arrive after the window was enabled missed the Highlight in OnEnabled, so it runs
  // again.
  if (running()) Highlight();
}

void FTUXFeatureWindow::OnEnabled() {
  Highlight();
  Arrive(window);
}

void FTUXFeatureWindow::Arrive(SceneObject* panel) {
  auto* const group = panel->GetOrAdd<FadeGroup>();
  // Taps don't count until the panel has reached full size.
  group->SetTakesInput(false);
  Tween::Scale(panel, 1, 0.25f).From(0.8f).SetEase(Ease::kOutBack).OnComplete(group, [group] {
    group->SetTakesInput(true);
  });
  PlaySound("WindowOpen");
}

void FTUXFeatureWindow::Highlight() {
  const MetaGameBehavior& game = MetaGame();
  const int level = game.PlayerLevel(), ofHints = game.HintTutorialLevel();
  // If hints are taught at level 5 and the picker at 8, level 5 shows the shuffle art, 6 to 8 the
  // picker art, and 9 neither.
  const bool aboutHints = level == ofHints;
  // A pet may bring the picker before its level.
  const bool aboutPicker = level > ofHints && level <= game.PickerHintTutorialLevel();
  shuffleFtux->SetActive(aboutHints);
  if (pickerArt) pickerArt->SetActive(aboutPicker);
  pickerHintFtux->SetActive(aboutPicker && !highlightFeatures.empty());

  GameMaskOverlay* const overlay = GameMaskOverlay::Instance();
  if (!overlay) return;
  overlay->SetOptions(Color::Hex(0x0a1d30, 0.62f), 0.25f, 0.15f);
  overlay->SetInteractable(true);
  overlay->SetBlockRaycasts(true);
  PlaceHand();
  std::vector<SceneObject*> lifted(highlightFeatures.begin(), highlightFeatures.end());
  lifted.insert(lifted.end(), {window, pickerHintFtux});
  overlay->ShowOverlay(lifted);
}

// At the button, also when that moves with the screen's shape.
void FTUXFeatureWindow::PlaceHand() {
  // Highlight turns the hand on only when there are targets, so front() is reached with a filled
  // list.
  if (pickerHintFtux->active() && highlightFeatures.front())
    pickerHintFtux->SetWorldPosition(highlightFeatures.front()->worldRect().centre());
}

void FTUXFeatureWindow::OnDisabled() {
  if (auto* const overlay = GameMaskOverlay::Instance()) overlay->CloseOverlay();
}
