#pragma once
// Measures how long parts of the game take to load, by name. For the debug page.

#include "app/KestrelSingleton.h"

#include <map>
#include <string>
#include <string_view>

class LoadTimer : public KestrelSingletonSelfGenerating<LoadTimer> {
 public:
  // One that runs already goes on. With `stopOnLevelWasLoaded` it ends with the next scene load.
  void StartTimer(std::string_view title, bool stopOnLevelWasLoaded = false);
  void StopTimer(std::string_view title);
  // Nothing calls this yet. "name, 12.5000ms", a line each.
  const std::string& GetLoadTimeInfo() const { return loadTimes_; }

  void OnCreated() override;

 private:
  struct LoadTimerData {
    double startTime;  // real seconds
    bool stopOnLevelLoaded;
  };

  void StopThoseOfTheLoad();

  std::string loadTimes_;
  std::map<std::string, LoadTimerData, std::less<>> timers_;
};
