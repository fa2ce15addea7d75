// The library: leaf through the catalogue and take any book, or have the shop draw anew.

#include "debug/panel/DebugPage.h"
#include "features/library/BookList.h"
#include "features/library/TheLibraryLogic.h"

namespace {

// Draws no books itself. It moves the last refresh back by one full interval, so that the next one
// counts as due: with an interval of 24 hours, a refresh 3 hours ago becomes one 27 hours ago.
void RefreshBooksStore() {
  TheLibraryLogic::SetLastPurchasableRefreshDate(
      TheLibraryLogic::LastPurchasableRefreshDate() -
      TimeSpan::FromHours(TheLibraryLogic::PurchasableBookRefreshTimeHours));
}

// Keeps an index within 0 to count - 1 when it steps over either end: of 5 entries, -1 gives 4 and
// 5 gives 0. Adding the count first matters because % keeps the sign of a negative number. The
// count must not be 0, and the index not below -count.
int Wrapped(int index, size_t count) {
  return (index + int(count)) % int(count);
}

class DebugOptions_TheLibrary : public BrannochDebugOptionsParent<DebugOptions_TheLibrary> {
  int collectionIndex = 0, bookIndex = 0;

  // Neither this nor Book checks its index, so rows that use them depend on ShowsABook.
  const auto& Collection() const { return BookList::BooksByCollection()[collectionIndex]; }
  const BookInfo& Book() const { return *Collection().second[bookIndex]; }
  // The collection's index has to be tested first, because Collection() already uses it in the
  // second test. An empty catalogue or collection gives false.
  bool ShowsABook() const {
    return collectionIndex < std::ssize(BookList::BooksByCollection()) &&
           bookIndex < std::ssize(Collection().second);
  }

  // The book goes back to the first one, since the old index may not exist in the new collection:
  // book 8 has no place among 5.
  void StepCollection(int step) {
    collectionIndex = Wrapped(collectionIndex + step, BookList::BooksByCollection().size());
    bookIndex = 0;
  }
  void StepBook(int step) { bookIndex = Wrapped(bookIndex + step, Collection().second.size()); }

  void List(DebugRows& rows) override {
    // Puts one condition on each row that touches the catalogue. It also keeps the stepping
    // buttons from dividing by a count of 0 in Wrapped.
    const auto ofBook = [this](DebugOption& row) {
      row.Needs([this] { return ShowsABook(); }, "The catalogue has no such book.");
    };
    rows.Back("The Library Hacks");

    rows.In("Books Store");
    rows.Button("RefreshBooksStore", "Refresh Books Store", 202, RefreshBooksStore);

    rows.In("Collection");
    ofBook(rows.Button("CycleCollectionBackward", "<-", 300, [this] { StepCollection(-1); }));
    ofBook(rows.Shows("CurrentCollection", "Name:", 301, [this] { return Collection().first; }));
    ofBook(rows.Button("CycleCollectionForward", "->", 302, [this] { StepCollection(1); }));

    rows.In("Book");
    ofBook(rows.Button("CycleBookBackward", "<-", 400, [this] { StepBook(-1); }));
    ofBook(rows.Shows("CurrentBook", "Name:", 401, [this] { return Book().Title; }));
    ofBook(rows.Button("CycleBookForward", "->", 402, [this] { StepBook(1); }));
    ofBook(rows.Button("GrantBook", "Grant Book", 403,
                       [this] { TheLibraryLogic::Hack_GrantBook(Book()); }));

    rows.In("Back-Fill");
    rows.Button("BackFillBooks", "Back-Fill Earned Books for Lvl", 500,
                TheLibraryLogic::Hack_BackFillBooksEarned);
  }
};

const DebugPage::Entry<DebugOptions_TheLibrary> page(kAllGames);

}  // namespace
