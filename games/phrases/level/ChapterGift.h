#pragma once
// The gift after every tenth level. It is due from that level's end until it has been credited.

#include <string>
#include <string_view>

struct ChapterGift {
  static constexpr std::string_view lastChapterCollectedKey = "lastChapterCollected",
                                    kGift = "phrase_chapter_gift";  // among the Winnings

  static int chapterLength();
  static int playerLevel();           // the one that was completed last
  static int LevelsDone();            // of the chapter; all while the gift is due
  static std::string ProgressText();  // "7/10 Levels"
  static void Win();                  // if that one ended a chapter
  static bool Due();
  static void MarkTaken();
};
