/*
 * Answers the shared code's questions for the phrase game: which popups may come, what a new
 * player starts with, what the store offers and what goes into tracking. The amounts come from
 * SWQEcon and the state of play from SWQGameplayController, which can be absent outside a level
 * and is tested before use. The longest decision follows the closing of the store: scene, purchase
 * point and the currency that ran out choose between a prompt for a video and the free hint popup.
 */
#include "games/phrases/SWQMetaGameBehavior.h"

#include "app/App.h"
#include "app/econ/CurrencyController.h"
#include "app/player/CKeystash.h"
#include "common/Localization.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/popups/WGFreeHintPopup.h"
#include "engine/scene/World.h"
#include "games/phrases/daily/SWQPhraseOfTheDayController.h"
#include "games/phrases/level/SWQEcon.h"
#include "games/phrases/level/SWQPlayer.h"
#include "games/phrases/play/EntryFee.h"
#include "games/phrases/play/SWQGameplayController.h"
#include "games/phrases/store/SWQPackageDefinitions.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "social/clubs/LeaguesDataController.h"
#include "social/clubs/LeaguesManager.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>

static constexpr std::string_view kTimesShownKey = "ltbtotal";

// Set by the start request for the lobby below, so the window about clubs is asked for once while
// this flag lives.
bool& SWQMetaGameBehavior::hasShownBenefitsWindowThisSession = PerWorld(false);

int SWQMetaGameBehavior::timesShownThisSession() const {
  return CKeystash::GetInt(kTimesShownKey);
}

void SWQMetaGameBehavior::SetTimesShownThisSession(int times) {
  CKeystash::SetInt(kTimesShownKey, times);
}

// ---- scenes and windows ----

void SWQMetaGameBehavior::OnClickHome() {
  // Saved before the base class handles the click, because that may already lead out of the level.
  if (getActiveSceneType() == SceneType::Game && SWQGameplayController::Instance())
    SWQGameplayController::Instance()->Save();
  MetaGameBehavior::OnClickHome();
}

bool SWQMetaGameBehavior::ArePopupsAllowedForSceneType(SceneType scene) const {
  // In the game scene popups are held back in any mode but the normal one, so the daily phrases
  // are played without them.
  return scene == SceneType::Lobby ||
         (scene == SceneType::Game &&
          SWQGameplayController::currentGameplayMode == SWQGameplayMode::normal);
}

static bool NeverInAClub() {
  using KVQ::Social::Leagues::LeaguesManager;
  // IsAvailable comes first, so the DAO is not touched unless the clubs are there. Having no guild
  // now is not enough: the profile must not be marked as having joined one either.
  return LeaguesManager::IsAvailable() && !LeaguesManager::DAO()->MyGuild() &&
         !LeaguesManager::DAO()->MyProfile()->hasJoinedClub();
}

void SWQMetaGameBehavior::ShowAdditionalSceneChangePopups(SceneType) {
  if (auto* const daily = SWQPhraseOfTheDayController::Instance()) daily->CheckLPN();
}

static const StartRequest benefitsOfClubs(
    Games{GameId::Saywheel}, 280,
    [](Arrival&) {
      bool& shown = SWQMetaGameBehavior::hasShownBenefitsWindowThisSession;
      // Returning here leaves the flag as it is, so if the clubs were not available on this
      // arrival, a later one can still show the window.
      if (shown || !NeverInAClub()) return;
      MetaGame().ShowWindow("WGLeaguesBenefitsWindow");
      shown = true;
    },
    StartPopups::InLobby());

// ---- clubs ----

std::string SWQMetaGameBehavior::LeaguesBenefitsDescription() const {
  return Format(Localization::Localize("swq_league_benefit",
                                       "Collect Stars to raise your{0}club's seasonal rank."),
                "\n");
}

std::vector<std::pair<std::string, std::string>> SWQMetaGameBehavior::LeagueHints() const {
  return {{"swq_league_loading_hint", "Earn stars each level from your remaining tokens!"}};
}

// ---- money and store ----

bool SWQMetaGameBehavior::IsDailyBonusAvailable() const {
  return MetaGameBehavior::IsDailyBonusAvailable() || !EntryFee::Affordable();
}

Decimal SWQMetaGameBehavior::PlayerInitialCoins() const {
  return SWQEcon::Get().startingCoins;
}

int SWQMetaGameBehavior::PlayerInitialGems() const {
  return SWQEcon::Get().startingGems;
}

