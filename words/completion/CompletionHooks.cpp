#include "words/completion/CompletionHooks.h"

CompletionHooks& CompletionHooks::Get() {
  static auto& hooks = *new CompletionHooks;
  return hooks;
}

const CompletionHooks::ChapterBonus* CompletionHooks::RunningBonus() const {
  for (const ChapterBonus* bonus : chapterBonuses)
    if (bonus->running()) return bonus;
  return nullptr;
}
