/*
 * Keeps the list of purchase points in one macro, from which both the enum and its names are made,
 * so the two cannot drift apart. The values count up from Unknown = 0: Lobby_Store is 1,
 * Game_Store is 2. Putting a point in the middle shifts the number of every later one, which
 * matters wherever a point is kept as a number. An empty-braced TrackerPurchasePoints, as in
 * PurchasePointTracker and TrackedPurchase, is therefore Unknown, the same value that
 * PurchasePoint::current starts with.
 */
#pragma once
// The places in the game from which a player may come to buy something, as tracked and stored.

#include "engine/data/Names.h"
#include "engine/scene/World.h"

// clang-format off
#define TRACKER_PURCHASE_POINTS \
  Unknown, Lobby_Store, Game_Store, Settings_No_Ads, Lobby_Sale, Game_Sale, Game_Hint_OOC, \
  Game_No_Ads, Game_HPK_OOC, Game_HMG_OOC, Popup_No_Ads, Game_DailyChallengeGuessAgain_OOC, \
  Settings_Store, Pause_Store, Game_Check_OOC, Settings_Ads_Control_No_Ads, \
  Pause_Ads_Control_No_Ads, Auto_Ads_Control_No_Ads, Game_Ads_Control_No_Ads, \
  Alphabet_One_More_OOC, Club_Contribute_OOC, Club_Create_OOC, Minigames_Game_Over, \
  MG_Wordquiz_Hint_OOC, MG_Imagequiz_Hint_OOC, MG_TwoEmojis_Hint_OOC, \
  Game_DailyChallengeRetry_OOC, Menu_DailyChallengeRetry_OOC, MG_WordChain_Hint_OOC, \
  MG_WordJumble_Hint_OOC, MG_WordBalloons_Hint_OOC, GT_Promo_Popup_Club, \
  GT_Promo_Popup_Daily_Bonus, GT_Auto_Ads_Control_No_Ads, GT_Promo_Popup_Store, GT_Store, \
  GT_Settings_Ads_Control_No_Ads, GT_Pause_Ads_Control_No_Ads, GT_Game_Ads_Control_No_Ads, \
  MG_Imagequiz_Continue_OOC, MG_Whack_Continue_OOC, MG_WordArrows_Continue_OOC, \
  MG_Wordquiz_Continue_OOC, MG_WordSnake_Continue_OOC, MG_TwoEmojis_Continue_OOC, \
  GT_League_members_list, StarterPackLevelComplete, StarterPackOOCFlow, StarterPackGameplay, \
  Post_Level_Rewarded_Offer, Alphabet_Redraw_OOC, PiggyBank_Lobby, PiggyBank_LevelComplete, \
  PiggyBank_GameScene_Event_Button, Lobby_VIP_Party_Button, Game_VIP_Party_Button, \
  Chapter_Complete_VIP_Party_UI, ST_Promo_Popup_Daily_Bonus, ST_Promo_Popup_Store, ST_Store, \
  GT_Golden_Gala_event_popup, GT_Trial_Golden_Gala_Info, GT_Trial_Expired, GT_Trial_Club, \
  GT_Trial_Lobby_Button, GT_Golden_Gala_chapter_complete, GT_Trial_GG_Info, \
  GT_Golden_Gala_event_popup_post_dc, GT_Golden_Gala_event_popup_post_video_ad, \
  Category_Unlock_OOC, Leagues_Multiplier_Option_1_OOC, Leagues_Multiplier_Option_2_OOC, \
  Leagues_Multiplier_Option_3_OOC, Leagues_Multiplier_Option_4_OOC, \
  Leagues_Multiplier_Store_Button, Limited_Time_Bundle_Interstitial_Popup, \
  OOG_library_book_pack, Feature_Menu_Ads_Control, On_The_Trail_Wagon_Fix_ooc, \
  PetsScreen_Food_OOF, PetsScreen_Food_Purchase_Popup, PetDetailsScreen_Food_OOF, \
  PetDetailsScreen_Potions_OOP, New_Columns_OOC, Shuffle_OOC, Pet_Return_OOC, \
  Category_Select_store, Post_Question_Store, Extra_Life_OOC, GT_button_lobby, \
  Post_Question_No_Ads, category_select_ooc, category_select_oog, level_complete_ooc, \
  level_complete_oog, Key_to_Riches_event_window, key_to_riches_ook, Sale_OOC, \
  qzr_loss_aversion, Last_Category_OOG, buy_vowel_ooc, PiggyBankRaid_Lobby, \
  PiggyBankRaid_GameScene_Event_Button, PiggyBankRaid_Raid_Complete, CategoryUnlockOOG, \
  superbundle_lobby, superbundle_levelcomplete, superbundle_gamescene_eventbutton, \
  GT_Mystery_Gift_Popup, Starter_Dice_Gameplay, Dice_Pack_Gameplay, spin_button_oos, \
  spin_end_oos, restaurant_object_ooc, qzr_you_betcha_bet_popup, Pass_Purchase_Popup, \
  Spin_Buy_Button, Game_Hint_Categories_OOC, Progressive_IAP_Sale_Lobby, \
  Progressive_IAP_Sale_LevelComplete, Progressive_IAP_Sale_GameScene_Event_Button, \
  gvq_streak_saver_ooc, superbundle_storeOOC, Lobby_OOC, Club_Contribute_OOG, PSQ_Level_Fail, \
  Gameplay_Hint_OOG, Daily_Phrase_Hint_OOG
// clang-format on

// OOC: out of coins, OOG: gems, OOS: spins, OOF: food, OOP: potions, OOK: keys. GT and ST are the
// golden and the silver ticket.
enum class TrackerPurchasePoints { TRACKER_PURCHASE_POINTS };
// Uses the list a second time, so the #undef may only come after it; the #undef then keeps the
// macro out of the files that include this one. The names follow the spelling of the identifiers,
// mixed styles included, so renaming a point also changes the text it is known by. Every line of
// the list but the last needs its backslash, and a // comment cannot stand between them: lines are
// joined before comments are removed, so it would swallow the rest of the list.
ENUM_NAMES(TrackerPurchasePoints, TRACKER_PURCHASE_POINTS)
#undef TRACKER_PURCHASE_POINTS

struct PurchasePoint {
  // Where the next purchase starts. Stays until somebody sets another one.
  static inline TrackerPurchasePoints& current = PerWorld(TrackerPurchasePoints::Unknown);
};
