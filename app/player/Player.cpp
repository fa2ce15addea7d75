/*
 * Holds the player's values and moves them between the settings, the game server and the tracker.
 * Load makes a new player or reads the stored one, then creates the properties and saves. The
 * methods that change a balance save it before they tell hooks or tracker, so listeners find the
 * new value stored. Encode gathers what is uploaded. UpdateData goes the other way: it takes the
 * id and the fields marked Always from each answer, but the rest only if the server insists, an
 * update was forced, or the answer is further on than the player.
 */
#include "app/player/Player.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Deeds.h"
#include "app/player/JoinedSetting.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "app/player/SavedFields.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/PrettyPrint.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "net/ServerHandler.h"
#include "net/tracking/Calculators.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "platform/DeviceIdPlugin.h"
#include "platform/DeviceProperties.h"

#include <algorithm>

// One below the largest int. Where a play is counted, the number is first capped at kMostPlays - 1
// and then raised by 1, so it stops at kMostPlays and cannot overflow.
static constexpr int kMostPlays = 2147483646;
static constexpr std::string_view kSynchedGoldenCurrency = "player_synched_gc";
static constexpr std::string_view kGotFreeItem = "player_got_free_item";
static constexpr std::string_view kLastLogin = "player_last_login";

// Ties each member to its setting and to its name at the server. A changed key would no longer
// find what phones have stored under the old one.
static const struct PlayerFields : SavedFields<Player> {
  PlayerFields() : SavedFields("Player") {
    using P = Player;
    Stored<&P::id>("player_id");
    Stored<&P::uuid>("player_uuid");
    Stored<&P::support>("player_support").Always("support");
    // The keys of credits, stars, bonus points, food, gems and dcStars are also listed in
    // Ledger::kBalances, which reads these settings directly. Both places must name them alike, or
    // changes go unnoted.
    Stored<&P::credits_>("player_credits").Quick().Sent("credits").Taken();
    Stored<&P::stars_>("player_stars").Quick().Sent("stars").TakenIfHigher();
    Stored<&P::bonusRewardPoints>("bonusRewardPoints")
        .Quick()
        .Sent("bonus_reward_points")
        .TakenIfHigher();
    Stored<&P::food_>("player_pet_food").Quick().Sent("pet_food").Taken().IfMissing("10");
    Stored<&P::gems_>("player_gems").Quick().Sent("gems").Taken();
    Stored<&P::experience>("player_experience").Quick().Taken("experience_bind");
    Stored<&P::created_at>("player_created_at");
    Stored<&P::playerBucket>("player_bucket").Sent("bucket");
    // Load takes a player without this setting for a new one, and LostSave::Notice looks for it
    // too.
    Stored<&P::clientCreated>(P::key_created).Quick();
    Stored<&P::level_>("player_level").Quick().Sent("level").Taken();
    Stored<&P::dcStars>("dc_stars").Sent().Taken();
    Stored<&P::last_daily_credits>("player_last_daily_credits").Sent("last_daily_credits");
    Stored<&P::last_daily_amount>("player_last_daily_amount");
    Stored<&P::no_ads>("player_no_ads").Sent("no_ads").TakenIfHigher();
    Stored<&P::restoredTransactions>("player_restored_transactions");
    Stored<&P::lifetimePlays>("player_lifetime_plays").Sent("lifetime_plays");
    Stored<&P::email>("player_email").Taken("email");
    Stored<&P::last_purchase>("player_last_purchase").Taken("last_purchase").AsSeconds();
    Stored<&P::max_item_purchased>("player_max_item_purchased");
    Stored<&P::last_item_purchased>("player_last_item_purchased");
    Stored<&P::lastItemPrice>("player_last_item_price");
    Stored<&P::levelsRemoved>("player_levels_removed");
    Stored<&P::network_purchaser>("network_purchaser");
    Stored<&P::total_purchased>("player_total_purchased").Sent("total_purchase").TakenIfHigher();
    Stored<&P::num_purchase>("player_num_purchase").Taken("num_purchases");
    Stored<&P::num_ad_clicks>("player_num_ad_clicks");
    Stored<&P::transactionsAverageAmount>("player_transactions_average_amount");
    Stored<&P::totalFreeCreditsCollected>("player_total_free_credits_collected");
    // Worked out anew by LoadFromLocal at each start.
    NotStored<&P::avgHoursPlayed>().Sent("avg_hrs_played");
    Stored<&P::challengeData>("ChallengeData").Sent("challenge_data").Taken();
    Stored<&P::lastPurchasePrice>("player_last_purchase_price");
    Stored<&P::samePurchases>("player_same_purchases").Taken("same_purchases");
    NotStored<&P::isHacker>().Always("hacker");
    NotStored<&P::hackerType>().Always("hacker_type");
    Stored<&P::isTroll>("player_is_troll").Always("troll");
    Stored<&P::IsLapsingPurchaser>("player_is_lapsing_purchaser");
    Stored<&P::IsLapsingNonPurchaser>("player_is_lapsing_non_purchaser");
    Stored<&P::PromotedGames>("player_promoted_games");
    Stored<&P::PLAYER_STATS>("player_stats");
  }
} fields;
static const JoinedSetting noAds("player_no_ads");

