#pragma once
// What features put onto the lobby, the game scene and the level-complete popup, each from its own
// folder. A part is a template; it comes into the named place, after the parts of a lower order:
//
//   static const StagePart clubs(StagePart::LobbyEntries, 30, "social/ClubsEntry",
//                                [] { return Clubs::Unlocked(); });
//
// The template's own anchors and place count from there. Parts belong to the program, not to a run
// of the game.

#include <string_view>

class SceneObject;

struct StagePart {
  enum Place {
    // ---- lobby ----
    LobbyEntries,  // the row of round buttons below PLAY (made from words/stage/Entry)
    LobbyCorner,   // a column below the coins
    // ---- game scene ----
    Board,       // on the panel
    Wheel,       // as high as the wheel of letters, in its middle
    Preview,     // between board and wheel; the middle of the word under the finger
    HintsLeft,   // the upper left corner beside the wheel
    HintsRight,  // the lower right one
    Extras,      // the lower left one
    TopBar,
    Counters,  // a row beside the word under the finger
    Messages,
    Flying,  // in front of all, below windows
    // ---- level-complete popup; made from CompletionParts ----
    Gains,         // a column above the buttons: what the level brought
    Entries,       // round buttons below the card
    CategoryPack,  // in place of the way through the book, after a level of a pack
  };

  // Without `wanted` it is always there. Asked when the scene or the popup is built.
  StagePart(Place place, int order, std::string_view moldkit, bool (*wanted)() = nullptr);

  // Who builds one of these calls it, once, when it has its named places.
  static void AddAll(const SceneObject& stage);
};
