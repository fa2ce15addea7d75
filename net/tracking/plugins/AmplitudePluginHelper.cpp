/*
 * Fills JSON objects that the caller owns and sends nothing itself. One object describes the
 * player, the other a single event, and InjectMetaBehaviorProperties hands both to the game's own
 * behavior. The facts are read at the moment of the call from the player, the preferences and the
 * two behaviors, so a player must exist by then. Order counts in InjectFeatureGlobals, where later
 * writers may replace what earlier ones set. That call also uses up the remembered access point,
 * so it belongs to one event only.
 */
#include "net/tracking/plugins/AmplitudePluginHelper.h"

#include "app/App.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "engine/data/Log.h"
#include "platform/DeviceIdPlugin.h"

static void AddIdentity(Json& facts, const Player& player) {
  const PlayerProperties& properties = *player.properties;
  facts.Set("google_ad_id", DeviceIdPlugin::GetGoogleAdId());
  facts.Set("fbauid", Prefs::GetString("facebook_app_user_id"));
  // Just the stored number 1 counts as true; 0 or 2 gives false.
  facts.Set("runkit_crashed", Prefs::GetInt("runkit_crashed") == 1);
  facts.Set("Current Language", MetaGame().GetCurrentLanguage());
  facts.Set("imported_user", int{properties.imported});
  facts.Set("imported_old_support_id", properties.oldSupportId);
  // Without an address the key is missing, not set to an empty text.
  if (!player.email.empty()) facts.Set("user_email", player.email);
  facts.Set("is_emulator", DeviceIdPlugin::IsEmulator());
  // A missing key means that this game has no such connection; false means that it has one which
  // the player does not use.
  if (MetaGame().supportsFBConnect())
    facts.Set("connected_to_fb", !properties.offline_fb_id.empty());
  facts.Set("Last Seen", properties.LastSeenDateString);
  facts.Set("low_end_device", CompanyDevices::isLowEndDevice());
}

// Some of these flags have always been sent as texts: "True", "False".
static void AddMoney(Json& facts, const Player& player) {
  facts.Set("alt_payer", Prefs::GetInt("altPayer") == 1);
  facts.Set("ads_clicked", player.num_ad_clicks);
  facts.Set("purchaser", ToText(player.total_purchased > 0));
  facts.Set("Network Purchaser", ToText(player.NetworkPurchaser()));
  // True from the second purchase on. The limits below differ in kind: a total of exactly 250 is
  // not yet a super_whale, while exactly 30 ad clicks do make an ad_whale.
  facts.Set("repeat_purchaser", player.num_purchase > 1);
  facts.Set("super_whale", player.total_purchased > 250);
  facts.Set("ad_whale", ToText(player.num_ad_clicks >= 30));
  facts.Set("Lapsing Purchaser", player.IsLapsingPurchaser);
  facts.Set("Lapsing Non-purchaser", player.IsLapsingNonPurchaser);
  facts.Set("total_transactions", player.num_purchase);
  facts.Set("total_purchase", player.total_purchased);
  // Coins go out as text, the gems below as they come. Changing either would change the type that
  // the service receives under that name.
  facts.Set("coin_balance", ToText(player.credits()));
  facts.Set("Gems", player.gems());
}

static void AddHints(Json& facts, const PlayerProperties& p) {
  const GameplayBehavior& gameplay = Gameplay();
  // Free and struggle hints are reported below but are not added here. With 10 hints, 2 DC hints,
  // 3 pickers, 1 mega, 4 checks and 5 from MGHintsCount the sum is 25. It takes in pickers, megas
  // and checks even where the game does not support them and their own keys are left out, so the
  // single keys need not add up to it.
  facts.Set("Lifetime Hint Usage", p.LifetimeHints + p.LifetimeDCHints + p.LifetimeHintPickers +
                                       p.LifetimeMegaHints + p.LifetimeCheckHints + p.MGHintsCount);
  facts.Set("Lifetime Original Hints", p.LifetimeHints);
  facts.Set("Lifetime Free Hints", p.LifetimeFreeHints);
  facts.Set("Lifetime Struggle Hints", p.LifetimeStruggleHints);
  if (gameplay.SupportsPickerHint()) facts.Set("Lifetime Picker Hints", p.LifetimeHintPickers);
  if (gameplay.SupportsMegaHint()) facts.Set("Lifetime Mega Hints", p.LifetimeMegaHints);
  if (gameplay.SupportsCheckHint()) facts.Set("Lifetime Checks Used", p.LifetimeCheckHints);
}

void AmplitudePluginHelper::InjectRegularGlobals(Json& playerFacts) {
  const Player& player = *App::Player();
  AddIdentity(playerFacts, player);
  AddMoney(playerFacts, player);
  AddHints(playerFacts, *player.properties);
  playerFacts.Set("Level", player.level());
  playerFacts.Set("Lifetime Prize Balloon Tapped", player.properties->prizeBalloonTapped);
  playerFacts.Set("Lifetime Prize Balloon Appearance", player.properties->prizeBalloonAppeared);
}

