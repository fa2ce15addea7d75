// The ways from the lobby into the collection.

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "engine/ui/controls/Button.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/alphabet/AlphabetEcon.h"
#include "features/alphabet/WGAlphabetCollectionPopup.h"
#include "ui/stage/StagePart.h"
#include "ui/stage/WGUnlockableUIElement.h"

namespace {

// Checks the manager first, so code that runs after a true result may use Instance() without a
// test of its own.
bool SwitchedOn() {
  return Alphabet2Manager::Instance() && Alphabet2Manager::LanguageSupported() &&
         AlphabetEcon::Get().ab_unlockLevel != -1;
}

void OpenCollection() {
  MetaGame().ShowPanelryMonolith<WGAlphabetCollectionPopup>();
}

// In the dock; marked while a reward waits.
class UnlockableUIAlphabet : public WGUnlockableUIElement {
  // The smaller level wins, so the entry is not hidden once the feature is unlocked. With
  // shownFrom 0 and unlock level 100 it shows, locked, from the start; with 150 and 100 it appears
  // at 100.
  bool FeatureHidden() const override {
    const int shownFrom = AlphabetEcon::Get().alphButtonDisplayLevel;
    return shownFrom < 0 || !SwitchedOn() ||
           MetaGame().PlayerLevel() < std::min(shownFrom, UnlockLevel());
  }
  int UnlockLevel() const override { return AlphabetEcon::Get().ab_unlockLevel; }
  void OnClickUnlocked() override { OpenCollection(); }

  EntryState State() const override {
    EntryState state = WGUnlockableUIElement::State();
    // Instance() may be null when the feature is off, so the hidden state has to be tested before
    // it is used.
    if (!state.hidden && Alphabet2Manager::Instance()->IsCurrentCollectionComplete())
      state.badge = "!";
    return state;
  }
};

// A plain button, for a lobby without a dock. No game has one so far.
class AlphabetLobbyButton : public Component {
 public:
  Ref<Button> button;

  // Runs when the button is enabled and again on the notification. While the feature is on but not
  // yet available the button keeps its active state and just cannot be pressed.
  void OnDeferredReady() {
    if (!SwitchedOn()) return object()->SetActive(false);
    if (Alphabet2Manager::IsAvailable()) object()->SetActive(true);
    button->SetInteractable(Alphabet2Manager::IsAvailable());
  }
  void onClick_Button() { OpenCollection(); }
  void OnEnabled() override { OnDeferredReady(); }
  void OnStart() override {
    // Found by its name, which must match the one listed under FUNCTIONS below.
    NotificationCenter::DefaultCenter()->AddObserver(this, "OnDeferredReady");
    button->clicked.Add(this, &AlphabetLobbyButton::onClick_Button);
  }
};

DESCRIBE(UnlockableUIAlphabet, WGUnlockableUIElement) {}
DESCRIBE(AlphabetLobbyButton, Component) {
  REQUIRED(button);
  FUNCTIONS(OnDeferredReady);
}
const StagePart entry(kAlphabetGames, StagePart::Dock, 50, "features/alphabet/Entry");

}  // namespace
