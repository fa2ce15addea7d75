/*
 * Ties what features remember about the player to storage and to the game server. A table, filled
 * before main runs, gives the members their saved names and says which are uploaded and which are
 * taken back; saving, uploading and merging then go through saver_. The functions below add what
 * the table does not cover: a value that belongs to another feature, a chest that arrives in a
 * different form, and name and picture, where the later choice wins by a time kept in CKeystash.
 * Two yes-or-no questions, on ad clicks and consent, are answered from the same members.
 */
#include "app/player/PlayerProperties.h"

#include "app/NotificationCenter.h"
#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/PlayerHooks.h"
#include "app/player/PrefsSerializationManager.h"
#include "app/player/SavedFields.h"
#include "engine/data/Log.h"
#include "platform/DeviceIdPlugin.h"

#include <algorithm>

static const struct PlayerPropertiesFields : SavedFields<PlayerProperties> {
  // The names are the keys of values already saved on devices: rename one and its old value is no
  // longer found. Sent uploads a member, Taken lets the server's copy replace it.
  PlayerPropertiesFields() : SavedFields("PlayerProperties") {
    using P = PlayerProperties;
    Stored<&P::offline_fb_id>("player_offline_fb_id");
    Stored<&P::fb_access_token>("fb_access_token").Secret().Sent();
    // Saved under one name and uploaded under another, so both must stay as they are. Always marks
    // what is taken at every answer, through UpdateData, and not just when the server's copy of
    // the player wins.
    Stored<&P::online_fb_id>("player_online_fb_id").Sent("word_fbid").Taken().Always();
    Stored<&P::appleUserId>("apple_user_id").Sent().Taken();
    Stored<&P::verifiedEmail>("verified_email").Sent().Taken();
    Stored<&P::profile_name>("player_profile_name");
    Stored<&P::profile_avatar_id>("player_profile_avatar_id");
    Stored<&P::profile_location>("player_profile_location");
    Stored<&P::LifetimeProfileAvatarChanges>("profile_avatar_changes").Taken();
    Stored<&P::LifetimeProfileNameChanges>("profile_name_changes").Taken();
    Stored<&P::imported>("imported_user");
    Stored<&P::oldSupportId>("old_support_id");

    Stored<&P::gdprConsent>("player_gdpr_consent").Sent("gdpr_consent").Taken();
    Stored<&P::story_mode_vote>("story_mode_vote");

    Stored<&P::InstalledFromMGDeeplink>("inst_mg_deeplink").Sent().Taken();
    Stored<&P::MGPlaysCount>("mg_play_ct").Sent().Taken();
    Stored<&P::MGCoinsRewarded>("mg_coins_rwd").Sent().Taken();
    Stored<&P::MGAdsCount>("mg_ads_ct").Sent().Taken();
    Stored<&P::MGHintsCount>("mg_hnts_ct").Sent().Taken();
    Stored<&P::LifetimeHints>("total_hnts").Sent().Taken();
    Stored<&P::LifetimeFreeHints>("free_hnts").Sent().Taken();
    Stored<&P::LifetimeStruggleHints>("str_hints").Sent().Taken();
    Stored<&P::LifetimeDCHints>("dc_hnts").Sent().Taken();
    Stored<&P::LifetimeHintPickers>("total_hntpck").Sent().Taken();
    Stored<&P::LifetimeMegaHints>("total_mga_hnt").Sent().Taken();
    Stored<&P::LifetimeCheckHints>("total_chk_hnt").Sent();
    Stored<&P::ChaptersPlayedWithoutHints>("ch_no_hnts").Sent().Taken();
    Stored<&P::HintsUsedOnCurrentChapter>("hnts_used_ch").Sent().Taken();
    // Differs from the 10 in the header on purpose of neither: a new player loads nothing and
    // keeps 10, while 6 stands in where a value is looked for and missing.
    Stored<&P::gridSize>("pp_grid_size").Sent().IfMissing("6");
    Stored<&P::SkippedTutorial>("pp_skp_t");
    Stored<&P::AdvancedSkipLevel>("pp_adv_l");
    Stored<&P::LifetimeDefinitionsViewed>("defs_seen");
    Stored<&P::FTUXWasBlockedByKnob>("ftux_tracking");
    // A private member, within reach because the header makes this struct a friend.
    Stored<&P::lifetimeLargestStreak_>("largest_word_streak").Sent().Taken();
    Stored<&P::LifetimeApplesEarnedFromExtraWords>("lt_extra_word_apples").Sent().Taken();
    Stored<&P::PlayerIQ>("word_player_iq").Sent().Taken();
    Stored<&P::GoldenMultiplier>("g_mult").Sent().Taken().IfMissing("1");
    Stored<&P::DailyChallengeTutorialStatus>("dct_seen").Sent().Taken();

    Stored<&P::incentivisedVideosWatched>("total_ivds").Sent().Taken().Always();
    Stored<&P::prizeBalloonTapped>("balloon_tapped").Sent().Taken();
    Stored<&P::prizeBalloonAppeared>("balloon_appeared").Sent().Taken();
    Stored<&P::adsNotClicked>("ads_not_clicked");
    Stored<&P::LevelsPlayedPostPurchase>("lvls_post_purch").Sent().Taken();
    // The one date in this table that goes as seconds.
    Stored<&P::NoAdsEndTime>("no_ads_end").Sent().Taken().Always().AsSeconds();
    Stored<&P::AdsLastClickedTime>("ads_last_clicked_time");
    Stored<&P::ads_segment>("ads_segment");
    Stored<&P::creditsPurchased_>("pp_credits_purchas");
    Stored<&P::gemsSpent_>("pp_gems_spent");
    Stored<&P::LastCoinSpent>("LastCoinSpent").Sent().Taken();
    Stored<&P::LastGemSpent>("LastGemSpent").Sent();
    Stored<&P::has_Active_Subscription>("hasGoldenTicketSub");
    Stored<&P::numSubscriptionsPurchased>("numSubscriptionPurchases");
    Stored<&P::numTrialSubs>("numTrialSubs");
    Stored<&P::has_Active_Subscription_Silver>("hasSilverTicketSub");
    Stored<&P::numSubscriptionsPurchased_Silver>("numSubscriptionPurchasesSilver");
    Stored<&P::numTrialSubs_Silver>("numTrialSubsSilver");
    Stored<&P::LifetimeVipPartyPurchases>("vip_party_lifetime_purchases");
    Stored<&P::MysteryGiftReceived>("mystery_gift_received");

    Stored<&P::WWWServerTimestamp>("www_ts").Sent().Taken().IfMissing("0");
    Stored<&P::WWWEventProgress>("www_prg").Sent().Taken().IfMissing("0");
    Stored<&P::wWWEventCollected_>("www_col").Sent().Taken();
    Stored<&P::GOTDLastShownTime>("gotd_last_shown_time");
    Stored<&P::GOTDDaysSeenWoInstallation>("gotd_days_seen_wo_installation");
    Stored<&P::GOTDDontShowUntil>("gotd_dont_show_until");
    // The goals are uploaded but not taken back, so a merge leaves this device's counts alone.
    Stored<&P::GoalExtraWords>("goal_extra_words").Sent();
    Stored<&P::GoalUseHints>("goal_use_hints").Sent();
    Stored<&P::GoalGoldenCurrency>("goal_golden_curr").Sent();
    Stored<&P::GoalDailyChallenge>("goal_daily_chal").Sent();
    Stored<&P::GoalTwitterPosts>("goal_twitter_post").Sent();
    Stored<&P::GoalFriendInvites>("goal_friend_invite").Sent();
    Alphabet<&P::ab_currentCollectionIndex>("ab_curr_coll_ind");
    Alphabet<&P::ab_totalCollectionsComplete>("ab_tot_coll_com");
    Alphabet<&P::ab_currentCollectionBonus>("ab_curr_coll_bns");
    Alphabet<&P::ab_currentCollectionBox>("ab_curr_coll_box");
    Alphabet<&P::ab_currentCollectionProgress>("ab_curr_coll_prg");
    Alphabet<&P::ab_currentCollectionWords>("ab_curr_coll_wrd");
    Alphabet<&P::ab_nextLevel>("ab_next_lvl");
    Alphabet<&P::ab_currentLanguage>("ab_curr_lng");
    Alphabet<&P::ab_lifeftime_redraws>("ab_tot_red");
    // Not marked Taken, because the server's chest is a JSON object and the member is text:
    // TrustServerData converts it.
    Stored<&P::treasure_chest>("treasure_chest").Sent();
    Stored<&P::categoryPacks>("categories").Sent().Taken();
    Stored<&P::WHDPlayerVarsTokenized>("whd_pl_vars").Sent().Taken();
    Stored<&P::LastSeenDateString>("last_seen_date");
  }

  // For collection values, which the server returns inside a group of their own: "ab_next_lvl" is
  // saved and sent under that name, but taken from "alphabet_progress.ab_next_lvl".
  template <auto Member>
  void Alphabet(std::string_view name) {
    Stored<Member>(name).Sent().Taken("alphabet_progress." + std::string(name));
  }
} propertyFields;

