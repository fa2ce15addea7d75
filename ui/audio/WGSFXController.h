#pragma once
// Small bursts of particles by name, for whatever pops or explodes on a screen. Their templates lie
// on the shelf "SFX".

#include "app/KestrelSingleton.h"
#include "engine/data/Names.h"

#include <string_view>

enum class SFXType { SmallExplosion, MediumExplosion, LargeExplosion, SmallPop };
ENUM_NAMES(SFXType, SmallExplosion, MediumExplosion, LargeExplosion, SmallPop)

class WGSFXController : public KestrelSingleton<WGSFXController> {
 public:
  // A new effect in the middle of `parent`, which goes when it is over; one not played at once
  // waits for its Play() and stays. None, with an error in the log, when there is no such template.
  Particles* PlaySFX(std::string_view name, SceneObject* parent, bool playAtOnce = true);
  Particles* PlaySFX(SFXType type, SceneObject* parent, bool playAtOnce = true) {
    return PlaySFX(NameOf(type), parent, playAtOnce);
  }
};
