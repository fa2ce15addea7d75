#pragma once
// What features remember about the player: profile, hints, mini-games, ads, purchases, goals,
// collections. Part of the player record, which saves it, uploads it and merges the server's copy:
// App::Player()->properties. A new member needs a line here and one in the table of the .cpp.

#include "app/player/EasySaver.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Json.h"

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class PlayerProperties {
 public:
  explicit PlayerProperties(bool isPlayerNew = true) : saver_(*this) {
    if (!isPlayerNew) saver_.Load();
  }
  PlayerProperties(const PlayerProperties&) = delete;

  void Save(bool writePrefs);
  void AddHardSaves(Json& upload) const;
  void UpdateData(const Json& server) { saver_.TakeAlwaysFrom(server); }  // at every answer
  void TrustServerData(const Json& server);  // when the server's copy of the player is taken

  // ---- social identity and profile ----
  std::string offline_fb_id;
  std::string fb_access_token;  // secret: never log or show it
  std::string online_fb_id;
  std::string appleUserId;
  bool verifiedEmail = false;
  std::string profile_name = "Player";  // nobody chose one yet
  int profile_avatar_id = -1;
  // Each holds until a later one comes. Told by no server, he chooses it here and now.
  void TakeName(const std::string& name, std::optional<DateTime> told = {});
  void TakeAvatar(int id, std::optional<DateTime> told = {});
  static constexpr std::string_view kNameChanged = "lastNameChange",
                                    kAvatarChanged = "lastAvatarChange";
  std::string profile_location;
  int LifetimeProfileAvatarChanges = 0;
  int LifetimeProfileNameChanges = 0;
  bool imported = false;
  std::string oldSupportId;

  // ---- consent ----
  bool gdprConsent = false;
  std::string story_mode_vote = "None";
  bool ShouldShowGdprConsent() const;

  // ---- hints, play and mini-games ----
  bool InstalledFromMGDeeplink = false;
  int MGPlaysCount = 0;
  Decimal MGCoinsRewarded;
  int MGAdsCount = 0;
  int MGHintsCount = 0;
  int LifetimeHints = 0;
  int LifetimeFreeHints = 0;
  int LifetimeStruggleHints = 0;
  int LifetimeDCHints = 0;
  int LifetimeHintPickers = 0;
  int LifetimeMegaHints = 0;
  int LifetimeCheckHints = 0;
  int ChaptersPlayedWithoutHints = 0;
  int HintsUsedOnCurrentChapter = 0;
  float gridSize = 10;
  bool SkippedTutorial = false;
  int AdvancedSkipLevel = 0;
  int LifetimeDefinitionsViewed = 0;
  bool FTUXWasBlockedByKnob = false;
  int LifetimeLargestStreak() const { return lifetimeLargestStreak_; }
  void SetLifetimeLargestStreak(int streak) {  // keeps the larger one
    lifetimeLargestStreak_ = std::max(lifetimeLargestStreak_, streak);
  }
  int LifetimeApplesEarnedFromExtraWords = 0;
  float PlayerIQ = 0;
  float GoldenMultiplier = -1;
  int DailyChallengeTutorialStatus = 0;

  // ---- ads, purchases and subscriptions ----
  int incentivisedVideosWatched = 0;
  int prizeBalloonTapped = 0;
  int prizeBalloonAppeared = 0;
  int adsNotClicked = 0;
  bool nonClicker() const;            // Nothing calls this yet.
  int LevelsPlayedPostPurchase = -1;  // below 0: not counting
  DateTime NoAdsEndTime;
  DateTime AdsLastClickedTime;
  std::string ads_segment;
  // Coins bought and not yet spent; never below 0.
  const Decimal& CreditsPurchased() const { return creditsPurchased_; }
  void SetCreditsPurchased(const Decimal& amount) {
    creditsPurchased_ = std::max(amount, Decimal());
  }
  int GemsSpent() const { return gemsSpent_; }
  void SetGemsSpent(int amount) { gemsSpent_ = std::max(amount, 0); }
  DateTime LastCoinSpent;
  DateTime LastGemSpent;
  bool has_Active_Subscription = false;
  int numSubscriptionsPurchased = 0;
  int numTrialSubs = 0;
  bool has_Active_Subscription_Silver = false;
  int numSubscriptionsPurchased_Silver = 0;
  int numTrialSubs_Silver = 0;
  int LifetimeVipPartyPurchases = 0;
  bool MysteryGiftReceived = false;

  // ---- events, goals and collections ----
  int WWWServerTimestamp = -1;
  int WWWEventProgress = -1;
  bool WWWEventCollected() const { return wWWEventCollected_ == 1; }
  void SetWWWEventCollected(bool collected) { wWWEventCollected_ = collected; }
  DateTime GOTDLastShownTime;
  int GOTDDaysSeenWoInstallation = 0;
  DateTime GOTDDontShowUntil;
  int GoalExtraWords = 0;
  int GoalUseHints = 0;
  int GoalGoldenCurrency = 0;
  int GoalDailyChallenge = 0;
  int GoalTwitterPosts = 0;
  int GoalFriendInvites = 0;
  int ab_currentCollectionIndex = 0;
  int ab_totalCollectionsComplete = 0;
  Decimal ab_currentCollectionBonus;
  std::vector<std::string> ab_currentCollectionBox;
  std::vector<std::string> ab_currentCollectionProgress;
  std::vector<std::string> ab_currentCollectionWords;  // of the one that is begun
  int ab_nextLevel = 0;
  std::string ab_currentLanguage;
  int ab_lifeftime_redraws = 0;
  std::string treasure_chest = "{}";         // a JSON object
  Json categoryPacks = Json::EmptyObject();  // see CategoryPacks
  std::string WHDPlayerVarsTokenized;
  std::string LastSeenDateString = "unknown";

 private:
  friend struct PlayerPropertiesFields;

  int lifetimeLargestStreak_ = 0;
  Decimal creditsPurchased_;
  int gemsSpent_ = 0;
  int wWWEventCollected_ = 0;
  EasySaver saver_;
};
