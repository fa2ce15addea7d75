#pragma once
// A bar of points under the name of the level, for levels that are won by points. The scene keeps
// it switched off, as all levels are won by their answers.

#include "app/KestrelSingleton.h"

namespace KVQ::Tilewhirl {

class ZVTBarProgression : public KestrelSingleton<ZVTBarProgression> {
 public:
  Ref<Label> levelText, text;
  Ref<Slider> slider;
  int requiredPoints = 0, points = 0;

  void LoadLevel(int required);
  void UpdatePoints(int reached);
};

}  // namespace KVQ::Tilewhirl