// ---- creation, load and save ----

void Player::Load() {
  // CreateNewPlayer stores 1 here. An id may be there even so, and is then kept; a single blank
  // stands for none.
  const bool isPlayerNew = Prefs::GetInt(key_created) < 1;
  if (isPlayerNew)
    CreateNewPlayer(Prefs::GetString("player_id", " "));
  else
    LoadFromLocal();
  // Has to come before SaveState, which saves the properties as well.
  CreateCustomProperties(isPlayerNew);
  SaveState();
}

static std::string DrawBucket() {
  // 1 to 5 give A, the rest B.
  return Random().FromTo(1, 10) < 6 ? "A" : "B";
}

void Player::CreateNewPlayer(const std::string& newId) {
  const MetaGameBehavior& game = MetaGame();
  // Assigning a whole PlayerData puts each of its fields that isn't named here back to its
  // default, so nothing of an earlier player stays in them.
  static_cast<PlayerData&>(*this) = {.id = newId,
                                     .uuid = DeviceIdPlugin::GetDeviceId(),
                                     .created_at = Clock::utcNow(),
                                     .playerBucket = DrawBucket(),
                                     .clientCreated = 1};
  credits_ = game.PlayerInitialCoins();
  gems_ = game.PlayerInitialGems();
  food_ = kFirstFood;
  stars_ = 0;
  level_ = 1;
  playerCreated = true;
}

// It becomes a part of addresses, and stays for good.
static bool IsPossibleId(std::string_view id) {
  // Refuses an empty id, one made only of blanks and dots such as "..", one with a slash or a
  // control character, and one of more than 128 bytes. Reading the bytes as unsigned lets those
  // from 128 up pass, as UTF-8 has them.
  constexpr size_t kLongest = 128;
  const auto fits = [](unsigned char c) { return c >= ' ' && c != '/'; };
  return id.find_first_not_of(" .") != id.npos && id.size() <= kLongest &&
         std::ranges::all_of(id, fits);
}

