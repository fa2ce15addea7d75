#pragma once
// What the running game answers about everything around the puzzle: its scenes and windows, which
// features it has, what a new player gets, how it names things, what tracking hears. A game derives
// from it and overrides what differs; what is not virtual is the same in all of them. Reached
// through MetaGame().

#include "app/SceneType.h"
#include "engine/data/Decimal.h"
#include "engine/scene/Type.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class PackageDefinitions;
enum class CurrencyType;

class MetaGameBehavior {
 public:
  virtual ~MetaGameBehavior() = default;

  // ---- scenes ----
  virtual std::string GetSceneNameFromSceneType(SceneType type) const;  // without the theme
  virtual SceneType GetSceneTypeFromSceneName(std::string_view name) const;
  virtual void LoadScene(SceneType scene, bool immediate);  // immediate: the screen does not fade
  virtual void ReloadScene(bool fadeOut);
  bool IsLoadingScene() const;
  void PlayGame() { LoadScene(SceneType::Game, false); }
  virtual void OnClickHome();  // to the lobby; in the lobby, out of the game
  virtual void OnLevelAwarded();
  virtual void WildWeekedOnContinue();

  virtual SceneType getActiveSceneType() const;
  SceneType getOverlayedSceneType() const;
  virtual bool overlaySceneShowing() const;
  virtual bool ArePopupsAllowedForSceneType(SceneType scene) const;
  virtual bool AdsAllowedByScene() const { return false; }
  bool UsesSingleScene() const { return false; }
  virtual bool InNormalGameMode() const;  // a level of the game itself, no challenge, no pack

  // ---- windows; none, with an error in the log, while no window manager is there ----
  template <class T>
  T* ShowPanelryMonolith(bool showNext = false) {
    return dynamic_cast<T*>(ShowWindow(TypeName<T>(), showNext));
  }
  // Before others that wait.
  template <class T>
  T* ShowNext() {
    return ShowPanelryMonolith<T>(true);
  }
  template <class T>
  T* ShowPanelryFlyOut() {
    return dynamic_cast<T*>(ShowFlyout(TypeName<T>()));
  }
  // By the name of its type, for windows of higher floors.
  Component* ShowWindow(std::string_view window, bool showNext = false);
  Component* ShowNext(std::string_view window) { return ShowWindow(window, true); }
  Component* ShowFlyout(std::string_view window);

  virtual SceneObject* OpenPauseMenu();
  virtual void ShowDailyBonusPopup();
  virtual SceneObject* OnLeaguesEntryButtonClicked();
  virtual void ShowFTUXWindow();
  virtual void ShowGameSpecificPopup() {}
  virtual void ShowAdditionalSceneChangePopups(SceneType) {}
  // When the store closes; `outOf`: what he lacked when he came, or none.
  virtual void DoStoreCloseVideoLogic(bool purchased, CurrencyType outOf);
  virtual float WindowManagerBackgroundAlpha() const { return 0.745f; }

  // ---- levels ----
  virtual int PlayerLevel() const;  // the same as App::Player()->level(), in all games
  void SetPlayerLevel(int level);
  int PlayerLevelHighest() const { return PlayerLevel(); }
  virtual int PlayerStructureLevel() const { return PlayerLevel(); }
  virtual int HighestAvailableUniqueStructureLevel() const { return 999999; }
  virtual int FTUXLevel() const { return 2; }  // the last one with the tutorial
  virtual int HintTutorialLevel() const;
  virtual int PickerHintTutorialLevel() const;
  virtual int PickerHintUnlockLevel() const;
  int WordStreakStartCount() const { return 2; }
  virtual int DailyChallengeVersion() const { return 6; }
  bool isEventsDisplayable() const;
  virtual bool IsDailyBonusAvailable() const;
  virtual bool IsDailyBonusFtuxAvailable() const;
  virtual bool GemsUnlocked() const;

