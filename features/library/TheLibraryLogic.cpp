/*
 * Keeps the player's books, hands out the free one for each finished book of levels and works out
 * sets and score. Owned books are stored as a count for each SKU and read into a list on first
 * use. Changes to them go through SetPlayerBooks, which writes the settings, replaces the list and
 * drops the remembered number of full sets. Free books go in a circle: a target is picked or
 * chosen, GrantTargetBook gives it out and clears it, and the choices stored then supply the next
 * target. Score and progress are worked out anew at each call from the list, the catalogue and the
 * economy.
 */
#include "features/library/TheLibraryLogic.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/econ/FeatureEcon.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "common/RandomSet.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "words/levels/ChapterBookLogic.h"

#include <algorithm>

using enum BookRarity;

static constexpr std::string_view kBooks = "player_library_books";
static const JoinedSetting joinedBooks(kBooks);
static constexpr std::string_view kHistory = "lib_skus_per_ch";
static constexpr std::string_view kTarget = "lib_tgt_sku";
static constexpr std::string_view kChoice = "lib_open_choice";
static constexpr int kMostCopies = 10'000;  // more can only come from a damaged record

// ---- economy ----

std::map<BookRarity, BookEconInfo>& TheLibraryLogic::BookEcon =
    PerWorld(std::map<BookRarity, BookEconInfo>{{Common, {Common, 25, 100, 56}},
                                                {Uncommon, {Uncommon, 50, 350, 27}},
                                                {Rare, {Rare, 100, 1500, 12}},
                                                {SuperRare, {SuperRare, 250, 5500, 5}}});
int &TheLibraryLogic::CategoryCompleteLibraryBonus = PerWorld(500),
    &TheLibraryLogic::PurchasableBookRefreshTimeHours = PerWorld(24),
    &TheLibraryLogic::BookPackGemCost = PerWorld(5),
    &TheLibraryLogic::LibraryAccessed = PerWorld(0);

// Without a value the books have not been read yet, which is different from a player who owns
// none. In the same way completedCollections without a value means that the sets must be counted
// again.
static std::optional<Books>& playerBooks = PerWorld();
static std::optional<int>& completedCollections = PerWorld();
static const BookInfo*& lastGranted = PerWorld(nullptr);

