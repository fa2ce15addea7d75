#include "events/piggyraid/PiggyBankRaidProgress.h"

#include "events/frame/GameEventsManager.h"
#include "events/piggyraid/PiggyBankRaidEcon.h"

#include <algorithm>

DESCRIBE(PiggyBankRaidPlayerProfile) {
  Field("user_id", &PiggyBankRaidPlayerProfile::userId);
  Field("avatar_id", &PiggyBankRaidPlayerProfile::avatarId);
  FIELDS(name);
  Field("level", &PiggyBankRaidPlayerProfile::bankLevel).Mark("prefs", "bankLevel");
  Field("raidable_coins", &PiggyBankRaidPlayerProfile::coins);
}
DESCRIBE(PiggyBankRaidNewsArticle) {
  Field("name", &PiggyBankRaidNewsArticle::senderName);
  Field("user_id", &PiggyBankRaidNewsArticle::senderUserId);
  Field("avatar_id", &PiggyBankRaidNewsArticle::senderAvatarId);
  FIELDS(coins, time);
}

static constexpr std::string_view kKey = "piggybankraid_prg";
static constexpr auto kStored = EncodableModel::TemplateModel::Keystash;

Json PiggyBankRaidPlayerProfile::Encode(TemplateModel destination) const {
  Json map = EncodableModel::Encode(destination);
  if (destination == kStored) map.Set("IsDummyAccount", IsDummyAccount());
  return map;
}

void PiggyBankRaidPlayerProfile::Decode(const Json& map, TemplateModel source) {
  EncodableModel::Decode(map, source);
  if (source == kStored)
    isDummyAccount = map["IsDummyAccount"].Bool();
  else
    autoCreated = EqualsIgnoreCase(map["auto_created"].Text(), "true");
}

std::vector<PiggyBankRaidNewsArticle> PiggyBankRaidNewsArticle::ListOf(const Json& articles) {
  std::vector<PiggyBankRaidNewsArticle> list;
  for (const Json& article : articles)
    if (article.IsObject()) list.emplace_back().Decode(article);
  return list;
}

int PiggyBankRaidProgress::BankLevel() const {
  return std::clamp(player.bankLevel, 1, PiggyBankRaidEcon::MAX_BANK_LEVEL);
}

std::string PiggyBankRaidProgress::PackageId() const {
  return Format("id_piggybank_raid_{0}", BankLevel());
}

bool PiggyBankRaidProgress::OpenBank(std::string_view packageId) {
  if (packageId != PackageId()) return false;
  player.coins = 0;
  player.bankLevel = BankLevel() + 1;
  isMaxPiggyPurchased = player.bankLevel > PiggyBankRaidEcon::MAX_BANK_LEVEL;
  SaveToJSON();
  Report();
  return true;
}

void PiggyBankRaidProgress::Report() const {
  GameEventsManager::Instance()->Report(
      eventId, Json().Set("level", BankLevel()).Set("coins", player.coins));
}

void PiggyBankRaidProgress::LoadFromJSON() {
  const Json kept = ReadKey(kKey);
  if (!kept.IsObject()) return;
  eventId = kept["eventId"].Int();
  eventTimestamp = kept["eventTimestamp"].Int();
  isMaxPiggyPurchased = kept["isMaxPiggyPurchased"].Bool();
  player.Decode(kept["player"], kStored);
  currentAssociatedLevel = kept["currentAssociatedLevel"].Int(-1);
  currentLineWord = kept["currentLineWord"].Int(-1);
  currentCell = kept["currentCell"].Int(-1);
  raidNewsList = PiggyBankRaidNewsArticle::ListOf(kept["raidNewsList"]);
  raidDue = kept["raidDue"].Bool();
  opponent.Decode(kept["opponent"], kStored);
  loot.clear();
  smashed.clear();
  for (const Json& coins : kept["loot"]) loot.push_back(coins.Decimal());
  for (const Json& piggy : kept["smashed"]) smashed.push_back(piggy.Int());
  if (kept["unsent"].Bool()) Report();  // as an earlier version noted it
}

void PiggyBankRaidProgress::SaveToJSON() {
  Json news;
  for (const PiggyBankRaidNewsArticle& article : raidNewsList) news.Add(article.Encode());
  Json coinsOf, opened;
  for (const Decimal& coins : loot) coinsOf.Add(coins);
  for (const int piggy : smashed) opened.Add(piggy);
  WriteKey(kKey, Json()
                     .Set("eventId", eventId)
                     .Set("eventTimestamp", eventTimestamp)
                     .Set("isMaxPiggyPurchased", isMaxPiggyPurchased)
                     .Set("player", player.Encode(kStored))
                     .Set("currentAssociatedLevel", currentAssociatedLevel)
                     .Set("currentLineWord", currentLineWord)
                     .Set("alternateLineWord", alternateLineWord)
                     .Set("currentCell", currentCell)
                     .Set("raidNewsList", news)
                     .Set("raidDue", raidDue)
                     .Set("opponent", opponent.Encode(kStored))
                     .Set("loot", coinsOf)
                     .Set("smashed", opened));
}

void PiggyBankRaidProgress::Delete() {
  DeleteKey(kKey);
}
