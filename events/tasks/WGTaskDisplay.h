#pragma once
// One line at the foot of the board that tells a new player what comes next, until he finds a word:
// then praise and messages need the place. With nothing to say it hides itself.

#include "engine/scene/Component.h"

class WGTaskDisplay : public Component {
 public:
  Ref<Label> taskText;

  void OnEnabled() override;
  void OnStart() override;

 private:
  void MakeRoom(const std::string& foundWord);
};
