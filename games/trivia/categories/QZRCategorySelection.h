#pragma once
// The window on which the player picks one of three subcategories for the next quiz. Gems buy
// another three, the one played last, or the next one to unlock before its time.

#include "events/frame/listeners/QuizListener.h"
#include "games/trivia/round/QZRCategorySelectionInfo.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "ui/windows/Popup.h"

class QZRCategoryButton;

class QZRCategorySelection : public Popup {
 public:
  using Categories = QuizListener::Categories;

  static std::string ToUpperCategory(std::string_view category);  // "MOVIES 90s"

  Ref<Button> closeButton, rerollButton, storeButton, gemStoreButton, lastCategoryButton,
      earlyUnlockCategoryButton, newCategoryButton;
  Ref<Label> levelText, quizLengthText, rerollCostText, headerText, newCategoryText,
      nextCategoryText, lastCategoryText, lastCategoryCostText;
  std::vector<Ref<QZRCategoryButton>> catButtons;
  Ref<SceneObject> rerollCostParent, rerollCostIcon, lastCategoryUnlockedGroup, newCategoryGroup,
      nextCategoryGroup;
  Ref<SceneObject> revealParent;  // sparkles over the buttons while they spin, and takes a tap
  Ref<Image> crazyCategoryImage, lastCategoryImage, recentCategoryImage;
  Ref<SceneObject> nextCatTransform;  // holds the groups of the new and the next category

  // `animate`: the buttons spin before they show a new offer.
  void Init(const Categories& selectedCategorys, bool animate, bool canReroll);
  void PlayCategory(QZRCategorySelectionInfo cat);
  void UpdateCategoryUnlockButton(const std::string& category);  // it was unlocked early
  static bool CanReroll() { return true; }                       // Nothing calls this yet.

  void RevealNow();
  void OnReroll();
  void PressLastCategoryButton();
  void OpenStore();
  void OpenGemStore(TrackerPurchasePoints tpp);
  void OnHomeButtonPressed();
  void OnCloseButtonPressed();

  void OnEnabled() override;

 private:
  void ShowUnlockLine();
  static std::optional<std::string> canDisplayPlayCategoryNowButton();  // new or bought
  void ShowPlayNow(const std::string& category);
  void ShowNextUnlock();
  void SetupLastCategoryButton(bool rolling);
  void ShowLastCategoryCost();
  bool IsOffered(std::string_view category) const;  // without gems

  void StartReveal();
  Routine Reveal(size_t index);
  void ShowOffered(size_t index);
  void SetChoosable(bool choosable);
  void VisitStore(TrackerPurchasePoints point, std::string focus);

  Action onStartAction;  // waits until the window is there
  double revealEnds_ = 0;
  bool rerollActive = false;
  std::string forcedPlayNowCategory;
  std::string newCategory_;  // on offer below the three, if there is one
  int forcedAtLevel_ = 0;
  Categories currentCategories;
};
