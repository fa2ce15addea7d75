// Which hint tutorial is due when the player arrives in a level: at most one, each until its hint
// has been used once.

#include "app/App.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/behavior/Translation.h"
#include "app/econ/GameEcon.h"
#include "app/player/Prefs.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "ui/windows/StartPopups.h"
#include "words/flow/MainController.h"
#include "words/hints/HintPickerController.h"
#include "words/hints/WGHintButton.h"
#include "words/hints/WGHintMegaDemoPopup.h"
#include "words/hints/WGHintPickerButton.h"
#include "words/hints/WGHintPickerDemoPopup.h"
#include "words/tutorials/FTUXFeatureWindow.h"

static MetaGameBehavior& Game() {
  return *App::getBehavior()->metaGameBehavior;
}
static const GameplayBehavior& Puzzle() {
  return *App::getBehavior()->gameplayBehavior;
}

// Shared by the newer tutorials: one window with a text, a "GOT IT" button and the buttons that
// the text is about.
static HintTutorials::Answer Explain(std::string_view key, std::string_view english,
                                     const std::vector<SceneObject*>& buttons) {
  auto* const window = Game().ShowPanelryMonolith<FTUXFeatureWindow>(false);
  if (window) window->Setup(Localized(key, english), Localized("gotit_upper", "GOT IT"), buttons);
  return HintTutorials::Shown;
}

// The function given here is the test and the showing in one: it returns NotDue without side
// effects or opens a window and returns Shown. It looks up the app's behavior only when called,
// not while this static object is being built.
static const HintTutorial hint(HintTutorials::Hint, [] {
  if (!Puzzle().SupportsHintPopup() || !WGHintButtonDemoPopup::CheckAvailable())
    return HintTutorials::NotDue;
  const auto* const button = Scenes::FindFirst<WGHintButton>();
  if (!button) return HintTutorials::NotDue;  // in the lobby
  // The newer tutorial explains shuffle and hint together in one window; otherwise the older demo
  // popup appears, during which WGHintButton shows "FREE".
  if (Game().ShowV2HintTutorial()) {
    const MainController* const flow = MainController::instance();
    return Explain("interaction_ftux_shufflehint",
                   "If you get stuck, try tapping the shuffle or hint button",
                   {button->object(), flow ? flow->object()->FindBelow("Shuffle") : nullptr});
  }
  Game().ShowPanelryMonolith<WGHintButtonDemoPopup>(false);
  return HintTutorials::Shown;
});

// Stops being due once HasUsedHintMega is set, which WGMegaHintController does on any mega hint,
// free or paid. Until then it needs a normal game, a game that supports the hint and a player who
// meets the tutorial level from the economy settings.
static const HintTutorial megaHint(HintTutorials::MegaHint, [] {
  if (!Puzzle().SupportsMegaHint() || !Game().InNormalGameMode() || Prefs::HasUsedHintMega() ||
      Puzzle().IsPickerHintActivated() ||
      !GameEcon::IsEnabledAndLevelMet(Game().PlayerLevel(),
                                      App::getGameEcon()->hintMEGATutorialLevel))
    return HintTutorials::NotDue;
  Game().ShowPanelryMonolith<WGHintMegaDemoPopup>(false);
  return HintTutorials::Shown;
});

static const HintTutorial pickerHint(HintTutorials::PickerHint, [] {
  const int level = Game().PlayerLevel(), tutorialLevel = Game().PickerHintTutorialLevel();
  // May be null, in games without this button. It is tested below before it is handed to the
  // window.
  SceneObject* const button = HintPickerController::GameHintPickerButton();
  if (!Puzzle().SupportsPickerHint() || !Game().InNormalGameMode() || Prefs::HasUsedHintPicker() ||
      Puzzle().IsPickerHintActivated() || !button ||
      !GameEcon::IsEnabledAndLevelMet(level, tutorialLevel) || !WGHintPickerButton::Unlocked())
    return HintTutorials::NotDue;
  if (Game().ShowV2PickerHintTutorial()) {
    // The newer tutorial belongs to exactly one level. If it is set to 12, a player at 13 who
    // passes the checks above gets NotNow rather than the window.
    if (level != tutorialLevel) return HintTutorials::NotNow;
    return Explain("interaction_ftux_pick", "PICK lets you choose which letter to reveal!",
                   {button});
  }
  // Reached when the picker hint has no newer tutorial. The older demo popup is held back if the
  // plain hint already uses the newer style, so the two styles do not mix.
  if (Game().ShowV2HintTutorial()) return HintTutorials::NotNow;
  Game().ShowPanelryMonolith<WGHintPickerDemoPopup>(false);
  return HintTutorials::Shown;
});
