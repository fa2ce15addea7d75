/*
 * Fixes the spelling of the texts that reach reports, as compile-time constants grouped by area. A
 * sender passes a constant as it is, or first adds what the text leaves open. The constant's own
 * name stays within the code and often differs from its text, so renaming it changes nothing that
 * is sent, while editing the text starts a new name in the reports. Two functions at the end pick
 * out subsets: one gives owned strings by reference, the other a span of views that owns nothing.
 */
#pragma once
// Every name that tracking sends: events, properties of the player, and the sources of what a
// player earns or spends. Whoever tracks takes the name from here, so that each is spelled once.
// "{0}" and a blank at the end wait for the rest, which the sender adds.

#include <span>
#include <string>
#include <string_view>
#include <vector>

// Needs no object, since its members are static. A Name is a pointer and a length over a string
// literal, so copying it is cheap and it stays valid for the whole run. As constexpr members the
// constants are also inline, so many sources can include them without a separate definition.
struct Events {
  using Name = std::string_view;

  // ---- session, device and first steps ----
  static constexpr Name PLAY_PORTRAIT = "Play Portrait";
  // Comparing two Names is exact in case and blanks. This group writes words with capitals and
  // blanks, the milestones further down mostly small letters and underscores. Follow the form of
  // the group when adding to it.
  static constexpr Name PLAY_LANDSCAPE = "Play Landscape";
  static constexpr Name APP_OPENED = "App Opened";
  static constexpr Name LOGIN = "Login";
  // The ending _FTUX is in the constant alone, here and in GAME_INITIATED_FTUX. The text does not
  // carry it, so a report cannot see it.
  static constexpr Name SIGN_UP_FTUX = "Sign Up";
  static constexpr Name BUCKET = "Bucket";
  static constexpr Name PROCESSOR_TYPE = "Processor Type";
  static constexpr Name PROCESSOR_COUNT = "Processor Count";
  static constexpr Name SYSTEM_MEMORY_SIZE = "System Memory Size";
  static constexpr Name GRAPHICS_MEMORY_SIZE = "Graphics Memory Size";
  static constexpr Name GRAPHICS_DEVICE_NAME = "Graphics Device Name";
  static constexpr Name GRAPHICS_DEVICE_VENDOR = "Graphics Device Vendor";
  static constexpr Name GAME_INITIATED_FTUX = "Game Initiated";
  // Written "Vip" with one capital; "VIP Points Collected" would count as another name.
  static constexpr Name VIP_POINTS_COLLECTED = "Vip Points Collected";
  static constexpr Name DEEPLINK_PARSED = "Deeplink Parsed";
  static constexpr Name LUCKY_DAY = "Lucky Day";
  static constexpr Name REVIEW_PROMPT = "Review Prompt";

  // ---- money and the player ----
  static constexpr Name TRANSACTION = "Transaction";
  static constexpr Name TRANSACTION_FAILED = "Transaction Failed";
  // A value, not the type above: Events::NAME is the text "Name", while Events::Name is
  // std::string_view.
  static constexpr Name NAME = "Name";
  // Not the same form as PURCHASE_GEMS and PURCHASE_FOOD, whose texts are in small letters with
  // underscores.
  static constexpr Name PURCHASE_CREDITS = "Purchase Credits";
  static constexpr Name PERIODIC_CREDITS = "Periodic Credits";
  static constexpr Name LEVEL_UP = "Level Up";
  static constexpr Name CURRENT_LEVEL = "Current Level";
  static constexpr Name OUT_OF_CREDITS = "Out of Credits";
  static constexpr Name PURCHASE_INTENT = "Purchase Intent";
  static constexpr Name MOST_RECENT_PURCHASE = "Most Recent Purchase";
  static constexpr Name LIFETIME_REVENUE = "Lifetime Revenue";
  static constexpr Name APPLICATION_VERSION = "Application Version";
  static constexpr Name FOOD_SPENT = "Food Spent";
  static constexpr Name CARDS_SPENT = "Cards Spent";

