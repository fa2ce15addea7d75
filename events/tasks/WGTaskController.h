#pragma once
// Knows which feature a new player unlocks next, and at which level. WGTaskDisplay tells it.

#include "app/KestrelSingleton.h"

class WGTaskController : public KestrelSingleton<WGTaskController> {
 public:
  struct Feature {
    std::string label;
    int unlockLevel;
  };
  std::vector<Feature> unlockableFeatures;  // those of this game; of one level the first is told
  int highestLevelRequiredTask = 0;

  void Init();
  void PopulateEventUnlocks();

  static int unlockLevel();  // of the hint itself; below 0 there is none
  bool isRelevent();
  std::string getNextUnlockableEvent();  // empty when there is nothing to tell
  int getNextUnlockLevel();              // 0 then

 private:
  const Feature* Next();

  bool hasInit = false;
};
