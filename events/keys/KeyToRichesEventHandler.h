#pragma once
// Key to riches: every few levels a key lies on the word board, and three of them open a room of
// nine chests, one key a chest. Missing keys are for sale. The device holds the only copy of it.

#include "app/player/EventProgression.h"
#include "economy/purchases/Checkout.h"
#include "engine/data/Names.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/BoardListener.h"

#include <array>

class KeyToRichesTile;
enum class LetterRarity;

class KeyToRichesEventHandler : public WGEventHandler, public BoardListener {
 public:
  static constexpr std::string_view EVENT_ID = "KeyToRiches", PURCHASE_ID_BASE = "id_keyPack";
  static constexpr std::string_view KEY_TO_RICHES_EVENT_REWARD = "Key to Riches Event Reward";
  static constexpr int kKeysToEnter = 3, kChests = 9;
  static inline Ref<KeyToRichesEventHandler> Instance;

  enum RewardType {
    COIN,
    GOLDEN_CURRENCY,
    ALPHABET_COMMON,
    ALPHABET_UNCOMMON,
    ALPHABET_RARE,
    ALPHABET_SUPERRARE
  };
  enum Tier { TIER1, TIER2, TIER3 };
  struct Reward {
    RewardType rewardType = COIN;
    int count = 0;
    std::string ToString() const;
  };
  struct Econ {
    Econ();
    int levelsPerKey = 25;
    std::array<int, 3> tierQuantity{5, 3, 1};
    std::array<std::vector<Reward>, 3> tierRewards;
  };
  struct EventProgress : EventProgression {
    std::string_view Key() const override { return "keyToRichesData"; }
    bool IsEnciphered() const override { return true; }

    int id = 0, keyCount = 0;
    int bought = 0;                           // of these; they go on to the next run
    bool entered = false;                     // the chests stay open until the last key is used
    int levelsCounter = 0;                    // since the last key level; 0: this is one
    bool collected = false, skipped = false;  // the key of this level
    int keyWordIndex = -1, cellIndex = -1;
    bool keyFtuxShown = false, eventButtonFtuxShown = false;
    std::vector<std::string> letters;  // won, until they are handed over
  };

  Event<> OnKeyBalanceChanged;
  Econ econ;
  EventProgress eventProgress;

  int KeyCount() const { return eventProgress.keyCount; }
  // And saves. Those that were found are used first.
  void SetKeyCount(int count);
  bool CanOpenChests() const { return KeyCount() >= kKeysToEnter || eventProgress.entered; }
  bool HoldsBoughtKeys() const { return eventProgress.bought > 0; }
  int LevelsPerKey() const { return econ.levelsPerKey; }
  bool IsKeyLevel() const { return eventProgress.levelsCounter == 0; }
  static std::string KeyTileObjectMoldkit();
  bool KeyShowing() const;
  int KeyWordIndex() const { return eventProgress.keyWordIndex; }
  void OnFlyToComplete();

  // ---- a visit to the chests ----
  std::vector<Reward> GenerateRewards(bool isPurchase);
  bool OpenChest(const Reward& reward);  // false without a key; else paid and saved
  void OnRewardComplete();               // however it ends
  void PurchaseKeys(int count, Object* asker, Checkout::Then then);
  static std::string GetPackagePriceByKeyCount(int count);

  // ---- for the debug page ----
  bool HackShowKeyEveryLevel = false, showChestContent = false;
  void ShowChestContent(bool show);
  int HackKeyCount() const { return KeyCount(); }
  void HackKeyCount(int count) { SetKeyCount(count); }
  int& HackLevelsCounter() { return eventProgress.levelsCounter; }
  void LevelsCounterMinus10() { HackLevelsCounter() = std::max(HackLevelsCounter() - 10, 0); }
  void LevelsCounterPlus10() { HackLevelsCounter() += 10; }
  std::string KeyWord() const;
  void GrantKeyWord();

  void Init(const EventRecord& record) override;
  bool EventCompleted() override { return IsEventExpired(); }
  void OnGameSceneInit() override;
  void OnMenuLoaded() override;
  void OnLevelComplete(int levelsProgressed) override;
  void OnPreprocessPlayerTurn(bool hintUsage, Word word, LineWord*, Cell*) override;
  int GetMovingWordIndex() override { return IsKeyLevel() ? KeyWordIndex() : -1; }
  void AppendLevelCompleteData(Json& data) override;
  void OnMainMenuButtonPressed(bool) override { ShowPopup(); }
  std::string GetMainMenuButtonText() override;
  std::optional<::EventProgress> GetProgressBar() override;

 private:
  void LoadOrGenerateNewData();
  void KeepKeys(int count);
  void ParseEventData();
  static void ShowPopup();
  void TryPlaceKey();
  void NoteKeyPlace();
  void CollectCurrentKey();
  void LoseKey();
  void CheckFtuxKey();
  Routine CheckFtuxEventButton();  // once no window covers it
  void RewardPlayer(RewardType type, int amount);
  void RewardLetters(LetterRarity rarity, int amount);
  void RewardAlphabets();

  Ref<KeyToRichesTile> currentKey;
};
