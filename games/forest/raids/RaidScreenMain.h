#pragma once
// One raid: the player digs at three of four marked spots in a rival's forest, by night, and keeps
// the acorns found. They are booked at the third tap, before that hole is dug. The first raid is a
// lesson, whose prizes come in a fixed order.

#include "features/raids/RaidAttackHost.h"
#include "games/forest/raids/UserForestProfile.h"

namespace Groveline {

class RivalForestView;

class RaidXSpotButton : public Component {
 public:
  void Initialize(int id, Callback<void(RaidXSpotButton*)> handler);
  bool Interactable() const;
  void SetInteractable(bool interactable);

  int SpotId = 0;
};

class RaidScreenMain : public KestrelSingleton<RaidScreenMain>, public RaidAttackScreen {
 public:
  static constexpr int MAX_PICK_CHANCES = 3;

  Ref<RivalForestView> view;
  Ref<Label> subtitle;
  Ref<SceneObject> perfectRaidBanner;
  std::vector<Ref<SceneObject>> pickIcons;  // used up from the last

  void OnRaidXSpotClicked(RaidXSpotButton* spot);
  void CloseFtux();
  bool over() const override { return std::ssize(chosenRewardIndexes) >= MAX_PICK_CHANCES; }
  void OnStart() override;

 private:
  void BeginRaid();
  void PlaceSpots(int treesToChop);
  void GoOnDigging();
  int PrizeAt(int pick) const;  // of the picks so far
  void WriteOpponentLabel();
  void WriteSubtitle();
  void EndRaid();
  void Dig(RaidXSpotButton* spot, int prize);
  Routine ShowResult();
  void ShowCursors(bool shown);

  Rival opponent;
  std::vector<int> chosenRewardIndexes;
  int acornsRaided = 0, acornsShown = 0;
  bool isPerfectRaid = true;
  bool areRaidSpotsInteractable = true;
  bool isFtux = false;
  std::vector<Ref<RaidXSpotButton>> spots;
  std::vector<Ref<SceneObject>> ftuxCursors;  // by spot
};

}  // namespace Groveline
