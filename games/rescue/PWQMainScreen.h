#pragma once
// The lobby of the pet-rescue game: its ways into the next level and into the shelter.

#include "engine/scene/Component.h"

namespace Pawlexa {

class PWQMainScreen : public Component {
 public:
  Ref<Label> levelText;

  void OnPlayButtonClicked();
  static void OnShelterButtonClicked();

  void OnStart() override;

 private:
  void ShowLevel();
};

}  // namespace Pawlexa
