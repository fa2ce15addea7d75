/*
 * Keeps the places of ads in a single list, from which both the enum and its names are made, so
 * the two cannot drift apart. Values follow the order of the list: `unknown` is 0,
 * rewarded_ads_control_auto is 1. A tag put in the middle shifts the numbers of those behind it,
 * but not their names.
 */
#pragma once
// Where in the game an ad is shown. Tracking hears the name, so none is ever renamed.

#include "engine/data/Names.h"

// clang-format off
#define AD_TAGS \
  unknown, rewarded_ads_control_auto, rewarded_ads_control_settings, \
  rewarded_ads_control_button, rewarded_popup_auto, rewarded_popup_ooc, rewarded_popup_button, \
  static_post_level, static_quit, static_minimize, banner, rewarded_ads_speed_challenge_time, \
  rewarded_level_complete, rewarded_ads_control_pause, rewarded_ads_club_contribute_ooc, \
  rewarded_ads_create_club_ooc, rewarded_DC_game_retry_OOC, rewarded_DC_menu_retry_OOC, \
  rewarded_popup_db, rewarded_mg_hint_OOC, rewarded_mg_continue, rewarded_mg_lives, \
  rewarded_mg_continue_OOC, rewarded_ad_waterfall, rewarded_ads_control_level_complete, \
  rewarded_alphabet_redraw_OOC, rewarded_ads_out_of_words, rewarded_ads_pet_escaped, \
  rewarded_ads_out_of_lives, rewarded_chapter_complete, qzr_question_complete, \
  rewarded_ads_chapter_complete, ad_seen_rewarded_continue, \
  ad_seen_rewarded_video_last_category_oog, ad_seen_rewarded_video_oog, \
  ad_seen_rewarded_video_gems, ad_seen_low_gem_balance, ad_seen_rewarded_video_category_unlock, \
  ad_seen_rewarded_video_prize_balloon, qzr_you_betcha_bet_popup, \
  rewarded_ads_club_contribute_oog, ads_seen_rewarded_club_contribute, rewarded_extra_lives, \
  ad_seen_rewarded_video_oos, ad_seen_rewarded_video_oos_button, \
  ad_seen_rewarded_video_extra_life_button, \
  ad_seen_rewarded_video_extra_life_button_incorrect_answer, gameplay_hint_oog, \
  daily_phrase_hint_oog
// clang-format on

enum class HeyZapAdTag { AD_TAGS };
// Has to stand before the #undef, because the list is expanded here a second time. Without the
// macro, AD_TAGS would be taken for a name itself.
ENUM_NAMES(HeyZapAdTag, AD_TAGS)
#undef AD_TAGS
