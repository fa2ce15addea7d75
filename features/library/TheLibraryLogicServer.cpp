// The copy of the library on the game server. Added books wait in a stored queue until the server
// has taken them, and count meanwhile as if it had.

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Random.h"
#include "engine/data/SettingsStore.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "features/library/TheLibraryLogic.h"
#include "net/JsonApiRequester.h"
#include "net/NetworkConnectivityPinger.h"

#include <algorithm>

namespace {

constexpr std::string_view kQueue = "lib_svr_q", kEconVersion = "lib_econ_ver";
// Names the report at the head of the queue, so that the server knows one that comes again because
// its answer was lost.
constexpr std::string_view kReportId = "lib_svr_q_id";
constexpr float kTimeToSave = 0.25f;  // after which the disk has seldom anything left to do
constexpr int kFirstPause = 2, kLongestPause = 300;  // seconds

struct Exchange {
  bool wantsLibrary = false;
  std::string askedFor;  // the player's id; a restored account has another
  bool IsPosting = false;
  bool mayHaveItems = true;  // spares reading the queue
  DateTime failedAt;
  int pause = 0;
  int changes = 0;  // told to the server; an answer from before the last one is out of date
} exchange;
const ResetWith resetTheLibraryLogicServer([] { exchange = {}; });

int MyEconVersion() {
  return Prefs::GetInt(kEconVersion);
}

bool CanSend() {
  return App::Player()->id != " " && App::ApiRequester() && App::ApiRequester()->Reachable() &&
         NetworkConnectivityPinger::Connected();
}

std::string Path(std::string_view end = {}) {
  return Concat("/api/word/libraries/", EscapeUrl(App::Player()->id), end);
}

JsonApiRequester::OnComplete MergeUnlessOutdated() {
  return [changes = exchange.changes](const Json& answer) {
    if (changes == exchange.changes)
      return TheLibraryLogic::PlayerBooksRequestServerResponse(answer);
    exchange.askedFor.clear();
  };
}

}  // namespace

void TheLibraryLogic::SendWhatWaits() {
  if (!exchange.wantsLibrary) return;
  RequestPlayerBooksFromServer();
  const DateTime now = DateTimeCheat::UtcNow();
  if (now < exchange.failedAt || (now - exchange.failedAt).totalSeconds() >= exchange.pause)
    DoPostNextQueuedItem();
}

// ---- telling ----

std::vector<TheLibraryServerQueuedItem> TheLibraryLogic::QueuedItems() {
  std::vector<TheLibraryServerQueuedItem> items;
  for (const Json& item : Prefs::GetJson(kQueue))
    items.push_back({ReadSkus(item["Skus"]), item["Purchased"].Bool()});
  return items;
}

void TheLibraryLogic::EnqueuePost(const TheLibraryServerQueuedItem& item) {
  Json queue = Prefs::GetJson(kQueue);
  if (!queue.IsArray()) queue = Json::EmptyArray();
  queue.Add(Json().Set("Skus", WriteSkus(item.Skus)).Set("Purchased", item.Purchased));
  exchange.mayHaveItems = true;
  Prefs::SetString(kQueue, queue.Write());
}

void TheLibraryLogic::DequeuePost() {
  if (Json queue = Prefs::GetJson(kQueue); queue.IsArray() && queue.Remove(size_t{0}))
    Prefs::SetString(kQueue, queue.Write());
  Prefs::DeleteKey(kReportId);
  ++exchange.changes;
}

void TheLibraryLogic::PostAddedBookToServer(std::vector<std::string> skus, bool purchased) {
  EnqueuePost({std::move(skus), purchased});
  DoPostNextQueuedItem();
}

void TheLibraryLogic::DoPostNextQueuedItem() {
  if (!exchange.mayHaveItems || exchange.IsPosting || !CanSend()) return;
  const auto items = QueuedItems();
  exchange.mayHaveItems = !items.empty();
  if (items.empty()) return;
  if (!Prefs::HasKey(kReportId))
    Prefs::SetString(kReportId, Concat(DateTimeCheat::UtcNow().ticks(), "-", Random().Next()));

  exchange.IsPosting = true;
  Tween::Delay(nullptr, kTimeToSave, [item = items.front()] { Post(item); }).InRealTime();
}

