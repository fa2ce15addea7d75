/*
 * Settles most feature questions with constants and leaves those that depend on the player, a
 * package or a view to the source file. Some answers go through other virtual methods, so an
 * override further down changes them as well. None is final, which lets a derived game still
 * differ in a single point.
 */
#pragma once
// What the trivia game and the phrase game answer alike: they have coins, gems and stars, events
// and clubs, and little of what belongs to a board of words.

#include "app/behavior/MetaGameBehavior.h"

class QuizMetaGameBehavior : public MetaGameBehavior {
 public:
  // ---- scenes and windows ----
  SceneType getActiveSceneType() const override { return TypeOfActiveSceneByName(); }
  // Follows the virtual scene type: a game that overrides getActiveSceneType changes where ads are
  // allowed, too.
  bool AdsAllowedByScene() const override { return getActiveSceneType() == SceneType::Game; }
  SceneObject* OpenPauseMenu() override { return OpenFeatureMenu(); }

  // ---- which features they have ----
  bool supportsEvents() const override { return true; }
  bool supportsLocalization() const override { return true; }
  bool supportsMiniSettingsPopupSoundButtons() const override { return false; }
  bool supportsGOTDPopup() const override { return false; }
  bool supportsEmailCollectPopup() const override { return false; }
  bool supportsRecommendPopup() const override { return false; }
  bool supportsChallenges() const override { return false; }
  bool supportsWordIQ() const override { return false; }
  bool supportsFBShare() const override { return false; }
  // Holds from the start, with no level or progress to reach first.
  bool GemsUnlocked() const override { return true; }

  // ---- clubs ----
  bool leaguesRewardsCoins() const override { return false; }
  bool playMusicInLeaugues() const override { return false; }
  bool supportsLeaguesUnlockingAnimation() const override { return true; }
  bool supportsLeaguesLowPointJoinLock() const override { return true; }
  // True for a player without a club, whichever club is passed.
  bool CanShowLeaguesJoinLeagueButton(std::string_view club) const override;
  SceneObject* OnLeaguesEntryButtonClicked() override;

  // ---- money and store ----
  Json FilterSubscriptionDictionary(const Json& package) const override;
  // Concerns the display alone: FilterSubscriptionDictionary still sets prices for the silver
  // ticket.
  bool supportsSilverTicketDisplay() const override { return false; }
  bool subscriptionGrantsGems() const override { return true; }
  bool PiggyBankUsesGems() const override { return true; }
  bool LTB_V2() const override { return false; }
  void SetToCreditsStatViewPos(SceneObject* view) const override;
  void SetToGemsStatViewPos(SceneObject* view) const override;
  void SetToGoldenStatViewPos(SceneObject* view) const override;

  // ---- texts and tracking ----
  std::string GetGoldenAppleNameForGame() const override;
  // The same key that GetGoldenAppleNameForGame localizes. Change both together, or the currency
  // will go by two names.
  std::string GetSpecialCurrencyLocalizationKey() const override { return "stars_meta"; }
  // The placeholder stands where an address has its host, so the prefix must be formatted before
  // it is used.
  std::string GetUrlSharePrefix() const override { return "https://{0}/"; }
  std::string NotifImgUrlDailyBonus() const override;
  // Calls the virtual method, so a game with its own picture for the daily bonus shows it here as
  // well, unless it overrides this one too.
  std::string NotifImgUrlPostAd() const override { return NotifImgUrlDailyBonus(); }
  void AppendPurchaseTracking(Json& tracking, const Json& pm) const override;
};
