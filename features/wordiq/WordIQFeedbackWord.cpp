/*
 * Offers the queued words as a praise to the reward hooks. The hooks ask waiting() whether a word
 * is queued; show(true) then moves the oldest one from the queue to the label, and show(false)
 * hides the label's group.
 */
#include "features/wordiq/WordIQFeedbackWord.h"

#include "app/SceneManagers.h"
#include "engine/scene/Resources.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "words/streak/GoldenApplesFeedbackWord.h"
#include "words/streak/RewardHooks.h"

DESCRIBE(WordIQFeedbackWord, Component) {}
static const GameManager<WordIQFeedbackWord> wordIQFeedbackWordManager(kWordGames, "WordIQFeedback",
                                                                       61);

namespace {
const struct NewWordPraise : RewardHooks::Praise {
  bool waiting() const override { return WordIQFeedbackWord::Instance()->WantsToShow(); }
  void show(bool shown) const override {
    WordIQFeedbackWord& feedback = *WordIQFeedbackWord::Instance();
    if (shown) feedback.UpdateDisplay();
    if (feedback.displayGroup) feedback.displayGroup->SetActive(shown);
  }
} newWords;
}  // namespace

static const Answer praise(kWordGames, RewardHooks::Get().praise,
                           []() -> const RewardHooks::Praise* {
                             // Without the singleton no praise is offered, so the methods of
                             // newWords may use Instance() unchecked.
                             return WordIQFeedbackWord::Instance() ? &newWords : nullptr;
                           });

void WordIQFeedbackWord::UpdateDisplay() {
  const auto* const banner = GoldenApplesFeedbackWord::Instance();
  // Leaving here keeps the word in the queue, since it is taken out only once the label shows it.
  if (!banner || queuedWords.empty()) return;
  if (!displayGroup) {
    displayGroup = Resources::Make("features/wordiq/NewWord", banner->canvasGroup->object());
    wordText = displayGroup->Find("Word")->Get<Label>();
  }
  wordText->SetText(queuedWords.front());
  queuedWords.pop_front();
}