// Hands the values to the saver first and writes the prefs after, so that the write includes them.
// With false, writing is left to a later save.
void PlayerProperties::Save(bool writePrefs) {
  saver_.SoftSaveFull();
  if (writePrefs) PrefsSerializationManager::SaveKeystash();
}

// ---- name and picture ----

static const Choice chosenName(PlayerProperties::kNameChanged, "player_profile_name"),
    chosenAvatar(PlayerProperties::kAvatarChanged, "player_profile_avatar_id");

// Replaces `own` if the other value was chosen no earlier, and returns whether it did, so that
// callers save only then. Without a time the choice is made here and is always taken.
template <class T>
static bool TakeLater(T& own, const T& other, const Choice& choice, std::optional<DateTime> told) {
  const DateTime last = CKeystash::GetTime(choice.changed);
  // With a last change at 100, a value told for 90 is refused. One told for 100 is taken if it
  // differs and ignored if it is the same, which spares a save at each repeated answer.
  if (told && (*told < last || (*told == last && other == own))) return false;
  own = other;
  // The server's own time is kept, not the time of arrival; otherwise a choice made elsewhere
  // shortly before this answer came would look older than it.
  told ? CKeystash::SetTime(choice.changed, *told) : choice.Note();
  return true;
}

void PlayerProperties::TakeName(const std::string& name, std::optional<DateTime> told) {
  // The time of the change lives in CKeystash and the name in the saver, so both are written
  // together.
  if (TakeLater(profile_name, name, chosenName, told)) Save(true);
}

