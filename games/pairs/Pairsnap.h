#pragma once
// The few things that all rooms of the picture-pair game share.

#include "app/Games.h"

namespace KVQ::Pairsnap {

inline constexpr Games kPairsnap{GameId::Pairsnap};

// What flies takes its time by the "world unit", which is so many design units long.
inline constexpr float kWorldUnit = 200;

}  // namespace KVQ::Pairsnap
