// The shop: eight books for golden apples, drawn anew each day, and packs for gems.

#include "app/due/Price.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "common/Localization.h"
#include "common/RandomSet.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "engine/data/Random.h"
#include "features/library/TheLibraryLogic.h"
#include "net/ServerHandler.h"

#include <algorithm>

using enum BookRarity;

static constexpr BookRarity PurchasableRarityDispersion[] = {Common,   Common,   Common, Common,
                                                             Uncommon, Uncommon, Rare,   SuperRare};
// Once a pack has this many common books, the rest are uncommon or better.
static constexpr int kMostCommonInPack = 3;
static constexpr std::string_view kOffer = "lib_buy_books", kDrawnAt = "lib_buy_time",
                                  kBought = "lib_pur_books", kPacks = "lib_lft_bpks",
                                  kFromPacks = "lib_bfp", kVersion = "tl_version";

// ---- the offer ----

// Rather one for a collection that the player has begun, and none twice while there are others.
static const BookInfo* DrawForSlot(BookRarity rarity, const Books& offer) {
  const BooksByName owned = TheLibraryLogic::PlayerBooksByCollection();
  Books wanted, unused;
  for (const BookInfo* book : BookList::BookInfosList()) {
    if (book->Rarity != rarity || TheLibraryLogic::ListContainsBook(offer, *book)) continue;
    unused.push_back(book);
    if (!owned.Of(book->Collection).empty()) wanted.push_back(book);
  }
  if (!wanted.empty()) return Random().Pick(wanted);
  // When the offer already has every book of this rarity, one is repeated to keep the slot filled.
  // With three common books in the catalogue, the fourth common slot gets one of them again.
  return unused.empty() ? TheLibraryLogic::GetRandomBookByRarity(rarity) : Random().Pick(unused);
}

// More than a read: when the time is over, or no known book is left in the stored offer, it draws
// and stores a new one. The offer is kept as counts, so later calls may give the books in another
// order than the call that drew them.
Books TheLibraryLogic::PurchasableBooks() {
  Books offer = DeserializeBooksFromSkuCount(Prefs::GetJson(kOffer));
  if (!offer.empty() && DateTimeCheat::UtcNow() <= NextPurchasableRefreshDate()) return offer;

  offer.clear();
  for (const BookRarity rarity : PurchasableRarityDispersion)
    if (const BookInfo* const book = DrawForSlot(rarity, offer)) offer.push_back(book);
  // These purchases belong to the old offer. If they stayed, a book drawn again would count as
  // already bought.
  SetPurchasedBooksInPeriod({});
  Prefs::SetJson(kOffer, SerializeBooksToSkuCount(offer));
  SetLastPurchasableRefreshDate(DateTimeCheat::UtcNow());
  return offer;
}

int TheLibraryLogic::CountNewPurchasableBooks() {
  return int(std::ranges::count_if(PurchasableBooks(), [](const BookInfo* book) {
    return !ListContainsBook(PlayerBooks(), *book);
  }));
}

// A time from before TL_Version and a damaged one begin anew.
DateTime TheLibraryLogic::LastPurchasableRefreshDate() {
  // Without a stored time the refresh is long overdue.
  if (!Prefs::HasKey(kDrawnAt)) return DateTime::Earliest();
  DateTime drawnAt = Prefs::GetTime(kDrawnAt, DateTime::Latest());
  // A missing version reads as 1. Such a period starts again from now, and the setter below writes
  // the version, so this happens once.
  if (Prefs::GetInt(kVersion, 1) < TL_Version)
    drawnAt = DateTimeCheat::UtcNow();
  else if (!TrueTime::MendKept(drawnAt))
    return drawnAt;
  SetLastPurchasableRefreshDate(drawnAt);
  return drawnAt;
}

// Time and version belong together: with an older version beside it, the time would be replaced by
// the present one at the next read.
void TheLibraryLogic::SetLastPurchasableRefreshDate(DateTime time) {
  Prefs::SetTime(kDrawnAt, time);
  Prefs::SetInt(kVersion, TL_Version);
}

DateTime TheLibraryLogic::NextPurchasableRefreshDate() {
  // Worked out at each call, so a changed number of hours also moves the end of the running
  // period. At 24, an offer drawn at 10:00 lasts until 10:00 the next day.
  return LastPurchasableRefreshDate() + TimeSpan::FromHours(PurchasableBookRefreshTimeHours);
}

Books TheLibraryLogic::PurchasedBooksInPeriod() {
  return DeserializeBooksFromSkuCount(Prefs::GetJson(kBought));
}

