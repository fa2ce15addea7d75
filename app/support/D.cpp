/*
 * Lets a message through when its filter or "all" is enabled, then picks the engine's log level.
 * LogOut checks no filter, so LogClientError, which calls it directly, is never silenced.
 */
#include "app/support/D.h"

#include "engine/data/Log.h"
#include "engine/scene/World.h"

#include <algorithm>

std::vector<std::string>& D::typeList = PerWorld();

bool D::allow(std::string_view filter) {
  return std::any_of(typeList.begin(), typeList.end(), [&](const std::string& enabled) {
    return enabled == DFilters::ALL || enabled == filter;
  });
}

void D::LogOut(const std::string& text, std::string_view visualType) {
  if (visualType == vError) {
    ::Log::Error(text);
  } else if (visualType == vWarn) {
    ::Log::Warning(text);
  } else {
    ::Log::Info(text);
  }
}