  // ---- milestones: play ----
  static constexpr Name APP_LAUNCHED = "app_launched";
  // Separate from WG_DAILY_BONUS, whose text is "Daily Bonus Reward {0}".
  static constexpr Name DAILY_BONUS = "daily_bonus";
  // The numbered names below all begin with this text, so match the whole name; a search by prefix
  // would count them too.
  static constexpr Name HINT_USED = "hint_used";
  // The steps are uneven: 16, 20, 25, 30, 35, 40 and 50. A name built from any other count, such
  // as "hint_used_45", has no constant here.
  static constexpr Name HINT_USED_16 = "hint_used_16";
  static constexpr Name HINT_USED_20 = "hint_used_20";
  static constexpr Name HINT_USED_25 = "hint_used_25";
  static constexpr Name HINT_USED_30 = "hint_used_30";
  static constexpr Name HINT_USED_35 = "hint_used_35";
  static constexpr Name HINT_USED_40 = "hint_used_40";
  static constexpr Name HINT_USED_50 = "hint_used_50";
  // The text shortens the first two words to "dc", so searching the reports for the constant's
  // name finds nothing.
  static constexpr Name DAILY_CHALLENGE_BUY_GUESS = "dc_buy_guess";
  static constexpr Name STRUGGLE_HINT_USED = "struggle_hint_used";
  static constexpr Name SOUND_ON = "sound_on";
  static constexpr Name SOUND_OFF = "sound_off";

  // ---- milestones: purchases ----
  static constexpr Name REVENUE_IAP = "revenue_iap";
  static constexpr Name FIRST_PURCHASE = "first_purchase";
  static constexpr Name REPEAT_PURCHASER = "repeat_purchaser";
  // The digits have at least three places. A plain 99 would print as "purchase_99", so it needs a
  // leading zero to give "purchase_099", while 1199 already fits.
  static constexpr Name PURCHASE_099 = "purchase_099";
  static constexpr Name PURCHASE_199 = "purchase_199";
  static constexpr Name PURCHASE_299 = "purchase_299";
  static constexpr Name PURCHASE_399 = "purchase_399";
  static constexpr Name PURCHASE_499 = "purchase_499";
  static constexpr Name PURCHASE_599 = "purchase_599";
  static constexpr Name PURCHASE_799 = "purchase_799";
  static constexpr Name PURCHASE_999 = "purchase_999";
  static constexpr Name PURCHASE_1199 = "purchase_1199";
  static constexpr Name PURCHASE_1499 = "purchase_1499";
  static constexpr Name PURCHASE_1699 = "purchase_1699";
  static constexpr Name PURCHASE_1999 = "purchase_1999";
  static constexpr Name PURCHASE_4999 = "purchase_4999";
  static constexpr Name PURCHASE_9999 = "purchase_9999";
  static constexpr Name PURCHASE_19999 = "purchase_19999";
  // Here the numbers have no leading zeros. This text is also the beginning of the one for 500, as
  // the one for 100 is of the one for 1000, so compare whole names.
  static constexpr Name TOTAL_PURCHASE_THRESHOLD_50 = "total_purchase_threshold_50";
  static constexpr Name TOTAL_PURCHASE_THRESHOLD_100 = "total_purchase_threshold_100";
  static constexpr Name TOTAL_PURCHASE_THRESHOLD_500 = "total_purchase_threshold_500";
  static constexpr Name TOTAL_PURCHASE_THRESHOLD_1000 = "total_purchase_threshold_1000";
  static constexpr Name SUBSCRIPTION_PURCHASE = "subscription_purchase";
  static constexpr Name SUBSCRIPTION_TRIAL_START = "subscription_trial_start";
  // Begins with the full text of PURCHASE_499. A test for that prefix would take this one for a
  // plain purchase_499.
  static constexpr Name STARTERPACK_PURCHASE = "purchase_499_starter_pack";
  static constexpr Name BUNDLE_PURCHASE = "purchase_bundle";
  static constexpr Name PURCHASE_GEMS = "purchase_gems";
  static constexpr Name PURCHASE_FOOD = "purchase_food";
  // Sits apart from the other numbers of its kind, which end at PURCHASE_19999. The compiler
  // refuses a second constant of the same name, but not a second constant with the same text.
  static constexpr Name PURCHASE_2499 = "purchase_2499";
  // Padded to two places: 1 gives "01", while 168 keeps its three.
  static constexpr Name PURCHASE_HOURS_01 = "purchase_hours_01";
  static constexpr Name PURCHASE_HOURS_12 = "purchase_hours_12";
  static constexpr Name PURCHASE_HOURS_24 = "purchase_hours_24";
  static constexpr Name PURCHASE_HOURS_168 = "purchase_hours_168";

