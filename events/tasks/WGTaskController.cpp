/*
 * Collects the named features that open at a level and finds the nearest one above the player's
 * level. Next returns a pointer into the list, so it holds only until PopulateEventUnlocks fills
 * the list again.
 */
#include "events/tasks/WGTaskController.h"

#include "app/App.h"
#include "app/Features.h"
#include "app/SceneManagers.h"
#include "app/econ/FeatureEcon.h"
#include "app/player/Player.h"
#include "words/levels/PlayingLevel.h"

#include <algorithm>

DESCRIBE(WGTaskController, Component) {}
static const SceneManager<WGTaskController> manager(kWordGames, "WGTaskController", SceneType::Game,
                                                    80);

namespace {
struct NewPlayerTasksEcon : FeatureEcon<NewPlayerTasksEcon> {
  int newUserTaskUnlock = 3;
};
}  // namespace
static const FeatureKnobs newPlayerTasksKnobs([]() -> KnobTable {
  NewPlayerTasksEcon& econ = NewPlayerTasksEcon::Get();
  return {{"nutul", econ.newUserTaskUnlock}};
});

void WGTaskController::Init() {
  if (!std::exchange(hasInit, true)) PopulateEventUnlocks();
}

void WGTaskController::PopulateEventUnlocks() {
  unlockableFeatures.clear();
  for (const Features::Entry& feature : Features::All())
    if (const std::optional<int> level = feature.OpensAt(); level && feature.told.name)
      unlockableFeatures.push_back({feature.told.name.Text(), *level});
  // An empty list has no largest element to read; the old maximum then stays, and isRelevent
  // rejects the empty list itself.
  if (!unlockableFeatures.empty())
    highestLevelRequiredTask =
        std::ranges::max_element(unlockableFeatures, {}, &Feature::unlockLevel)->unlockLevel;
}

int WGTaskController::unlockLevel() {
  return NewPlayerTasksEcon::Get().newUserTaskUnlock;
}

// The hint lives between two levels: with a start of 3 and a last unlock at 20, it is given from
// level 3 to 19. A negative start turns it off.
bool WGTaskController::isRelevent() {
  Init();
  const int level = App::Player()->level();
  return unlockLevel() >= 0 &&
         PlayingLevel::CurrentGameplayMode() == GameplayMode::NormalProgression &&
         level >= unlockLevel() && level < highestLevelRequiredTask && !unlockableFeatures.empty();
}

// At level 5, with unlocks at 4, 12 and 8, the result is the feature of level 8.
const WGTaskController::Feature* WGTaskController::Next() {
  if (!isRelevent()) return nullptr;
  const Feature* next = nullptr;
  for (const Feature& feature : unlockableFeatures)
    if (feature.unlockLevel > App::Player()->level() &&
        (!next || feature.unlockLevel < next->unlockLevel))
      next = &feature;
  return next;
}

std::string WGTaskController::getNextUnlockableEvent() {
  const Feature* const next = Next();
  return next ? next->label : "";
}

int WGTaskController::getNextUnlockLevel() {
  // Refills before Next is asked, since the refill would leave its pointer dangling.
  if (isRelevent()) PopulateEventUnlocks();
  const Feature* const next = Next();
  return next ? next->unlockLevel : 0;
}
