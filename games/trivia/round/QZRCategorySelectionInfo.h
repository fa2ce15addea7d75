#pragma once
// One subcategory on offer, with the live events that mark it.

#include "engine/scene/Object.h"

#include <string>
#include <vector>

class WGEventHandler;

class QZRCategorySelectionInfo {
 public:
  std::string categoryName;
  std::vector<Ref<WGEventHandler>> associatedEvents = {};

  WGEventHandler* firstEvent() const {
    return associatedEvents.empty() ? nullptr : associatedEvents.front().get();
  }
};