  // ---- milestones: ads and login ----
  static constexpr Name AD_SEEN_NON_REWARDED = "ad_seen_non_rewarded";
  // Differs from LOGIN, which sends "Login"; a count of one does not include the other.
  static constexpr Name FB_LOGIN = "fb_login";
  static constexpr Name AD_SEEN_ALL = "ad_seen_all";
  // Several texts below start with this one and add an ending, for example "_ooc" or "_button". A
  // name without an ending therefore does not stand for their total.
  static constexpr Name AD_SEEN_REW_VID = "ad_seen_rewarded_video";
  static constexpr Name AD_SEEN_REW_VID_OOC = "ad_seen_rewarded_video_ooc";
  // The ending differs from the constant: _FTUX in code, "_auto" in the text.
  static constexpr Name AD_SEEN_REW_VID_FTUX = "ad_seen_rewarded_video_auto";
  static constexpr Name AD_SEEN_REW_VID_DB = "ad_seen_rewarded_video_db";
  // The text has "pick_another" where its neighbours have "video", so a filter on
  // "ad_seen_rewarded_video" passes it by.
  static constexpr Name AD_SEEN_REW_VID_PA_DB = "ad_seen_rewarded_pick_another_db";
  static constexpr Name AD_SEEN_REW_VID_BUTTON = "ad_seen_rewarded_video_button";
  static constexpr Name AD_SEEN_REW_VID_PL = "ad_seen_rewarded_level_complete";
  // Code says LEAGUES and the text says "club", here and in the next constant.
  static constexpr Name AD_SEEN_REW_LEAGUES_CONTRIBUTE = "ad_seen_rewarded_club_contribute";
  static constexpr Name AD_SEEN_REW_LEAGUES_CREATE = "ad_seen_rewarded_club_create";
  static constexpr Name AD_SEEN_REW_VID_MG_OOC = "ad_seen_rewarded_video_mg_ooc";
  static constexpr Name AD_SEEN_REW_VID_WATERFALL = "ad_seen_rewarded_video_waterfall";
  // Written with capitals and a blank, unlike its neighbours. Turning it into "ad_revenue" for the
  // sake of order would split its reports in two.
  static constexpr Name AD_REVENUE = "Ad Revenue";
  static constexpr Name AD_SEEN_REW_VID_OOS = "ad_seen_rewarded_video_oos";
  static constexpr Name AD_SEEN_REW_VID_OOS_BUTTON = "ad_seen_rewarded_video_oos_button";
  static constexpr Name AD_SEEN_INT = "ad_seen_interstitial";
  static constexpr Name AD_SEEN_BANNER = "ad_seen_banner";
  // Two places at least, so 5 becomes "05". The text spells out "rewarded_video", which the
  // constant shortens.
  static constexpr Name REW_VID_05 = "rewarded_video_05";
  static constexpr Name REW_VID_10 = "rewarded_video_10";
  static constexpr Name REW_VID_15 = "rewarded_video_15";
  static constexpr Name REW_VID_20 = "rewarded_video_20";
  static constexpr Name REW_VID_25 = "rewarded_video_25";
  static constexpr Name REW_VID_50 = "rewarded_video_50";
  static constexpr Name REW_VID_100 = "rewarded_video_100";
  static constexpr Name REW_VID_250 = "rewarded_video_250";
  static constexpr Name REW_VID_500 = "rewarded_video_500";
  // The steps are not those of REW_VID: after 20 comes 30, not 25, and the last is 100.
  static constexpr Name AD_CLICK_05 = "ad_clicked_05";
  static constexpr Name AD_CLICK_10 = "ad_clicked_10";
  static constexpr Name AD_CLICK_15 = "ad_clicked_15";
  static constexpr Name AD_CLICK_20 = "ad_clicked_20";
  static constexpr Name AD_CLICK_30 = "ad_clicked_30";
  static constexpr Name AD_CLICK_50 = "ad_clicked_50";
  static constexpr Name AD_CLICK_100 = "ad_clicked_100";
  // The text has "ad" in the singular, the constant ADS.
  static constexpr Name ADS_DISABLED_REW = "ad_disabled_rewarded";

