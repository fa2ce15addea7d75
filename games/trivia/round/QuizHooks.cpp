/*
 * Creates the shared hooks on first use and never destroys them, so static plug-ins can reach them
 * in any order of initialisation.
 */
#include "games/trivia/round/QuizHooks.h"

QuizHooks& QuizHooks::Get() {
  static auto& hooks = *new QuizHooks;
  return hooks;
}

static const QuizHooks& listed = QuizHooks::Get();
