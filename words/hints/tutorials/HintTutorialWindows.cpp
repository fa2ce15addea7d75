// Which hint tutorial is due when the player arrives in a level: at most one, each until its hint
// has been used once.

#include "app/App.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "ui/tutorials/FTUXFeatureWindow.h"
#include "ui/windows/StartPopups.h"
#include "words/flow/MainController.h"
#include "words/hints/HintHooks.h"
#include "words/hints/HintPickerController.h"
#include "words/hints/WGHintButton.h"
#include "words/hints/WGHintPickerButton.h"
#include "words/hints/tutorials/WGHintMegaDemoPopup.h"
#include "words/hints/tutorials/WGHintPickerDemoPopup.h"

static HintTutorials::Answer Explain(std::string_view key, std::string_view english,
                                     const std::vector<SceneObject*>& buttons) {
  // The answer is Shown even if no window came up; only the texts depend on it.
  auto* const window = MetaGame().ShowPanelryMonolith<FTUXFeatureWindow>();
  if (window)
    window->Setup(Localization::Localize(key, english),
                  Localization::Localize("gotit_upper", "GOT IT"), buttons);
  return HintTutorials::Shown;
}

static const HintTutorial hint(kWordGames, 10, [] {
  // CheckAvailable asks for the exact tutorial level and for a regular hint never used, so this
  // tutorial ends with the first use or with the level.
  if (!Gameplay().SupportsHintPopup() || !WGHintButtonDemoPopup::CheckAvailable())
    return HintTutorials::NotDue;
  const auto* const button = Scenes::FindFirst<WGHintButton>();
  if (!button) return HintTutorials::NotDue;  // in the lobby
  // The newer variant only explains shuffle and hint in one window, while the older one further
  // down has the player use the hint.
  if (MetaGame().ShowV2HintTutorial()) {
    const MainController* const flow = MainController::instance();
    return Explain("interaction_ftux_shufflehint",
                   "If you get stuck, try tapping the shuffle or hint button",
                   {button->object(), flow ? flow->object()->FindBelow("Shuffle") : nullptr});
  }
  MetaGame().ShowPanelryMonolith<WGHintButtonDemoPopup>();
  return HintTutorials::Shown;
});

static const HintTutorial megaHint(kWordGames, 20, [] {
  // The cheap conditions on game and mode come first; a mega hint used once, or a picker in use,
  // rules the tutorial out.
  if (!Gameplay().SupportsMegaHint() || !MetaGame().InNormalGameMode() ||
      Prefs::HasUsedHintMega() || Gameplay().IsPickerHintActivated() ||
      !GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(),
                                      App::getGameEcon()->hintMEGATutorialLevel))
    return HintTutorials::NotDue;
  MetaGame().ShowPanelryMonolith<WGHintMegaDemoPopup>();
  return HintTutorials::Shown;
});

static const HintTutorial pickerHint(kWordGames, 30, [] {
  const int level = MetaGame().PlayerLevel(), tutorialLevel = MetaGame().PickerHintTutorialLevel();
  // Null where the game shows no picker button, which makes the tutorial not due.
  SceneObject* const button = HintPickerController::GameHintPickerButton();
  // The button must be there and unlocked, and either the level is reached or a pet has brought
  // the hint early.
  if (!Gameplay().SupportsPickerHint() || !MetaGame().InNormalGameMode() ||
      Prefs::HasUsedHintPicker() || Gameplay().IsPickerHintActivated() || !button ||
      !WGHintPickerButton::Unlocked() ||
      !(GameEcon::IsEnabledAndLevelMet(level, tutorialLevel) ||
        HintHooks::Get().pickerUnlockedByPet()))
    return HintTutorials::NotDue;
  if (MetaGame().ShowV2PickerHintTutorial()) {
    // On its level, or once as soon as a pet has brought the hint before.
    StoredSetting<bool> isExplained("picker_hint_explained");
    // With a tutorial level of 20, a player whose pet brings the hint at level 12 sees the window
    // there once and not again at 20. Above 20 it no longer appears.
    if (level > tutorialLevel || isExplained) return HintTutorials::NotDue;
    // Stays false on the tutorial level itself, so the window returns on each arrival there until
    // the picker has been used.
    isExplained = level < tutorialLevel;
    return Explain("interaction_ftux_pick", "PICK lets you choose which letter to reveal!",
                   {button});
  }
  // Games with the newer regular tutorial but the older picker one get no picker tutorial.
  if (MetaGame().ShowV2HintTutorial()) return HintTutorials::NotDue;
  MetaGame().ShowPanelryMonolith<WGHintPickerDemoPopup>();
  return HintTutorials::Shown;
});
