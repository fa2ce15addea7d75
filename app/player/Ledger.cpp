/*
 * Finds out what has come to the balances by comparing those in the settings with the ones counted
 * last, and books it. Added() compares and moves `counted` on, so a difference is handed out once:
 * to the id of the innermost Once, or outside of any to this device's line, when WriteLine runs.
 * So a Once settles what came before it, then puts itself in `atWork`, and settles its own at its
 * end. Ids have a setting each until PutAwayOldest leaves only marks of the oldest; Has looks in
 * both. Before the first count, WriteLine does nothing.
 */
#include "app/player/Ledger.h"

#include "app/App.h"
#include "app/due/Orders.h"
#include "app/player/Deeds.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Cipher.h"
#include "engine/data/Decimal.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"
#include "net/ServerHandler.h"
#include "platform/DeviceIdPlugin.h"

#include <algorithm>
#include <random>

static Json& counted = PerWorld();  // the balances, as far as their changes are noted
static const Ledger::Once*& atWork = PerWorld(nullptr);  // the innermost
static bool& hasAdded = PerWorld(false);                 // since the last save

// The stored name must begin with the present uuid and own mark; if either has changed, a new
// number is drawn and the device goes on with a new line.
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

// From now on By() gives another pair, so the next WriteLine begins a new `before`.
void Ledger::NoteTold() {
  const Json by = By();
  const std::string device = by[size_t{0}].Text();
  Prefs::SetJson(kTold, Prefs::GetJson(kTold).Set(device, by[size_t{1}].Int() + 1));
}

// Reads only the names in kBalances, so a line's count, `by` and `before` drop out. With sign -1,
// 130 against 100 gives 30, and equal amounts give nothing: an empty result means no change.
Json Ledger::Sum(const Json& amounts, const Json& others, int sign) {
  Json sum = Json::EmptyObject();
  for (const auto& [name, reward, good] : kBalances)
    if (const Decimal amount = amounts[name].Decimal() + others[name].Decimal() * sign; amount != 0)
      sum.Set(name, amount);
  return sum;
}

Json Ledger::With(const Json& had, const Json& more, const Json& by) {
  Json sum = Sum(had, more);
  // If nothing more came, whoever gave last stays named.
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
  // Counting and remembering are one step; a second call right after it finds nothing.
  const Json before = std::exchange(counted, PresentBalances());
  return Ledger::Sum(counted, before, -1);
}

// The server may hear otherwise that he has had it, and this device never come back.
static void Note(const std::string& id, const Json& added) {
  if (id.empty() || id.starts_with(Ledger::kReceipt)) return;
  if (added.empty() && id.starts_with(Ledger::kLevel)) return;
  ServerHandler::SendSoon();
  const std::string key = Concat(Ledger::kHad, id);
  Json had = Prefs::GetJson(key);
  // The time is set only at the first note, and later amounts are added to the same entry. An
  // entry without amounts is written too, as its key alone answers Has.
  if (had.IsNull()) had.Add(DateTimeCheat::UtcNow().unixSeconds()).Add({});
  Prefs::SetJson(key, had.Set(1, Ledger::With(had[1], added, Ledger::By())));
}

bool Ledger::WriteLine() {
  // What comes during a Once belongs to its id; counting it here would put it in the line.
  if (atWork || counted.IsNull()) return false;
  const Json added = Added();
  // Begin may have written the line ahead of the save; this passes its answer on to the next
  // caller.
  const bool hadAdded = std::exchange(hasAdded, false);
  if (added.empty()) return hadAdded;
  const Deeds::TimePasses noDeed;  // what it follows from may be one
  Json lines = Prefs::GetJson(kLines), &line = lines.Edit(Device());
  // `before` holds the totals from when this `by` began. With 100 credits and a new `by`, adding
  // 20 gives 120 and before 100; adding 5 more gives 125, and before stays 100.
  const Json by = By(), before = line[kBy] == by ? line[kBefore] : Sum(line, {});
  line = Sum(line, added).Set("count", line["count"].Int() + 1).Set(kBy, by).Set(kBefore, before);
  Prefs::SetJson(kLines, lines);
  return true;
}

void Ledger::NoteRecharged(int spins) {
  Json lines = Prefs::GetJson(kLines), &line = lines.Edit(Device());
  line.Set(kRecharged, line[kRecharged].Int() + spins);
  Prefs::SetJson(kLines, lines);
}

// Bears the number of the line to be written next: at count 7 the name says 8, and IsInLines is
// true for lines whose count for this device is 8 or more.
std::string Ledger::NewName() {
  const int next = Prefs::GetJson(kLines)[Device()]["count"].Int() + 1;
  return Concat(Device(), "|", next, "|", Orders::NewId());
}

