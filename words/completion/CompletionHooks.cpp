#include "words/completion/CompletionHooks.h"

// Made at once, so that `unanswered` lists its questions before they are first asked.
static const CompletionHooks& listed = CompletionHooks::Get();

CompletionHooks::BonusEntry::BonusEntry(Games games, int order, const ChapterBonus& bonus,
                                        std::source_location from) {
  Get().chapterBonuses.Add({games, order, std::string(bonus.moldkit()), from}, &bonus);
}

const CompletionHooks::ChapterBonus* CompletionHooks::RunningBonus() const {
  for (const ChapterBonus* bonus : chapterBonuses.All())
    if (bonus->running()) return bonus;
  return nullptr;
}
