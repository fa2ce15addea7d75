#include "engine/scene/Substitutes.h"

#include "engine/scene/World.h"

#include <utility>
#include <vector>

// A handful at most, and asked for every component of every copy: a list is quickest.
static std::vector<std::pair<const std::type_info*, Substitutes::Make>> substitutes;
static const ResetWith resetSubstitutes(&Substitutes::Clear);

void Substitutes::Set(const std::type_info& base, Make subclass) {
  substitutes.emplace(substitutes.begin(), &base, subclass);
}

void Substitutes::Clear() {
  substitutes.clear();
}

Substitutes::Make Substitutes::For(const std::type_info& base) {
  for (const auto& [type, subclass] : substitutes)
    if (*type == base) return subclass;
  return nullptr;
}