bool Ledger::IsInLines(const Json& lines, std::string_view name) {
  if (name.starts_with(kPrice)) name.remove_prefix(kPrice.size());
  const std::vector<std::string> parts = Split(name, "|");
  return parts.size() == 3 && lines[parts[0]]["count"].Decimal() >= Json(parts[1]).Decimal();
}

static constexpr std::string_view kAllById = "balances_by_id", kAllMarks = "marks_of_ids";
static constexpr size_t kMarkSize = 12;

static const Step beginning(kAllGames, App::Modules(), 1, [](App&) {
  counted = PresentBalances();
  if (!Prefs::HasKey(kAllById) && !Prefs::HasKey(kAllMarks)) return;
  const auto isWhole = [](std::string_view key) { return key == kAllById || key == kAllMarks; };
  // The two whole texts are deleted last, since they hold the ids until the parts are put back.
  WholePlayer::PutBack(Ledger::InParts(WholePlayer::Copy(isWhole)));
  for (const std::string_view key : {kAllById, kAllMarks}) Prefs::DeleteKey(key);
});

// ---- what has an id ----

void Ledger::Once::Begin() {
  around_ = atWork;
  // Must come before `atWork` changes: the amounts so far go to the outer id, and WriteLine
  // refuses while a Once is at work.
  around_ ? Note(around_->id, Added()) : void(hasAdded = WriteLine());
  if (counted.IsNull()) counted = PresentBalances();
  if (!id.empty()) draw_.emplace(id);
  atWork = this;
}

Ledger::Once::~Once() {
  // A Once made with an empty text never began, so it has nothing to settle.
  if (atWork != this) return;
  Note(id, Added());
  atWork = around_;
}

std::string Ledger::AtWork() {
  return atWork ? atWork->id : "";
}

bool Ledger::Has(std::string_view id) {
  if (Prefs::HasKey(Concat(kHad, id))) return true;
  const std::string mark = MarkOf(id);
  return Contains(Prefs::GetString(KeyOfMark(mark)), mark);
}

Json Ledger::Had(std::string_view begins) {
  Json all;
  const std::string from = Concat(kHad, begins);
  const SettingsStore::Values& settings = Settings::store().all();
  for (auto one = settings.lower_bound(from); one != settings.end() && one->first.starts_with(from);
       ++one)
    all.Set(one->first.substr(kHad.size()), Prefs::GetJson(one->first)[1]);
  return all;
}

std::string Ledger::MarkOf(std::string_view id) {
  return Sha256(id).substr(0, kMarkSize);
}

std::string Ledger::KeyOfMark(std::string_view mark) {
  return Concat("~marks ", mark.substr(0, 2));
}

void Ledger::PutAwayOldest() {
  const SettingsStore::Values& settings = Settings::store().all();
  // '!' follows the space in ASCII, so the range holds just the keys that begin with kHad.
  const auto first = settings.lower_bound(kHad), last = settings.lower_bound("~had!");
  const auto tooMany = std::distance(first, last) - kLatest;
  // At 4099 entries nothing happens; at 4100 the oldest 100 go.
  if (tooMany < kAtATime) return;
  const Deeds::TimePasses noDeed;
  using Had = SettingsStore::Values::value_type;
  std::vector<const Had*> all;
  for (auto one = first; one != last; ++one) all.push_back(&*one);
  // Compares texts, not numbers, which works while all times have ten digits.
  std::ranges::nth_element(all, all.begin() + tooMany, {}, &Had::second);  // they begin with a time
  all.resize(size_t(tooMany));
  const Json lines = Prefs::GetJson(kLines);
  for (const Had* const one : all) {
    const std::string id = one->first.substr(kHad.size()), mark = MarkOf(id),
                      place = KeyOfMark(mark);
    // A name that the lines already cover needs no mark, as IsInLines still knows it.
    if (!IsInLines(lines, id)) Prefs::SetString(place, Prefs::GetString(place) + mark);
    Prefs::DeleteKey(Concat(kHad, id));
  }
}

Json Ledger::InParts(Json save) {
  constexpr int64_t kEarlier = 1'000'000'000;  // than all others
  const Json texts = save["texts"], had = WholePlayer::In(save, kAllById);
  const std::string marks = texts[kAllMarks].Text();
  if (had.empty() && marks.empty()) return save;
  Json& parts = save.Edit("texts");
  // The growing size keeps the ids in their order, and ten digits keep them sortable as texts
  // beside real times.
  for (const auto& [id, amounts] : had.Members())
    parts.Set(Concat(kHad, id), Json().Add(kEarlier + int64_t(parts.size())).Add(amounts).Write());
  for (size_t at = 0; at < marks.size(); at += kMarkSize) {
    const std::string mark = marks.substr(at, kMarkSize), key = KeyOfMark(mark);
    parts.Set(key, parts[key].Text() + mark);
  }
  for (const std::string_view key : {kAllById, kAllMarks}) parts.Remove(key);
  return save;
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
