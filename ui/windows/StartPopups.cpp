#include "ui/windows/StartPopups.h"

#include "app/scenes/SceneDictator.h"
#include "common/Extensions.h"
#include "engine/scene/Callback.h"
#include "engine/scene/World.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>

Plugs<StartPopups::Entry>& StartPopups::Registered() {
  static auto& all = *new Plugs<Entry>("StartPopups");
  return all;
}

static int met = 0;  // windows since the player came to the app
static std::string ledHere;
static const ResetWith resetStartPopups([] {
  met = 0;
  ledHere.clear();
});

void StartPopups::LeadOnFrom(std::string_view window) {
  ledHere = window;
}

bool StartPopups::HasLedHere(std::string_view window) {
  if (window != ledHere || !SceneDictator::IsInGameScene()) return false;
  ledHere.clear();
  return true;
}

static int InQueue() {
  const auto* const windows = WGWindowManager::Instance();
  return windows ? windows->GetActiveAndQueuedWindowCount() : 0;
}

bool StartPopups::Run(Arrival arrival) {
  constexpr int kEnough = 2;
  if (arrival.fromMinimize) met = 0;
  for (const bool requests : {false, true}) {
    Registered().ForEach([&](const Entry& popup) {
      if (arrival.ended || popup.canWait != requests || (requests && met >= kEnough)) return;
      const int before = InQueue();
      Guard::Run(nullptr, [&] { popup.show(arrival); });
      met += std::max(0, InQueue() - before);
    });
  }
  // Some events greet the player only with the level itself, later in this frame.
  if (auto* const windows = WGWindowManager::Instance(); windows && arrival.inGame)
    DelayedCallEndOfFrame(windows, [] { ledHere.clear(); });
  return !arrival.ended;
}

Plugs<HintTutorials::Show>& HintTutorials::Registered() {
  static auto& all = *new Plugs<Show>("HintTutorials");
  return all;
}

bool HintTutorials::ShowNext() {
  for (const Show show : Registered().All()) {
    Answer answer = NotDue;
    Guard::Run(nullptr, [&] { answer = show(); });
    if (answer == Shown) return true;
  }
  return false;
}
