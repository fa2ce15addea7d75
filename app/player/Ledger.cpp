#include "app/player/Ledger.h"

#include "app/App.h"
#include "app/due/Orders.h"
#include "app/player/Deeds.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Cipher.h"
#include "engine/data/Decimal.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"
#include "net/ServerHandler.h"
#include "platform/DeviceIdPlugin.h"

#include <random>

static Json& counted = PerWorld();  // the balances, as far as their changes are noted
static const Ledger::Once*& atWork = PerWorld(nullptr);  // the innermost
static std::string& comesBy = PerWorld();
static bool& hasAdded = PerWorld(false);  // since the last save

std::string Ledger::Device() {
  static constexpr std::string_view kKey = "ledger_device";
  const std::string device = Concat(App::Player()->uuid, " ", DeviceIdPlugin::GetOwnMark(), " ");
  std::string name = Prefs::GetString(kKey);
  // A phone that was restored has the settings of another one.
  if (!name.starts_with(device)) {
    name = Concat(device, std::random_device()() % 1'000'000'000);
    Prefs::SetString(kKey, name);
  }
  return name;
}

static constexpr std::string_view kTold = "times_told";  // {device: number}
static const JoinedSetting toldOnEach(kTold);

Json Ledger::By() {
  const std::string device = MarkOf(Device()).substr(0, 4);
  return Json().Add(device).Add(Prefs::GetJson(kTold)[device].Int());
}

void Ledger::NoteTold() {
  const Json by = By();
  const std::string device = by[size_t{0}].Text();
  Prefs::SetJson(kTold, Prefs::GetJson(kTold).Set(device, by[size_t{1}].Int() + 1));
}

Json Ledger::Sum(const Json& amounts, const Json& others, int sign) {
  Json sum = Json::EmptyObject();
  for (const auto& [name, reward, good] : kBalances)
    if (const Decimal amount = amounts[name].Decimal() + others[name].Decimal() * sign; amount != 0)
      sum.Set(name, amount);
  return sum;
}

Json Ledger::With(const Json& had, const Json& more, const Json& by) {
  Json sum = Sum(had, more);
  const Json& last = more.empty() ? had[kBy] : by;
  return sum.empty() || last.IsNull() ? sum : sum.Set(kBy, last);
}

static Json PresentBalances() {
  Json balances = Json::EmptyObject();
  const SettingsStore& settings = Settings::store();
  for (const auto& [name, reward, good] : Ledger::kBalances)
    balances.Set(name, Decimal(settings.GetInt(name)) + Json(settings.GetText(name)).Decimal());
  return balances;
}

// What has come to the balances since the last time.
static Json Added() {
  const Json before = std::exchange(counted, PresentBalances());
  return Ledger::Sum(counted, before, -1);
}

// The server may hear otherwise that he has had it, and this device never come back.
static void Note(const std::string& id, const Json& added) {
  if (id.empty() || id.starts_with(Ledger::kReceipt)) return;
  if (added.empty() && id.starts_with(Ledger::kLevel)) return;
  ServerHandler::SendSoon();
  Json known = Prefs::GetJson(Ledger::kById);
  Prefs::SetJson(Ledger::kById, known.Set(id, Ledger::With(known[id], added, Ledger::By())));
}

bool Ledger::WriteLine() {
  if (atWork || counted.IsNull()) return false;
  const Json added = Added();
  const std::string id = std::exchange(comesBy, {});
  const bool hasAddedAny = std::exchange(hasAdded, false) || !added.empty();
  if (added.empty() && id.empty()) return hasAddedAny;
  const Deeds::TimePasses noDeed;  // what it follows from may be one
  if (!id.empty()) return Note(id, added), hasAddedAny;
  Json lines = Prefs::GetJson(kLines), &line = lines.Edit(Device());
  const Json by = By(), before = line[kBy] == by ? line[kBefore] : Sum(line, {});
  line = Sum(line, added).Set("count", line["count"].Int() + 1).Set(kBy, by).Set(kBefore, before);
  Prefs::SetJson(kLines, lines);
  return true;
}

std::string Ledger::NewName() {
  const int next = Prefs::GetJson(kLines)[Device()]["count"].Int() + 1;
  return Concat(Device(), "|", next, "|", Orders::NewId());
}

bool Ledger::IsInLines(const Json& lines, std::string_view name) {
  if (name.starts_with(kPrice)) name.remove_prefix(kPrice.size());
  const std::vector<std::string> parts = Split(name, "|");
  return parts.size() == 3 && lines[parts[0]]["count"].Decimal() >= Json(parts[1]).Decimal();
}

static const Step beginning(kAllGames, App::Modules(), 1,
                            [](App&) { counted = PresentBalances(); });

// ---- what has an id ----

Ledger::Once::Once(std::string_view id) : id(id), around_(atWork) {
  around_ ? Note(around_->id, Added()) : void(hasAdded = WriteLine());
  if (counted.IsNull()) counted = PresentBalances();
  if (!id.empty()) draw_.emplace(id);
  atWork = this;
}

Ledger::Once::~Once() {
  Note(id, Added());
  atWork = around_;
}

std::string Ledger::AtWork() {
  return atWork ? atWork->id : "";
}

void Ledger::ComesBy(std::string_view id) {
  if (id.empty()) return;
  Note(comesBy, {});
  comesBy = id;
}

std::string Ledger::PutOff() {
  return std::exchange(comesBy, {});
}

bool Ledger::Has(std::string_view id) {
  return Prefs::GetJson(kById).Has(id) || Contains(Prefs::GetString(kMarks), MarkOf(id));
}

std::string Ledger::MarkOf(std::string_view id) {
  return Sha256(id).substr(0, 12);
}

void Ledger::PutAwayOldest() {
  const Json all = Prefs::GetJson(kById), lines = Prefs::GetJson(kLines);
  size_t left = all.size();
  if (left <= kLatest) return;
  const Deeds::TimePasses noDeed;
  Json latest;
  for (const auto& [id, amounts] : all.Members())
    if (left-- <= kLatest)
      latest.Set(id, amounts);
    else if (!IsInLines(lines, id))
      Prefs::SetString(kMarks, Prefs::GetString(kMarks) + MarkOf(id));
  Prefs::SetJson(kById, latest);
}

std::string Ledger::OfToday(std::string_view what) {
  return Concat(what, " ", DateTimeCheat::Today().Format("yyyy-MM-dd"));
}

static constexpr std::string_view kEarnedKey = "earned_last";

void Ledger::Earn(std::string_view what) {
  const std::string id = AtWork();
  Prefs::SetJson(kEarnedKey, Prefs::GetJson(kEarnedKey).Set(what, id.empty() ? NewName() : id));
}

std::string Ledger::Earned(std::string_view what) {
  return Concat(what, " ", Prefs::GetJson(kEarnedKey)[what].Text());
}
