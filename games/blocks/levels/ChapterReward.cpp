/*
 * Records the chapter prize under one fixed id and later pays it out by that id, so Owe() has to
 * come before Pay().
 */
#include "games/blocks/levels/ChapterReward.h"

#include "app/due/Winnings.h"
#include "games/blocks/Timberlyn.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"

namespace Tessarock::ChapterReward {

static constexpr std::string_view kChapterPrize = "chapter";

void Owe() {
  Winnings::KeepNext(
      {.id = std::string(kChapterPrize),
       .wonIn = "CHAPTER COMPLETE",
       .source = "Chapter Complete",
       .things = {{"credits", SlabwiseGameEcon::Instance()->ChapterClearedReward()}}});
}

Decimal Pay() {
  // Looked up before Give(), and read only when Give() reports success.
  const std::optional<WonPrize> prize = Winnings::Find(kChapterPrize);
  return Winnings::Give(kChapterPrize) ? prize->AmountOf("credits") : 0;
}

}  // namespace Tessarock::ChapterReward
