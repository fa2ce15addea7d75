#pragma once
// The colours of blocks. Levels and saves know their types; GameReferenceData says how they look.

#include "engine/data/Geometry.h"
#include "games/blocks/board/EnumText.h"

#include <array>

namespace Tessarock {

// A rainbow block counts as every colour.
enum class BlockColorType { None, ColorRainbow, Color1, Color2, Color3, Color4, Color5, Color6 };

struct BlockColor {
  using enum BlockColorType;
  // Those in which pieces are dealt.
  static constexpr std::array STANDARD_REGULAR_COLORS = {Color1, Color2, Color3,
                                                         Color4, Color5, Color6};

  BlockColorType blockColor = None;
  Color colorValue;
};

}  // namespace Tessarock

ENUM_NAMES(Tessarock::BlockColorType, None, ColorRainbow, Color1, Color2, Color3, Color4, Color5,
           Color6)