  // ---- which features the game has ----
  // These follow from the games that the feature itself is meant for, such as kPetGames.
  bool supportsPets() const;
  bool supportsAlphabet() const;
  bool supportsLibrary() const;
  bool supportsDiceRolls() const;  // while the board event runs
  // The rest is for all games, and each says what it wants of it.
  virtual bool DailyChallengeSupported() const { return false; }
  virtual bool DailyChallengeRevamped() const { return false; }
  virtual bool StoryModeSupported() const { return false; }
  virtual bool BannerAdsSkipPlayerLevelCheck() const { return false; }
  virtual bool supportsMiniSettingsPopupSoundButtons() const { return true; }
  virtual bool supportsSales() const { return true; }
  virtual bool supportsEvents() const { return false; }
  virtual bool supportsGOTDPopup() const { return true; }
  virtual bool supportsDailyLoginRewardPopup() const { return true; }
  virtual bool supportsEmailCollectPopup() const { return true; }
  virtual bool supportsRecommendPopup() const { return true; }
  virtual bool supportsFriendInviter() const { return false; }
  virtual bool supportsFBConnect() const { return false; }
  virtual bool supportsExtraWordsList() const { return false; }
  virtual bool supportsChallenges() const { return true; }
  virtual bool supportsChallengeFLyout() const { return false; }
  virtual bool supportsSubscriptions() const { return true; }
  virtual bool supportsNotificationLifecylce() const { return false; }
  virtual bool supportsSpins() const { return false; }
  virtual bool supportsDifficultySetting() const { return false; }
  virtual bool supportsLocalization() const { return false; }
  virtual bool supportsWordIQ() const { return true; }
  virtual bool supportsFBShare() const { return true; }
  virtual bool supportsRestoreProgression() const { return false; }
  bool supportExtraRequiredWords() const { return true; }
  virtual bool supportsDailyChallengeTutorial() const { return false; }
  virtual bool supportsTournaments() const { return false; }
  virtual bool supportsBonusRewards() const { return false; }
  virtual bool canShowGameSceneEventUpdates() const { return true; }
  virtual bool alwaysForceReviewTracking() const { return false; }
  bool supportAdsControl() const { return true; }
  virtual bool isWordGame() const { return false; }
  virtual bool SupportsGoldenMultiplierManager() const { return false; }
  virtual bool SupportsFreeHints() const { return true; }
  virtual bool ShowV2HintTutorial() const { return false; }
  virtual bool ShowV2PickerHintTutorial() const { return false; }
  virtual bool SkipTutorialEligible() const { return true; }
  virtual bool ExtraWordGameplayUpdate() const { return false; }  // the newer rules of extra words
  virtual bool CanShowUnPauseInterstitial() const { return true; }

  // ---- clubs ----
  virtual bool leaguesRewardsCoins() const { return true; }
  virtual bool playMusicInLeaugues() const { return true; }
  virtual bool leaguesContributeCostCoins() const { return true; }
  virtual bool leaguesMultiplierCostCoins() const { return true; }
  virtual bool supportsLeaguesUnlockingAnimation() const { return false; }
  virtual bool supportsLeaguesLowPointJoinLock() const { return false; }
  // Whether the player can join the club with that id on the server.
  virtual bool CanShowLeaguesJoinLeagueButton(std::string_view club) const;