  // ---- piggy bank, offers and surveys ----
  static constexpr Name PIGGY_NONBUYER = "purchase_piggy_nonbuyer";
  static constexpr Name PIGGY_LAPSE1 = "purchase_piggy_lapse1";
  static constexpr Name PIGGY_LAPSE2 = "purchase_piggy_lapse2";
  static constexpr Name PIGGY_LAPSE3 = "purchase_piggy_lapse3";
  static constexpr Name OFFER_WALL_COMPLETE = "offer_wall_complete";
  // Offer walls and surveys share the same six steps: 05, 10, 15, 20, 25 and 50. Keep the leading
  // zero of the first when building a name from a count.
  static constexpr Name OFFER_WALL_05 = "offer_wall_05";
  static constexpr Name OFFER_WALL_10 = "offer_wall_10";
  static constexpr Name OFFER_WALL_15 = "offer_wall_15";
  static constexpr Name OFFER_WALL_20 = "offer_wall_20";
  static constexpr Name OFFER_WALL_25 = "offer_wall_25";
  static constexpr Name OFFER_WALL_50 = "offer_wall_50";
  static constexpr Name SURVEY_COMPLETE = "survey_complete";
  static constexpr Name SURVEY_05 = "survey_05";
  static constexpr Name SURVEY_10 = "survey_10";
  static constexpr Name SURVEY_15 = "survey_15";
  static constexpr Name SURVEY_20 = "survey_20";
  static constexpr Name SURVEY_25 = "survey_25";
  static constexpr Name SURVEY_50 = "survey_50";

  // ---- milestones: coming back ----
  static constexpr Name RETENTION_D1 = "retention_d1";
  // Days are written without a leading zero, unlike the counts above: "d2", not "d02". That makes
  // "retention_d3" the beginning of "retention_d30".
  static constexpr Name RETENTION_D2 = "retention_d2";
  static constexpr Name RETENTION_D3 = "retention_d3";
  static constexpr Name RETENTION_D6 = "retention_d6";
  static constexpr Name RETENTION_D7 = "retention_d7";
  static constexpr Name RETENTION_D30 = "retention_d30";
  // The consecutive names start at d2; d1 has only the plain form. Each adds its ending to the
  // plain text, so a prefix search for the plain one finds both.
  static constexpr Name RETENTION_D2_CONSECUTIVE = "retention_d2_consecutive";
  static constexpr Name RETENTION_D3_CONSECUTIVE = "retention_d3_consecutive";
  static constexpr Name RETENTION_D6_CONSECUTIVE = "retention_d6_consecutive";
  static constexpr Name RETENTION_D7_CONSECUTIVE = "retention_d7_consecutive";
  static constexpr Name RETENTION_D30_CONSECUTIVE = "retention_d30_consecutive";
  // From here the day stands in front, and the constant's SUB is written out as "subscription".
  static constexpr Name D1_SUB_PURCHASE = "d1_subscription_purchase";
  static constexpr Name D3_SUB_PURCHASE = "d3_subscription_purchase";
  static constexpr Name D1_AD_CLICKED_10 = "d1_ad_clicked_10";
  static constexpr Name D1_REW_VID_05 = "d1_rewarded_video_05";
  static constexpr Name D3_AD_CLICKED_10 = "d3_ad_clicked_10";
  static constexpr Name D3_REW_VID_05 = "d3_rewarded_video_05";
  // Four digits in two pairs, each padded to two places. The first pair is 01, 05 or 10 and the
  // second 01, 03 or 07, and all nine combinations are listed. A name built from 5 and 3 must read
  // "0503".
  static constexpr Name PUR_RET_0101 = "purchase_retention_0101";
  static constexpr Name PUR_RET_0103 = "purchase_retention_0103";
  static constexpr Name PUR_RET_0107 = "purchase_retention_0107";
  static constexpr Name PUR_RET_0501 = "purchase_retention_0501";
  static constexpr Name PUR_RET_0503 = "purchase_retention_0503";
  static constexpr Name PUR_RET_0507 = "purchase_retention_0507";
  static constexpr Name PUR_RET_1001 = "purchase_retention_1001";
  static constexpr Name PUR_RET_1003 = "purchase_retention_1003";
  static constexpr Name PUR_RET_1007 = "purchase_retention_1007";

