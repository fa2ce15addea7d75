/*
 * Keeps one run of the raid, converts its records to and from JSON, and opens the bank after a
 * purchase. The same profile record serves the prefs and the server, but each marks a made-up
 * account in its own way, so Encode and Decode ask which side they deal with. OpenBank changes the
 * bank, then saves it, then reports it.
 */
#include "events/piggyraid/PiggyBankRaidProgress.h"

#include "app/player/Prefs.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/offer/EventSale.h"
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
DESCRIBE(PiggyBankRaidProgress) {
  Field("eventId", &Described::eventId).Mark("run");
  Field("eventTimestamp", &Described::eventTimestamp).Mark("run", "timestamp");
  FIELDS(isMaxPiggyPurchased, player);
  FIELDS(currentAssociatedLevel, currentLineWord, alternateLineWord, currentCell);
  Field("raidNewsList", &Described::raidNewsList).Mark("if any", "null");
  FIELDS(raidDue, opponent);
  Field("loot", &Described::loot).Mark("if any", "null");
  Field("smashed", &Described::smashed).Mark("if any", "null");
}

static constexpr auto kStored = EncodableModel::TemplateModel::Keystash;

Json PiggyBankRaidPlayerProfile::Encode(TemplateModel destination) const {
  Json map = EncodableModel::Encode(destination);
  // Stores the combined answer, not the bare flag. autoCreated is no described field, so a profile
  // made up by the server would otherwise come back from the prefs as a real player.
  if (destination == kStored) map.Set("IsDummyAccount", IsDummyAccount());
  return map;
}

bool PiggyBankRaidPlayerProfile::Decode(const Json& map, TemplateModel source) {
  // Each source sets a different flag, and IsDummyAccount accepts either. The server's mark is
  // read as text, in upper or lower case.
  if (source == kStored)
    isDummyAccount = map["IsDummyAccount"].Bool();
  else
    autoCreated = EqualsIgnoreCase(map["auto_created"].Text(), "true");
  return EncodableModel::Decode(map, source);
}

std::vector<PiggyBankRaidNewsArticle> PiggyBankRaidNewsArticle::ListOf(const Json& articles) {
  std::vector<PiggyBankRaidNewsArticle> list;
  // Entries that are not objects are skipped, and the rest keep their order.
  for (const Json& article : articles)
    if (article.IsObject()) list.emplace_back().Decode(article);
  return list;
}

int PiggyBankRaidProgress::BankLevel() const {
  // Needed because OpenBank counts one past the top: after the last bank player.bankLevel is 6,
  // while this still gives 5 for the package and the report.
  return std::clamp(player.bankLevel, 1, PiggyBankRaidEcon::MAX_BANK_LEVEL);
}

std::string PiggyBankRaidProgress::PackageId() const {
  return Format("id_piggybank_raid_{0}", BankLevel());
}

bool PiggyBankRaidProgress::OpenBank(const PurchaseModel& purchase) {
  // At level 2 just id_piggybank_raid_2 opens the bank, which then is empty and at level 3. The
  // same package delivered again no longer fits and changes nothing.
  if (purchase.id != PackageId() || EventSale::WasInAnotherRun(purchase, eventId)) return false;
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