void Player::LoadFromLocal() {
  // What a player has who comes back without these settings.
  created_at = Clock::utcNow();
  gems_ = App::getGameEcon()->InitialPlayerGems;
  playerBucket = DrawBucket();
  last_daily_credits = Clock::utcNow().AddDays(-1);

  // Comes after the values above, so that what is stored replaces them.
  EasySaver(*this).Load();
  // Keeps a stored level within the levels there are: 0 becomes 1, and one past the end becomes
  // kLastLevel.
  level_ = std::clamp(level_, 1, kLastLevel);
  if (!IsPossibleId(id)) id = " ";  // registers again
  // Counts this start as a play: 41 becomes 42, and 2147483646 stays as it is.
  lifetimePlays = std::min(lifetimePlays, kMostPlays - 1) + 1;
  // That the key is there is what counts, not its number.
  synchedGoldenCurrency_ = Prefs::HasKey(kSynchedGoldenCurrency);

  const DateTime now = Clock::utcNow();
  // Must be read before the present time is stored under the same key below. Without a stored time
  // the gap is 0 hours.
  const DateTime lastLogin = Prefs::GetTime(kLastLogin, now);
  avgHoursPlayed = AverageEventCalculator("avg_hours_btween_played")
                       .CalculateCurrent(static_cast<float>((now - lastLogin).totalHours()));
  Prefs::SetTime(kLastLogin, now);
  playerLoaded = true;
}

void Player::SaveState() {
  EasySaver(*this).SoftSaveFull();
  properties->Save(true);
}

void Player::SoftSave() {
  EasySaver(*this).SoftSaveLite();
  PrefsSerializationManager::SaveKeystash();
}

void Player::HardReset() {
  // The argument is a reference to the very member that is overwritten. This works because the new
  // PlayerData has its own copy of the id before it is assigned. Nothing is saved here.
  CreateNewPlayer(id);
  CreateCustomProperties(true);
}

// ---- balances ----

void Player::SetLevel(int level) {
  level_ = level;
  SoftSave();
  ServerHandler::SendSoon();  // with what its end brings
  PlayerHooks::Get().propertyChanged.Run("Level");
}

void Player::AddCredits(const Decimal& amount, std::string_view source, std::string_view subSource,
                        const Json& extra, bool track) {
  // Kept for tracking, which runs after the balance has changed.
  prevBalance = credits_;
  // Spending more than there is ends at 0: 50 with -80 gives 0, while the tracker still hears of
  // -80.
  credits_ = std::max(credits_ + amount, Decimal());
  if (amount < 0) {
    // The amount is negative here, so adding it lowers the number: 500 with -80 gives 420.
    properties->SetCreditsPurchased(properties->CreditsPurchased() + amount);
    properties->LastCoinSpent = DateTimeCheat::UtcNow();
    properties->Save(false);
  }
  SoftSave();

  // Credits may exceed an int, so the amount is capped at the largest one before it is converted.
  // This runs for each gain, also for one that isn't tracked.
  if (amount > 0) OnCreditsGained(std::min(amount, Decimal(2147483647)).ToInt());
  // An amount of 0 is still reported, as a reward other than coins, without type or amount.
  if (!track) return;
  if (amount < 0)
    MetaGame().TrackCreditsSpent(amount, source, prevBalance, extra);
  else if (amount > 0)
    TrackCreditsGained(amount, source, subSource, extra);
  else
    TrackNonCoinReward(source, subSource, {}, {}, extra);
}

// Sets the balance outright: nothing is tracked, and prevBalance stays as it was.
void Player::SetCredits(const Decimal& amount) {
  credits_ = std::max(amount, Decimal());
  SoftSave();
  PlayerHooks::Get().propertyChanged.Run("Credits");
}

void Player::ResetPlayerCredits() {
  // Changes only the value in memory; it is stored with the next save.
  credits_ = MetaGame().PlayerInitialCoins();
}

// A balance after a change; it neither falls below 0 nor wraps round.
static int Changed(int balance, int amount) {
  // Adds in 64 bits, since the sum may not fit an int: 2147483600 and 100 would make 2147483700,
  // and give 2147483647. Likewise 5 and -8 give 0.
  return static_cast<int>(std::clamp<int64_t>(int64_t{balance} + amount, 0, 2147483647));
}

void Player::AddGems(int amount, std::string_view source, std::string_view) {
  const int before = gems_;
  gems_ = Changed(gems_, amount);
  // A gain ends here; only spending goes on to the properties and the tracker.
  if (amount >= 0) return SoftSave();
  properties->SetGemsSpent(Changed(properties->GemsSpent(), amount));
  properties->LastGemSpent = DateTimeCheat::UtcNow();
  properties->Save(false);
  SoftSave();
  MetaGame().TrackGemsSpent(amount, source, before);
}

