#pragma once
// Leads through a daily level: hands it to wheel and board, fills the bar of stars, and lets the
// manager settle it. While a challenge is played it is made in the place of the ordinary
// controller, so the player's own level neither advances nor is tracked.

#include "words/flow/MainController.h"

class DailyChallengeStarGroup;
class WGGameplayMessage;

// The title and the bar of stars, in the place of the level's name.
class DailyChallengeStarBar : public Component {
 public:
  Ref<Label> title;
  Ref<SceneObject> progress_bar_group;
  Ref<SceneObject> progress_bar_image;  // its full width
  Ref<SceneObject> progress_bar;        // the fill
  Ref<DailyChallengeStarGroup> starGroup;
  SceneObject* starMoldkit = nullptr;
};

class WGDailyChallengeMainController : public MainController {
 public:
  static WGDailyChallengeMainController* SpecificInstance();  // none outside a daily level

  SceneObject* GetProgressBarGroup() const;
  // The star being worked towards, or the last one; none without any.
  SceneObject* NextStar() const;
  void UpdateProgressBar(float delay);  // gives the star that is due, if one is
  void ShowMessage(std::string_view message);
  void SetLevelComplete() { isGameComplete = true; }  // Nothing calls this yet.

  void SetHintsUsed(int value) override;
  void SetHintsUsedPicker(int value) override;
  void OnSolved() override;
  void HelpHasWon(const Decimal& worth) override;
  void OnComplete() override;
  void OnLevelClearClosed() override;

  void OnCreated() override {}  // a change of language is the manager's business

 protected:
  bool LeadsDailyChallenge() const override { return true; }
  void OnStartLogic() override;

 private:
  Routine ExplainSun();  // once
  void ShowSurroundings();
  void ShowStars();
  void CheckDailyChallengeValidity();
  void FailedLoadingLevelData();
  void ShowLevelComplete();

  Ref<DailyChallengeStarBar> bar_;
  Ref<WGGameplayMessage> gameplayMessage;
};
