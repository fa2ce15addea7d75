#pragma once
// The home of the daily challenge: the month's calendar with a button for each of the chosen day's
// two challenges, and above it the zoo tiles or, when revamped, the gifts of week and month. It is
// also the way out of a daily level: closed in the game scene, it leads to the lobby.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"
#include "net/tracking/TrackerPurchasePoints.h"

class DailyChallengeProgressUI;
class WGDailyChallengeCalendarDisplay;
class WGZooTileRewardPopup;
struct ZooTile;

class WGDailyChallengeV2Popup : public Component {
 public:
  Ref<Button> CloseBtn, HelpBtn;
  Ref<Button> mainScreenBtn;  // covers the screen while a tooltip or a fun fact is up
  Ref<SceneObject> InfoPopup;
  Ref<WGZooTileRewardPopup> zooTileRewardPopup;
  Ref<WGDailyChallengeCalendarDisplay> calendar;
  Ref<SceneObject> zooArea, goalsArea;  // one of them shows
  Ref<DailyChallengeProgressUI> weeklyProgressUI, monthlyProgressUI;

  static void Open();  // by a player's tap, which tracking is told of
  static void Queue(bool showNext);
  // Another try at a challenge, from a window that has just closed. Who lacks the coins is led to
  // the starter pack or the store, and `back` there again.
  static void Retry(int day, bool morning, const Decimal& price, TrackerPurchasePoints point,
                    Action back);
  // The next tap anywhere does that instead of what it hits; nothing: taps are as ever.
  static void CatchNextTap(Action action);
  // A monthly tile that was won and not yet announced; it is kept on the device.
  static const ZooTile* newZooTile();
  static void SetNewZooTile(const ZooTile* tile);

  void ClosePopup();
  void StepAside();  // for a level or another window: the scene stays
  void OpenDailyChallengeInfoPopup();
  void CloseInfoPopup() { InfoPopup->SetActive(false); }
  void OpenZooTileRewardPopup(const ZooTile& tile);
  bool IsZooTileRewardPopupActive() const;

  void EnableScreenButton();
  void DisableScreenButton();
  void HandleTooltipReadyToShow();
  void OnRewardCollected();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void OnMainScreenButtonClicked();
  bool OnKey(const KeyPress& press);
};
