#pragma once
// What the screen at the end of a quiz, and the behaviours, ask of the trivia game's own features.
// Each plugs itself in from its own .cpp, as with QuizHooks.

#include "app/Steps.h"
#include "engine/data/DateTime.h"

#include <optional>

class QZRLevelComplete;

struct QuizEndHooks {
  static QuizEndHooks& Get();

  // ---- events ----
  // They add their rows to the rewards of a won or lost quiz. False: it has been shown before.
  Steps<QZRLevelComplete&, bool> eventRows;
  Question<bool> bonusStarsEligible{"QuizEndHooks.bonusStarsEligible"};
  // Tells one quiz of the Special Categories event from the next, as the level does for others.
  Question<int> eventQuizProgress{"QuizEndHooks.eventQuizProgress"};

  // ---- gifts and experts ----
  // Runs the first action in the frame in which the gift is credited, and the second when all its
  // windows have closed.
  Question<void, Action, Action> openChapterGift{"QuizEndHooks.openChapterGift"};
  Question<int> expertsUnlocked{"QuizEndHooks.expertsUnlocked"};

  // ---- challenging a friend ----
  // The time that the player took; none while there is nothing to share.
  Question<std::optional<TimeSpan>> challengeToShare{"QuizEndHooks.challengeToShare"};
  Steps<> shareChallenge;
};