  // ---- milestones: progress ----
  static constexpr Name LEVEL_REACHED = "level";
  // Uses "lvl", whereas LEVEL_REACHED and the level_100 mentioned at Milestones() use "level". A
  // name put together from LEVEL_REACHED will not match this one.
  static constexpr Name D1_LEVEL_100 = "d1_lvl_100";
  static constexpr Name D3_LEVEL_100 = "d3_lvl_100";
  static constexpr Name IQ_MILESTONE = "iq_milestone";
  // The numbers run from 1 to 4 and are appended to the text of IQ_MILESTONE with an underscore,
  // without padding.
  static constexpr Name IQ_MILESTONE_1 = "iq_milestone_1";
  static constexpr Name IQ_MILESTONE_2 = "iq_milestone_2";
  static constexpr Name IQ_MILESTONE_3 = "iq_milestone_3";
  static constexpr Name IQ_MILESTONE_4 = "iq_milestone_4";

  // ---- store, notification switches, leaving ----
  static constexpr Name STORE_PACK_SELECTED = "Pack clicked";
  // In this group only the first word has a capital, so "Purchase Successful" would not match.
  static constexpr Name STORE_PURCHASE_SUCCESS = "Purchase successful";
  static constexpr Name STORE_PURCHASE_FAILED = "Purchase failed";
  // This text and the next four all end in "notification changed". They do not say whether the
  // switch went on or off, unlike the pair SOUND_ON and SOUND_OFF.
  static constexpr Name NOTIFICATAION_ALL = "All notification changed";
  static constexpr Name NOTIFICATAION_BONUS_CREDITS = "Bonus credits notification changed";
  static constexpr Name NOTIFICATAION_HAPPY_HOUR = "Happy hour notification changed";
  static constexpr Name NOTIFICATAION_DAILY_REMINDER = "Daily reminder notification changed";
  static constexpr Name NOTIFICATAION_REBUYBONUS_REMINDER =
      "Rebuy bonus reminder notification changed";
  // Names the opening of the pop-up, not the quitting. The answers have their own names in the two
  // constants that follow.
  static constexpr Name GAMEPLAY_QUIT = "Quit pop up open";
  static constexpr Name GAMEPLAY_QUIT_BUTTON_YES = "Yes quit button";
  static constexpr Name GAMEPLAY_QUIT_BUTTON_NO = "No quit button";
  static constexpr Name GAMEPLAY_EXIT_APP = "App closed";
  static constexpr Name GAMEPLAY_GET_KEY = "Received Free Key";
  static constexpr Name BUY_BUTTON = "Buy Button";

  // ---- sessions and general sources ----
  static constexpr Name SESSION_START = "Start Session";
  static constexpr Name SESSION_ENDS = "End Session";
  // The blank at the end is part of the text: append "Gift" and it reads "Notification Opened
  // Gift". Trimming it would run the words together, and adding another blank would make a
  // different name.
  static constexpr Name NOTIFICATION_OPEN = "Notification Opened ";
  // An ordinary text that is not empty. Nothing in the constant itself holds an event back; code
  // that wants to skip it has to compare with it.
  static constexpr Name DO_NOT_TRACK = "Not Tracked";
  // This source, MOREGAMES and LOW_MEMORY are written as one word without blanks.
  static constexpr Name PURCHASES_HANDLER = "PurchasesHandler";
  static constexpr Name MOREGAMES = "MoreGamesBonus";
  static constexpr Name AWARD = "Award";
  static constexpr Name LOW_MEMORY = "LowMemory";

