#pragma once
// Measures how long parts of the game take to load, by name. For the debug page.

#include "app/KestrelSingleton.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

class LoadTimer : public KestrelSingletonSelfGenerating<LoadTimer> {
 public:
  // One that runs already goes on. With `stopOnLevelWasLoaded` it ends with the next scene load.
  void StartTimer(std::string_view title, bool stopOnLevelWasLoaded = false);
  void StopTimer(std::string_view title);
  std::string GetLoadTimeInfo() const;  // Nothing calls this yet. "name, 12.5000ms", a line each.

  void OnCreated() override;

 private:
  struct LoadTimerData {
    double startTime;  // real seconds
    bool stopOnLevelLoaded;
  };

  void StopThoseOfTheLoad();

  std::vector<std::string> loadTimes_;
  std::map<std::string, LoadTimerData, std::less<>> timers_;
};
