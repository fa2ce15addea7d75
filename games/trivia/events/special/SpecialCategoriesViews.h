#pragma once
// Where the Special Categories event is seen: its window, from which a level is entered, and its
// part of the screen after one. Both have the bar with the tiers.

#include "events/frame/goal/PrizePopup.h"

class QZRDynamicSliderTick;
class QZRLevelComplete;
class QZRQuizProgress;

class QZRSpecialCategoriesPopup : public PrizePopup {
 public:
  Ref<Image> categoryImage, progressFillBar;
  Ref<Label> levelText, entryCostText, timerText, nextLevelText;
  Ref<Button> entryButton;
  Ref<Counter> coinAnim;
  Ref<SceneObject> coinFlyTo, playbuttonLobbyGroup, sparkles;
  std::vector<Ref<QZRDynamicSliderTick>> sliderTicks;

  static int entryCost();
  void OnButtonClickLobby();
  void OnButtonClickedCatSelectMenu();  // the entry is paid already
  void OnStoreButtonClicked();
  void UpdateTime();

  void OnEnabled() override { SetupUI(); }
  void OnStart() override;

 private:
  void SetupUI();
  void EnterGame();
};

class QZRSpecialCategoriesLevelComplete : public Component {
 public:
  Ref<Label> descText;
  Ref<Image> fillBar;
  std::vector<Ref<QZRDynamicSliderTick>> sliderTicks;
  Ref<SceneObject> specialBarParent;
  Ref<Button> continueButton;  // in the place of the way to the next quiz, after the last

  void Init(const QZRQuizProgress& currentQuiz, QZRLevelComplete& lcPopup);
  static void AddRow(QZRLevelComplete& screen, bool animate);  // the gems of a tier just reached
  static void OnStartNextLevel();
  void OnContinueClicked();

 private:
  Ref<QZRLevelComplete> myPopup;
};
