#pragma once
// What features put onto the lobby, the game scene and the level-complete popup, each from its own
// folder. A part is a template; it comes into the named place, after the parts of a lower order:
//
//   static const StagePart clubs(kAllGames, StagePart::Dock, 20, "social/ClubsEntry",
//                                [] { return Clubs::Unlocked(); });
//
// The template's own anchors and place count from there. Parts belong to the program, not to a run
// of the game.

#include "app/Plugs.h"

#include <string_view>

class SceneObject;

struct StagePart {
  enum Place {
    // ---- lobby; README.md tells how many each holds, and of which pieces ----
    LobbyCounters,  // to the left of the coins
    Motto,          // a line below the name of the game
    Standing,       // below the motto
    RailLeft,
    RailRight,
    Cards,  // below PLAY
    Dock,
    // ---- game scene ----
    Behind,  // all the rest; one for each game
    TopBar,
    Goals,        // beside the menu
    Board,        // on the panel
    Counters,     // the strip between board and wheel: its left end,
    Preview,      // its middle, where the word under the finger is,
    StripEvents,  // and its right end
    Wheel,        // as high as the wheel of letters, in its middle
    WheelUpperLeft,
    WheelMiddleLeft,
    WheelLowerLeft,
    WheelMiddleRight,  // above it the wheel has its own button
    WheelLowerRight,
    Banner,  // the foot of the screen
    Messages,
    Flying,  // in front of all, below windows
    // ---- level-complete popup; made from CompletionParts ----
    Gains,         // a column above the buttons: what the level brought
    Entries,       // round buttons below the card
    CategoryPack,  // in place of the way through the book, after a level of a pack
  };

  // Without `wanted` it is always there. Asked when the scene or the popup is built.
  StagePart(Games games, Place place, int order, std::string_view moldkit,
            bool (*wanted)() = nullptr,
            std::source_location from = std::source_location::current());

  // Who builds one of these calls it, once, when it has its named places.
  static void AddAll(const SceneObject& stage);
};