// The disk comes first: a book that only the server knew of would come back unpaid after a crash.
void TheLibraryLogic::Post(const TheLibraryServerQueuedItem& item) {
  Json body = Json().Set("source", item.Purchased ? "purchased" : "completed");
  item.Skus.size() == 1 ? body.Set("sku", item.Skus[0]) : body.Set("skus", WriteSkus(item.Skus));
  body.Set("report_id", Prefs::GetString(kReportId));
  if (!Settings::store().FlushNow() ||
      !App::ApiRequester()->DoPost(Path("/skus"), body, &BookAddedServerResponse))
    BookAddedServerResponse({});
}

void TheLibraryLogic::BookAddedServerResponse(const Json& answer) {
  exchange.IsPosting = false;
  if (!answer["success"].Bool()) {
    exchange.pause = std::clamp(exchange.pause * 2, kFirstPause, kLongestPause);
    exchange.failedAt = DateTimeCheat::UtcNow();
    return;
  }
  exchange.pause = 0;
  DequeuePost();
  DoPostNextQueuedItem();
}

void TheLibraryLogic::PostCurrentUnlockTarget(std::string_view sku) {
  ++exchange.changes;
  if (CanSend())
    App::ApiRequester()->DoPost(Path("/current"), Json().Set("sku", sku), MergeUnlessOutdated());
}

// ---- asking ----

void TheLibraryLogic::RequestPlayerBooksFromServer() {
  exchange.wantsLibrary = true;
  if (exchange.askedFor == App::Player()->id || !CanSend()) return;
  exchange.askedFor = App::Player()->id;
  App::ApiRequester()->DoGet(Path(), MergeUnlessOutdated());
}

void TheLibraryLogic::PlayerBooksRequestServerResponse(const Json& answer) {
  const Json& library = answer["library"];
  if (!answer["success"].Bool() || !library.IsObject()) return;

  std::vector<std::string> earned = ReadSkus(library["completed"]), boughtSince;
  std::string target = library["current"].Text();
  auto waiting = QueuedItems();
  const bool firstIsTaken =
      Prefs::HasKey(kReportId) && library["last_report_id"].Text() == Prefs::GetString(kReportId);
  if (firstIsTaken && !waiting.empty()) waiting.erase(waiting.begin());
  for (const auto& [skus, purchased] : waiting) {
    std::ranges::copy(skus, std::back_inserter(purchased ? boughtSince : earned));
    if (!purchased) target.clear();  // that of a book which is finished by now
  }

  Books books = DeserializeBooksFromSkuList(earned);
  for (const Books& more : {DeserializeBooksFromSkuCount(library["purchased"]),
                            DeserializeBooksFromSkuList(boughtSince)})
    books.insert(books.end(), more.begin(), more.end());
  if (earned.size() >= SkusGrantedForCompletedBooks().size())
    SetSkusGrantedForCompletedBooks(earned);
  if (books.size() >= PlayerBooks().size()) SetPlayerBooks(std::move(books));
  if (PlayerBooks().empty() && MyEconVersion() != EconVersion) BackFill();
  if (!target.empty()) SetCurrentBookUnlockTarget(target);
}

// For who finished books of levels before there was a library.
void TheLibraryLogic::BackFill() {
  Prefs::SetInt(kEconVersion, EconVersion);
  Books books;
  std::vector<std::string> skus;
  for (int left = LifetimeBooksEarned(); left > 0; --left) {
    const BookInfo* const book = GetRandomBook();
    if (!book) break;
    books.push_back(book);
    skus.push_back(book->SKU);
  }
  if (books.empty()) return;
  SetPlayerBooks(std::move(books));
  PostAddedBookToServer(std::move(skus), false);
}
