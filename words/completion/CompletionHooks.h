#pragma once
// What the moment after a level asks of features that live elsewhere. Each plugs itself in from its
// own .cpp, once, for the whole program; until then the popup does without:
//
//   static const CompletionHooks::Library books{...};
//   static const Answer library(kWordGames, CompletionHooks::Get().library, [] {
//     return TheLibrary::Supported() ? &books : nullptr;
//   });
//
// What a feature wants to show there, it brings as a StagePart with a CompletionPart.

#include "app/player/PlayerHooks.h"
#include "engine/data/Decimal.h"

#include <string>
#include <string_view>
#include <vector>

class SceneObject;

struct CompletionHooks {
  static CompletionHooks& Get();

  // Who finishes a book of chapters gets a real one, and chooses which comes next.
  struct Library {
    std::string (*nextBook)();                    // its id; the one the player works towards
    void (*chooseNextBook)(std::string_view id);  // stored, and told to the server
    std::string (*lastBook)();                    // that the player got
    std::vector<std::string> (*choices)();
    std::string (*collection)(std::string_view id);         // "Classics 2/5"
    void (*show)(SceneObject& place, std::string_view id);  // draws it there, in place of another
    void (*open)();
  };
  Question<const Library*> library{"CompletionHooks.library"};

  // Gifts that hold more than coins. `grant` draws the one for a chapter and pays it in the frame
  // in which the chapter ends; `open` lets the player see later what was in it.
  struct Gifts {
    void (*grant)();
    void (*open)(Action closed);
  };
  Question<const Gifts*> gifts{"CompletionHooks.gifts"};

  // A live event that adds coins to the reward of each chapter, for players who joined it. The
  // first that runs counts.
  struct ChapterBonus {
    std::string_view source;   // for tracking
    std::string_view moldkit;  // shows it, with a ChapterBonusDisplay
    bool (*running)();
    Decimal (*coins)();
    bool (*joined)();
    void (*open)();  // tells more, and lets the player join
  };
  std::vector<const ChapterBonus*> chapterBonuses;
  const ChapterBonus* RunningBonus() const;

  // Videos. `level` is the one just completed.
  struct Videos {
    bool (*offerDue)();  // not so soon after the last offer, nor above the daily number
    void (*offerSeen)();
    bool (*coinsOffered)(int level);
    void (*openCoins)();  // the popup that plays the video and pays for it
    bool (*adFreeLevelsOffered)(int level);
    bool (*playForAdFreeLevels)();  // false: there is no video; else "OnVideoResponse" comes
    void (*startAdFreeLevels)();    // and thanks the player
  };
  Question<const Videos*> videos{"CompletionHooks.videos"};

  // A letter of the alphabet, for a video.
  struct Letters {
    bool (*offered)();
    void (*show)(SceneObject& place);
  };
  Question<const Letters*> letters{"CompletionHooks.letters"};
};