  // ---- word games: events, and where rewards come from ----
  static constexpr Name WG_FREE_COINS = "Free Coins";
  static constexpr Name WG_NON_COIN_AWARD = "NonCoin Award";
  static constexpr Name WG_DAILY_BONUS_HINT_DISCOUNT = "Daily Bonus Hint Discount";
  static constexpr Name WG_ADS_CONTROL_TIME_FROM_ADS = "Ads Control Time From Ads";
  // Sent unformatted, the braces would appear in the report. Filled with 3, in the way Format
  // numbers its arguments from zero, it reads "Daily Bonus Reward 3".
  static constexpr Name WG_DAILY_BONUS = "Daily Bonus Reward {0}";
  // Says "Complete" where the constant says CLEAR, and is the beginning of the hint discount's
  // text that follows.
  static constexpr Name WG_CHAPTER_CLEAR = "Chapter Complete";
  static constexpr Name WG_CHAPTER_CLEAR_HINT_DISCOUNT = "Chapter Complete Hint Discount";
  static constexpr Name WG_EXTRA_WORDS = "Extra Words";
  static constexpr Name WG_WORD_COIN = "Word Coin Bonus";
  static constexpr Name WG_RATE_BONUS = "Rate Bonus";
  static constexpr Name WG_FRIEND_INVITER = "Friend Inviter";
  static constexpr Name WG_FB_CONNECT = "FB Connect Bonus";
  // A template for one stage. WG_DAILY_CHALLENGE_STAGE_COMPLETE is no template and sends the fixed
  // text "Daily Challenges", so a stage number has to travel some other way there.
  static constexpr Name WG_DAILY_CHALLENGE = "Daily Challenge Stage {0}";
  // Credits in code are "Coins" in the text. Golden currency and gems have spending names of their
  // own near the end of the word game groups.
  static constexpr Name WG_CREDITS_SPENT = "Coins Spent";
  static constexpr Name WG_HINT = "Hint";
  static constexpr Name WG_PICKER_HINT = "Picker Hint";
  static constexpr Name WG_MEGA_HINT = "Mega Hint";
  static constexpr Name WG_AD_DISPLAY = "Ad Display";
  static constexpr Name WG_AD_CLICK = "Ad Clicked";
  static constexpr Name WG_LEVEL_START = "Level Start";
  // Kept apart from WG_LEVEL_END, whose text is "Level End"; neither name includes the other.
  static constexpr Name WG_LEVEL_COMPLETE = "Level Complete";
  static constexpr Name WG_LEVEL_END = "Level End";
  static constexpr Name WG_DAILY_CHALLENGE_STAGE_COMPLETE = "Daily Challenges";
  static constexpr Name WG_WILD_WEEKEND_COMPLETE = "Wild Weekend Complete";
  static constexpr Name WG_EMAIL_COLLECTION_PROMPT = "Email Collection";
  static constexpr Name WG_DAILY_BONUS_FB = "Daily Bonus FB Friends";
  // The mixed case belongs to the constant. C++ tells it from WG_GOTD_SHOWN, which does not exist
  // here.
  static constexpr Name WG_GOTD_Shown = "GOTD Shown";
  static constexpr Name WG_GOTD_Clicked = "GOTD Clicked";
  static constexpr Name WG_SPEED_CHALLENGE_REW_SOURCE = "Speed Challenge Reward";
  // Ends in "Ad", while WG_ADS_CONTROL_TIME_FROM_ADS ends in "Ads".
  static constexpr Name WG_SPEED_CHALLENGE_TIME_REW_SOURCE = "Speed Challenge Time From Ad";
  static constexpr Name WG_SPEED_CHALLENGE_STAGE_END = "Speed Challenge End";
  static constexpr Name WG_SPEED_CHALLENGE_START = "Speed Challenge Start";
  static constexpr Name WG_INTERSTITIAL_SHOWN = "Interstitial Shown";
  static constexpr Name WG_PARTNER_REWARD_SOURCE = "Daily Challenge Partner Reward";
  static constexpr Name WG_DC_GUESS_AGAIN = "Daily Challenge Guess Again";
  // Shortened to "MG" in this text and the next, but WG_MINIGAME_SESSION writes "Mini Game". No
  // single word finds all three in a report.
  static constexpr Name WG_MINIGAME_CONTINUE = "MG Continue From Ads";
  static constexpr Name WG_MINIGAME_LIVES = "MG Lives From Ads";
  static constexpr Name WG_ALPHABET_COLLECTION = "Alphabet Collection";
  // Capitals joined by underscores, a form that differs from both usual ones. Take the constant
  // rather than typing the text.
  static constexpr Name WG_ALPHABET_TILE_VID_REW = "Video_Ad_Alphabet_Tile";
  static constexpr Name WG_BONUSGAME_WHEEL = "Bonus Game Wheel";
  static constexpr Name WG_BONUSGAME_SLOTMACHINE = "Bonus Game Slot Machine";

