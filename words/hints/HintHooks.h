#pragma once
// What hints ask of features that live elsewhere, and tell them. Each plugs itself in from its own
// .cpp, as with PlayerHooks:
//
//   static const Step pass(kWordGames, HintHooks::Get().discounts, 20, [](HintPrice& price) {
//     if (price.kind == HintKind::Regular) price.Lower(SeasonPassEventHandler::PassHintDiscount());
//   });

#include "app/player/PlayerHooks.h"
#include "engine/data/Lasting.h"

#include <string>

class Cell;
class LineWord;
class SceneObject;
class WordRegion;
struct HintPrice;

struct HintHooks {
  static inline Lasting<HintHooks> Get;

  // ---- prices ----
  // What makes a hint cheaper; not asked while a daily challenge is played.
  Steps<HintPrice&> discounts{"HintHooks.discounts"};
  Question<bool> plusPassHeld{"HintHooks.plusPassHeld"};  // the buttons wear its badge
  Question<bool> pickerUnlockedByPet{"HintHooks.pickerUnlockedByPet"};  // below its level

  // ---- letters of the alphabet collection, for a video ----
  struct FreeTile {
    virtual ~FreeTile() = default;
    virtual bool offered() const = 0;  // after a level; draws anew each time
    virtual void grant() const = 0;    // makes one the player's, when the video has ended
    virtual SceneObject* show(SceneObject& place) const = 0;  // makes the tile of that letter
    virtual void collect(SceneObject& tile) const = 0;        // lets it fly away
  };
  Question<const FreeTile*> freeTile{"HintHooks.freeTile"};

  // ---- live events and others that follow hints ----
  Steps<const HintPrice&> paid;
  Steps<WordRegion&, LineWord*&, bool> chooseLine;  // they may want another one; true: picked
  Steps<const std::string&> wordCompleted;          // by a hint
  Steps<const std::string&, Cell&> letterHinted;    // of a word that is still open
  Steps<bool> regularHintUsed;                      // true: it was free
  Steps<> tutorialClosed;
};
