#pragma once
// What the moment after a level asks of features that live elsewhere. Each plugs itself in from its
// own .cpp, once, for the whole program; until then the popup does without:
//
//   static const CompletionHooks::Library* Books() { return Supported() ? &books : nullptr; }
//   static const Answer library(kWordGames, CompletionHooks::Get().library, &Books);
//
// What a feature wants to show there, it brings as a StagePart with a CompletionPart.

#include "app/player/PlayerHooks.h"
#include "engine/data/Decimal.h"
#include "engine/data/Lasting.h"

#include <string>
#include <string_view>
#include <vector>

class SceneObject;
struct PurchaseModel;

struct CompletionHooks {
  static inline Lasting<CompletionHooks> Get;

  // Who finishes a book of chapters gets a real one, and chooses which comes next.
  struct Library {
    virtual ~Library() = default;
    virtual std::string nextBook() const = 0;  // its id; the one the player works towards
    virtual void chooseNextBook(std::string_view id) const = 0;  // stored, and told to the server
    virtual std::string lastBook() const = 0;                    // that the player got
    // For the next book; the same until he has chosen, and then none.
    virtual std::vector<std::string> choices() const = 0;
    virtual std::string collection(std::string_view id) const = 0;  // "Classics 2/5"
    // Draws it there, in place of another.
    virtual void show(SceneObject& place, std::string_view id) const = 0;
    virtual void open() const = 0;
  };
  Question<const Library*> library{"CompletionHooks.library"};

  // Gifts that hold more than coins. `grant` draws the one for a chapter and pays it in the frame
  // in which the chapter ends; `open` lets the player see later what was in it.
  struct Gifts {
    virtual ~Gifts() = default;
    virtual void grant() const = 0;
    virtual void open(Action closed) const = 0;
  };
  Question<const Gifts*> gifts{"CompletionHooks.gifts"};

  // A live event that adds coins to the reward of each chapter, for players who joined it. The
  // first that runs counts.
  struct ChapterBonus {
    virtual ~ChapterBonus() = default;
    virtual std::string_view moldkit() const = 0;  // shows it, with a ChapterBonusDisplay
    virtual bool running() const = 0;
    virtual Decimal coins() const = 0;
    virtual bool joined() const = 0;
    virtual bool isJoinedBy(const PurchaseModel& purchase) const = 0;
    virtual std::string_view trackedAs() const = 0;
    // Tells more, and lets the player join; `back` when they may have.
    virtual void open(Action back) const = 0;
  };
  struct BonusEntry {
    BonusEntry(Games games, int order, const ChapterBonus& bonus,
               std::source_location from = std::source_location::current()) {
      Get().chapterBonuses.Add({games, order, std::string(bonus.moldkit()), from}, &bonus);
    }
  };
  Plugs<const ChapterBonus*> chapterBonuses{"chapter bonus"};  // by template
  const ChapterBonus* RunningBonus() const {
    for (const ChapterBonus* bonus : chapterBonuses.All())
      if (bonus->running()) return bonus;
    return nullptr;
  }
};
