/*
 * Checks the library of collectable books: its catalogue and texts, the counting of sets, the
 * offers and packs, the choice of the next book, the reports to the server and the windows on the
 * screen. Many tests call Logic directly and put a restart or a kill in the middle to see what has
 * been stored. Those with a server compare the player's books with what the server has counted.
 * The window tests tap objects by name, and the last test plays the game from outside.
 */
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "economy/ads/AdsUIController.h"
#include "engine/ui/Sprites.h"
#include "features/library/TheLibraryLogic.h"
#include "features/library/progress/TheLibraryBooksEarnedScreen.h"
#include "features/library/screens/TheLibraryUI.h"
#include "tests/support/GameTest.h"
#include "tests/support/PlayedTest.h"
#include "words/levels/ChapterBookLogic.h"

#include <set>

namespace {

using Logic = TheLibraryLogic;
using enum BookRarity;
using testing::HasSubstr;

class LibraryTest : public GameTest {
 protected:
  static const BookInfo& Sea(size_t index) {
    return *BookList::BooksByCollection().Of("High Seas").at(index);
  }
  // Puts the player at the start of the given book, so that the books before it count as finished:
  // 4 means three finished ones, and 2 means one.
  static void BeInBook(int book) {
    AdsUIController::SawAdsControl();  // it would come between the windows
    App::Player()->SetLevel(ChapterBookLogic::GetCumulativeLevelFromBookAndChapter(book, 1, 0));
  }
  static int Count(const Books& books, BookRarity rarity) {
    return int(std::ranges::count(books, rarity, &BookInfo::Rarity));
  }
  // The level has to stand before the books are filled in, as it decides how many there are.
  // Open(2) thus shows a library with one book.
  void Open(int book) {
    BeInBook(book);
    Start();
    Logic::Hack_BackFillBooksEarned();
    Tap("LibraryEntry");
  }
  void Settle() {
    Wait(2);
    Do("idle");
  }
  // A report is open until its answer has come, so no open order for this path means that the
  // server has counted them all.
  void AllAreReported() {
    ASSERT_TRUE(Until([] { return !Orders::IsOpen("/skus"); }));
    Settle();
  }
  Json OnServer() {
    return Lines("server GET /api/word/libraries/" + App::Player()->id).at(0)["library"];
  }
};

TEST_F(LibraryTest, TheCatalogueHasCoversFullCollectionsAndTheEarlyChoices) {
  EXPECT_EQ(BookList::BookInfosList().size(), 100u);
  for (const auto& [name, books] : BookList::BooksByCollection()) EXPECT_EQ(books.size(), 5u);
  for (const BookInfo* book : BookList::BookInfosList())
    EXPECT_TRUE(Sprites::Has(book->Cover())) << book->Title;
  // The first choice has a single book, which leaves nothing to decide; the five after it have
  // three.
  for (int index = 0; index < 6; ++index)
    EXPECT_EQ(Logic::GetBookChoices(index).size(), index ? 3u : 1u);
}

TEST_F(LibraryTest, EachTitleIsKnownInEachLanguage) {
  auto* const texts = SceneObject::Make("Texts")->Add<Localization>();
  for (const std::string_view language : {"de", "es", "fr"}) {
    texts->SetCurrentLanguage(language);
    for (const BookInfo* book : BookList::BookInfosList())
      EXPECT_NE(texts->Get(book->TitleKey()), book->TitleKey()) << language;
  }
  EXPECT_EQ(Sea(4).ShownTitle(), "Moby Dick");
}

TEST_F(LibraryTest, BadLinesCostOnlyThemselvesAndAThinCatalogueStillMakesAnOffer) {
  // Two of the five lines survive: A, whose extra column does no harm, and C. The others are too
  // short, have the unknown rarity Q or repeat the key A. Both kinds of line ending occur.
  WriteResource("features/library/LibraryBooks/Library Economy - Book List.txt",
                "head\r\nA\tOne\tX\tC\tK\tmore\r\nshort\nB\tTwo\tX\tQ\tK\nA\tAgain\tX\tC\tK\n"
                "C\tThree\tX\tR\tK\n");
  EXPECT_EQ(BookList::BooksByCollection().Of("K").size(), 2u);
  EXPECT_TRUE(Logged("is left out"));
  // Eight places for two books, so the offer has to repeat some instead of staying short.
  EXPECT_EQ(Logic::PurchasableBooks().size(), 8u);
}

TEST_F(LibraryTest, SetsCountByTitleAndBeginAgain) {
  // Book 0 comes twice, but the set counts titles, so five books make 4/5.
  for (const size_t index : {0, 1, 0, 2, 3}) Logic::Hack_GrantBook(Sea(index));
  EXPECT_EQ(Logic::GetProgressForCollection("High Seas", true), "4/5");
  EXPECT_EQ(Logic::LibraryScore(), 150);
  // The fifth title brings 100 of its own and 500 for the full set: 150 becomes 750. The spare
  // copy of book 0 then begins the next set, hence 1/5.
  Logic::Hack_GrantBook(Sea(4));
  EXPECT_EQ(Logic::GetProgressForCollection("High Seas", true), "1/5");
  EXPECT_EQ(Logic::LibraryScore(), 750);
  // With the spare book 0 these four fill a second set and leave nothing over. The flag decides
  // how that is shown: as the set just filled, 5/5, or as the new one, 0/5.
  for (const size_t index : {1, 2, 3, 4}) Logic::Hack_GrantBook(Sea(index));
  EXPECT_EQ(Logic::CountCompletedCollections(), 2);
  EXPECT_EQ(Logic::GetProgressForCollection("High Seas", true), "5/5");
  EXPECT_EQ(Logic::GetProgressForCollection("High Seas", false), "0/5");
}

TEST_F(LibraryTest, AnUnknownTargetStillGivesABook) {
  BeInBook(2);
  // Such a target can come from a save of another version. The grant must still give one book and
  // set a next target that is among the real choices.
  Logic::SetCurrentBookUnlockTarget("from a later version");
  Logic::GrantTargetBook();
  EXPECT_EQ(Logic::PlayerBooks(), Books{Logic::LastGrantedBook()});
  EXPECT_TRUE(std::ranges::count(Logic::GetBookChoices(1), Logic::CurrentBookUnlockTarget(),
                                 &BookInfo::SKU));
}

TEST_F(LibraryTest, TheChoiceOfTheNextBookStaysOpenThroughAKill) {
  BeInBook(3);
  Logic::GrantTargetBook();
  const auto choice = [] { return Logic::SerializeBooksToSkuCount(Logic::OpenChoice()); };
  // The three books are compared after the kill, so they have to come from storage and not from a
  // new draw. A target is already set while the choice is open, and Choose replaces it.
  const Json offered = choice();
  ASSERT_EQ(offered.size(), 3u);
  EXPECT_TRUE(offered.Has(Logic::CurrentBookUnlockTarget()));
  Kill();
  EXPECT_EQ(choice(), offered);
  const std::string last = Logic::OpenChoice()[2]->SKU;
  Logic::Choose(last);
  EXPECT_TRUE(Logic::OpenChoice().empty());
  EXPECT_EQ(Logic::CurrentBookUnlockTarget(), last);
}

TEST_F(LibraryTest, TheOfferLastsADayAndPrefersCollectionsThatAreBegun) {
  Start();
  Logic::Hack_GrantBook(Sea(0));
  const Books offer = Logic::PurchasableBooks();
  EXPECT_EQ(std::set(offer.begin(), offer.end()).size(), 8u);
  EXPECT_EQ(Count(offer, Common), 4);
  // One owned book is enough to bring in all five of its collection, the owned one included. The
  // other three places go to other collections.
  EXPECT_EQ(BookList::GroupBookInfosByCollection(offer).Of("High Seas").size(), 5u);

  // The price is 100, so 99 must be refused and 100 leaves nothing.
  App::Player()->SetStars(99);
  EXPECT_FALSE(Logic::BuyBook(*offer[0]));
  App::Player()->SetStars(100);
  EXPECT_TRUE(Logic::BuyBook(*offer[0]));
  // 23 hours are within the period of 24, so the mark on the bought book must outlast the restart.
  // Two more hours pass the limit.
  Do("clock +23h");
  Restart();
  EXPECT_EQ(App::Player()->stars(), 0);
  EXPECT_TRUE(Logic::BookAlreadyPurchased(*Logic::PurchasableBooks()[0]));
  Do("clock +2h");
  // Asked for its effect: the look at the offer renews one that has run out, and that empties the
  // list of what was bought in the period.
  Logic::PurchasableBooks();
  EXPECT_TRUE(Logic::PurchasedBooksInPeriod().empty());

  // A date far ahead, as after a clock that was set back, must not hold up the next offer for 300
  // days.
  Logic::SetLastPurchasableRefreshDate(DateTimeCheat::UtcNow().AddDays(300));
  EXPECT_LE(Logic::NextPurchasableRefreshDate(), DateTimeCheat::UtcNow().AddDays(1));
}

TEST_F(LibraryTest, EveryPackHoldsARareBookAndAtMostThreeCommonOnes) {
  // A pack costs 5 gems, so this pays for exactly 60 and leaves 4, too few for the next. AddGems
  // changes the balance by a difference, so the present one is taken off.
  App::Player()->AddGems(5 * 60 + 4 - App::Player()->gems(), "Test");
  // The content is drawn by chance, so the rule is tried on 60 packs; the count of 300 books below
  // is 60 times 5.
  for (int packs = 0; packs < 60; ++packs) {
    const Books pack = Logic::BuyBookPack(5);
    ASSERT_EQ(pack.size(), 5u);
    EXPECT_LE(Count(pack, Common), 3);
    EXPECT_GE(Count(pack, Rare) + Count(pack, SuperRare), 1);
  }
  EXPECT_TRUE(Logic::BuyBookPack(5).empty());
  EXPECT_EQ(App::Player()->gems(), 4);
  EXPECT_EQ(Logic::LifetimeBooksPurchasedInPacks(), 300);
}

TEST_F(LibraryTest, KnobsThatMakeNoSenseChangeNothing) {
  StartServer();
  Start();
  // One message with good and bad values: the 1200 is taken, while the text in place of a price
  // and the period of zero hours leave 100 and 24 as they were.
  Do(R"(knob word_gameplay.tl {"rf_hrs": 0, "bp": {"r": 1200, "c": "abc"}})");
  EXPECT_EQ(Logic::BookEcon[Rare].GoldenAppleCost, 1200);
  EXPECT_EQ(Logic::BookEcon[Common].GoldenAppleCost, 100);
  EXPECT_EQ(Logic::PurchasableBookRefreshTimeHours, 24);
}

TEST_F(LibraryTest, AReportWhoseAnswerIsLostWaitsOverARestartAndCountsOnce) {
  StartServer();
  Start();
  Settle();
  // The server does its work but the answer goes missing, so the game can't know that the first
  // book has been counted.
  server().Next(Json()
                    .Set("path", "/api/word/libraries/" + App::Player()->id + "/skus")
                    .Set("lost", true)
                    .Write());
  Logic::Hack_GrantBook(Sea(0));
  Logic::Hack_GrantBook(Sea(1));
  Wait(0.5);
  Do("idle");
  // The server has one book while both orders are still open: the first waits for its answer and
  // the second has not got through. After the restart both are sent, and the repeated one must not
  // count again.
  ASSERT_EQ(OnServer()["purchased"].size(), 1u);
  ASSERT_EQ(Orders::AllOpen("/skus").size(), 2u);
  EXPECT_TRUE(Logged("WebException"));
  Restart();
  AllAreReported();
  EXPECT_EQ(OnServer()["purchased"], Json().Set(Sea(0).SKU, 1).Set(Sea(1).SKU, 1));
  EXPECT_EQ(Logic::PlayerBooks().size(), 2u);
}

TEST_F(LibraryTest, BooksThatTwoDevicesReportCountOnceAndJoinThoseOfTheServer) {
  StartServer();
  Start();
  Settle();
  // Without a connection the report stays open, so the copy taken below contains it. The other
  // device's book goes to the server directly, and the restart joins the two lists.
  Do("offline on");
  Logic::Hack_GrantBook(Sea(0));
  const Json taken = WholePlayer::Save();  // by the other device
  const Json bought = Json().Set("source", "purchased").Set("skus", Json().Add(Sea(1).SKU));
  Do(Concat("server POST /api/word/libraries/", App::Player()->id, "/skus ", bought));
  Do("offline off");
  Restart();
  AllAreReported();
  EXPECT_EQ(Logic::PlayerBooks().size(), 2u);

  // The older copy brings back an order that the server has already settled. Sending it again must
  // leave the count at 1.
  WholePlayer::PutBack(taken);
  ASSERT_EQ(CKeystash::GetJson("orders_open").size(), 1u);
  Restart();
  AllAreReported();
  EXPECT_EQ(OnServer()["purchased"], Json().Set(Sea(0).SKU, 1).Set(Sea(1).SKU, 1));
  EXPECT_EQ(Logic::PlayerBooks().size(), 2u);
}

TEST_F(LibraryTest, WhatWaitedInTheFormerQueueIsReported) {
  // The shape in which the former queue kept a report. It is stored before the start, which has to
  // turn it into an order.
  const Json added = Json().Set("Skus", Json().Add(Sea(0).SKU)).Set("Purchased", true);
  Prefs::SetJson("lib_svr_q", Json().Add(added));
  StartServer();
  Start();
  AllAreReported();
  EXPECT_EQ(OnServer()["purchased"], Json().Set(Sea(0).SKU, 1));
}

TEST_F(LibraryTest, TheServersListNeverShortensOurs) {
  const auto merge = [](const Json& library) {
    Logic::PlayerBooksRequestServerResponse(Json().Set("success", true).Set("library", library));
  };
  BeInBook(4);
  // An empty library from the server takes nothing away, and book 4 stands for three finished
  // ones.
  merge(Json::EmptyObject());
  EXPECT_EQ(Logic::PlayerBooks().size(), 3u) << "one for each finished book";
  // Four copies of one title lengthen the list by one, from three to four.
  merge(Json().Set("purchased", Json().Set(Sea(4).SKU, 4)));
  EXPECT_EQ(Logic::PlayerBooks().size(), 4u);
  // The list of completed books and the target follow the server, while the four books owned stay.
  merge(Json().Set("completed", Json().Add(Sea(0).SKU)).Set("current", Sea(1).SKU));
  EXPECT_EQ(Logic::PlayerBooks().size(), 4u);
  EXPECT_EQ(Logic::SkusGrantedForCompletedBooks().size(), 1u);
  EXPECT_EQ(Logic::CurrentBookUnlockTarget(), Sea(1).SKU);
}

TEST_F(LibraryTest, TheShopComesBackFromEveryDetour) {
  App::Player()->AddGems(5 - App::Player()->gems(), "Test");
  Open(2);
  for (const char* name : {"NewBooks", "Offer5/Buy"}) Tap(name);
  Do("until NotEnough");
  for (const char* name : {"Card/Info", "TheLibraryInfoPopup/Card/Close", "BookPack/Buy", "Reveal"})
    Tap(name);
  for (int frame = 0; frame < 30; ++frame) Frame(0.25f);  // no longer on a slow phone
  // The card shows what the pack has added: the whole score without the 25 of the first book and
  // without 500 for each full set.
  const int added = Logic::LibraryScore() - 25 - 500 * Logic::CountCompletedCollections();
  EXPECT_EQ(Text("Card/Score"), Concat("+", added));
  EXPECT_TRUE(Does("tap Reveal"));
  // The 5 gems went on the first pack, so this tap leads to the store and buys nothing. The count
  // stays at one book plus five.
  Tap("BookPack/Buy");
  ASSERT_TRUE(Until([] { return OverlayScene::Find(SceneType::Store); }));
  Wait(1);
  Do("key Back");
  Do("until BookPack");
  EXPECT_EQ(Logic::PlayerBooks().size(), 6u);
}

TEST_F(LibraryTest, TheNextBooksComeWhileTheShopIsOpen) {
  App::Player()->SetStars(100);
  Open(2);
  for (const char* name : {"NewBooks", "Offer1/Buy"}) Tap(name);
  Wait(1);
  EXPECT_FALSE(Sees("Offer1/Buy"));
  // The day passes under the open window, which must bring back the button and start its countdown
  // again just below 24 hours.
  Do("clock +1d");
  Wait(1);
  EXPECT_TRUE(Sees("Offer1/Buy"));
  EXPECT_THAT(Text("TheLibraryAcquireBooksPopup"), HasSubstr("23:59:"));
}

TEST_F(LibraryTest, FreeBooksLeadToTheirChaptersAndBackToTheMenuOrIntoTheGame) {
  BeInBook(4);
  Start();
  Logic::Hack_BackFillBooksEarned();
  int returns = 0;
  // The callback stands for the way back to the menu. It must come once, when this screen itself
  // is closed, and not when a window above it closes.
  TheLibraryBooksEarnedScreen::Open([&] { ++returns; });
  for (const char* name :
       {"ToLibrary", "Collection", "CloseCollection", "CloseLibrary", "Book4/Strip/Chapter2"})
    Tap(name);
  Wait(1);
  EXPECT_THAT(Text("TheLibraryBookProgressPopup"), HasSubstr("LEVEL 161"));
  Tap("TheLibraryBookProgressPopup/Card/Close");
  Wait(1);
  EXPECT_EQ(returns, 0);
  Tap("TheLibraryBooksEarnedScreen/Card/Close");
  Wait(1);
  EXPECT_EQ(returns, 1);

  // This time he leaves by playing a chapter, so the callback stays silent and the count remains
  // 1.
  TheLibraryUI::ShowTheLibrary([&] { ++returns; });
  for (const char* name : {"FreeBooks", "Book4/View", "ChapterLevel/Play"}) Tap(name);
  EXPECT_TRUE(Until([] { return MetaGame().getActiveSceneType() == SceneType::Game; }));
  Wait(1);
  EXPECT_FALSE(Sees("TheLibraryBooksEarnedScreen"));
  EXPECT_EQ(returns, 1);
  EXPECT_EQ(Logic::LibraryAccessed, 2);
}

using PlayedLibraryTest = PlayedTest;

TEST_F(PlayedLibraryTest, ABookIsEarnedAndAnotherBoughtDespiteKills) {
  WithoutDailyWindows(server());
  Start();
  Do({"until Play"});
  Does("event none");  // alone, this folder has no events
  Do({R"(player {"level": 20, "stars": 150})"});
  Run({"tap Play", "solve", "wait 3", "idle"});

  Start();
  Run({"tap LibraryEntry", "tap NewBooks", "wait 1"});
  const int apples = game->Number("Card/Apples");
  // The next start comes 0.3 seconds after the purchase, so book and price have to be stored
  // together before the report is answered.
  Do({"tap Offer1/Buy", "wait 0.3"});  // its report is on the way

  Start();
  Run({"tap LibraryEntry", "wait 3"});
  // The earned book and the bought one are worth 25 each. If the purchase were lost or made twice,
  // this or the apples below would differ.
  EXPECT_EQ(game->Number("Total"), 50);
  EXPECT_THAT(game->Text("TheLibraryMainScreen"), HasSubstr("WONDERLANDS"));
  Do({"tap NewBooks", "wait 1"});
  EXPECT_EQ(game->Number("Card/Apples"), apples - 100);
  EXPECT_EQ(game->Text("Offer1/Bought"), "VIEW");
}

}  // namespace