void PlayerProperties::TakeAvatar(int id, std::optional<DateTime> told) {
  if (TakeLater(profile_avatar_id, id, chosenAvatar, told)) Save(true);
}

// ---- the game server ----

void PlayerProperties::AddHardSaves(Json& upload) const {
  // Adds the end of the ads' pause by hand, since it is no member here: the feature that owns it
  // answers through the hook, and it goes up as text in Unix seconds.
  saver_.AddHardSavesToDictionary(upload);
  upload.Set("ads_w_cooldown", ToText(PlayerHooks::Get().adsCooldownEnd().unixSeconds()));
}

void PlayerProperties::TrustServerData(const Json& server) {
  saver_.TakeFrom(server);
  // A chest that is absent or no object leaves the present one in place.
  if (const Json& chest = server["treasure_chest"]; chest.IsObject())
    treasure_chest = chest.Write();
  // Comes last, so that listeners find the merged values.
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnServerDataReceived");
}

bool PlayerProperties::nonClicker() const {
  // Strictly more: with a threshold of 5, five ads without a click give false and six give true.
  return adsNotClicked > PlayerHooks::Get().nonClickerThreshold();
}

// ---- consent ----

// Where it must be asked.
static constexpr std::string_view gdprCountries[] = {
    "AT", "BE", "BG", "HR", "CY", "CZ", "DK", "EE", "FI", "FR", "DE", "GR", "HU", "IE", "IT", "LV",
    "LT", "LU", "MT", "NL", "PL", "PT", "RO", "SK", "SI", "ES", "SE", "GF", "GP", "MQ", "ME", "YT",
    "RE", "MF", "GI", "AX", "PM", "GL", "BL", "SX", "AW", "CW", "WF", "PF", "NC", "TF", "AI", "BM",
    "IO", "VG", "KY", "FK", "MS", "PN", "SH", "GS", "TC", "AD", "LI", "MC", "SM", "VA", "JE", "GG"};

bool PlayerProperties::ShouldShowGdprConsent() const {
  // Compares whole codes, capitals included. A country that is unknown or not in the list is never
  // asked, whatever gdprConsent says.
  if (std::ranges::count(gdprCountries, DeviceIdPlugin::GetCountryFromLocale()) == 0) return false;
  Log::Info(Format("We are in the EU list. Have we consented? {0} Should we show? {1}", gdprConsent,
                   !gdprConsent));
  return !gdprConsent;
}