int SWQMetaGameBehavior::RewardedVideoGemReward() const {
  return SWQEcon::Get().rewardedVideoGemReward;
}

std::shared_ptr<PackageDefinitions> SWQMetaGameBehavior::getDefinitions() const {
  return std::make_shared<SWQPackageDefinitions>();
}

bool SWQMetaGameBehavior::ListsCreditPackAt(float salePrice) const {
  static constexpr float kPrices[] = {0.99f, 2.99f, 4.99f, 9.99f, 19.99f, 49.99f};
  // The floats are compared exactly: 4.99f is found, but a price that arithmetic has moved by one
  // bit is not.
  return std::ranges::count(kPrices, salePrice) > 0;
}

static HeyZapAdTag GemVideoAfter(TrackerPurchasePoints point, bool ooc) {
  using enum HeyZapAdTag;
  // The two hint points are tested before the currency, so a hint keeps its own tag even when ooc
  // is true.
  if (point == TrackerPurchasePoints::Gameplay_Hint_OOG) return gameplay_hint_oog;
  if (point == TrackerPurchasePoints::Daily_Phrase_Hint_OOG) return daily_phrase_hint_oog;
  return ooc ? rewarded_popup_ooc : ad_seen_rewarded_video_gems;
}

void SWQMetaGameBehavior::DoStoreCloseVideoLogic(bool purchased, CurrencyType outOf) {
  const AdsUIController* const ads = AdsUIController::Instance();
  if (!ads || !ads->VideoAdsAllowed()) return;
  const SceneType scene = getActiveSceneType();
  const TrackerPurchasePoints point = PurchasePoint::current;
  const SWQGameplayController* const level = SWQGameplayController::Instance();
  // Gems would not pay for the next level, nor for another try at a lost one.
  const bool betweenLevels =
      scene == SceneType::Game && (point == TrackerPurchasePoints::level_complete_ooc ||
                                   (level && level->currentGame.hasCollectedChest));
  // Being short of coins for a level goes before everything else: with 40 credits and a fee of 50,
  // the lobby and the time between levels get the prompt, and the gem popup is not reached.
  if ((scene == SceneType::Lobby || betweenLevels) &&
      App::Player()->credits() < SWQEcon::Get().LevelEntryFee())
    return ads->TryShowPromptVideo(point, betweenLevels);

  const bool inClubs = scene == SceneType::Leagues;
  const bool contributes = point == TrackerPurchasePoints::Club_Contribute_OOG;
  // In the clubs a shortage of anything but gems gets the prompt as well, purchase or not. The
  // line after it lets a purchase end the matter, except when the visit came from contributing.
  if (inClubs && outOf != CurrencyType::gems) return ads->TryShowPromptVideo(point, false);
  if (inClubs && !contributes && purchased) return;  // now he has them for the multiplier
  if (auto* const popup = ShowPanelryFlyOut<WGFreeHintPopup>())
    popup->InitWithTag(contributes ? HeyZapAdTag::ads_seen_rewarded_club_contribute
                       : inClubs   ? HeyZapAdTag::rewarded_ads_club_contribute_oog
                                   : GemVideoAfter(point, outOf != CurrencyType::none),
                       "OOG", CurrencyRewardType::Gems);
}

// ---- tracking ----

std::string SWQMetaGameBehavior::GetLevelForTracking() const {
  const SWQGameplayController* const level = SWQGameplayController::Instance();
  // Without a controller, or with a tracking level of 0, the player's level is used. Once 37 is
  // set, 37 is reported even if the player has moved on to 38.
  const int set = level ? level->currentGame.trackingLevel : 0;
  return ToText(set > 0 ? set : PlayerLevel());
}

void SWQMetaGameBehavior::AppendUserProperties(std::string_view, Json& properties) const {
  properties.Set("Correct Answer Percentage",
                 SWQPlayer::Instance()->SuccessPercentageStandardModeString());
}

void SWQMetaGameBehavior::AppendPurchaseTracking(Json& tracking, const Json& pm) const {
  QuizMetaGameBehavior::AppendPurchaseTracking(tracking, pm);
  // The scene is tested too, so a purchase in the lobby does not count for the daily phrases even
  // while their status still says playing.
  tracking.Set("Daily Phrases",
               getActiveSceneType() == SceneType::Game && SWQPhraseOfTheDayController::IsPlaying());
}
