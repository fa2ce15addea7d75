#include "games/phrases/level/ChapterGift.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "games/phrases/level/SWQEcon.h"

int ChapterGift::chapterLength() {
  return std::max(1, SWQEcon::Get().levelsPerChapter);
}

int ChapterGift::playerLevel() {
  return MetaGame().PlayerLevel() - 1;
}

bool ChapterGift::Due() {
  return playerLevel() % chapterLength() == 0 &&
         CKeystash::GetInt(lastChapterCollectedKey, -1) != playerLevel();
}

void ChapterGift::MarkTaken() {
  CKeystash::SetInt(lastChapterCollectedKey, playerLevel());
}
