#pragma once
// Shows what the server or a link has given the player, one message at a time, and cashes each when
// it is answered. Until then it waits with the ServerHandler, also across restarts. Outside of
// levels it also hands over what was won and never taken, see Winnings, and news for which nobody
// has a window open any more.

#include "app/KestrelSingleton.h"
#include "app/Steps.h"
#include "app/econ/ConsumableAmountPair.h"
#include "net/ServerHandler.h"

#include <optional>

class WGMessagePopup;

struct AwardType {
  static constexpr std::string_view CREDITS = "credits", GEMS = "gems", NO_ADS = "no_ads",
                                    LEVEL = "level", NAME_CHANGE = "name_change",
                                    PETS_FOOD = "pets_food", WON_BEFORE = "won_before",
                                    NEWS = "news";
};

class AwardController : public KestrelSingleton<AwardController> {
 public:
  // Shows the first one of a kind that it knows. True when there is none.
  bool FetchAwards();
  void HandleUpdateFromServer() { FetchSoon(); }

  // What the player must hear of, wherever he is by now: it waits for the end of his level, and for
  // the next run of the game. News with an id reach him on one of his devices; false: they have, or
  // will.
  static bool Tell(std::string_view title, std::string_view text, const std::string& id = {});

  // Anybody can write a link: each counts once, and only with things and amounts that links give.
  static void AddAwards(const std::vector<ConsumableAmountPair>& awards, std::string_view link);
  static inline Lasting<Question<bool>> IsTooEarly{"AwardController.IsTooEarly"};  // to show them
  static Award GenerateAwardFromPair(const ConsumableAmountPair& pair);

  void OnPause(bool paused) override {
    if (!paused) FetchAwards();
  }

 private:
  void InitKestrelSingleton() override;
  void FetchSoon(float seconds = 0);  // 0: at the end of this frame, with all that comes in it
  using Show = void (AwardController::*)();
  static Show ShowOf(std::string_view kind);
  static std::optional<Award> Next();
  void ShowCoinAward();
  void ShowGemsAward();
  void ShowPetsAward();
  void ShowNoAdsAward();
  void ShowLevelAward();
  void ShowNewNameAward();
  void ShowWonBefore();
  void ShowToldNews();
  void ShowGift(const std::string& message);
  void ShowNews(const std::string& title, const std::string& message,
                bool (AwardController::*answered)());

  // Whether the message may close; else it has turned into that of the next award.
  bool OnClick_Collect();
  bool OnClick_HasRead();
  bool Collect_Won_Before();
  bool Collect_New_Level();

  Award current_award;
  std::vector<std::string> toldOf_;  // the ids of the winnings in the message
  Ref<WGMessagePopup> popup_;
};
