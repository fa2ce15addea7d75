/*
 * Offers static functions that add to a caller's JSON, a list of steps by which features join in,
 * and one remembered access point. The access points are written as a macro because they are
 * needed twice, for the enum and for the names of its values, so a new entry gets both at once. A
 * button stores its access point, and the next InjectFeatureGlobals that finds none in the facts
 * takes it and puts EMPTY back. The steps run within that same call, just before the access point
 * is looked at.
 */
#pragma once
// Gathers what product analytics knows of the player with each event: purchases, balances, hints
// used, events running. Features add what they know from their own folders:
//
//   static const Step pets(kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
//     facts.Set("Card Balance", LXQPetsManager::Instance()->GetCardsBalance());
//   });

#include "app/Steps.h"
#include "engine/data/Json.h"
#include "engine/data/Names.h"
#include "engine/scene/World.h"

#include <string_view>

// clang-format off
#define FEATURE_ACCESS_POINTS \
  EMPTY, lobby_gameplaypause_home_button, lobby_dcpause_home_button, lobby_scpause_home_button, \
  game_lobby_play_button, dc_lobbymenu_morning_button, dc_gameplaypause_morningdcready_banner, \
  dc_scpause_morningdcready_banner, dc_lobbymenu_evening_button, \
  dc_gameplaypause_eveningdcready_banner, dc_scpause_eveningdcready_banner, \
  dc_lobby_morning_button, dc_lobby_evening_button, leagues_lobby_theleague_button, \
  leagues_gameplay_leagues_button, leagues_dc_league_button, www_lobby_event_button, \
  www_gameplay_event_button, www_dc_event_button, pc_lobby_event_button, \
  pc_gameplay_event_button, pc_dc_event_button, ecr_lobby_event_button, \
  ecr_gameplay_event_button, ecr_dc_event_button, lc_lobby_event_button, \
  lc_gameplay_event_button, lc_dc_event_button, sc_lobby_start_button, sc_gameplay_event_button, \
  sc_dc_event_button, os_gameplay_free_button, os_dc_free_button, os_sc_free_button, \
  os_levelclear_free_button, mg_lobby_mg_button, goals_gameplay_goal_button, \
  goals_dc_goal_button, goals_sc_goal_button, clubclash_lobby_event_button, \
  clubclash_gameplay_event_button, applepicking_lobby_event_button, \
  applepicking_gameplay_event_button, lb_lobby_event_button, lb_gameplay_event_button, \
  lightningwords_home_event_button, lightningwords_gameplay_event_button, lobby_event_button, \
  gameplay_event_button, iq_lvlcomplete_iq_stat, wh_lobby_event_button, \
  wh_gameplay_event_button, library_lobby_library_button, library_lobbymenu_library_button, \
  library_gameplaypause_library_button, chapters_gameplaypause_chapters_button, \
  chapters_dcpause_chapters_button, chapters_lobbymenu_chapters_button, \
  library_dcpause_library_button, library_chaptersmenu_library_button, \
  game_chaptersmenu_play_button, categories_lobby_categories_button, \
  categories_settings_categories_button, categories_pause_categories_button, \
  superstreak_home_event_button, superstreak_gameplay_event_button, \
  hotstreaks_lobby_event_button, hotstreaks_gameplay_event_button, gg_lobby_event_button, \
  gg_gameplay_event_button, lobby_gameplay_home_button, hintmania_lobby_event_button, \
  hintmania_gameplay_event_button, lightninglevels_lobby_event_button, \
  lightninglevels_gameplay_event_button, onthetrail_lobby_event_button, \
  onthetrail_gameplay_event_button, onthetrail_dc_event_button, www_featuremenu_event_button, \
  pc_featuremenu_event_button, ecr_featuremenu_event_button, lc_featuremenu_event_button, \
  lb_featuremenu_event_button, wh_featuremenu_event_button, \
  lightningwords_featuremenu_event_button, superstreak_featuremenu_event_button, \
  hotstreaks_featuremenu_event_button, gg_featuremenu_event_button, \
  hintmania_featuremenu_event_button, applepicking_featuremenu_event_button, \
  clubclash_featuremenu_event_button, lightninglevels_featuremenu_event_button, \
  onthetrail_featuremenu_event_button, leagues_featuremenu_leagues_button, \
  adscontrol_featuremenu_adscontrol_button, pets_lobby_pets_button, \
  pets_featuremenu_pets_button, gvq_level_clear_forest_button, bav_lobby_event_button, \
  bav_gameplay_event_button, gvq_forest_popup, letter_bank_event_leagues_entry
// clang-format on

class AmplitudePluginHelper {
 public:
  // The buttons and popups by which players reach a feature, as tracked.
  enum class FeatureAccessPoints { FEATURE_ACCESS_POINTS };
  // Set just before the feature opens. The next event reports it, once.
  static inline FeatureAccessPoints& lastFeatureAccessPoint = PerWorld(FeatureAccessPoints::EMPTY);

  // Each step receives the object that already holds the facts on play and features, so it can
  // read or replace them. A step that sets "Access Point" itself keeps the remembered one for a
  // later event.
  static inline Lasting<Steps<Json&>> PlayerFacts;

  // Adds to what the object holds and does not empty it first. App::Player() and its properties
  // are used without a check, so both must be there.
  static void InjectRegularGlobals(Json& playerFacts);
  // Call it once for each event: with a second, new object the access point would already be
  // EMPTY. The name is used here only for the log line about it.
  static void InjectFeatureGlobals(std::string_view eventName, Json& playerFacts);
  // What counts is whether the key is there, not its value, so a level of 0 given by the caller
  // stays 0.
  static void InjectMetaData(Json& data);  // level and coins, unless they are in there
  // Both objects may be changed: the first speaks of the player, the second of this event alone.
  static void InjectMetaBehaviorProperties(std::string_view eventName, Json& playerFacts,
                                           Json& data);
};
// Must stand after the class, which declares the enum, and before the macro is undefined. The
// names are the texts that get reported, so renaming an entry, say pets_lobby_pets_button, also
// changes what analytics receives.
ENUM_NAMES(AmplitudePluginHelper::FeatureAccessPoints, FEATURE_ACCESS_POINTS)
#undef FEATURE_ACCESS_POINTS
