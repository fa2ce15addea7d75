#pragma once
// The word hunt in the forest game: hunted words are marked on the board, and their marks fly to
// the level's counter. The prize is offered on the level's card. The daily challenge has no hunt.

#include "events/wordhunt/WordHuntEvent.h"

class GVQWordHuntEvent : public WordHuntEvent {
 public:
  void OnGameSceneInit() override;
  void OnMenuLoaded() override;
  void OnLevelComplete(int levelsProgressed) override;
  void OnDailyChallengeInit() override {}
  void OnHintIncompleteWord(Word word, Cell& hintedCell) override;
  void OnValidWordSubmission(Word word, bool isExtraWord) override;
  void HighlightEventExtraWordFound(Word word) override;
  void PostValidWordSubmission() override;
  void ColorAllVisibleTiles(LineWord& wordLine, Word eventWord) override;

  std::string GetMainMenuButtonText() override;
  std::string GetGameButtonText() override;
  bool ShouldShowInDailyChallenge(bool state) override { return !state; }
  bool ShowEventUI(LayoutType layoutType, DisplayContext context) override;

 private:
  void FlyToCounter(const std::vector<Ref<SceneObject>>& icons);
  void CountFoundWords();
};
