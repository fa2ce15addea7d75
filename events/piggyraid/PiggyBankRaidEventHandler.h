#pragma once
// The piggy bank raid. Every other level a piggy sits on a word of the board; who finds that word
// raids another player's bank, and the loot fills their own. A full bank is bought, five times,
// each larger than the last; until then others may raid it in turn.
//
// The bank stands in the .cpp of this name, the server's part in ...Server.cpp, the tile's in
// ...Board.cpp.

#include "economy/purchases/Checkout.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/BoardListener.h"
#include "events/piggyraid/PiggyBankRaidEcon.h"
#include "events/piggyraid/PiggyBankRaidProgress.h"

class PiggyBankRaidTile;

class PiggyBankRaidEventHandler : public WGEventHandler, public BoardListener {
 public:
  static constexpr std::string_view PIGGY_BANK_RAID_EVENT_ID = "PiggyBankRaid";
  static constexpr std::string_view EVENT_TRACKING_ID = "Piggy Bank Raid";
  using Profile = PiggyBankRaidPlayerProfile;

  static inline Ref<PiggyBankRaidEventHandler> Instance;
  // For a notification that was tapped: shows the bank now, or as soon as there is one.
  static void HandleDeeplinkShowRaid();

  const PiggyBankRaidEcon& Econ() const { return econ; }
  const PiggyBankRaidProgress& ProgressData() const { return progressData; }
  const std::vector<PiggyBankRaidNewsArticle>& GetRaidNews() const {
    return progressData.raidNewsList;
  }
  bool IsEventCompleted() const { return progressData.isMaxPiggyPurchased; }

  // ---- the bank ----
  const Decimal& PiggyBankCoins() const { return progressData.player.coins; }
  void SetPiggyBankCoins(const Decimal& coins);  // saves
  int PiggyBankLevel() const { return progressData.BankLevel(); }
  const Decimal& Capacity() const { return econ.bankMaxCoins.at(PiggyBankLevel()); }
  bool IsPiggyBankFull() const { return PiggyBankCoins() >= Capacity(); }
  Decimal GetPiggyBankOverflowAmount() const;
  void DiscardOverflowAmount() {
    if (PiggyBankCoins() > Capacity()) SetPiggyBankCoins(Capacity());
  }

  PurchaseModel GetPiggyPurchaseModel() const;
  // False, and `then` is never called, unless the bank is full and no purchase under way.
  bool DoPurchasePiggyBank(Object* asker, Checkout::Then then = {});
  // It is paid.
  void OpenBank(const PurchaseModel& purchase);
  Event<bool, const Decimal&> OnPurchaseAttempt;  // whether it was bought, and for how many coins
  TrackerPurchasePoints currPurchasePoint = TrackerPurchasePoints::Unknown;

  // ---- a raid ----
  bool IsTileCurrentlyInPlay() const;
  // Nothing calls this yet.
  const Profile* CurrentOpponent() const { return currentOpponent ? &*currentOpponent : nullptr; }
  // What the four piggies hide, one of them nothing. None for too few coins.
  std::vector<Decimal> GeneratePickerOptionsFromCoins(const Decimal& coins) const;
  void NoteSmashed(int piggy);
  // Puts the loot into the bank and tells all who have to know. Returns what went in.
  Decimal CompleteRaid(Decimal stolen);

  // ---- the server ----
  void UpdateProgressToServer();
  void SendRaidResultToServer(const Decimal& stolen);
  Profile CreateRandomDummyOpponent() const;
  Decimal GenerateRandomRaidableCoins(const Decimal& upTo) const;
  static DateTime GetLastProcessedNewsTimestamp();
  static void SetLastProcessedNewsTimestamp(DateTime time);

  // ---- for the debug pages ----
  bool QA_LevelBufferHack = false;  // a tile in every level
  bool QA_NextPiggyCreditFillExactlyMax = false;
  Json debugLastPayLoad = Json::EmptyObject();
  std::string QA_RaidPoolIds() const;
  static void AddToCoinLog(std::string_view text);
  static std::string GetCoinLog();

  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord&) override { SetUpEvent(); }
  void OnEventEnded() override { StartAfresh(); }
  bool EventCompleted() override { return IsEventCompleted(); }
  bool IsEventHidden() override { return !IsRunning(); }

  std::string GetGameButtonText() override;
  std::optional<EventProgress> GetProgressBar() override;
  void OnMainMenuButtonPressed(bool connected) override;
  void OnGameButtonPressed(bool connected) override;
  void OnMyEventPopupClosed() override;
  void OnMenuLoaded() override { ServeDeeplink(); }
  void OnGameSceneBegan() override { ServeDeeplink(); }
  void OnPurchaseCompleted(const PurchaseModel& purchase) override;
  void OnPurchaseFailure(const PurchaseModel& purchase) override;

  void OnWordRegionLoaded() override;
  void OnPreprocessPlayerTurn(bool hintUsage, Word word, LineWord* line, Cell* cell) override;
  void OnSubmitWordWithHints(Word word) override;
  int GetMovingWordIndex() override;

 private:
  void SetUpEvent();
  void StartAfresh();
  bool IsRunning() const;
  static void ServeDeeplink();

  void ParsePlayerProgressFromServer(const Json& eventData);
  void TakeBackTheFuture();
  void TakeServerCoins(const Decimal& coins);
  void ProcessRaidNews(std::vector<PiggyBankRaidNewsArticle> news);
  void RetrieveRaidPool();
  Profile DrawOpponent() const;

  void LoadGameData();
  bool IsNewTileDue() const;
  void ShiftTileObject();
  void CollectTileObject();
  void ClearTileObject();
  int FindAlternateLineWord() const;
  void OpenRaidPicker();
  void OnRaidPickerPopupClose();

  PiggyBankRaidEcon econ;
  PiggyBankRaidProgress progressData;
  Ref<PiggyBankRaidTile> currentTileObj;
  std::vector<Profile> cachedOpponentPool;
  std::optional<Profile> currentOpponent;
  // What the bank held before its last change here. An answer that says so was under way already.
  std::optional<Decimal> supersededCoins_;
};
