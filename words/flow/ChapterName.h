#pragma once
// Tells on its Label which chapter the player is in. Levels outside the chapters have none.

#include "engine/scene/Component.h"

class ChapterName : public Component {
 public:
  void OnLocalize();

  void OnStart() override;
};
