#pragma once
// Drops in at the end of a level, shows an event's bar growing by that level, and flies away; for
// several events, one after another. The level is not completed before. A handler that answers
// GetProgressStep opens it from OnBeforeLevelComplete:
//
//   if (auto* flyIn = MetaGame().ShowPanelryMonolith<WGEventProgressFlyInAwayPopup>())
//     flyIn->SetUp(*this);

#include "engine/scene/Component.h"

class EventLook;
class WGEventHandler;
struct EventProgressStep;

class WGEventProgressFlyInAwayPopup : public Component {
 public:
  Ref<SceneObject> flyoutRectTransform;
  Ref<Label> titleText, textProgress;
  Ref<EventLook> look;
  Ref<Image> rewardIconImage;
  Ref<Slider> progressSlider;

  void SetUp(WGEventHandler& handler, Action onCloseCallback = {});
  void Close();

  void OnStart() override { StartRoutine(ShowPopup()); }
  void OnDisabled() override { ReleaseLevel(); }

 private:
  struct EventProgressPopupData {
    Ref<WGEventHandler> eventHandler;
    Action onCLose;
  };
  Routine ShowPopup();
  EventProgressStep SetUpUI(WGEventHandler& handler);
  Routine PlayFallAnimation(EventProgressStep step);
  void ShowBar(float value);
  void SwitchText(const std::string& text);
  void ReleaseLevel();

  std::vector<EventProgressPopupData> eventsProgressPopupData;
};
