#include "app/player/PlayerProperties.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/econ/GameEcon.h"
#include "app/player/PlayerHooks.h"
#include "app/player/PrefsSerializationManager.h"
#include "app/player/SavedFields.h"
#include "engine/data/Log.h"
#include "platform/DeviceIdPlugin.h"

#include <algorithm>

static const struct PlayerPropertiesFields : SavedFields<PlayerProperties> {
  PlayerPropertiesFields() : SavedFields("PlayerProperties") {
    Stored<&PlayerProperties::offline_fb_id>("player_offline_fb_id");
    Stored<&PlayerProperties::fb_access_token>("fb_access_token").Secret().Sent();
    Stored<&PlayerProperties::online_fb_id>("player_online_fb_id")
        .Sent("word_fbid")
        .Taken()
        .Always();
    Stored<&PlayerProperties::appleUserId>("apple_user_id").Sent().Taken();
    Stored<&PlayerProperties::verifiedEmail>("verified_email").Sent().Taken();
    Stored<&PlayerProperties::profile_name>("player_profile_name");
    Stored<&PlayerProperties::profile_avatar_id>("player_profile_avatar_id");
    Stored<&PlayerProperties::profile_location>("player_profile_location");
    Stored<&PlayerProperties::LifetimeProfileAvatarChanges>("profile_avatar_changes").Taken();
    Stored<&PlayerProperties::LifetimeProfileNameChanges>("profile_name_changes").Taken();
    Stored<&PlayerProperties::imported>("imported_user");
    Stored<&PlayerProperties::oldSupportId>("old_support_id");

    Stored<&PlayerProperties::gdprConsent>("player_gdpr_consent").Sent("gdpr_consent").Taken();
    Stored<&PlayerProperties::story_mode_vote>("story_mode_vote");

    Stored<&PlayerProperties::InstalledFromMGDeeplink>("inst_mg_deeplink").Sent().Taken();
    Stored<&PlayerProperties::MGPlaysCount>("mg_play_ct").Sent().Taken();
    Stored<&PlayerProperties::MGCoinsRewarded>("mg_coins_rwd").Sent().Taken();
    Stored<&PlayerProperties::MGAdsCount>("mg_ads_ct").Sent().Taken();
    Stored<&PlayerProperties::MGHintsCount>("mg_hnts_ct").Sent().Taken();
    Stored<&PlayerProperties::LifetimeHints>("total_hnts").Sent().Taken();
    Stored<&PlayerProperties::LifetimeFreeHints>("free_hnts").Sent().Taken();
    Stored<&PlayerProperties::LifetimeStruggleHints>("str_hints").Sent().Taken();
    Stored<&PlayerProperties::LifetimeDCHints>("dc_hnts").Sent().Taken();
    Stored<&PlayerProperties::LifetimeHintPickers>("total_hntpck").Sent().Taken();
    Stored<&PlayerProperties::LifetimeMegaHints>("total_mga_hnt").Sent().Taken();
    Stored<&PlayerProperties::LifetimeCheckHints>("total_chk_hnt").Sent();
    Stored<&PlayerProperties::ChaptersPlayedWithoutHints>("ch_no_hnts").Sent().Taken();
    Stored<&PlayerProperties::HintsUsedOnCurrentChapter>("hnts_used_ch").Sent().Taken();
    Stored<&PlayerProperties::gridSize>("pp_grid_size").Sent().IfMissing("6");
    Stored<&PlayerProperties::SkippedTutorial>("pp_skp_t");
    Stored<&PlayerProperties::AdvancedSkipLevel>("pp_adv_l");
    Stored<&PlayerProperties::LifetimeDefinitionsViewed>("defs_seen");
    Stored<&PlayerProperties::FTUXWasBlockedByKnob>("ftux_tracking");
    Stored<&PlayerProperties::lifetimeLargestStreak_>("largest_word_streak").Sent().Taken();
    Stored<&PlayerProperties::LifetimeApplesEarnedFromExtraWords>("lt_extra_word_apples")
        .Sent()
        .Taken();
    Stored<&PlayerProperties::PlayerIQ>("word_player_iq").Sent().Taken();
    Stored<&PlayerProperties::GoldenMultiplier>("g_mult").Sent().Taken().IfMissing("1");
    Stored<&PlayerProperties::DailyChallengeTutorialStatus>("dct_seen").Sent().Taken();

    Stored<&PlayerProperties::incentivisedVideosWatched>("total_ivds").Sent().Taken().Always();
    Stored<&PlayerProperties::prizeBalloonTapped>("balloon_tapped").Sent().Taken();
    Stored<&PlayerProperties::prizeBalloonAppeared>("balloon_appeared").Sent().Taken();
    Stored<&PlayerProperties::adsNotClicked>("ads_not_clicked");
    Stored<&PlayerProperties::LevelsPlayedPostPurchase>("lvls_post_purch").Sent().Taken();
    Stored<&PlayerProperties::NoAdsEndTime>("no_ads_end").Sent().Taken().Always().AsSeconds();
    Stored<&PlayerProperties::AdsLastClickedTime>("ads_last_clicked_time");
    Stored<&PlayerProperties::ads_segment>("ads_segment");
    Stored<&PlayerProperties::creditsPurchased_>("pp_credits_purchas");
    Stored<&PlayerProperties::gemsSpent_>("pp_gems_spent");
    Stored<&PlayerProperties::LastCoinSpent>("LastCoinSpent").Sent().Taken();
    Stored<&PlayerProperties::LastGemSpent>("LastGemSpent").Sent();
    Stored<&PlayerProperties::has_Active_Subscription>("hasGoldenTicketSub");
    Stored<&PlayerProperties::numSubscriptionsPurchased>("numSubscriptionPurchases");
    Stored<&PlayerProperties::numTrialSubs>("numTrialSubs");
    Stored<&PlayerProperties::has_Active_Subscription_Silver>("hasSilverTicketSub");
    Stored<&PlayerProperties::numSubscriptionsPurchased_Silver>("numSubscriptionPurchasesSilver");
    Stored<&PlayerProperties::numTrialSubs_Silver>("numTrialSubsSilver");
    Stored<&PlayerProperties::LifetimeVipPartyPurchases>("vip_party_lifetime_purchases");
    Stored<&PlayerProperties::MysteryGiftReceived>("mystery_gift_received");

    Stored<&PlayerProperties::WWWServerTimestamp>("www_ts").Sent().Taken().IfMissing("0");
    Stored<&PlayerProperties::WWWEventProgress>("www_prg").Sent().Taken().IfMissing("0");
    Stored<&PlayerProperties::wWWEventCollected_>("www_col").Sent().Taken();
    Stored<&PlayerProperties::GOTDLastShownTime>("gotd_last_shown_time");
    Stored<&PlayerProperties::GOTDDaysSeenWoInstallation>("gotd_days_seen_wo_installation");
    Stored<&PlayerProperties::GOTDDontShowUntil>("gotd_dont_show_until");
    Stored<&PlayerProperties::GoalExtraWords>("goal_extra_words").Sent();
    Stored<&PlayerProperties::GoalUseHints>("goal_use_hints").Sent();
    Stored<&PlayerProperties::GoalGoldenCurrency>("goal_golden_curr").Sent();
    Stored<&PlayerProperties::GoalDailyChallenge>("goal_daily_chal").Sent();
    Stored<&PlayerProperties::GoalTwitterPosts>("goal_twitter_post").Sent();
    Stored<&PlayerProperties::GoalFriendInvites>("goal_friend_invite").Sent();
    Alphabet<&PlayerProperties::ab_currentCollectionIndex>("ab_curr_coll_ind");
    Alphabet<&PlayerProperties::ab_totalCollectionsComplete>("ab_tot_coll_com");
    Alphabet<&PlayerProperties::ab_currentCollectionBonus>("ab_curr_coll_bns");
    Alphabet<&PlayerProperties::ab_currentCollectionBox>("ab_curr_coll_box");
    Alphabet<&PlayerProperties::ab_currentCollectionProgress>("ab_curr_coll_prg");
    Alphabet<&PlayerProperties::ab_nextLevel>("ab_next_lvl");
    Alphabet<&PlayerProperties::ab_currentLanguage>("ab_curr_lng");
    Alphabet<&PlayerProperties::ab_lifeftime_redraws>("ab_tot_red");
    Stored<&PlayerProperties::treasure_chest>("treasure_chest").Sent();
    Stored<&PlayerProperties::categoryPacks>("categories").Sent().Taken();
    Stored<&PlayerProperties::WHDPlayerVarsTokenized>("whd_pl_vars").Sent().Taken();
    Stored<&PlayerProperties::LastSeenDateString>("last_seen_date");
  }

  template <auto Member>
  void Alphabet(std::string_view name) {
    Stored<Member>(name).Sent().Taken("alphabet_progress." + std::string(name));
  }
} propertyFields;

