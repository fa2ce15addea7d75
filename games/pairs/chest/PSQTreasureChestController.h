#pragma once
// The treasure chest of the picture-pair game. The stars of each level fill it, chest tiles make it
// richer, and when it is full it gives coins and pictures. It also stands in the player's record,
// and so follows to a new device.

#include "app/KestrelSingleton.h"
#include "features/gifts/GiftReward.h"

namespace KVQ::Pairsnap {

class PSQLevel;

class PSQTreasureChestController : public KestrelSingleton<PSQTreasureChestController> {
 public:
  static constexpr std::string_view TREASURE_CHEST_KEY = "psq_treasure_chest_key";
  static constexpr std::string_view TREASURE_CHEST_FTUX_KEY = "psq_treasure_chest_ftux_key";
  static constexpr std::string_view WINNINGS_KEY = "psq_level_winnings";
  static constexpr std::string_view UNSEEN_KEY = "psq_chest_unseen";

  int CurrentStars = 0;
  int TotalRewards = 1;

  float Progress() const;
  bool IsCompleted() const;
  void AddStarProgress(int stars, bool incentiveVideoReward);  // or takes them away
  void AddChestReward(int rewards);

  // What a level has won is noted at its end, and moved into the chest when the player has chosen
  // how. After a kill in between, it goes in with the next level.
  static void Owe(const PSQLevel& level);
  void ClaimRewards();
  void ClaimStars(bool withVideo);

  Gift LevelRewards() const;  // nothing unless it is full
  // They are his at once. Who is killed before he has seen them is told of them later.
  void CollectRewards(const Gift& rewards);
  static void WereSeen();
  static int SortGifts(const GiftReward& a, const GiftReward& b);

  // Chest tiles are explained once the player has seen the chest open.
  static bool ShowFtux();
  static bool IsTaught();
  static void CompletedFtux();

  void Empty();  // he has had what was in it
  void LoadFromJson();
  void SaveToJson() const;
  void ResetProgress();
  void OnServerSync();

 protected:
  void InitKestrelSingleton() override;
};

inline PSQTreasureChestController& Chest() {
  return *PSQTreasureChestController::Instance();
}

}  // namespace KVQ::Pairsnap
