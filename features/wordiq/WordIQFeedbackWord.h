#pragma once
// Tells of extra words that are new to the player, in the banner that praises streaks: one word
// each time the banner has nothing of its own to say. Words wait for that from level to level.

#include "app/KestrelSingleton.h"

#include <deque>

class WordIQFeedbackWord : public KestrelSingleton<WordIQFeedbackWord> {
 public:
  void ShowIQWord(const std::string& word) { queuedWords.push_back(word); }
  bool WantsToShow() const { return !queuedWords.empty(); }
  void UpdateDisplay();  // with the oldest word

  // In the banner of this level, from its first word on.
  Ref<SceneObject> displayGroup;
  Ref<Label> wordText;

 private:
  std::deque<std::string> queuedWords;
};
