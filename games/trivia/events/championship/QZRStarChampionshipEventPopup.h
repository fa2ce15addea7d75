#pragma once
// How the Star Championship is seen: its bar of gifts, in its window and in its row of the list.

#include "events/frame/goal/PrizePopup.h"
#include "events/frame/list/EventListItemContent.h"

#include <array>

struct QZRStarChampionshipPopupUIParam {
  // Where the tiers stand on the bar.
  static constexpr std::array<float, 5> definedProgressDivisions = {0, 0.23f, 0.46f, 0.72f, 1};
  int tier = -1;  // of the gifts, the last that is won
  float progress = 0;
  std::string descriptionTop;
};

struct QZRStarChampionshipRewardUIParam : QZRStarChampionshipPopupUIParam {
  int reward = 0;
  float delay = 0;
};

struct QZRStarChampionshipProgressUIParam : QZRStarChampionshipPopupUIParam {
  std::string descriptionBottom;
};

class QZRStarChampionshipProgressBar : public Component {
 public:
  Ref<SceneObject> giftIcons, completedIcons;
  Ref<Image> progressFill;
  std::vector<Ref<Label>> amounts;  // optional: the gems of each tier

  void UpdateProgressBar(float progress, int tier);
};

class EventListItemContentStarChampionship : public EventListItemContent {
 public:
  Ref<QZRStarChampionshipProgressBar> progressBar;

  void UpdateProgressBar(const QZRStarChampionshipPopupUIParam& param) {
    progressBar->UpdateProgressBar(param.progress, param.tier);
  }
};

class QZRStarChampionshipEventPopup : public PrizePopup {
 public:
  Ref<SceneObject> popupHolder, rewardGroup;
  Ref<Label> description_top, description_bottom, buttonText, rewardText;
  Ref<Button> button;
  Ref<QZRStarChampionshipProgressBar> progressBar;
  Ref<Counter> gemAnim;

  void ShowProgressPopup(const QZRStarChampionshipProgressUIParam& param);
  void ShowRewardPopup(const QZRStarChampionshipRewardUIParam& param);
  void CollectReward(int reward);

  void OnEnabled() override { std::exchange(onEnableAction, {})(); }

 private:
  Routine ShowReward(QZRStarChampionshipRewardUIParam param);
  void Show(const QZRStarChampionshipPopupUIParam& param, bool prize);

  Action onEnableAction;
};
