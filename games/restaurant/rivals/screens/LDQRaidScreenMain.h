#pragma once
// A raid: four covered dishes in a rival's restaurant, of which the player lifts three. What they
// hold was settled before and goes by the order of the taps. The third tap books the winnings.

#include "app/KestrelSingleton.h"
#include "games/restaurant/rivals/screens/RivalScreen.h"

namespace Larderlux {

class RaidXSpotButton;

// What one dish held.
class RaidSpotResult : public Component {
 public:
  Ref<Label> normalLabel, noCoinsLabel;

  void Setup(const Decimal& amount);
};

class LDQRaidScreenMain : public KestrelSingleton<LDQRaidScreenMain>, public RivalScreen {
 public:
  static constexpr size_t MAX_PICK_CHANCES = 3;
  static bool& isPerfectRaid;  // no dish of the latest raid was empty

  Ref<SceneObject> subtitleScale, pickerUIScale, opponentAvatarPos, perfectBanner, confetti;
  std::vector<Ref<SceneObject>> pickerIconList;
  Ref<Label> forestLabel, subtitleLabel, rewardMessageCoins, rewardMessagePlayer;
  Ref<RaidSpotResult> raidSpotResult;
  Ref<Particles> coinSpring;  // copied for each find
  Curve spotCurve;

  void OnRaidXSpotClicked(RaidXSpotButton* spot);

  bool over() const override { return chosenRewardIndexes.size() >= MAX_PICK_CHANCES; }
  void OnEnabled() override;
  void OnStart() override;

 private:
  void InitKestrelSingleton() override;
  void Initialize();
  void BeginRaid();
  void ShowTopUI();
  void ShowRestaurantWindow();
  void OnRevealed();
  Routine ShowPickedRaidSpots();
  void CheckShowFtux();

  Sequence ShowPrize(const RaidXSpotButton& spot, const Decimal& prize);
  void ToggleRaidXButtonsActive(bool on);
  void RefreshSubtitle();
  void EndRaid();
  void ShowResultScreen();
  void HideTopUI();
  void HidePickerUI();

  std::vector<Decimal> pickerRewards;
  std::vector<Ref<RaidXSpotButton>> pickedRaidSpots;  // those on offer, by their ids
  std::vector<int> chosenRewardIndexes;
  Decimal coinsRaided;  // before the bet is multiplied in
  Vec2 raidSpotResultOriginalPosition;
  Tween raidSeq;
};

}  // namespace Larderlux