PlayerProperties::PlayerProperties(bool isPlayerNew) : saver_(*this) {
  if (!isPlayerNew) saver_.Load();
}

void PlayerProperties::Save(bool writePrefs) {
  saver_.SoftSaveFull();
  if (writePrefs) PrefsSerializationManager::SaveKeystash();
}

// ---- the game server ----

void PlayerProperties::AddHardSaves(Json& upload) const {
  saver_.AddHardSavesToDictionary(upload);
  upload.Set("ads_w_cooldown", ToText(PlayerHooks::Get().adsCooldownEnd().unixSeconds()));
}

void PlayerProperties::UpdateData(const Json& server) {
  saver_.TakeAlwaysFrom(server);
}

void PlayerProperties::TrustServerData(const Json& server) {
  saver_.TakeFrom(server);
  if (const Json& chest = server["treasure_chest"]; chest.IsObject())
    treasure_chest = chest.Write();
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnServerDataReceived");
}

// ---- guarded members ----

void PlayerProperties::SetLifetimeLargestStreak(int streak) {
  lifetimeLargestStreak_ = std::max(lifetimeLargestStreak_, streak);
}

void PlayerProperties::SetCreditsPurchased(const Decimal& amount) {
  creditsPurchased_ = std::max(amount, Decimal());
}

