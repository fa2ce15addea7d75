#pragma once
// What the player has achieved: crowns, right answers, and the rank in every subcategory that has
// been played. Its button stands in the lobby's dock.

#include "games/trivia/categories/QZRCategoryButton.h"
#include "ui/windows/Popup.h"

class QZRPlayerProgressButton : public Component {
 public:
  void OnClick();

  void OnEnabled() override;
};

class QZRPlayerProgressRow : public QZRCategoryDisplay {
 public:
  Ref<Image> rankBar;
  Ref<Label> rank;
};

class QZRPlayerProgressWindow : public Popup {
 public:
  Ref<Label> numCrownsText, totalCorrect;
  SceneObject* catDisplayMoldkit = nullptr;
  Ref<SceneObject> categoryParent, nothingYet, card;

  void DisplayCategoryData();

  void OnStart() override { DisplayCategoryData(); }

 private:
  void FitCard();
};