static const FeatureKnobs libraryKnobs([]() -> KnobTable {
  return {
      {"tl.ccb", TheLibraryLogic::CategoryCompleteLibraryBonus, 0, 100'000},
      {"tl.rf_hrs", TheLibraryLogic::PurchasableBookRefreshTimeHours, 1},
      {"tl.bpk.5bp_gc", TheLibraryLogic::BookPackGemCost, 0},
      {"tl.bp.c", TheLibraryLogic::BookEcon[Common].GoldenAppleCost, 0},
      {"tl.bp.u", TheLibraryLogic::BookEcon[Uncommon].GoldenAppleCost, 0},
      {"tl.bp.r", TheLibraryLogic::BookEcon[Rare].GoldenAppleCost, 0},
      {"tl.bp.s", TheLibraryLogic::BookEcon[SuperRare].GoldenAppleCost, 0},
      {"tl.b_s", BookList::BookOptionsSkus},
  };
});

// ---- stored forms ----

std::vector<std::string> TheLibraryLogic::ReadSkus(const Json& list) {
  std::vector<std::string> skus;
  for (const Json& sku : list) skus.push_back(sku.Text());
  return skus;
}

Json TheLibraryLogic::WriteSkus(const std::vector<std::string>& skus) {
  return JsonList(skus);
}

// Copies become a number, so the order of getting them is lost: A, B, A is stored as A 2 and B 1,
// and the copies of A come back side by side.
Json TheLibraryLogic::SerializeBooksToSkuCount(const Books& books) {
  Json counts = Json::EmptyObject();
  for (const BookInfo* book : books) {
    if (book->SKU.empty())
      Log::Error("TheLibraryLogic.SerializeBooksToSkuCount: SKU null for book:`", *book,
                 "`. This book will be lost.");
    else
      counts.Set(book->SKU, counts[book->SKU].Int() + 1);
  }
  return counts;
}

// The reader's name only goes into the log. Both readers leave out a book that is not found, so
// the next save of the list they return no longer has it.
static const BookInfo* Known(std::string_view sku, std::string_view reader) {
  const BookInfo* const book = BookList::Find(sku);
  if (!book)
    Log::Error("TheLibraryLogic.", reader, ": No known SKU matches SKU:`", sku,
               "`. This book will be lost.");
  return book;
}

Books TheLibraryLogic::DeserializeBooksFromSkuCount(const Json& counts) {
  Books books;
  // The clamp comes before the cast, as a negative count would turn into a huge size. A count of
  // -3 gives no copies and 50,000 gives 10,000.
  for (const auto& [sku, count] : counts.Members())
    if (const BookInfo* const book = Known(sku, "DeserializeBooksFromSkuCount"))
      books.insert(books.end(), size_t(std::clamp(count.Int(), 0, kMostCopies)), book);
  return books;
}

// Keeps order and repeats. The result is shorter than the list of SKUs when some are unknown, so
// places in the two need not match.
Books TheLibraryLogic::DeserializeBooksFromSkuList(const std::vector<std::string>& skus) {
  Books books;
  for (const std::string& sku : skus)
    if (const BookInfo* const book = Known(sku, "DeserializeBooksFromSkuList"))
      books.push_back(book);
  return books;
}

// ---- the player's books ----

void TheLibraryLogic::InitializePlayerData() {
  // Called for what it does on the way: the first call reads the stored books and asks the server
  // for its copy.
  PlayerBooks();
  CurrentBookUnlockTarget();
}

const Books& TheLibraryLogic::PlayerBooks() {
  if (!playerBooks) {
    // The list is filled before the server is asked, because handling the answer calls PlayerBooks
    // again and must find it there.
    playerBooks = DeserializeBooksFromSkuCount(Prefs::GetJson(kBooks));
    RequestPlayerBooksFromServer();
  }
  return *playerBooks;
}

void TheLibraryLogic::SetPlayerBooks(Books books) {
  // Must come before the move, which leaves nothing to write.
  Prefs::SetJson(kBooks, SerializeBooksToSkuCount(books));
  playerBooks = std::move(books);
  // Otherwise CountCompletedCollections would go on returning the number for the former books.
  completedCollections.reset();
}

BooksByName TheLibraryLogic::PlayerBooksByCollection() {
  return BookList::GroupBookInfosByCollection(PlayerBooks());
}

bool TheLibraryLogic::ListContainsBook(const Books& books, const BookInfo& book) {
  // Compares SKUs and not addresses.
  return std::ranges::find(books, book.SKU, &BookInfo::SKU) != books.end();
}

// The list holds the address of the book, so pass one from the catalogue and not a local copy. The
// book is saved before the notification goes out, so whoever listens already finds it among the
// player's books.
void TheLibraryLogic::AddBookToPlayer(const BookInfo& book, bool purchased) {
  Books books = PlayerBooks();
  books.push_back(&book);
  SetPlayerBooks(std::move(books));
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, ON_BOOK_GRANTED);
  PostAddedBookToServer(Json().Add(book.SKU), purchased);
}

// ---- free books ----

std::string TheLibraryLogic::GetCurrentBookUnlockTarget() {
  return Prefs::GetString(kTarget);
}

void TheLibraryLogic::SetCurrentBookUnlockTarget(std::string_view sku) {
  Prefs::SetString(kTarget, sku);
}

// May write to the settings. An open choice comes first, so that the target is one of the books
// the player is being offered. The result is empty only if there is nothing to pick from.
std::string TheLibraryLogic::CurrentBookUnlockTarget() {
  if (GetCurrentBookUnlockTarget().empty()) {
    Books choices = OpenChoice();
    if (choices.empty()) choices = GetBookChoices();
    if (!choices.empty()) SetCurrentBookUnlockTarget(Random().Pick(choices)->SKU);
  }
  return GetCurrentBookUnlockTarget();
}

Books TheLibraryLogic::OpenChoice() {
  return DeserializeBooksFromSkuList(ReadSkus(Prefs::GetJson(kChoice)));
}

