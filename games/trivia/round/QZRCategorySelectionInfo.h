#pragma once
// One subcategory on offer, with the live events that mark it.

#include "events/frame/WGEventHandler.h"

class QZRCategorySelectionInfo {
 public:
  std::string categoryName;
  std::vector<Ref<WGEventHandler>> associatedEvents = {};

  WGEventHandler* firstEvent() const {
    return associatedEvents.empty() ? nullptr : associatedEvents.front().get();
  }
};
