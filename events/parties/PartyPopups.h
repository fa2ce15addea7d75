#pragma once
// The windows of the golden gala and of the VIP party: what guests get, and the way in for who is
// none yet.

#include "events/frame/kit/EventWindow.h"

class WGGoldenGalaInfoPopup : public EventPopup {
 public:
  Ref<Label> timerText;
  Ref<SceneObject> subscriberGroup, nonSubscriberGroup, challengePerk;
  Ref<Button> goldenTicketButton;
  Ref<Label> chapterAmount, videoAmount, challengeAmount, challengeApples;
  Action onDisableCallback;  // once, unless it goes with its scene

  void OnGoldenTicketButtonClicked();

  void OnCreated() override;
  void OnDisabled() override;

 private:
  void Refresh();
};

class WGVipPartyEventInfoPopup : public EventPopup {
 public:
  Ref<Label> timer, rewardAmount;
  Ref<SceneObject> nonVipGroup, vipGroup;
  Ref<Button> getVipButton;

  // From a chapter's card, which stays open below it and below the store.
  void Init(bool levelComplete, Action onCloseAction);
  void OpenStore();

  void OnCreated() override;

 private:
  void Refresh();
  void UpdateTimer();

  bool fromLevelComplete = false;
  Action onStoreCloseAction;
};
