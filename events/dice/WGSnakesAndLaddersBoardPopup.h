#pragma once
// The window of snakes and ladders. It shows rolls that the handler has settled already, so it may
// be closed at any moment, and leads to the rules, the gift of a board and the ways to more dice.

#include "economy/ads/RewardedVideo.h"
#include "events/dice/DicePopupParts.h"
#include "events/dice/SnakesAndLaddersEventHandler.h"
#include "events/dice/WGSnakesAndLaddersBoardUI.h"
#include "events/frame/kit/EventWindow.h"

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;
class PanelryNetworkedButton;

class WGSnakesAndLaddersBoardPopup : public EventPopup {
 public:
  Ref<WGSnakesAndLaddersBoardPopupHeader> header;
  Ref<SceneObject> boardWindow, videoFeedbackWindow;
  Ref<SnakesAndLaddersEvent::WGSnakesAndLaddersBoardUI> boardUI;
  Ref<SnakesAndLaddersSpaceRewardUI> rewardGroup;
  Ref<Label> rewardAmount;
  Ref<Image> rewardIcon;
  std::string coinSp, diceSp;
  Ref<SceneObject> goldenIcon;  // each game has its own
  Ref<Button> infoButton, starterPackButton, rollButton, diceRollCollectButton;
  Ref<PanelryNetworkedButton> videoButton;
  Ref<Label> rollButtonText, rollsLeftText, timeLeftText;
  Ref<WGSnakesAndLaddersDiceRollAnim> diceRollAnim;
  Ref<SceneObject> diceRollTarget;
  Ref<GridCoinCollectAnimationInstantiator> coinAnim;
  Ref<CurrencyCollectAnimationInstantiator> diceAnim, goldenCurrencyAnim;

  void OnClick_Roll();
  void OnClick_Info() { GiveWayTo("WGSnakesAndLaddersInfoPopup"); }
  void OnClick_StarterPack();
  void OnClick_Video(bool connected);
  void OnClick_Collect();

  void OnCreated() override;
  void OnStart() override;

 private:
  using Handler = SnakesAndLaddersEventHandler;

  bool MayAct();  // else the event is over, and it closes
  void Refresh();
  void SetupHeader();
  void UpdateDiceRollsInfo(int balance);
  void UpdateTimeLeft();
  void UpdateStarterPackAccess();
  void SetRolling(bool rolling);
  Routine ShowDiceRollResult(Handler::Turn turn);
  void ShowSpaceRewardUI(Handler::BoardSpaceReward reward, const SceneObject& space);
  Routine ShowRewardOnPawnLanded(Handler::BoardSpaceReward reward, Ref<SceneObject> space);
  void OpenGift();
  void GiveWayTo(std::string_view other);
  void OnVideoResponse(VideoOutcome outcome);
  void ShowBoardPanel();

  bool rolling_ = false, videoUsed_ = false;
};