void Player::AddPetsFood(int amount, std::string_view source, std::string_view subSource,
                         const Tracking_FoodSpent* spent, const Json& extra) {
  // Read first, as SetPetsFood overwrites it and the tracked facts need both numbers.
  const int before = food_;
  SetPetsFood(Changed(food_, amount));
  if (amount > 0) PlayerHooks::Get().foodGained.Run(amount);
  // A gain without a source still reaches the hook above, but not the tracker.
  if (amount > 0 && !source.empty()) {
    Json facts = Json().Set("Previous Food", before).Set("Current Food", food_);
    facts.Set("Daily Challenge", PlayerHooks::Get().playingDailyChallenge());
    // Set last, so a fact of the caller's replaces one of the same name from above.
    for (const auto& [name, value] : extra.Members()) facts.Set(name, value);
    TrackNonCoinReward(source, subSource, "Food", ToText(amount), facts);
  }
  // Spending is tracked only if the caller hands over the facts for it.
  if (amount < 0 && spent) TrackFoodSpent(*spent);
}

void Player::SetPetsFood(int amount) {
  food_ = std::max(amount, 0);
  SoftSave();
}

void Player::SetStars(int stars) {
  stars_ = stars;
  SoftSave();
  PlayerHooks::Get().starsChanged.Run(stars);
}

void Player::SetSynchedGoldenCurrency(bool synched) {
  synchedGoldenCurrency_ = synched;
  if (synched) Prefs::SetInt(kSynchedGoldenCurrency, 10);
}

std::string Player::Country() {
  return DeviceIdPlugin::GetCountry();
}

// ---- tracking ----

static void SetUnlessEmpty(Json& facts, std::string_view name, std::string_view value) {
  // Leaves the name out altogether, so that no empty text is sent.
  if (!value.empty()) facts.Set(name, value);
}

void Player::TrackCreditsGained(const Decimal& amount, std::string_view source,
                                std::string_view subSource, const Json& extra) {
  // Coins that were bought, or that nobody shall hear of, are not free coins.
  if (source == Events::PURCHASES_HANDLER || source == Events::DO_NOT_TRACK) return;
  Json facts = Json().Set("Source", source);
  SetUnlessEmpty(facts, "Sub Source", subSource);
  // The balance already includes the gain: 30 coming to 100 is sent as amount 30, current 130 and
  // previous 100.
  facts.Set("Amount Collected", amount).Set("Current Coins", credits_);
  facts.Set("Previous Balance", prevBalance);
  if (MetaGame().DailyChallengeSupported())
    facts.Set("Daily Challenge", PlayerHooks::Get().playingDailyChallenge());
  TrackerManager::AddMissing(facts, extra);
  Log::Info("Attempting to track free coins!\n", PrettyPrint::printJSON(facts));
  App::Tracker()->track(Events::WG_FREE_COINS, facts);
  // The numbers in braces pick the arguments, so source and sub source come first though they are
  // passed last: "Award Daily :", then "100 + 30" on the next line.
  if (CompanyDevices::CompanyDevice())
    QAHACK_FreeCoinsTrace.push_back(
        Format("{2} {3} :\n\t {0} + {1}", prevBalance, amount, source, subSource));
}

void Player::TrackNonCoinReward(std::string_view source, std::string_view subSource,
                                std::string_view rewardType, std::string_view rewardAmount,
                                const Json& extra) {
  Json facts = Json().Set("Source", source);
  SetUnlessEmpty(facts, "Sub Source", subSource);
  SetUnlessEmpty(facts, "Amount", rewardAmount);
  SetUnlessEmpty(facts, "Type", rewardType);
  TrackerManager::AddMissing(facts, extra);
  // The game has its turn after the caller's facts are in, just before the event is sent.
  MetaGame().TrackAdditionalNonCoinAwardParams(facts);
  App::Tracker()->track(Events::WG_NON_COIN_AWARD, facts);
  if (CompanyDevices::CompanyDevice())
    QAHACK_NonCoinsAwardTrace.push_back(
        Format("{2} {3} :\n\t {0} + {1}", rewardType, rewardAmount, source, subSource));
}

