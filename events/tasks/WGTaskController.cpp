#include "events/tasks/WGTaskController.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/FeatureEcon.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "events/frame/WordGameEventsController.h"
#include "ui/stage/StageHooks.h"
#include "ui/windows/Doors.h"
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
static const NewPlayerTasksEcon::Knobs newPlayerTasksKnobs(
    [](NewPlayerTasksEcon& econ) -> KnobTable {
      return {{"nutul", econ.newUserTaskUnlock}};
    });

void WGTaskController::Init() {
  if (!std::exchange(hasInit, true)) PopulateEventUnlocks();
}

void WGTaskController::PopulateEventUnlocks() {
  const GameEcon& econ = *App::getGameEcon();
  const MetaGameBehavior& game = MetaGame();
  const StageHooks& stage = StageHooks::Get();
  const std::optional<int> goals = stage.goalsUnlockLevel(), letters = stage.alphabetUnlockLevel();
  const bool eventsByForest = App::Game() == GameId::Groveline;  // no level unlocks them there
  const struct {
    std::string label;
    int level;
    bool present;
  } rows[] = {
      {Localization::Localize("daily_bonus", "Daily Bonus"), econ.dbFtuxLevel,
       stage.hasDailyBonus() && game.supportsDailyLoginRewardPopup()},
      {Localization::Localize("events", "Events"), econ.events_unlockLevel,
       WordGameEventsController::Instance() && game.supportsEvents() && !eventsByForest},
      {Localization::Localize("picker_hint", "Picker Hint"), game.PickerHintUnlockLevel(),
       Gameplay().SupportsPickerHint()},
      {Localization::Localize("goals", "Goals"), goals.value_or(0), goals.has_value()},
      {Localization::Localize("leagues", "Leagues"), econ.leaguesUnlockLevel, stage.hasLeagues()},
      {Localization::Localize("alphabet_entry", "Alphabet"), letters.value_or(0),
       letters.has_value()},
      {Localization::Localize("categories", "Categories"), econ.categoryUnlockLevel,
       Doors::Offers("Categories", Visit::Menu)},
  };
  unlockableFeatures.clear();
  for (const auto& row : rows)
    if (row.present) unlockableFeatures.push_back({row.label, row.level});
  if (!unlockableFeatures.empty())
    highestLevelRequiredTask =
        std::ranges::max_element(unlockableFeatures, {}, &Feature::unlockLevel)->unlockLevel;
}

int WGTaskController::unlockLevel() {
  return NewPlayerTasksEcon::Get().newUserTaskUnlock;
}

bool WGTaskController::isRelevent() {
  Init();
  const int level = App::Player()->level();
  return unlockLevel() >= 0 &&
         PlayingLevel::CurrentGameplayMode() == GameplayMode::NormalProgression &&
         level >= unlockLevel() && level < highestLevelRequiredTask && !unlockableFeatures.empty();
}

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
  if (isRelevent()) PopulateEventUnlocks();
  const Feature* const next = Next();
  return next ? next->unlockLevel : 0;
}
