#pragma once
// The screen that opens chests one after another, a card for each tap. What can be counted is paid
// before the first is seen, so its counters begin at the old balances and rise card by card. Cards
// of raids and attacks wait while their own screens are played. The table, the cards and the
// lessons are in GVQMysteryChestDisplayCards.cpp.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "engine/scene/tweens/Tween.h"
#include "games/forest/chests/GVQMysteryChestManager.h"

class CurrencyStatView;
class EventButtonPanel;
class FtuxTooltip;
struct Notification;

namespace Groveline {

class GVQShieldStatView;
class MysteryChestStatView;

class GVQMysteryChestDisplay : public KestrelSingleton<GVQMysteryChestDisplay> {
 public:
  // ---- from the template ----
  Ref<SceneObject> chestRoot, questionChest, pointer, ftuxRoot;
  Ref<FadeGroup> closedChest, openedChest;
  Ref<Image> chestBase, chestLower, chestUpper, chestUpperClosed, openRay;
  Ref<Button> chestButton, closeButton;
  Ref<Label> tapToOpenLabel, multiplierLabel;
  Ref<CurrencyStatView> statViewAcorns, statViewCoins;
  Ref<GVQShieldStatView> statViewShields;
  Ref<MysteryChestStatView> statViewChests;
  Ref<EventButtonPanel> eventButtonPanel;
  Ref<FtuxTooltip> ftuxTooltip;
  SceneObject *moldkitCard = nullptr, *moldkitTrail = nullptr;

  // Once, before it is seen. With a grade and rewards it shows that chest, which is paid already;
  // else it has the collected ones drawn and paid, and puts the rewards into the first.
  void Setup(GVQWordChestType rarityType, ChestRewards itemData, int collectedChestCount,
             int totalChestCount, Action onComplete);

  void OnChestClicked();
  void OnCloseClicked();
  void OnRaidSent(Notification& notice);
  void OnAttackSent(Notification& notice);
  void OnSceneUnloaded(SceneType scene);

  void OnStart() override;

 private:
  void InitKestrelSingleton() override;
  // ---- chest by chest ----
  bool IsNextChestAvailable() const { return !chestTypeSet.empty(); }
  void TakeNextChestData();
  void ResetChestVisualState();
  void InitTopUI();
  void BeginChestReadyFlow() { StartRoutine(BeginChestReadyFlowStepline()); }
  Routine BeginChestReadyFlowStepline();
  Routine DoOpenChestAnimationSequence();
  void DoRevealChestAnimation();
  void DoChestSquashStretchBounce();
  void OfferClosing();
  void SetTapsLeft(int taps);

  // ---- a card, and what it leads to ----
  void DealCard(int i);
  void HandOver(int i);
  void OpenScreenOf(GVQRewardType type);
  void TakeResult(const Notification& notice, GVQRewardType type, std::string_view complaint);
  void PauseAllOpenChestSequences(int i);
  void ResumeAllOpenChestSequences();

  // ---- table, cards and lessons ----
  void InitItemCardPlacementCoords(int n);
  SceneObject* InstantiateObjectItem(const GVQRewardData& reward, int i, bool forOutro);
  Tween CreateMiniSeqSegmentShowItemIntro(int i);
  Tween CreateMiniSeqSegmentShowItemOuttro(int i);
  SceneObject* CounterOf(GVQRewardType type) const;
  void Count(const GVQRewardData& reward);
  void ShowFtux(FtuxId id);
  void ShowBubble(FtuxId id);
  void OnFtuxButtonClicked(FtuxId id);
  void DoAnimatedPointer(const SceneObject* target, bool delayed);
  void StopAnimatedPointer();
  void ToggleTapToOpenLabel(bool visible);

  GVQWordChestType currentChestType = GVQWordChestType::None;
  ChestRewards rewardItems;
  ChestRewards rewardItemModified;             // the same, with what raids and attacks have brought
  std::vector<GVQWordChestType> chestTypeSet;  // those still to open
  std::vector<ChestRewards> rewardItemsSet;
  std::vector<Tween> itemDisplaySeqList;
  int completedCards = 0;
  int rewardItemIdThatTriggeredPause = -1;
  Ref<SceneObject> tableObj;
  std::vector<Ref<SceneObject>> itemPlacementCoords;
  bool isAnimationActive = false, isAwaitingPlayerInputForItems = false;
  bool awaitsRaidScene_ = false;
  Tween pointerSequence, tapToOpenTween;
  Action onOpenChestAnimationComplete;
  int statViewCurrentValueAcorns = 0, statViewCurrentValueShields = 0;
  Decimal statViewCurrentValueCoins;
  int statViewTotalChests = 0, chestIndex = 0;
};

}  // namespace Groveline
