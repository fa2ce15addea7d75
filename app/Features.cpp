#include "app/Features.h"

#include "app/behavior/MetaGameBehavior.h"

Features& Features::Get() {
  static auto& features = *new Features;
  return features;
}

bool Features::IsOpen(const OpensAt& feature) {
  const std::optional<int> level = feature();
  return level && MetaGame().PlayerLevel() >= *level;
}
