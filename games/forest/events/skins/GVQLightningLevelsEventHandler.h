#pragma once
// Lightning levels in the forest game: the countdown stands on the board, buttons have short texts,
// and a win is counted, and the prize offered, on the level's card.

#include "events/lightning/LightningLevelsEventHandler.h"

class GVQLightningLevelsEventHandler : public LightningLevelsEventHandler {
 public:
  std::string GetNextLightningEventProgress(bool spaced);
  float GetNextEventProgressValue();

  bool countsOnBoard() const override { return true; }
  void OnDataUpdated(const EventRecord& record) override;
  void OnBeforeLevelComplete(int levelsProgressed) override;
  void OnMenuLoaded() override;
  std::string GetMainMenuButtonText() override;
  std::string GetGameButtonText() override;
  std::string GetEventDisplayName() override;
  std::string GetLightningEventProgress(bool spaced) override;
  std::optional<::EventProgressStep> GetProgressStep() override;

 protected:
  void ExecuteLevelCompleteSuccessAction() override {}
};
