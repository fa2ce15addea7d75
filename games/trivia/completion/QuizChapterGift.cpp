/*
 * Keeps a chapter's gift box among the winnings under one id and opens it from two sides. Offer
 * takes the box off the winnings itself once it has paid, while the registered reward kind gets an
 * action to run at that point. Both go through Open, so the sound, the `once` key and the stored
 * level are handled alike.
 */
#include "games/trivia/completion/QuizChapterGift.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/completion/QZRLevelComplete.h"
#include "games/trivia/daily/QZRGiftRewardPopup.h"
#include "ui/audio/Play.h"

static constexpr std::string_view kChapter = "chapter", kGift = "quiz_chapter_gift";

// The gift counts as taken in the frame in which its box pays.
static bool Open(const std::string& once, const Action& paid, const Action& back) {
  PlaySound(GeneralClip::ChapterComplete);
  auto* const popup = QZRGiftRewardPopup::Offer(GiftRewardSource::ChapterReward, back);
  // Neither `paid` nor `back` will run after this, since both hang on the window.
  if (!popup) return false;
  popup->once = once;
  popup->OnGiftBoxOpened.Add([paid] {
    CKeystash::SetInt(QZRLevelComplete::lastChapterCollectedKey, App::Player()->level());
    paid();
  });
  return true;
}

static const Rewards::Game chapterGift(kTrivia, kGift,
                                       [](std::string_view, const std::string& once, Action paid) {
                                         return Open(once, paid, {});
                                       },
                                       {"qzr_won_gifts", "{0} gift boxes", "A gift box"});

// Who has left one closed has two.
void QuizChapterGift::Win() {
  Winnings::KeepNext(
      {.id = std::string(kChapter),
       .wonIn = Localization::Localize("qzr_chapter_complete_upper", "CHAPTER COMPLETE"),
       .things = {{std::string(kGift), 1}}});
}

bool QuizChapterGift::IsWon() {
  return Winnings::Find(kChapter).has_value();
}

void QuizChapterGift::Offer(const Action& back) {
  const auto taken = [] { Winnings::TakeOne(kChapter, kGift); };
  // Without a window nothing would ever run `back`, so it is called here.
  if (!Open(Winnings::NameOf(kChapter), taken, back)) back();
}