void Player::TrackFoodSpent(const Tracking_FoodSpent& spent) {
  App::Tracker()->track(Events::FOOD_SPENT, Json()
                                                .Set("Amount Spent", spent.AmountSpent)
                                                .Set("Previous Food", spent.PreviousFood)
                                                .Set("Current Food", spent.CurrentFood));
}

void Player::TrackGoldenCurrencySpent(int amount, std::string_view source, const Json& extra) {
  MetaGame().TrackGoldenCurrencySpent(amount, source, extra);
}

void Player::TrackOOC() {
  App::Tracker()->track(Events::OUT_OF_CREDITS);
}

std::string Player::GetLevelForTracking() {
  return MetaGame().GetLevelForTracking();
}
std::string Player::GetLevelNameForTracking() {
  return MetaGame().GetLevelNameForTracking();
}
// Difficulty and progress come from Gameplay(), while the level and its name above come from
// MetaGame().
std::string Player::GetDifficultyForTracking() {
  return Gameplay().GetDifficultyForTracking();
}
std::string Player::GetProgressForTracking() {
  return Gameplay().GetProgressForTracking();
}
std::string Player::GetProgressTypeForTracking() {
  return Gameplay().GetProgressTypeForTracking();
}

// ---- the game server ----

Json Player::Encode() {
  Json upload;
  EasySaver(*this).AddHardSavesToDictionary(upload);
  // The table only takes experience and has no Sent for it, so it is added here, under the name it
  // is taken by. It goes as a rounded text: 12.5 becomes "13".
  upload.Set("experience_bind", ToText(experience.Round(0, Rounding::HalfAwayFromZero)));
  upload.Set("google_ad_id", DeviceIdPlugin::GetGoogleAdId());
  upload.Set("client_version", DeviceIdPlugin::GetClientVersion()).Set("email", email);
  SetUnlessEmpty(upload, "country", Country());
  // The server may return this as free_item, which TrustServerData stores under the same key
  // again.
  if (Prefs::HasKey(kGotFreeItem)) upload.Set("free_item", 1);
  properties->AddHardSaves(upload);
  return upload;
}

// Works on its own copy of the request, so the one the caller holds stays without these three.
Json Player::SentFromHere(Json request) const {
  // Not `uuid`: with a backup came that of another phone, which a new installation doesn't know.
  return request.Set("device", DeviceIdPlugin::GetDeviceId())
      .Set("device_mark", DeviceIdPlugin::GetOwnMark())
      .Set("device_secret", DeviceIdPlugin::GetSecret());
}

Json Player::GetDeviceProperties() {
  Json facts;
  facts.Set("mac", DeviceIdPlugin::GetMacAddress()).Set("idfa", DeviceProperties::Idfa());
  facts.Set("model", DeviceProperties::DeviceModel()).Set("os", DeviceProperties::OSVersion());
  facts.Set("language", DeviceProperties::LanguageCode());
  facts.Set("platform", DeviceProperties::Platform());
  facts.Set("client_version", DeviceIdPlugin::GetClientVersion());
  facts.Set("timezone", DeviceIdPlugin::GetTimeZone());
  // Runs when all facts above are in place.
  PlayerHooks::Get().deviceFacts.Run(facts);
  return facts;
}

