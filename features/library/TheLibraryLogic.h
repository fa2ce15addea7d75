#pragma once
// The player's library: the books owned, the free one for each finished book of levels, the shop
// and the copy on the game server. Screens and the end of a level ask here. Every change is in the
// settings at once, so price and book reach the disk together.

#include "app/Games.h"
#include "app/Steps.h"
#include "engine/data/DateTime.h"
#include "features/library/BookList.h"

#include <optional>

// How far the player is with one collection. Copies count by title.
struct CollectionProgress {
  CollectionProgress(std::string_view collection, const Books& owned);
  explicit CollectionProgress(std::string_view collection);  // with the player's books

  int Shown(bool showCompletedState) const;  // titles towards the next full set

  std::map<std::string, int> copies;
  int size = 0;       // books in the catalogue
  int completed = 0;  // full sets
  int score = 0;
};

inline constexpr Games kLibraryGames = kWordGames.Except(GameId::Groveline);

class TheLibraryLogic {
 public:
  // ---- economy; knobs change what is not constant ----
  static std::map<BookRarity, BookEconInfo>& BookEcon;
  static int& CategoryCompleteLibraryBonus;
  static int& PurchasableBookRefreshTimeHours;
  static int& BookPackGemCost;
  static constexpr int BookPackBookCount = 5;
  static constexpr int EconVersion = 1, TL_Version = 2;

  // ---- the player's books ----
  static void InitializePlayerData();
  static const Books& PlayerBooks();  // the first call asks the server for its copy
  static BooksByName PlayerBooksByCollection();
  static bool ListContainsBook(const Books& books, const BookInfo& book);
  static void AddBookToPlayer(const BookInfo& book, bool purchased);
  static constexpr std::string_view ON_BOOK_GRANTED = "OnBookGranted";

  // ---- free books ----
  static std::string CurrentBookUnlockTarget();     // picks one when there is none
  static std::string GetCurrentBookUnlockTarget();  // as it stands
  static void SetCurrentBookUnlockTarget(std::string_view sku);
  static Books GetBookChoices(int bookIndex = -1);  // from 0; below that, for the current book
  static void GrantTargetBook();
  // From a finished book until the player has chosen what he works towards next. Meanwhile one of
  // them is the target.
  static Books OpenChoice();
  static void Choose(std::string_view sku);
  static const BookInfo* LastGrantedBook();  // in this run
  static std::vector<std::string> SkusGrantedForCompletedBooks();
  // None only with an empty catalogue.
  static const BookInfo* GetRandomBook();
  static const BookInfo* GetRandomBookByRarity(BookRarity rarity);

  // ---- figures ----
  static int CountTimesCollectionCompleted(std::string_view collection, const Books& owned);
  static int CountCompletedCollections();
  static int LibraryScore();
  static std::string GetProgressForCollection(std::string_view collection, bool showCompletedState);
  static int LifetimeBooksEarned();
  static int LifetimeBooksPurchased();
  static int& LibraryAccessed;  // since the last session ended
  static void TrackSessionEnd(Json& eventProperties);

  // ---- the shop (TheLibraryLogicShop.cpp) ----
  static Books PurchasableBooks();  // drawn anew when its time is over
  static int CountNewPurchasableBooks();
  static DateTime LastPurchasableRefreshDate();
  static void SetLastPurchasableRefreshDate(DateTime time);
  static DateTime NextPurchasableRefreshDate();
  static Books PurchasedBooksInPeriod();
  static void SetPurchasedBooksInPeriod(const Books& books);
  static void AddPurchasedBookForPeriod(const BookInfo& book);
  static bool BookAlreadyPurchased(const BookInfo& book);
  static bool BuyBook(const BookInfo& book);  // false: too few golden apples
  static Books BuyBookPack(int packSize);     // empty: too few gems
  static int LifetimeBookPacksPurchased();
  static void SetLifetimeBookPacksPurchased(int packs);
  static int LifetimeBooksPurchasedInPacks();
  static void SetLifetimeBooksPurchasedInPacks(int books);

  // ---- the server (TheLibraryLogicServer.cpp) ----
  static void RequestPlayerBooksFromServer();  // as soon as there is an id and a connection
  static void AskWhenPossible();               // in every frame
  static void PostAddedBookToServer(const Json& skus, bool purchased);
  static void PostCurrentUnlockTarget(std::string_view sku);
  static void PlayerBooksRequestServerResponse(const Json& answer);

  // ---- as books are stored and sent; unknown ones are dropped ----
  static Json SerializeBooksToSkuCount(const Books& books);
  static Books DeserializeBooksFromSkuCount(const Json& counts);
  static Books DeserializeBooksFromSkuList(const std::vector<std::string>& skus);

  // ---- for the debug page ----
  static void Hack_GrantBook(const BookInfo& book) { AddBookToPlayer(book, true); }
  static void Hack_BackFillBooksEarned();

 private:
  static std::vector<std::string> ReadSkus(const Json& list);
  static Json WriteSkus(const std::vector<std::string>& skus);
  static void SetPlayerBooks(Books books);
  static void SetSkusGrantedForCompletedBooks(const std::vector<std::string>& skus);

  static void BackFill();
};
