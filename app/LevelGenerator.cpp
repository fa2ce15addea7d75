/*
 * Keeps the level generators by version number and picks the one that the running game uses.
 */
#include "app/LevelGenerator.h"

#include "app/behavior/GameplayBehavior.h"

#include <string>

static Lasting<Plugs<LevelGenerator>> AllGenerators("level generator");

LevelGenerator::Entry::Entry(Games games, const LevelGenerator& generator,
                             std::source_location from) {
  // Version 2 gets the key "2", so a narrower registration of a version takes the place of a wider
  // one.
  AllGenerators().Add({games, 0, std::to_string(generator.version), from}, generator);
}

const LevelGenerator* LevelGenerator::Find(int version) {
  return AllGenerators().Find(std::to_string(version));
}

const LevelGenerator* LevelGenerator::InUse() {
  // Null when the chosen version is not registered for this game; the other version is not tried
  // instead.
  return Find(Gameplay().UseNewLevelGen() ? 2 : 1);
}
