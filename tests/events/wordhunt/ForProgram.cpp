/*
 * Registers two ways for the program's tests. The first wins a word hunt by marking its whole word
 * list as collected and saving it. The second leads to the store by way of a vowel that has to be
 * paid for.
 */
#include "events/wordhunt/BuyAVowelEventHandler.h"
#include "events/wordhunt/WordHuntEvent.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonEvent.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

static const WonEvent wordHuntWon({
    "events/wordhunt",
    GameId::Lexomire,
    "WordHunt",
    [](WGEventHandler& event) {
      auto& hunt = As<WordHuntEvent>(event);
      hunt.collectedWords = hunt.getCurrentWordList();
      hunt.SaveData();
    },
});

static const WayToStore wordhuntStore({
    "events/wordhunt",
    GameId::Lexomire,
    40,
    "",
    StoreVisitor::End::kPackBought,
    [](StoreVisitor& player) {
      player.Do(R"(event BuyAVowel {"economy": {"coins": 100}})");
      player.EnterLevel();
      player.Do("solve 1");
      player.Do("until Vowels");
      BuyAVowelEventHandler::TrackBuyVowelOnLevel("1-1");  // the first is free
      std::string hidden;
      for (const LineWord* const line : WordRegion::instance()->lines)
        for (const Cell* const cell : line->HiddenCells()) hidden += cell->letter;
      // Picks the first vowel among the hidden letters. One must be hidden, since substr throws
      // when the search finds none.
      player.button = Format("Vowels/{0}/Tile", hidden.substr(hidden.find_first_of("AEIOU"), 1));
    },
});
