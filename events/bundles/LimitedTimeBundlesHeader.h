#pragma once
// Above the bundles' cards: how much more they hold, and how long they are still sold.

#include "engine/data/DateTime.h"
#include "engine/scene/Component.h"

class LimitedTimeBundlesHeader : public Component {
 public:
  Ref<Label> text_description, text_time_remaining;  // either may be left out
  bool showTimer = true;

  void Setup(std::string_view freeAmount, DateTime endTime);  // a percentage; local time

  void OnCreated() override;

 private:
  void UpdateTime();
  void ShowTimeUntil(DateTime end);
};
