#pragma once
// The entry to a quiz, and the quiz that it has bought, kept from the fee until it is won or lost
// (see GameInPlay): PLAY goes on there and costs nothing. An entry is good in any language until
// its quiz begins. The clock of an open question runs on meanwhile, but for the first one, so that
// leaving is never better than a wrong answer.
//
// Levels of the Special Categories event have an entry and a quiz of their own, which are ordinary
// ones once it is over. A friend's challenge needs no entry, and goes on when its link is opened
// again. The question of the day is over when it is left, unless help was paid for: then it waits,
// and the day with it.

#include <memory>
#include <string_view>

class QZRQuizProgress;
struct Price;

struct KeptQuiz {
  static bool Waits(bool event);  // an entry that is paid
  // Free while one waits. False: the player has less.
  static bool Enter(bool event, int fee, std::string_view source);
  static void UseEntryFor(bool event);  // the other one, if only that waits
  // Help in a quiz, or the choice of its category. Where another device's save counts before the
  // quiz is over, the price comes back.
  static bool ChargeHelp(const Price& price);

  static void Store(const QZRQuizProgress& quiz);  // as it stands; only one that was entered
  static std::shared_ptr<QZRQuizProgress> Resume(bool event);  // none: it has not begun
  static std::shared_ptr<QZRQuizProgress> ResumeChallenge(std::string_view id);
  static void EndChallenge(std::string_view id);
  static bool DailyWaits();
  static std::shared_ptr<QZRQuizProgress> ResumeDaily();
  static void End(const QZRQuizProgress& quiz);
  static void ChooseItsMultiplier();  // that of the entry, whatever was chosen since
};
