#pragma once
// What a player gets for the end of a chapter. It is drawn, paid and saved in the same frame in
// which the level that ended the chapter is settled, so it comes exactly once, whatever happens
// afterwards; the level-complete popup only shows it.

#include "engine/data/Decimal.h"

struct ChapterReward {
  Decimal coins;  // beside a book or pack only while an event multiplies them
  Decimal bonus;  // a live event's share, on top

  // Whether the level just completed ended a chapter, of a book or of a category pack.
  static bool ChapterEnded();
  // It ended a whole book or pack, which has a reward of its own.
  static bool HasOwnReward();

  // Of the chapter that the level just completed has ended; nothing when it ended none.
  static const ChapterReward& Paid();
  // Once, if the player has joined an event that adds to it; also from its card.
  static void PayBonus();
};
