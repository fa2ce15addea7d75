#pragma once
// Scales an object of any size, with all below it, to the screen and centres it there. For grounds
// that are drawn for a whole phone.

#include "engine/data/Names.h"
#include "engine/scene/Component.h"

enum class FitMode : uint8_t {
  Cover,   // from top to bottom; at the sides its picture goes on by itself
  Inside,  // all of it shows
};
ENUM_NAMES(FitMode, Cover, Inside)

class FitScreen : public Component {
 public:
  FitMode mode = FitMode::Cover;  // read when the object appears and when the screen changes

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Fit();
};
