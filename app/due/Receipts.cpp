#include "app/due/Receipts.h"

#include "app/due/SettledIds.h"
#include "app/player/Ledger.h"
#include "app/player/WholePlayer.h"
#include "platform/DeviceIdPlugin.h"

// What the store reports after so many others is acknowledged, and gives nothing anyhow.
static const SettledIds grantedTokens(Receipts::kGranted, 200);

// A new installation is the same device; one that was set up from this one's backup is another.
static constexpr std::string_view kBoughtOn = "bought_on";
static std::string ThisDevice() {
  return Ledger::MarkOf(DeviceIdPlugin::GetOwnMark());
}

bool Receipts::Has(std::string_view token) {
  if (token.empty() || Due().Has(token)) return false;
  return grantedTokens.Has(token) || Prefs::GetJson(kReceipts).Has(token);
}

void Receipts::Add(std::string_view token, const Json& goods) {
  grantedTokens.Add(token);
  Prefs::SetJson(kUnknown, UnknownToServer().Set(token, goods));
  Json due = Due(), kept = goods;
  if (goods.IsObject() && due.Has(token))
    for (const std::string_view from : {Ledger::kBy, kBoughtOn}) kept.Set(from, due[token][from]);
  else if (goods.IsObject())
    kept.Set(Ledger::kBy, Ledger::By()).Set(kBoughtOn, ThisDevice());
  if (due.Remove(token)) Prefs::SetJson(kCameAlong, due);
  if (!kept.IsNull()) Prefs::SetJson(kReceipts, Prefs::GetJson(kReceipts).Set(token, kept));
}

Json Receipts::In(const Json& save) {
  Json all = Json::EmptyObject();
  for (const std::string_view key : {kReceipts, kCameAlong}) {
    const Json some = WholePlayer::In(save, key);
    for (const auto& [token, goods] : some.Members()) all.Set(token, goods);
  }
  return all;
}

void Receipts::ComeFrom(const Json& earlier) {
  Json due = Due();
  for (const auto& [token, goods] : earlier.Members()) {
    if (Has(token) || goods[kBoughtOn].Text(ThisDevice()) != ThisDevice()) continue;
    due.Set(token, goods.IsObject() ? Json(goods).Set(kBoughtOn, "") : goods);
  }
  if (due.size() > 0) Prefs::SetJson(kCameAlong, due);
}

void Receipts::ServerKnows(const Json& unknownThen) {
  Json unknown = UnknownToServer();
  for (const auto& [token, goods] : unknownThen.Members()) unknown.Remove(token);
  Prefs::SetJson(kUnknown, unknown);
}
