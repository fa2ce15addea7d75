#include "features/library/BookList.h"
#include "features/library/TheLibraryLogic.h"
#include "tests/debug/panel/DebugTest.h"

using LibraryPageTest = DebugTest;

TEST_F(LibraryPageTest, CursorsWrapAndTheShownBookIsGranted) {
  StartOnTestDevice();
  Open("DebugOptions_TheLibrary");
  const auto& [name, books] = BookList::BooksByCollection().back();
  Use("CycleBookForward");
  Use("CycleCollectionBackward");
  EXPECT_EQ(Get("CurrentCollection"), name);
  EXPECT_EQ(Get("CurrentBook"), books.front()->Title);
  Use("CycleBookBackward");
  Use("GrantBook");
  EXPECT_THAT(TheLibraryLogic::PlayerBooks(), testing::ElementsAre(books.back()));
}
