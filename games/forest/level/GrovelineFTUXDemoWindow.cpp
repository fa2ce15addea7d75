// The demo of the first level. In English it teaches ACT and then CAT, wherever they stand on the
// board, and ends with the second word that the player finds, whichever that is.

#include "app/InPlaceOf.h"
#include "common/Localization.h"
#include "games/forest/ForestHooks.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/tutorials/LexomireFTUXDemoWindow.h"

namespace Groveline {

class GrovelineFTUXDemoWindow : public LexomireFTUXDemoWindow {
 protected:
  void UpdateState(const std::string&) override { ++ftuxWordsCompleted; }

  const LineWord* NextLine() const override {
    const WordRegion* const board = WordRegion::instance();
    if (!board || ftuxWordsCompleted >= 2) return nullptr;
    if (Localization::instance()->currentLanguage() == "en")
      for (const std::string_view word : {"ACT", "CAT"})
        for (const LineWord* const line : board->lines)
          if (line->answer == word && !line->isShown) return line;
    return LexomireFTUXDemoWindow::NextLine();
  }

 private:
  int ftuxWordsCompleted = 0;
};

static const InPlaceOf<LexomireFTUXDemoWindow, GrovelineFTUXDemoWindow> demo(kForestGame);

}  // namespace Groveline