void Player::UpdateData(const Json& server) {
  const Json& given = server["id"];
  // An id is only taken while the server doesn't know the player; afterwards it never changes
  // here. A true or false in its place is refused by its kind, before its text could pass for an
  // id.
  if (!IsKnownToServer() && given.kind() != Json::Kind::Bool && IsPossibleId(given.Text()))
    id = given.Text();
  EasySaver(*this).TakeAlwaysFrom(server);
  // Without such a value in the answer the player's own stays, in small letters.
  network_purchaser = ToLower(server["network_purchaser"].Text(network_purchaser));
  if (server["client_upgrade"].Bool()) {
    Log::Info("Player: Client Update Found");
    const std::string version = DeviceIdPlugin::GetClientVersion();
    // Comes before ProcessRemainingAttributes, so a purchase total that only TrustServerData
    // brings doesn't count yet.
    if (version == "1.113" && total_purchased > 0)
      PlayerHooks::Get().prolongAdsWatchedCooldown.Run();
    if (version == "1.123" && total_purchased > 0) PlayerHooks::Get().prolongPurchaseCooldown.Run();
  }
  properties->UpdateData(server);
  ProcessRemainingAttributes(server);
}

void Player::ProcessRemainingAttributes(const Json& server) {
  // An answer without a level leaves the rest alone, and a forced update waits for the next one.
  if (!server.Has("level")) return;
  // Reading forceUpdateFromServer also clears it, so it lets just one answer through. If
  // override_user_data has already decided, it isn't read.
  if (server["override_user_data"].Bool() || std::exchange(forceUpdateFromServer, false) ||
      ShouldTakeServerData(server))
    TrustServerData(server);
}

bool Player::ShouldTakeServerData(const Json& server) const {
  // Starts as the player's own total, so it speaks for the server only if FromText puts a greater
  // number there.
  float purchased = total_purchased;
  FromText(server["total_purchase"].Text(), purchased);
  const int level = server["level"].Int();
  // Being ahead in one is enough: a player at level 40 still takes an answer with level 30 if its
  // purchase total is higher.
  return (IsPossibleLevel(level) && level > level_) || purchased > total_purchased;
}

// Works on a copy and removes what is refused, so that TakeFrom finds it absent and leaves the
// player's value.
static Json WithoutImpossible(Json server) {
  const auto refuse = [&](std::string_view name) {
    Log::Warning("The server's ", name, " cannot be right: ", server[name]);
    server.Remove(name);
  };
  // An absent level is no error, so it isn't checked or logged.
  if (!server["level"].IsNull() && !Player::IsPossibleLevel(server["level"].Int())) refuse("level");
  // What is taken must leave room for all that the player goes on to earn.
  const auto within = [&](std::string_view name, const Decimal& most) {
    if (const Decimal number = server[name].Decimal(); number < 0 || number > most) refuse(name);
  };
  within("credits", Decimal("1000000000000000000"));
  // An int ends at 2147483647, so a count at this limit can still grow by more than 1100 million.
  for (const char* count :
       {"gems", "stars", "pet_food", "dc_stars", "bonus_reward_points", "num_purchases"})
    within(count, 1'000'000'000);
  return server;
}

// A value that is absent, cannot be read or cannot be right leaves the player's own as it is.
void Player::TrustServerData(const Json& server) {
  // Noted before TakeFrom may replace it, to tell whether the level went down.
  const int before = level_;
  EasySaver(*this).TakeFrom(WithoutImpossible(server));
  // Only a step back that the server insists on is counted.
  if (level_ < before && server["override_user_data"].Bool()) Deeds::CountStepBack();
  const int plays = server["lifetime_plays"].Int();
  // The server's number lacks the present play, so that is added: with 5 here and 20 there it
  // becomes 21. The same answer again changes nothing, as 20 is less than 21.
  if (plays > lifetimePlays) lifetimePlays = std::min(plays, kMostPlays - 1) + 1;
  if (server.Has("free_item")) Prefs::SetInt(kGotFreeItem, 1);
  // Before SaveState, so that the properties are saved with what they take here.
  properties->TrustServerData(server);
  SaveState();
  PlayerHooks::Get().propertyChanged.Run("Level");

  // At once: the copy is taken only this time, and the game may be killed the next moment.
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "TrustingServerData",
                                                        Json().Set("response", server));
}
