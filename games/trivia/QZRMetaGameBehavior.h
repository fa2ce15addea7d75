#pragma once
// What shared code asks of the trivia game: which features it has, its currencies and its store.

#include "app/behavior/MetaGameBehavior.h"

class QZRMetaGameBehavior : public MetaGameBehavior {
 public:
  SceneType getActiveSceneType() const override { return TypeOfActiveSceneByName(); }
  bool supportsLocalization() const override { return true; }
  std::vector<std::string> GetSupportedLanguageNames() const override { return {"en", "es"}; }
};