static void AddPlay(Json& facts, const Player& player) {
  const PlayerProperties& p = *player.properties;
  const MetaGameBehavior& game = MetaGame();
  const GameplayBehavior& gameplay = Gameplay();
  // Facts of a feature that the game lacks are left out, so that they cannot be mistaken for a
  // player who never used it.
  if (game.DailyChallengeSupported()) {
    facts.Set("Lifetime DC Stars", player.dcStars);
    facts.Set("Lifetime Challenge Hints", p.LifetimeDCHints);
    facts.Set("Daily Challenge Tutorial Status", p.DailyChallengeTutorialStatus);
  }
  if (gameplay.SupportExtraWords())
    facts.Set("Extra Required Words Levels", App::getGameEcon()->ExtraReqLevels());
  if (gameplay.SupportSkipTutorial()) facts.Set("Skip Tutorial", p.SkippedTutorial);
  if (gameplay.SupportAdvancedPlayerPopup()) facts.Set("Skip Advanced Used", p.AdvancedSkipLevel);
  // The flag alone is not enough, the player must also be past the tutorial's level: if that is 5,
  // level 5 reports false and level 6 reports true.
  facts.Set("FTUX Was Disabled", player.level() > game.FTUXLevel() && p.FTUXWasBlockedByKnob);
  facts.Set("Levels Removed", player.levelsRemoved);
  facts.Set("User IQ", p.PlayerIQ);
}

static void AddFeatures(Json& facts, const PlayerProperties& p) {
  facts.Set("Lifetime Definitions Viewed", p.LifetimeDefinitionsViewed);
  facts.Set("Goal Extra Words", p.GoalExtraWords);
  facts.Set("Goal Use Hints", p.GoalUseHints);
  facts.Set("Goal Golden Currency", p.GoalGoldenCurrency);
  facts.Set("Goal Daily Challenge", p.GoalDailyChallenge);
  facts.Set("Goal Twitter Post", p.GoalTwitterPosts);
  facts.Set("Goal Friend Inviter", p.GoalFriendInvites);
  facts.Set("Story Mode Vote", p.story_mode_vote);
  facts.Set("Lifetime Alphabet Collections Completed", p.ab_totalCollectionsComplete);
  facts.Set("Lifetime Alphabet Redraw Used", p.ab_lifeftime_redraws);
  facts.Set("Lifetime VIP Purchases", p.LifetimeVipPartyPurchases);
  facts.Set("Lifetime Largest Word Streak", p.LifetimeLargestStreak());
  facts.Set("Golden Ticket Sub Purchases", p.numSubscriptionsPurchased);
  facts.Set("Silver Ticket Sub Purchases", p.numSubscriptionsPurchased_Silver);
}

static void AddAccessPoint(std::string_view eventName, Json& facts) {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  // An access point that is already in the facts wins. The remembered one is then not used up and
  // waits for a later event.
  if (facts.Has("Access Point")) return;
  // Reads and clears in one step. After leagues_lobby_theleague_button was set, the first event
  // reports it and the second reports EMPTY.
  const auto point = std::exchange(AmplitudePluginHelper::lastFeatureAccessPoint, EMPTY);
  if (point != EMPTY) Log::Info(eventName, " is using up Access Point: ", NameOf(point));
  // Set for EMPTY too, so that an older access point is replaced wherever facts are remembered
  // between events.
  facts.Set("Access Point", NameOf(point));
}

void AmplitudePluginHelper::InjectFeatureGlobals(std::string_view eventName, Json& playerFacts) {
  AddPlay(playerFacts, *App::Player());
  AddFeatures(playerFacts, *App::Player()->properties);
  // What is sent for a game without these features; where they are, they tell better.
  playerFacts.Set("Difficulty Setting", "Not supported in this game");
  // These defaults must come before the steps run, or they would overwrite what the features have
  // told.
  playerFacts.Set("Golden Multiplier", false).Set("Total Multiplier", false);
  PlayerFacts().Run(playerFacts);
  AddAccessPoint(eventName, playerFacts);
  // Comes last, so the game has the final word on any key set above.
  MetaGame().InjectGameSpecificGlobals(playerFacts);
}

void AmplitudePluginHelper::InjectMetaData(Json& data) {
  // What the event brought along stays: an event that carries level 7 keeps it, even if the player
  // has reached 8 by now.
  if (!data.Has("level")) data.Set("level", Player::GetLevelForTracking());
  if (!data.Has("coins")) data.Set("coins", ToText(App::Player()->credits()));
}

// The name lets the game add facts for certain events only. What describes the player belongs in
// the first object, what describes this one event in the second.
void AmplitudePluginHelper::InjectMetaBehaviorProperties(std::string_view eventName,
                                                         Json& playerFacts, Json& data) {
  const MetaGameBehavior& game = MetaGame();
  game.AppendUserProperties(eventName, playerFacts);
  game.AppendCommonEventProperties(eventName, data);
}
