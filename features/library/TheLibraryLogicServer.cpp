// The copy of the library on the game server. Added books wait in a stored queue, from which one
// report after the other becomes an order. Until the server has taken them, they count as if it
// had.

#include "app/App.h"
#include "app/due/Orders.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/scene/World.h"
#include "features/library/TheLibraryLogic.h"
#include "net/JsonApiRequester.h"
#include "net/NetworkConnectivityPinger.h"

#include <algorithm>

namespace {

constexpr std::string_view kQueue = "lib_svr_q", kEconVersion = "lib_econ_ver";
constexpr std::string_view kAdded = "/skus";  // the end of the path
// Names the report at the head of the queue. The library of the server says which it knows.
constexpr std::string_view kReportId = "lib_svr_q_id";

struct Exchange {
  bool wantsLibrary = false;
  std::string askedFor;  // the player's id; a restored account has another
  bool mayOrder = true;  // spares reading the queue
  int changes = 0;       // told to the server; an answer from before the last one is out of date
}& exchange = PerWorld();

int MyEconVersion() {
  return Prefs::GetInt(kEconVersion);
}

bool CanSend() {
  return App::Player()->IsKnownToServer() && App::ApiRequester() &&
         App::ApiRequester()->Reachable() && NetworkConnectivityPinger::Connected();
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
  DoPostNextQueuedItem();
}

// ---- telling ----

TheLibraryServerQueuedItem TheLibraryLogic::Ordered(const Json& body) {
  return {body.Has("sku") ? std::vector{body["sku"].Text()} : ReadSkus(body["skus"]),
          body["source"].Text() == "purchased"};
}

std::vector<TheLibraryServerQueuedItem> TheLibraryLogic::QueuedItems() {
  std::vector<TheLibraryServerQueuedItem> items;
  for (const Json& body : Orders::AllOpen(Path(kAdded))) items.push_back(Ordered(body));
  for (const Json& item : Prefs::GetJson(kQueue))
    items.push_back({ReadSkus(item["Skus"]), item["Purchased"].Bool()});
  return items;
}

void TheLibraryLogic::EnqueuePost(const TheLibraryServerQueuedItem& item) {
  Json queue = Prefs::GetJson(kQueue);
  if (!queue.IsArray()) queue = Json::EmptyArray();
  queue.Add(Json().Set("Skus", WriteSkus(item.Skus)).Set("Purchased", item.Purchased));
  Prefs::SetJson(kQueue, queue);
}

void TheLibraryLogic::PostAddedBookToServer(std::vector<std::string> skus, bool purchased) {
  EnqueuePost({std::move(skus), purchased});
  exchange.mayOrder = true;
}

void TheLibraryLogic::DoPostNextQueuedItem() {
  if (!exchange.mayOrder || !App::Player()->IsKnownToServer()) return;
  exchange.mayOrder = false;
  Json queue = Prefs::GetJson(kQueue);
  if (!queue.IsArray() || queue.empty() || Orders::IsOpen(Path(kAdded))) return;
  if (!Prefs::HasKey(kReportId)) Prefs::SetString(kReportId, Orders::NewId());

  const Json &first = queue[size_t{0}], &skus = first["Skus"];
  Json body = Json().Set("source", first["Purchased"].Bool() ? "purchased" : "completed");
  skus.size() == 1 ? body.Set("sku", skus[size_t{0}]) : body.Set("skus", skus);
  body.Set("report_id", Prefs::GetString(kReportId));
  if (!Orders::Place({Path(kAdded), body}, &BookAddedServerResponse)) return;
  queue.Remove(size_t{0});
  Prefs::SetJson(kQueue, queue);
}

void TheLibraryLogic::BookAddedServerResponse(const Json& answer) {
  if (!answer["success"].Bool()) return;
  Prefs::DeleteKey(kReportId);
  ++exchange.changes;
  exchange.mayOrder = true;
}

// What was refused too often waits for the next book, or the next start.
void TheLibraryLogic::OnOrderSettledLate(const Orders::Order& order, const Json& answer) {
  if (order.path != Path(kAdded)) return;
  if (!answer["success"].Bool()) EnqueuePost(Ordered(order.body));
  BookAddedServerResponse(answer);
}

static const Step addedLate(kLibraryGames, Orders::SettledLate(), 0,
                            &TheLibraryLogic::OnOrderSettledLate);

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
