#pragma once
// What the round asks of the modes and events that stand on it, and tells them. Each plugs itself
// in from its own .cpp:
//
//   static const Answer playing(kTrivia, QuizHooks::Get().playingQotd, [] { return ...; });

#include "app/Steps.h"
#include "engine/draw/Sprite.h"

#include <optional>

class QZRExpert;
class QZRQuizProgress;

inline constexpr Games kTrivia{GameId::Quizline};

struct QuizHooks {
  static QuizHooks& Get();

  // ---- question of the day ----
  Question<bool> playingQotd{"QuizHooks.playingQotd"};
  Steps<bool, bool> qotdAnswered;  // right; it was the bonus question. Time for its popup.

  // ---- events ----
  // The names on offer, each time they are shown; whether they were just rolled.
  Steps<const std::vector<std::string>&, bool> offerMade;
  // The one that pays bonus stars: empty until it is rolled, none while that event does not run.
  Question<std::optional<std::string>> bonusCategory{"QuizHooks.bonusCategory"};
  // The subcategory of the Special Categories event; empty while it does not run.
  Question<std::string> specialCategory{"QuizHooks.specialCategory"};
  Steps<QZRQuizProgress&> quizPaid;  // once, in the frame in which its stars and coins are credited

  // Opens the popup that sells a subcategory before its level.
  Question<void, const std::string&> offerEarlyUnlock{"QuizHooks.offerEarlyUnlock"};

  // ---- experts ----
  Question<SpriteRef, const QZRExpert&> portraitOf{"QuizHooks.portraitOf"};
  Question<bool> anyExpertReadyToUpgrade{"QuizHooks.anyExpertReadyToUpgrade"};
};
