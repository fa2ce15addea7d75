// The copy of the library on the game server. Each report of added books is an order. While one is
// open, the server's list lacks them, and is not asked for.

#include "app/App.h"
#include "app/due/FormerKey.h"
#include "app/due/Orders.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/scene/World.h"
#include "features/library/TheLibraryLogic.h"
#include "net/JsonApiRequester.h"
#include "net/NetworkConnectivityPinger.h"

namespace {

constexpr std::string_view kEconVersion = "lib_econ_ver", kAdded = "/skus";

struct Exchange {
  bool wantsLibrary = false;
  std::string askedFor;  // the player's id; a restored account has another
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
  return [changes = exchange.changes, lacksSome = Orders::IsOpen(kAdded)](const Json& answer) {
    if (changes == exchange.changes && !lacksSome)
      return TheLibraryLogic::PlayerBooksRequestServerResponse(answer);
    exchange.askedFor.clear();
  };
}

}  // namespace

// ---- telling ----

void TheLibraryLogic::PostAddedBookToServer(const Json& skus, bool purchased) {
  Json body = Json().Set("source", purchased ? "purchased" : "completed");
  skus.size() == 1 ? body.Set("sku", skus[size_t{0}]) : body.Set("skus", skus);
  body.Set("report_id", Orders::NewId());  // known for longer than the order's
  ++exchange.changes;
  Orders::Place(
      {.path = Concat("/api/word/libraries/{0}", kAdded), .body = body, .isPaid = purchased});
}

static const FormerKey queue(kLibraryGames, "lib_svr_q", [](std::string_view key) {
  for (const Json& added : Prefs::GetJson(key))
    TheLibraryLogic::PostAddedBookToServer(added["Skus"], added["Purchased"].Bool());
});

void TheLibraryLogic::PostCurrentUnlockTarget(std::string_view sku) {
  ++exchange.changes;
  if (CanSend())
    App::ApiRequester()->DoPost(Path("/current"), Json().Set("sku", sku), MergeUnlessOutdated());
}

// ---- asking ----

void TheLibraryLogic::AskWhenPossible() {
  if (exchange.wantsLibrary) RequestPlayerBooksFromServer();
}

void TheLibraryLogic::RequestPlayerBooksFromServer() {
  exchange.wantsLibrary = true;
  if (exchange.askedFor == App::Player()->id || !CanSend() || Orders::IsOpen(kAdded)) return;
  exchange.askedFor = App::Player()->id;
  App::ApiRequester()->DoGet(Path(), MergeUnlessOutdated());
}

void TheLibraryLogic::PlayerBooksRequestServerResponse(const Json& answer) {
  const Json& library = answer["library"];
  if (!answer["success"].Bool() || !library.IsObject()) return;

  const std::vector<std::string> earned = ReadSkus(library["completed"]);
  Books books = DeserializeBooksFromSkuList(earned);
  const Books bought = DeserializeBooksFromSkuCount(library["purchased"]);
  books.insert(books.end(), bought.begin(), bought.end());
  if (earned.size() >= SkusGrantedForCompletedBooks().size())
    SetSkusGrantedForCompletedBooks(earned);
  if (books.size() >= PlayerBooks().size()) SetPlayerBooks(std::move(books));
  if (PlayerBooks().empty() && MyEconVersion() != EconVersion) BackFill();
  if (const std::string target = library["current"].Text(); !target.empty())
    SetCurrentBookUnlockTarget(target);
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
  PostAddedBookToServer(WriteSkus(skus), false);
}