void TheLibraryLogic::Choose(std::string_view sku) {
  SetCurrentBookUnlockTarget(sku);
  // Removing the key is what closes the choice: from here on OpenChoice is empty.
  Prefs::DeleteKey(kChoice);
  PostCurrentUnlockTarget(sku);
}

// The number of books earned is also the index of the current one: in the third book two are
// earned, and index 2 is the third row of options. Past the last row, or when none of a row's SKUs
// is known, three books are drawn at random. These may repeat and differ from call to call, so a
// caller that needs the same ones later must store them.
Books TheLibraryLogic::GetBookChoices(int bookIndex) {
  const auto index = size_t(bookIndex < 0 ? LifetimeBooksEarned() : bookIndex);
  Books choices;
  if (index < BookList::BookOptionsSkus.size())
    choices = DeserializeBooksFromSkuList(BookList::BookOptionsSkus[index]);
  // With an empty catalogue GetRandomBook gives null, which must not get into the list.
  if (choices.empty() && !BookList::BookInfosList().empty())
    choices = {GetRandomBook(), GetRandomBook(), GetRandomBook()};
  return choices;
}

void TheLibraryLogic::GrantTargetBook() {
  // The level is already that of the next book, whose choices are not the finished one's.
  const BookInfo* book = BookList::Find(GetCurrentBookUnlockTarget());
  // After the third book the player stands in the fourth, so three are earned and index 2 gives
  // the choices of the finished one. A target that is set but unknown skips this and gets a random
  // book below.
  if (!book && GetCurrentBookUnlockTarget().empty())
    if (const Books choices = GetBookChoices(LifetimeBooksEarned() - 1); !choices.empty())
      book = Random().Pick(choices);
  if (!book) book = GetRandomBook();
  if (!book) return;

  lastGranted = book;
  std::vector<std::string> history = SkusGrantedForCompletedBooks();
  history.push_back(book->SKU);
  SetSkusGrantedForCompletedBooks(history);
  // Cleared so that the next call of CurrentBookUnlockTarget picks from the choices stored below.
  // Those are for the book just begun.
  SetCurrentBookUnlockTarget("");
  std::vector<std::string> next;
  for (const BookInfo* choice : GetBookChoices()) next.push_back(choice->SKU);
  Prefs::SetJson(kChoice, WriteSkus(next));
  // Comes after history, target and choices are stored, so that whoever hears of the granted book
  // finds them up to date.
  AddBookToPlayer(*book, false);
  App::Player()->TrackNonCoinReward("Chapter Complete", "Free Book", {}, {},
                                    Json().Set("Book Collected", book->TitleAndAuthor()));
}

const BookInfo* TheLibraryLogic::LastGrantedBook() {
  return lastGranted;
}

std::vector<std::string> TheLibraryLogic::SkusGrantedForCompletedBooks() {
  return ReadSkus(Prefs::GetJson(kHistory));
}

void TheLibraryLogic::SetSkusGrantedForCompletedBooks(const std::vector<std::string>& skus) {
  Prefs::SetJson(kHistory, WriteSkus(skus));
}

// Draws the rarity first and the book second, so the number of books in a rarity does not change
// how often that rarity comes.
const BookInfo* TheLibraryLogic::GetRandomBook() {
  RandomSet rarities;
  for (const auto& [rarity, econ] : BookEcon) rarities.add(int(rarity), float(econ.FreeBookChance));
  return GetRandomBookByRarity(BookRarity(rarities.roll()));
}

// A rarity without books in the catalogue falls back to all books, so that a draw still gives one.
const BookInfo* TheLibraryLogic::GetRandomBookByRarity(BookRarity rarity) {
  const auto found = BookList::BooksByRarity().find(rarity);
  const Books& books =
      found == BookList::BooksByRarity().end() ? BookList::BookInfosList() : found->second;
  return books.empty() ? nullptr : Random().Pick(books);
}

