#pragma once
// What the choice and the making of levels ask of features that live elsewhere, and tell them. Each
// plugs itself in from its own .cpp, as with PlayerHooks.

#include "app/player/PlayerHooks.h"
#include "engine/data/Lasting.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class GameLevel;

struct LevelHooks {
  static inline Lasting<LevelHooks> Get;

  // A live event may want another level played than the one chosen; none: it does not.
  Question<std::shared_ptr<GameLevel>, const GameLevel&> levelOfEvent{"LevelHooks.levelOfEvent"};

  // ---- tutorials; they leave only some letters of the wheel free ----
  Question<bool> playingEventGameMode{"LevelHooks.playingEventGameMode"};
  // That of the daily challenge says which ones; none while it does not run. It is asked with the
  // level, the number of letters, the letters and their indexes.
  Question<std::optional<std::vector<bool>>, int, int, const std::vector<std::string>&,
           const std::vector<int>&>
      challengeTutorialLetters{"LevelHooks.challengeTutorialLetters"};

  // ---- the category packs ----
  struct CategoryPacks {
    virtual ~CategoryPacks() = default;
    virtual int current() const = 0;           // its id; -1: none is played
    virtual int progress(int pack) const = 0;  // levels done
    virtual std::string nextWord(
        int pack) const = 0;  // base word of its next level; empty at its end
    virtual void play(int pack) const = 0;
    // About the one being played.
    virtual void completeLevel() const = 0;    // one level further
    virtual bool chapterComplete() const = 0;  // with the level now played
    virtual bool packComplete() const = 0;     // with the level now played
    virtual void skipToLastOfChapter() const = 0;
    virtual void showMainScreen() const = 0;  // in the lobby
  };
  Question<const CategoryPacks*> categoryPacks{"LevelHooks.categoryPacks"};

  Steps<> bookFinished;  // the player has just completed the last level of a book
};
