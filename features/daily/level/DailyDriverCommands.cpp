// For scripts: `solve` takes the words as they come, and earns few stars.

#include "engine/play/Driver.h"
#include "features/daily/level/WGDailyChallengeWordRegion.h"
#include "words/board/LineWord.h"

static const DriverCommand marked(
    "marked", "", "the word that carries the sun or moon of a daily level",
    [](Driver&, const std::string&) {
      const auto* const board = dynamic_cast<WGDailyChallengeWordRegion*>(WordRegion::instance());
      const LineWord* const word = board ? board->GetCurrentSunMoonWord() : nullptr;
      return word && !word->isShown ? DriverAnswer::Ok(word->answer)
                                    : DriverAnswer::Error("no word is marked");
    });
