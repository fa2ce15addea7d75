#pragma once
// Each morning or evening the player picks one of three gift boxes, and one more for each video.
// This knows when that is, what WGDailyBonusPopup has to show, and what is offered afterwards; what
// lies in a box is up to the gifts.

#include "app/KestrelSingleton.h"
#include "app/Steps.h"
#include "app/econ/GiftRewards.h"
#include "engine/data/DateTime.h"

#include <optional>

enum class VideoOutcome;

enum class DailyBonusUIState {
  DEFAULT,         // ready
  PICK_ANOTHER,    // taken; a video brings one more pick
  EXTRA_REWARD,    // that video was watched
  FORCE_CONTINUE,  // taken, and no video is offered
  FTUX_SHOW,       // the first one is ready
  FTUX_REWARD,     // and taken
};

struct DailyBonusRevealedRewardInfo {
  int revealedReward = -1;  // which box stands open
  int revealedRewardAmount = 0;
};

enum class CurrencyRewardType;

class WGDailyBonusManager : public KestrelSingleton<WGDailyBonusManager> {
 public:
  static constexpr int DB_Version = 3;  // of the stored time; 2: it was local
  static constexpr std::string_view kRedraw = "UpdateDailyBonusUI";

  // ---- when; all times are UTC, so a journey changes nothing ----
  static DateTime LastCollectTime();
  static DateTime GetLastCollectTime() { return LastCollectTime(); }
  static void ForceUpdateLastCollectTime(DateTime time);
  static TimeSpan TimeUntilNextBonus();  // not above 0 when it is ready
  static bool isReadyToCollect() { return TimeUntilNextBonus() <= TimeSpan(); }
  static bool HasPick();  // the day's, or one that a video has paid

  // ---- the popup ----
  // the one offered after the bonus; else coins
  static inline Lasting<Question<CurrencyRewardType>> VideoPays{"WGDailyBonusManager.VideoPays"};
  bool CheckAvailable() const;  // ready, or not yet seen in this session
  void TryShowDailyBonus() { ShowDailyBonusPopup(); }
  void ShowDailyBonusPopup() {
    if (isReadyToCollect() || !hasSeenThisSession) Open();
  }
  void Open();                              // at the player's wish, ready or not
  void GoOnAfter(GiftRewardSource source);  // its gift has been opened and closed
  void CloseBonusPopup();
  void UpdateUIState();
  std::optional<GiftRewardSource> SourceOfPick() const;  // none while no box can be picked

  DailyBonusUIState bonusUIstate = DailyBonusUIState::DEFAULT;
  std::optional<DailyBonusRevealedRewardInfo> revealedRewardInfo;
  Ref<SceneObject> bonusPopup;
  Ref<SceneObject> giftPopup;  // of the picked box; no other is offered until it is gone

  // ---- collecting ----
  static std::string IdOfPick(GiftRewardSource source);  // had once, on whichever device
  // In the frame that pays the gift of a pick.
  void HandleCollected(GiftRewardSource source = GiftRewardSource::DailyBonusRegular);
  int GetReward() const;  // coins, by the tiers of the knobs

  // ---- one more for a video ----
  static bool IsReadyToShowRewardedVideo();
  bool ShowVideo();  // false when there is none, and the player is told so

  // ---- when the day's pick is taken ----
  // Free coins, a ticket and other games are requests, of which one follows each pick of the day:
  // true for the first that asks.
  bool TakeTurnAfterPick();
  static void ShowFreeHintPopup();
  static void ShowSubPopup();

 private:
  void ShowInternetRequiredPopup();
  void OnVideoResponse(VideoOutcome outcome);

  bool hasSeenThisSession = false;
  bool justCollectedReward = false;
};
