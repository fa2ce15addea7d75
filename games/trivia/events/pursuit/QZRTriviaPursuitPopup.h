/*
 * Declares the window, its tiles and the plain data they are filled from. The handler builds a
 * general or a reward info and passes it to the matching Show method, which hands one entry of the
 * list to each tile by position. The infos are copies of what is to be seen, so the window holds
 * no pointer into the event's progress.
 */
#pragma once
// The window of Trivia Pursuit with its three tiles, which spin when new categories are drawn. It
// tells the goal, or shows the prize and then the next three.

#include "engine/draw/Sprite.h"
#include "events/frame/goal/PrizePopup.h"

struct QZRTriviaPursuitCategoryDisplayInfo {
  std::string categoryName;
  SpriteRef categoryIcon;
  // Share of the requirement; 1 or more counts as done.
  float progress = 0;
  std::string progressText;
};

struct QZRTriviaPursuitEventPopupDisplayInfo {
  std::vector<QZRTriviaPursuitCategoryDisplayInfo> categories;
  std::string description;
  int reward = 0;
};

struct QZRTriviaPursuitPopupGeneralDisplayInfo : QZRTriviaPursuitEventPopupDisplayInfo {
  int rerollCost = 0;
  bool isEligibleToReroll = false, shouldAnimateCategories = false;
};

// Adds no field, but as a type of its own it keeps a general info from being passed to
// ShowRewardPopup.
struct QZRTriviaPursuitPopupRewardDisplayInfo : QZRTriviaPursuitEventPopupDisplayInfo {};

class QZRTriviaPursuitCategoryDisplay : public Component {
 public:
  using Info = QZRTriviaPursuitCategoryDisplayInfo;
  Ref<Label> category, progress;
  Ref<Image> categoryIcon, progressBar;
  Ref<SceneObject> done;

  void Setup(const Info& info);
  void AnimateCategory(std::vector<std::string> incCats, Info finalInfo);
  // The action is taken out before it runs, so enabling the tile again doesn't repeat the spin.
  void OnEnabled() override { std::exchange(onStartAction, {})(); }

 private:
  // Both parameters are by value: the coroutine reads them after its waits, when the caller's
  // objects may be gone.
  Routine Spin(std::vector<std::string> names, Info finalInfo);

  Action onStartAction;
};

class QZRTriviaPursuitPopup : public PrizePopup {
 public:
  using Tiles = std::vector<QZRTriviaPursuitCategoryDisplayInfo>;
  std::vector<Ref<QZRTriviaPursuitCategoryDisplay>> categories;
  Ref<Label> description, reward, rerollCost;
  Ref<SceneObject> regularButtonsBottom;
  Ref<Button> rerollButton, continueButton, collectButton;
  Ref<Counter> gemAnim;

  void ShowEventPopup(const QZRTriviaPursuitPopupGeneralDisplayInfo& info);
  void ShowRewardPopup(const QZRTriviaPursuitPopupRewardDisplayInfo& info);
  void AnimateCategoryReroll(const Tiles& finalDisplayInfo);
  void OnClick_Reroll();
  void OnClick_Continue() { Close(); }
  void OnClick_Collect(int gems);

  void OnEnabled() override;

 private:
  void Show(const QZRTriviaPursuitEventPopupDisplayInfo& info, bool prize);
};
