#pragma once
// Sells category packs, keeps their progress and the order of their words, and carries the mode
// "a pack is being played" from level to level. Every few finished packs earn a reward. Its screens
// are in screen/ and level/; the level flow reaches it through the hooks of
// CategoryPackAnswers.cpp.

#include "app/Games.h"
#include "app/KestrelSingleton.h"
#include "events/frame/kit/EventReward.h"
#include "features/packs/CategoryPackData.h"
#include "features/packs/CategoryPackWordBank.h"
#include "features/packs/CategoryPacks.h"

struct CategoryCompletionReward {
  std::string bundleId;
  std::vector<EventReward> rewards;

  bool isBonusGame() const { return rewards.size() == 1 && rewards[0].isBonusGame(); }
};

inline constexpr Games kPackGames = kWordGames.Except(GameId::Pocketril).Except(GameId::Groveline);

class CategoryPacksManager : public KestrelSingleton<CategoryPacksManager> {
 public:
  static constexpr int TOTAL_CHAPTERS_PER_PACK = 5, DEFAULT_LEVELS_PER_PACK = 100,
                       DEFAULT_PACK_LEVEL_WHEN_UNOWNED = -1;
  static constexpr std::string_view EVENT_PACK_COMPLETE = "Category Pack Complete",
                                    EVENT_PROPERTY_CATEGORY_PACK = "Category Level Pack";
  static constexpr int kCurrent = -1;  // as a pack's id: the one being played

  static bool& featureEnabled;
  static bool FeatureAvailable();
  static bool IsPlaying();

  // ---- the packs ----
  static CategoryPacks& Kept() { return Instance()->kept_; }  // Save() follows each change
  static void Save();
  void OnServerDataReceived();
  static const CategoryPackInfo* GetPackInfo(int packId);
  static const CategoryColor* GetColor(CategoryColorCode colorCode);
  static Decimal GetPackUnlockCost(int packId);
  static void ShowPrice(int packId, Label& label);  // "FREE" takes the place of a coin and 0
  const CategoryPackWordBank* GetWordBank(int packId) const;  // the player's, once he has bought it
  const CategoryPackWordBank* CurrentCategoryPackWordBank() const { return GetWordBank(kCurrent); }
  int GetPackSize(int packId) const;  // 0 without words
  int GetPackProgress(int packId) const;
  bool IsPackOwned(int packId) const;
  bool IsPackCompleted(int packId) const;
  int TotalCompletedPacks() const;
  int TotalPurchasedPacks() const;
  int PacksToFinish() const;  // that can be played now, or were finished but not yet counted

  void PurchasePack(int packToPurchase);
  // As they are today, for as long as he plays it: in a new order, or that of `places` in the
  // table.
  void KeepWords(int packId, const Json& places = {});
  Event<bool, int> OnPackPurchaseComplete;  // whether it was bought, and which
  int PackNewlyPurchased = -1;

  // New ones are those on offer that the player has not yet seen in the list.
  bool IsPackNewlyDiscovered(int packId) const;
  void SetPackDiscovered(int packId);
  bool HasNewlyDiscoveredPacks() const;

  // ---- playing ----
  const CategoryPackInfo* CurrentCategoryPackInfo = nullptr;
  bool IsChapterCompleted = false;  // by the level that has just been finished

  void OpenAndPlayPack(int packId);
  std::string GetWordFromPack(int packId) const;  // of its next level; empty when there is none
  void OnLevelComplete();
  void ExitMode() { CurrentCategoryPackInfo = nullptr; }
  // With the level on the board, whether that is finished already or not.
  bool LevelEndsChapter() const;
  bool LevelEndsPack() const;

  static int CalculateChapterFromLevel(int playerLevel, bool ignoreRangeLimitClamp = false);
  static int CalculateLevelFromChapter(int chapterId);
  int GetCurrentChapterForPack(int packId) const;
  bool IsCurrentLevelLastWithinChapter() const;
  void HACKSetPackLastLevelOfChapterProgress();

  // ---- the reward for finished packs ----
  static const std::vector<CategoryCompletionReward>& RewardBundleEcon();
  static int RewardTargetPacks();  // no more than there are: the last pack opens the chest, too
  static int RewardCurrentPacks();
  static std::vector<int> PacksNewlyCompleted();  // but not yet counted toward the reward
  static int PackNewlyCompleted();                // the first of them; -1: none
  static bool IsPackNewlyCompleted() { return PackNewlyCompleted() >= 0; }
  // Counts the first of them. None unless that reaches the target.
  const CategoryCompletionReward* ResolveNewlyCompletedPack();
  void CreditGoalReward(const CategoryCompletionReward& chosenReward);

  static constexpr std::string_view kBonusGame = "category pack's bonus game";  // it may hold one

  // ---- for screens that need the server ----
  void WaitUntilNetwork(Callback<void(bool)> onResponse);  // Nothing calls this yet.
  void OnNetworkReponse(bool networkAvailable);
  Event<> OnNetworkFailed;

 private:
  void InitKestrelSingleton() override;
  int IdOf(int packId) const;
  void SetPackOwned(int packId);
  void OnSceneUnloaded(Scene* scene);
  void OnSceneLoaded(Scene* scene, LoadKind kind);

  CategoryPacks kept_;
  CategoryPackWordBank::ByPack wordBankDict;
  bool categoryLevelQueued = false;  // the next game scene is one of this pack too
  bool levelFinished_ = false;
  Callback<void(bool)> onPingResponse;
};