  // ---- clubs and leagues ----
  static constexpr Name LEAGUES_FIRST_JOIN_REWARD = "Leagues Join Reward";
  // GUILD in code is "Club" in the text, for joining and for leaving.
  static constexpr Name LEAGUES_GUILD_JOIN = "Leagues Join Club";
  static constexpr Name LEAGUES_GUILD_LEAVE = "Leagues Leave Club";
  static constexpr Name LEAGUES_DAILY_ROLLOVER = "Leagues Daily Rollover";
  static constexpr Name LEAGUES_SEASON_ROLLOVER = "Leagues Season Rollover";
  static constexpr Name LEAGUES_SEASON_REWARD = "Leagues Season Reward";
  static constexpr Name LEAGUES_CONTRIBUTION = "Leagues Contribution";
  // The one LEAGUES constant of this group whose text does not begin with "Leagues", so a filter
  // on that word misses it.
  static constexpr Name LEAGUES_DAILY_REWARD = "Daily First Golden Currency Reward";
  static constexpr Name CLUB_WALL_POSTS_MADE_TOTAL = "Total Club Wall Posts Made";

  // ---- word games: later additions ----
  static constexpr Name WG_CHECK = "Check";
  // Filled with 5 it reads "Level Up 5". LEVEL_UP sends the bare "Level Up", which is the
  // beginning of it, so again compare whole names.
  static constexpr Name WG_SUD_LEVEL_UP = "Level Up {0}";
  // Differs from the next constant's text by the underscore alone. The two count as separate
  // names, and merging the constants would move the events of one to the other.
  static constexpr Name WG_LEVEL_CHALLENGE = "Level_Challenge";
  static constexpr Name WG_LEVEL_CHALLENGE_ALT = "Level Challenge";
  static constexpr Name WG_ALPHABET_HINT_DISCOUNT = "Alphabet Hint Discount Reward";
  static constexpr Name WG_MYSTERY_GIFT_REWARD = "Mystery Gift";
  static constexpr Name WG_MINIGAME_SESSION = "Mini Game Session";
  static constexpr Name WG_TIMELINE = "Timeline";
  static constexpr Name GOLDEN_CURRENCY_SPENT = "Golden Currency Spent";
  static constexpr Name WG_GEMS_SPENT = "Gems Spent";

  // ---- automatic play ----
  static constexpr Name AUTO_BREADCRUMB = "auto_breadcrumb";
  // Plural in the text, singular in the constant.
  static constexpr Name AUTO_ERROR = "auto_errors";
  static constexpr Name AUTO_STOP_ACTIONS = "auto_stop_actions";

  // ---- single games and contests ----
  static constexpr Name TKQ_ZEN_MODE_START = "Zen Mode Start";
  static constexpr Name TKQ_ZEN_MODE_COMPLETE = "Zen Mode Complete";
  static constexpr Name QZR_Level_Start = "QZR Level Start";
  static constexpr Name QZR_Level_Complete = "QZR Level Complete";
  // The text for issuing has no ending of its own and begins the one for the end, "Challenge
  // Friend End".
  static constexpr Name Challenge_Friend_Issued = "Challenge Friend";
  static constexpr Name Challenge_Friend_Ended = "Challenge Friend End";
  static constexpr Name GVQ_INITIAL_FOREST_ENTRY = "Initial Forest Entry";
  static constexpr Name RAID_COMPLETE = "Raid Complete";
  static constexpr Name RAIDED = "Raided";
  static constexpr Name ATTACK_COMPLETE = "Attack Complete";
  static constexpr Name ATTACKED = "Attacked";
  static constexpr Name SLOT_SESSION_COMPLETE = "Slot Game Session Complete";
  // Tournaments have this one rollover name, whereas leagues have one for the day and one for the
  // season.
  static constexpr Name TOURNAMENT_ROLLOVER = "Tournament Rollover";

  // What a player can reach once: level_100, first_purchase. Attribution counts these.
  static const std::vector<std::string>& Milestones();
  // What product analytics wants to know about.
  static std::span<const Name> ForAnalytics();
};