  // ---- money and store ----
  virtual Decimal PlayerInitialCoins() const;
  virtual int PlayerInitialGems() const;
  virtual int PlayerInitialGoldenCurrency() const;
  virtual int RewardedVideoGemReward() const;  // games that pay videos in gems say how many
  bool purchasesAlwaysRemoveAds() const { return true; }
  virtual bool supportsSilverTicketDisplay() const { return true; }
  virtual bool canShowGoldenTicketStoreItem() const { return true; }
  virtual bool subscriptionGrantsGems() const { return false; }
  virtual bool PiggyBankUsesGems() const { return false; }
  // Which balances become buildings, by their settings (JoinedSave.h).
  virtual std::span<const std::string_view> BuildsWith() const { return {}; }
  // How far he has built in that save: more than in another one, if the number is higher.
  virtual int BuiltIn(const Json&) const { return 0; }
  bool SuperBundleUsesGems() const { return false; }
  virtual bool LTB_V2() const { return true; }  // the newer limited-time bundles
  virtual bool CanAccessLimitedTimeBundles() const;
  virtual bool ShouldShowLTBPopup(int levelsSinceLast, int interval) const {
    return levelsSinceLast >= interval;
  }
  // Whether the store lists coin packs of that price.
  virtual bool ListsCreditPackAt(float salePrice) const;
  template <class Purchase>
  std::vector<Purchase> FilterStoreCreditPacksPerGame(std::vector<Purchase> packs) const {
    std::erase_if(packs,
                  [this](const Purchase& pack) { return !ListsCreditPackAt(pack.sale_price); });
    return packs;
  }
  // A game's own catalogue; none: the shared one.
  virtual std::shared_ptr<PackageDefinitions> getDefinitions() const { return nullptr; }
  virtual Json FilterSubscriptionDictionary(const Json& package) const;
  // Where coins and the like fly to; games move the counter.
  virtual void SetToCreditsStatViewPos(SceneObject*) const {}
  virtual void SetToGemsStatViewPos(SceneObject*) const {}
  virtual void SetToGoldenStatViewPos(SceneObject*) const {}
  void SetToSpinsStatViewPos(SceneObject*) const {}

  // ---- texts ----
  virtual std::vector<std::string> GetSupportedLanguageNames() const { return {"en"}; }
  std::string GetCurrentLanguage() const;
  virtual std::string GetTitleFormat() const { return "{0}"; }
  virtual std::string GetGoldenAppleNameForGame() const { return "League Points"; }
  virtual std::string GetSpecialCurrencyLocalizationKey() const { return "golden_apples_meta"; }
  virtual std::string GetCoinStoreBannerText() const;
  virtual std::string GetDailyBonusNotificationTitle() const;
  virtual std::string GetDailyBonusNotificationMessage() const;
  virtual std::string NotifImgUrlDailyBonus() const;
  virtual std::string NotifImgUrlPostAd() const;
  // The address of a file that the game server hands out; empty without a server.
  static std::string ContentUrl(std::string_view path);
  virtual std::string GetUrlSharePrefix() const;  // {0}: the host
  virtual std::string GetShareTextScreenShot() const { return "I found a new word game! {0}"; }
  virtual std::string LeaguesBenefitsDescription() const;
  virtual std::vector<std::pair<std::string, std::string>> LeagueHints() const;  // key, English

  // ---- tracking ----
  virtual std::string GetLevelForTracking() const { return "Game Name Not Set"; }
  virtual std::string GetLevelNameForTracking() const { return "Game Name Not Set"; }
  virtual bool AdoptNewCurrencySourcePropKey() const { return false; }  // "Sink", not "Source"
  void TrackCreditsSpent(const Decimal& amount, std::string_view source,
                         const Decimal& previousBalance, const Json& extra);
  void TrackGemsSpent(int amount, std::string_view source, int previousBalance);
  void TrackGoldenCurrencySpent(int amount, std::string_view source, const Json& extra);
  void AddSessionEndProperties(Json& properties) const;
  // What a game adds to the facts of an event.
  virtual void AppendUserProperties(std::string_view, Json&) const {}
  virtual void AppendCommonEventProperties(std::string_view, Json&) const {}
  virtual void AppendPurchaseTracking(Json&, const Json&) const {}
  virtual void InjectGameSpecificGlobals(Json&) const {}
  virtual void InjectAdditionalLevelStartTrackings(Json&) const {}
  void TrackAdditionalNonCoinAwardParams(Json&) const {}

  // Nothing calls these yet.
  bool LXQPetsUnlocked() const;
  bool supportsCategoryLevelPacks() const;
  std::string GetGoldenAppleNameForGameUpper() const;
  // Level editors send whole chapters; games that can keep them do so.
  virtual void SaveLevelsFromChaptersCurrentGame(const Json& chapters, std::string_view language);
  virtual void SaveAllLevelsForCurrentGame(const Json& response);

 protected:
  // ---- what the answers of several games are made of ----
  SceneType TypeOfActiveSceneByName() const;
  SceneObject* OpenFeatureMenu();  // as the pause menu
};

// That of the running game.
MetaGameBehavior& MetaGame();