void TheLibraryLogic::SetPurchasedBooksInPeriod(const Books& books) {
  Prefs::SetJson(kBought, SerializeBooksToSkuCount(books));
}

void TheLibraryLogic::AddPurchasedBookForPeriod(const BookInfo& book) {
  Books bought = PurchasedBooksInPeriod();
  bought.push_back(&book);
  SetPurchasedBooksInPeriod(bought);
}

bool TheLibraryLogic::BookAlreadyPurchased(const BookInfo& book) {
  return ListContainsBook(PurchasedBooksInPeriod(), book);
}

// ---- buying ----

bool TheLibraryLogic::BuyBook(const BookInfo& book) {
  // Goes into the key of the price: with two copies owned it ends in 3. Trying again for the same
  // copy gives the same key, and the next copy gets a new one.
  const auto owned = std::ranges::count(PlayerBooks(), &book);
  const Price price{.amount = BookEcon[book.Rarity].GoldenAppleCost,
                    .currency = CurrencyType::goldenCurrency,
                    .source = Format("Book {0}", book.Rarity),
                    .facts = Json().Set("Book Purchased", book.TitleAndAuthor()),
                    .once = Concat("book ", book.TitleAndAuthor(), " ", owned + 1)};
  // Nothing has been given or marked before this, so a refused charge changes nothing in the
  // library.
  if (!price.Charge()) return false;
  AddBookToPlayer(book, true);
  AddPurchasedBookForPeriod(book);

  // The earlier notice is withdrawn first, as several books may be bought in one period.
  LocalNotificationsPlugin::KillNotification(NotificationType::NEW_LIBRARY_BOOKS);
  LocalNotificationsPlugin::PostNotification(
      NotificationType::NEW_LIBRARY_BOOKS, NextPurchasableRefreshDate(),
      Localization::Localize("notif_new_library_books", "New books are available!"));
  PlayerHooks::Get().profileChanged.Run(true);
  return true;
}

// Each book's rarity is rolled among those from a lowest one upwards, which relies on BookRarity
// rising from Common to SuperRare. In a pack of five that starts with three common books, the
// fourth is at least uncommon. The last is at least rare if none was before it, so a pack of one
// is always rare or better.
static Books DrawPack(int size) {
  Books pack;
  int commons = 0;
  bool hasRare = false;
  for (int left = size; left > 0; --left) {
    const BookRarity least = left == 1 && !hasRare          ? Rare
                             : commons >= kMostCommonInPack ? Uncommon
                                                            : Common;
    RandomSet rarities;
    for (const auto& [rarity, econ] : TheLibraryLogic::BookEcon)
      if (rarity >= least) rarities.add(int(rarity), float(econ.FreeBookChance));
    const auto rarity = BookRarity(rarities.roll());
    commons += rarity == Common;
    hasRare |= rarity >= Rare;
    if (const BookInfo* const book = TheLibraryLogic::GetRandomBookByRarity(rarity))
      pack.push_back(book);
  }
  return pack;
}

Books TheLibraryLogic::BuyBookPack(int packSize) {
  // Drawn before paying, so that an empty catalogue costs no gems. If the charge fails the pack is
  // dropped, and the next try draws another.
  const Books pack = DrawPack(packSize);
  const Price price{BookPackGemCost, CurrencyType::gems, Format("{0} Book Pack", packSize)};
  if (pack.empty() || !price.Charge()) return {};
  for (const BookInfo* book : pack) {
    AddBookToPlayer(*book, true);
    // A book from a pack that is also on offer counts as already bought there.
    AddPurchasedBookForPeriod(*book);
  }
  SetLifetimeBookPacksPurchased(LifetimeBookPacksPurchased() + 1);
  // Adds the books really given, which may be fewer than packSize. LifetimeBooksPurchased
  // subtracts this number to find those bought singly.
  SetLifetimeBooksPurchasedInPacks(LifetimeBooksPurchasedInPacks() + int(pack.size()));
  ServerHandler::SendSoon();
  return pack;
}

int TheLibraryLogic::LifetimeBookPacksPurchased() {
  return Prefs::GetInt(kPacks);
}
void TheLibraryLogic::SetLifetimeBookPacksPurchased(int packs) {
  Prefs::SetInt(kPacks, packs);
}
int TheLibraryLogic::LifetimeBooksPurchasedInPacks() {
  return Prefs::GetInt(kFromPacks);
}
void TheLibraryLogic::SetLifetimeBooksPurchasedInPacks(int books) {
  Prefs::SetInt(kFromPacks, books);
}
