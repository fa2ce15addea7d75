/*
 * Hands out one shared set of hooks, made at the first call and never destroyed.
 */
#include "games/trivia/completion/CompletionHooks.h"

CompletionHooks& CompletionHooks::Get() {
  static auto& hooks = *new CompletionHooks;
  return hooks;
}
