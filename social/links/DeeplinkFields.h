#pragma once
// What the payload of a link says, as typed values, and the keys under which it says it. A value
// that is absent or cannot be read keeps its default.

#include "app/econ/ConsumableAmountPair.h"

#include <string>
#include <string_view>
#include <vector>

struct DeeplinkKeys {
  using Key = std::string_view;
  static constexpr Key KReferal = "ref", KPromoPrice = "promo_price",
                       KPromoDuration = "promo_duration", KPerk = "perk", KHint = "hint",
                       KDailyChallenge = "daily_challenge", KPerkDuration = "perk_duration",
                       KInviteCode = "a", KRPN = "rpn", KScene = "scene",
                       KNotificationType = "notification_type", KPromoCode = "promo_code",
                       KMiniGame = "mini_game", KUrl = "url", KCredits = "credits",
                       KNoAds = "no_ads", KNoAdsEnd = "no_ads_end", KMonolith = "monolith",
                       KChallengeFriend = "challenge_friend", KOneTime = "onetimekey",
                       KExpires = "expires", KGift = "v";
  // As tracked.
  static constexpr Key KTEncoded = "encoded", KTSource = "source", KTDeeplinkData = "deeplink data",
                       KTCampaignType = "campaign_type";

  static constexpr float DefaultPromoPrice = 1.99f;
  static constexpr int DefaultPromoDuration = 60, DefaultPerk = -1, DefaultPerkDuration = 60;
  static constexpr std::string_view WallpostNotificationType = "1001", WallPostAction = "wallpost";
};

struct DeeplinkFields {
  std::string Referal;
  float PromoPrice = DeeplinkKeys::DefaultPromoPrice;
  int promoDuration = DeeplinkKeys::DefaultPromoDuration;
  int Perk = DeeplinkKeys::DefaultPerk;
  int PerkDuration = DeeplinkKeys::DefaultPerkDuration;
  int Hint = -1;
  std::string DailyChallenge;
  std::string InviteCode;
  std::string NotificationType;
  std::string Scene;
  std::string ProfileAction;
  std::string PromoCode;
  int MiniGame = 0;
  std::string OpenUrl;
  std::vector<ConsumableAmountPair> CurrentReward;
  int NoAds = 0;
  int NoAdsDuration = 0;  // seconds; 0: for good
  std::string Monolith;
  std::string ChallengeFriendCode;  // the whole payload
  std::string OneTimeKey;

  bool HasReferal() const { return !Referal.empty(); }                // Nothing calls this yet.
  bool HasPerk() const { return Perk != DeeplinkKeys::DefaultPerk; }  // Nothing calls this yet.
  bool HasHint() const { return Hint != -1; }
  bool HasDailyChallenge() const { return !DailyChallenge.empty(); }
  bool HasInviteCode() const { return !InviteCode.empty(); }
  bool HasNotificationType() const { return !NotificationType.empty(); }
  bool HasHelpshift() const { return NotificationType == "helpshift"; }
  bool HasLobby() const { return NotificationType == "lobby"; }
  // Nothing calls this yet.
  bool HasForestNews() const { return NotificationType == "forest_news"; }
  // Nothing calls this yet.
  bool HasPiggyBankRaid() const { return NotificationType == "piggy_bank_raid_event"; }
  bool HasScene() const { return !Scene.empty(); }
  bool HasProfileAction() const { return !ProfileAction.empty(); }  // Nothing calls this yet.
  bool HasPromoCode() const { return !PromoCode.empty(); }          // Nothing calls this yet.
  bool HasMiniGame() const { return MiniGame > 0; }
  bool HasOpenUrl() const { return !OpenUrl.empty(); }
  bool HasCurrentReward() const { return !CurrentReward.empty(); }
  bool HasNoAds() const { return NoAds > 0; }
  bool HasMonolith() const { return !Monolith.empty(); }  // Nothing calls this yet.
  bool HasChallengeFriendCode() const { return !ChallengeFriendCode.empty(); }
};
