#pragma once
// The gift after every tenth level. It is due from that level's end until it has been credited.

#include <string_view>

struct ChapterGift {
  static constexpr std::string_view lastChapterCollectedKey = "lastChapterCollected";

  static int chapterLength();
  static int playerLevel();  // the one that was completed last
  static void Win();         // if that one ended a chapter
  static bool Due();
  static void MarkTaken();
};
