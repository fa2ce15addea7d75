#pragma once
// The button of one event in an EventButtonPanel, with its variants. It slides in when it is made
// and out when its event goes; handlers play their own animations on its parts.

#include "engine/scene/Component.h"

class PanelryNetworkedButton;
class RewardView;
class WGEventHandler;

class WGEventButtonV2 : public Component {
 public:
  Ref<FadeGroup> canvasGroup;
  Ref<Image> icon;
  Ref<Label> buttonLabel;
  // These may be missing.
  Ref<Image> notifBadgeIcon;
  Ref<PanelryNetworkedButton> eventButton;
  Ref<Particles> efxUpdate;

  bool counting = false;  // an animation writes its label

  Ref<WGEventHandler> eventHandler;
  const std::string& EventType() const { return type_; }  // also when the handler has gone

  virtual void Initialize(WGEventHandler& handler);
  virtual void Refresh();
  virtual void OnButtonClick(bool isConnected);
  virtual void OnEventEnded();
  virtual void ShowIntroAnimation();
  // After a level: the copy of an icon flies from one button, which goes, to the one that counts.
  static Routine FlyProgress(Ref<SceneObject> copy, Ref<WGEventButtonV2> from,
                             Ref<WGEventButtonV2> to);

  void OnStart() override;

 private:
  Routine SlideIn();

  std::string type_;
};

// With the next reward of its event of points.
class WGEventButtonV2_Reward : public WGEventButtonV2 {
 public:
  Ref<RewardView> reward;

  void Initialize(WGEventHandler& handler) override;
  void UpdateReward();
};
