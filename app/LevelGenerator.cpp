#include "app/LevelGenerator.h"

#include "app/App.h"
#include "app/GameTypes.h"
#include "app/behavior/GameplayBehavior.h"

#include <vector>

static std::vector<LevelGenerator>& All() {
  static auto& all = *new std::vector<LevelGenerator>;
  return all;
}

LevelGenerator::Entry::Entry(const LevelGenerator& generator) {
  All().push_back(generator);
}

const LevelGenerator* LevelGenerator::Find(int version) {
  for (const LevelGenerator& generator : All())
    if (generator.version == version) return &generator;
  return nullptr;
}

const LevelGenerator* LevelGenerator::InUse() {
  if (!GameTypes::Of(App::Game()).usesLevelGenerators) return nullptr;
  return Find(Gameplay().UseNewLevelGen() ? 2 : 1);
}