void TheLibraryLogic::Hack_BackFillBooksEarned() {
  Books books = PlayerBooks();
  std::vector<std::string> history = SkusGrantedForCompletedBooks();
  // Starts where the history ends: with 2 entries and 5 books earned it fills indexes 2, 3 and 4.
  // A second run adds nothing. The server is not told, as this does not go through
  // AddBookToPlayer.
  for (int index = int(history.size()); index < LifetimeBooksEarned(); ++index) {
    const Books choices = GetBookChoices(index);
    if (choices.empty()) break;
    books.push_back(Random().Pick(choices));
    history.push_back(books.back()->SKU);
  }
  SetPlayerBooks(std::move(books));
  SetSkusGrantedForCompletedBooks(history);
}

// ---- figures ----

CollectionProgress::CollectionProgress(std::string_view collection)
    : CollectionProgress(collection, TheLibraryLogic::PlayerBooksByCollection().Of(collection)) {}

// The books in owned must all be of this collection, as they are not checked. For a collection of
// three, copies of 2, 1 and 1 make one full set, and the bonus is added once.
CollectionProgress::CollectionProgress(std::string_view collection, const Books& owned)
    : size(int(BookList::BooksByCollection().Of(collection).size())) {
  for (const BookInfo* book : owned) {
    ++copies[book->Title];
    score += TheLibraryLogic::BookEcon[book->Rarity].LibraryValue;
  }
  // With no copies the minimum below would stay at INT_MAX and the bonus would overflow.
  if (copies.empty() || int(copies.size()) < size) return;
  completed = INT_MAX;
  for (const auto& [title, count] : copies) completed = std::min(completed, count);
  score += completed * TheLibraryLogic::CategoryCompleteLibraryBonus;
}

// Counts titles with more copies than there are full sets. Copies of 2, 1 and 1 show 1, as one
// title is ahead. Copies of 1, 1 and 1 show 3 with showCompletedState and 0 without it.
int CollectionProgress::Shown(bool showCompletedState) const {
  const auto ahead =
      std::ranges::count_if(copies, [&](const auto& title) { return title.second > completed; });
  return showCompletedState && completed > 0 && ahead == 0 ? size : int(ahead);
}

int TheLibraryLogic::CountTimesCollectionCompleted(std::string_view collection,
                                                   const Books& owned) {
  return CollectionProgress(collection, owned).completed;
}

int TheLibraryLogic::CountCompletedCollections() {
  if (!completedCollections) {
    int sets = 0;
    for (const auto& [name, owned] : PlayerBooksByCollection())
      sets += CountTimesCollectionCompleted(name, owned);
    completedCollections = sets;
  }
  return *completedCollections;
}

int TheLibraryLogic::LibraryScore() {
  // Only the number of sets is remembered, not the points, so a changed bonus counts at once. Two
  // sets at 500 add 1000.
  int score = CountCompletedCollections() * CategoryCompleteLibraryBonus;
  for (const BookInfo* book : PlayerBooks()) score += BookEcon[book->Rarity].LibraryValue;
  return score;
}

std::string TheLibraryLogic::GetProgressForCollection(std::string_view collection,
                                                      bool showCompletedState) {
  const CollectionProgress progress(collection);
  return Format("{0}/{1}", progress.Shown(showCompletedState), progress.size);
}

int TheLibraryLogic::LifetimeBooksEarned() {
  // Comes from the place in the levels and not from the books granted: whoever is in the fourth
  // book has earned 3.
  return ChapterBookLogic::GetCurrentBook() - 1;
}

// Whoever came to a level without playing up to it owns fewer books than were earned.
int TheLibraryLogic::LifetimeBooksPurchased() {
  // Books from packs are not included. With 12 owned, 4 earned and 5 from packs the result is 3;
  // with 4 owned and 6 earned it is 0 and not -2.
  return std::max(
      int(PlayerBooks().size()) - LifetimeBooksEarned() - LifetimeBooksPurchasedInPacks(), 0);
}

void TheLibraryLogic::TrackSessionEnd(Json& eventProperties) {
  // Reads and sets back to 0 in one step, so each session reports only its own count.
  eventProperties.Set("Library Accessed", std::exchange(LibraryAccessed, 0));
}
