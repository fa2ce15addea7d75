/*
 * Works out the place in the chapter from the player's level and hands out the gift at its end.
 * Win puts the gift among the Winnings, Due looks for it there, and MarkTaken closes it and notes
 * the level, so that Win gives nothing more for that level.
 */
#include "games/phrases/level/ChapterGift.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "common/Localization.h"
#include "features/gifts/LXQGiftRewardManager.h"
#include "games/phrases/level/SWQEcon.h"

int ChapterGift::chapterLength() {
  return std::max(1, SWQEcon::Get().levelsPerChapter);
}

int ChapterGift::playerLevel() {
  return MetaGame().PlayerLevel() - 1;
}

int ChapterGift::LevelsDone() {
  // With chapters of 10 and level 20 just completed, the remainder is 0, so a gift that is due
  // shows 10 instead.
  return Due() ? chapterLength() : playerLevel() % chapterLength();
}

std::string ChapterGift::ProgressText() {
  return Format("{0}/{1} {2}", LevelsDone(), chapterLength(),
                Localization::Localize("levels", "Levels"));
}

void ChapterGift::Win() {
  const int level = playerLevel();
  if (level % chapterLength() != 0 || CKeystash::GetInt(lastChapterCollectedKey, -1) == level)
    return;
  WonPrize gift{.id = std::string(kGift),
                .wonIn = Localization::Localize("swq_rewards_upper", "YOUR REWARDS"),
                .offeredUntil = DateTime::Latest()};
  LXQGiftRewardManager::Instance().AddNextRewards(gift, GiftRewardSource::ChapterReward);
  Winnings::KeepNext(gift);
}

bool ChapterGift::Due() {
  return Winnings::Find(kGift).has_value();
}

void ChapterGift::MarkTaken() {
  CKeystash::SetInt(lastChapterCollectedKey, playerLevel());
  Winnings::MarkHad(kGift);
}
