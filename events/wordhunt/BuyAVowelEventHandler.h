#pragma once
// Buy a vowel: while it runs, coins reveal every hidden tile of one vowel at once. The first vowel
// that a player ever takes is free. In English only.

#include "engine/data/Decimal.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/BoardListener.h"

class BuyAVowelEventHandler : public WGEventHandler, public BoardListener {
 public:
  static constexpr std::string_view BAV_EVENT_ID = "BuyAVowel";
  static constexpr std::string_view BAV_EVENT_NAME = "BUY A VOWEL";
  static constexpr std::string_view PREF_LEVEL_USED = "bav_used_level";
  static constexpr std::string_view PREF_LEVEL_SHOWN = "bav_shown_level";
  static inline Ref<BuyAVowelEventHandler> Instance;

  Decimal GetVowelPrice() const;  // for each time it stands on the wheel; -1 while it is free
  std::string GetEventRemainingTime();
  static void TrackBuyVowelOnLevel(std::string_view level);
  static void ShowBAVInfoPopup();
  static void ShowBAVEventPopup();

  void Init(const EventRecord& eventV2) override;
  bool IsEventValid() override;
  bool ShouldShowInDailyChallenge(bool) override { return false; }
  void OnMainMenuButtonPressed(bool connected) override;
  void OnGameButtonPressed(bool connected) override;
  void OnValidWordSubmitted(Word word) override;
  void AppendLevelCompleteData(Json& currentData) override;

 private:
  Decimal vowelPrice = 350;
};