void PlayerProperties::SetGemsSpent(int amount) {
  gemsSpent_ = std::max(amount, 0);
}

bool PlayerProperties::nonClicker() const {
  return adsNotClicked > PlayerHooks::Get().nonClickerThreshold();
}

// ---- consent ----

const std::vector<std::string_view>& PlayerProperties::gdprCountries() {
  static const std::vector<std::string_view> countries = {
      "AT", "BE", "BG", "HR", "CY", "CZ", "DK", "EE", "FI", "FR", "DE", "GR", "HU",
      "IE", "IT", "LV", "LT", "LU", "MT", "NL", "PL", "PT", "RO", "SK", "SI", "ES",
      "SE", "GF", "GP", "MQ", "ME", "YT", "RE", "MF", "GI", "AX", "PM", "GL", "BL",
      "SX", "AW", "CW", "WF", "PF", "NC", "TF", "AI", "BM", "IO", "VG", "KY", "FK",
      "MS", "PN", "SH", "GS", "TC", "AD", "LI", "MC", "SM", "VA", "JE", "GG"};
  return countries;
}

bool PlayerProperties::ShouldShowGdprConsent() const {
  const auto& countries = gdprCountries();
  if (std::find(countries.begin(), countries.end(), DeviceIdPlugin::GetCountryFromLocale()) ==
      countries.end())
    return false;
  Log::Info(Format("We are in the EU list. Have we consented? {0} Should we show? {1}", gdprConsent,
                   !gdprConsent));
  return !gdprConsent;
}

// ---- category packs ----

int CategoryPacks::CategoryRewardTargetPacks() const {
  const GameEcon& econ = *App::getGameEcon();
  return std::min(std::max(cpRewardTargetPacks, econ.categoryCompletionGoal),
                  econ.categoryCompletionGoalMax);
}

std::string ToText(const CategoryPacks& packs) {
  Json levels = Json::EmptyObject();
  for (const auto& [pack, completed] : packs.cpPackProgress) levels.Set(ToText(pack), completed);
  Json json;
  json.Set("ctpk_lvls", levels);
  json.Set("ctpk_rewtar", packs.CategoryRewardTargetPacks());
  json.Set("ctpk_rewcur", packs.cpRewardCurrentPacks);
  return json.Write();
}

// Takes what the text has.
bool FromText(std::string_view text, CategoryPacks& packs) {
  const auto json = Json::Parse(text);
  if (!json || !json->IsObject()) return false;
  if (const Json& levels = (*json)["ctpk_lvls"]; levels.IsObject()) {
    packs.cpPackProgress.clear();
    for (const auto& [pack, completed] : levels.Members()) {
      int number, count;
      if (FromText(pack, number) && FromText(completed.Text(), count))
        packs.cpPackProgress[number] = count;
    }
  }
  packs.cpRewardTargetPacks = (*json)["ctpk_rewtar"].Int(packs.cpRewardTargetPacks);
  packs.cpRewardCurrentPacks = (*json)["ctpk_rewcur"].Int(packs.cpRewardCurrentPacks);
  return true;
}
