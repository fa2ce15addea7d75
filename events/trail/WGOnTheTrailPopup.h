#pragma once
// The trail's window: the wagon on the day's way, the row of days, and one button that plays,
// collects or fixes. The handler sets it up again in place after each of these.

#include "events/frame/kit/EventWindow.h"
#include "events/trail/OnTheTrailEvent.h"

class PanelryNetworkedButton;
class WGOnTheTrailDayTracking;

class WGOnTheTrailPopup : public EventPopup {
 public:
  using Parameters = OnTheTrailEvent::PopupUIParameters_Basic;
  enum class ButtonColor { BLUE, GREEN };
  static constexpr float WAGON_FAR_LEFT_POS_X = -347.5f;

  Ref<SceneObject> tooltip, wagonTransform, rewardGroup, fixWagonCostGroup, coinCurrencyStatView;
  Ref<Label> tooltipText, progressText, dayTimeInfo, description, rewardAmount;
  Ref<Label> greenButtonText, blueButtonText, fixWagonCostText;
  Ref<Slider> progressSlider;
  Ref<Image> completionStatusImg;
  Ref<WGOnTheTrailDayTracking> days3Tracking, days4Tracking, days5Tracking;
  Ref<PanelryNetworkedButton> greenButton;
  Ref<Button> blueButton;

  void Setup(const Parameters& param);
  void OnClick_Level();
  void OnClick_Collect();
  void OnClick_FixWagon(bool connected);
  static void ReinitializePopup();

  void OnCreated() override;
  void OnStart() override {
    if (face_ != Face::BrokenWagon) Ride(0);
  }

 private:
  enum class Face { DayInProgress, DayCompleted, RewardAvailable, BrokenWagon };

  void UpdateWagonProgressUI(const Parameters& param);
  void Ride(float from);
  void ShowWagon(float way);
  void ShowRepair();
  void UpdateDayTrackingUI(const Parameters& param);
  void PrepareRewardUI();
  void UpdateRewardUI();
  void SetupButtonColor(ButtonColor color);
  void Refresh();
  void UpdateTimer();
  void OnGoldenCurrencyAnimFinished() { isFinalDay ? Close() : ReinitializePopup(); }

  Face face_ = Face::DayInProgress;
  int day_ = 1;
  float way_ = 0;  // that the wagon has come today, of 1
  DateTime endTime;
  std::string dayTimePrefix;
  int wagonFixPrice = 0, completionReward = 0;
  bool isFinalDay = false;
};
