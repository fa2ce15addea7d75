#pragma once
// Praises the player at the top of the level-complete popup: a word, what was found, and stars that
// land one after another.

#include "engine/scene/Component.h"

#include <vector>

class LevelPraise : public Component {
 public:
  Ref<Label> praise, found;
  std::vector<Ref<SceneObject>> stars;  // of the template "ui/star"

  void Show(size_t words, int extraWords);

  void OnEnabled() override;  // shows those of the word board, if there is one

 private:
  Routine LandStars();
};
