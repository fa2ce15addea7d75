// The way from the lobby into the collection.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/alphabet/WGAlphabetCollectionPopup.h"
#include "ui/stage/StagePart.h"
#include "ui/stage/WGUnlockableUIElement.h"

namespace {

bool SwitchedOn() {
  return Alphabet2Manager::Instance() && Alphabet2Manager::LanguageSupported() &&
         App::getGameEcon()->ab_unlockLevel != -1;
}

// In the dock; marked while a reward waits.
class UnlockableUIAlphabet : public WGUnlockableUIElement {
  bool FeatureHidden() const override {
    const int shownFrom = App::getGameEcon()->alphButtonDisplayLevel;
    return shownFrom < 0 || !SwitchedOn() ||
           MetaGame().PlayerLevel() < std::min(shownFrom, UnlockLevel());
  }
  int UnlockLevel() const override { return App::getGameEcon()->ab_unlockLevel; }
  void OnClickUnlocked() override {
    MetaGame().ShowPanelryMonolith<WGAlphabetCollectionPopup>(false);
  }

  EntryState State() const override {
    EntryState state = WGUnlockableUIElement::State();
    if (!state.hidden && Alphabet2Manager::Instance()->IsCurrentCollectionComplete())
      state.badge = "!";
    return state;
  }
};

const auto described =
    Describe<UnlockableUIAlphabet, WGUnlockableUIElement>("UnlockableUIAlphabet");
const StagePart entry(kWordGames, StagePart::Dock, 50, "features/alphabet/Entry",
                      [] { return MetaGame().supportsAlphabet(); });

}  // namespace
