/*
 * Builds the one set of hooks on first use and never destroys it.
 */
#include "games/trivia/completion/QuizEndHooks.h"

QuizEndHooks& QuizEndHooks::Get() {
  static auto& hooks = *new QuizEndHooks;
  return hooks;
}
