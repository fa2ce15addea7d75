// Where the library meets the floors below: the start, the end of a level, tracking.

#include "app/Features.h"
#include "app/SceneManagers.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/scenes/WGLaunchSceneManager.h"
#include "engine/scene/Resources.h"
#include "features/library/TheLibraryLogic.h"
#include "features/library/screens/LibraryBookDisplay.h"
#include "features/library/screens/TheLibraryUI.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "words/completion/CompletionHooks.h"
#include "words/levels/ChapterBookLogic.h"
#include "words/levels/LevelHooks.h"

namespace {

const Step start(kLibraryGames, WGLaunchSceneManager::LobbyReady(), 20,
                 &TheLibraryLogic::InitializePlayerData);
const Feature library(kLibraryGames, "library", &ChapterBookLogic::GetFirstLevelOfSecondBook,
                      {.order = 35, .name = LocalizedText("library", "Library")});

// Tries every frame because the first request may come before the player has an id or a
// connection. Once a request has gone out, the id noted with it stops further ones. An answer that
// came too late clears that id, so the next frame in which sending is possible asks again.
struct LibraryCourier : Component {
  void OnLateUpdate() override { TheLibraryLogic::AskWhenPossible(); }
};
const GameManager<LibraryCourier> courier(kLibraryGames, "LibraryCourier", 60);

// ---- the end of a level ----

const Step grant(kLibraryGames, LevelHooks::Get().bookFinished, 0,
                 &TheLibraryLogic::GrantTargetBook);

// Talks in SKUs and plain text only, so the code that ends a level needs none of the library's
// types.
struct AfterLevel : CompletionHooks::Library {
  std::string nextBook() const override { return TheLibraryLogic::CurrentBookUnlockTarget(); }
  void chooseNextBook(std::string_view id) const override { TheLibraryLogic::Choose(id); }
  // Empty until a book has been granted in this run, since the last granted one is not stored.
  std::string lastBook() const override {
    return TheLibraryLogic::LastGrantedBook() ? TheLibraryLogic::LastGrantedBook()->SKU : "";
  }
  // Empty when no choice is open. SKUs that the catalogue does not know are already dropped by
  // OpenChoice.
  std::vector<std::string> choices() const override {
    std::vector<std::string> skus;
    for (const BookInfo* book : TheLibraryLogic::OpenChoice()) skus.push_back(book->SKU);
    return skus;
  }
  std::string collection(std::string_view id) const override {
    const std::string& name = BookList::Find(id)->Collection;
    // The false makes a collection of 8 with one exact full set read 0/8, the start of the next
    // set, and not 8/8.
    return Format("{0}\n{1}", CollectionTitle(name),
                  TheLibraryLogic::GetProgressForCollection(name, false));
  }
  void show(SceneObject& place, std::string_view id) const override {
    // A display already below the place is used again, so showing one book after another there
    // adds no further copies.
    auto* view = place.GetBelow<LibraryBookDisplay>(true);
    if (!view)
      view = SceneObject::Copy(Resources::Template("features/library/book"), &place)
                 ->Get<LibraryBookDisplay>();
    const BookInfo* const book = BookList::Find(id);
    if (book) view->Setup(*book);
    // For an unknown id Setup is skipped and the face is turned off, so a display used before does
    // not go on showing its former book.
    view->ShowFace(book);
  }
  void open() const override { TheLibraryUI::ShowTheLibrary(); }
};

const AfterLevel afterLevel;
const Answer libraryAnswersLibrary(kLibraryGames, CompletionHooks::Get().library,
                                   []() -> const CompletionHooks::Library* { return &afterLevel; });

// ---- tracking ----

const Step session(kWordGames, BehaviorHooks::Get().sessionEnds, 0,
                   &TheLibraryLogic::TrackSessionEnd);

// The figure for collections counts full sets: one collection owned twice over adds 2.
const Step totals(kLibraryGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  facts.Set("Lifetime Books Purchased", TheLibraryLogic::LifetimeBooksPurchased())
      .Set("Lifetime Books Earned", TheLibraryLogic::LifetimeBooksEarned())
      .Set("Library Score", TheLibraryLogic::LibraryScore())
      .Set("Library Collections Completed", TheLibraryLogic::CountCompletedCollections())
      .Set("Lifetime Book Packs Purchased", TheLibraryLogic::LifetimeBookPacksPurchased());
});

}  // namespace
