// What words mean: asked once, kept for ever.

#include "engine/data/Files.h"
#include "net/downloads/ImageRequest.h"
#include "tests/common/Speak.h"
#include "tests/words/RewardsTest.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/WGGameplayMessage.h"
#include "words/definitions/WGDefinitionManager.h"
#include "words/definitions/WGServerController.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// Answers when the test wants it to.
struct Dictionary : WGServerController {
  void DoRequest(RequestType, std::string_view path, const Json&, OnAnswer success, bool,
                 OnAnswer failure) override {
    // Keeps what follows the last slash, which is the word asked for. Without a slash it would
    // keep the whole path.
    asked.emplace_back(path.substr(path.rfind('/') + 1));
    // Only the callbacks of the latest request are held. A test that wants to answer an earlier
    // one must copy them before the next request.
    answer = success;
    fail = failure;
  }
  // Builds an answer in the form the manager expects, with the record nested under "definition".
  static Json Entry(std::string_view lookup, std::string_view meaning) {
    return Json().Set(
        "definition",
        Json().Set("lookup", lookup).Set("lexical_category", "Noun").Set("definition", meaning));
  }
  std::vector<std::string> asked;
  OnAnswer answer, fail;
};

class DefinitionsTest : public RewardsTest {
 protected:
  void SetUp() override {
    Play("ALE|LEAK|LAKE", "LEA", 2);
    // The real controller is removed at once, not at the end of the frame, so that the stub added
    // next is the only one in the scene.
    Scenes::FindFirst<WGServerController>()->object()->DestroyNow();
    dictionary = SceneObject::Make("Server")->Add<Dictionary>();
  }

  static std::string File() { return ImageRequest::StoragePath() + "/Definitions.def"; }
  static void Look(const std::string& word) {
    WGDefinitionManager::Instance()->displayDefinition(word);
    Wait(0.5);
  }
  // "ALE noun: a drink" as it stands on the card; empty without one.
  static std::string Card() {
    // A card that exists but is switched off counts as none.
    const SceneObject* const card = WGFlyoutManager::Instance()->CurrentWindow();
    if (!card || !card->activeInTree()) return "";
    const auto text = [&](const char* part) { return card->FindBelow(part)->Get<Label>()->text(); };
    return Concat(text("Word"), " ", text("Category"), ": ", text("Definition"));
  }
  static void Close() {
    WGFlyoutManager::Instance()->CloseAllWindows();
    Wait(0.7);
  }
  Ref<Dictionary> dictionary;
};

TEST_F(DefinitionsTest, AsksOnceAndRemembers) {
  Look("ALE");
  Look("LEAK");  // while one is on its way
  EXPECT_THAT(dictionary->asked, ElementsAre("ALE"));
  dictionary->answer(Dictionary::Entry("ale", "a drink"));
  EXPECT_EQ(Card(), "ALE noun: a drink");
  // Each record starts with a line break, then comes the word, a colon and the record as JSON. The
  // answer said "ale", but the word is stored in capitals.
  EXPECT_EQ(Files::Read(File()),
            "\nALE:{\"lookup\":\"ALE\",\"lexical_category\":\"Noun\",\"definition\":\"a drink\"}");
  Close();

  // Adds a line without a colon, a record that is an array, and one without a meaning. Loading
  // must get past them: of the four lines two count as stored words, and ALE is still found.
  Files::Append(File(), "\nhalf a li\nBAD:[1]\nLAKE:{\"lookup\":\"LAKE\"}");
  // Starts the game afresh, so the definition below can only come from the file.
  Kill();
  Play("ALE|LEAK|LAKE");
  Look("ALE");
  EXPECT_EQ(Card(), "ALE noun: a drink");
  // There is no connection here, and none is needed.
  EXPECT_TRUE(Scenes::FindObject("DefinitionGroup")->activeInTree());
  EXPECT_EQ(WGDefinitionManager::Instance()->getStoredWords().size(), 2u);
}

TEST_F(DefinitionsTest, TakesTheBasicFormForTheWord) {
  Look("LEAKS");
  dictionary->answer(Dictionary::Entry("leak", "a hole"));
  EXPECT_EQ(Card(), "LEAK noun: a hole");
  Close();
  // The answer was for LEAK, yet the form first asked for must find it as well, or each look at
  // LEAKS would send a new request.
  Look("LEAKS");
  EXPECT_EQ(Card(), "LEAK noun: a hole");
  EXPECT_EQ(dictionary->asked.size(), 1u);
}

TEST_F(DefinitionsTest, RudeAndUnknownWordsAreNeverAskedFor) {
  Look("RAPE");
  Look("XQZT");
  // In another language even ALE, which the other tests do ask for, is not looked up.
  Speak("de");
  Look("ALE");
  EXPECT_THAT(dictionary->asked, ElementsAre());
  EXPECT_EQ(Card(), "");
}

TEST_F(DefinitionsTest, LateAnswersAreKeptButNotShown) {
  Look("ALE");
  // Copied now, because the request for LAKE replaces the callbacks in the stub.
  const auto late = dictionary->answer;
  Close();
  Look("LAKE");
  EXPECT_THAT(dictionary->asked, ElementsAre("ALE", "LAKE"));
  // The answer for ALE must neither fill the card of LAKE nor end the wait for it. The card still
  // has an empty category, and LEAK is not asked for because LAKE is under way.
  late(Dictionary::Entry("ALE", "a drink"));
  EXPECT_TRUE(Card().starts_with("LAKE :"));
  Look("LEAK");  // LAKE is still awaited
  EXPECT_EQ(dictionary->asked.size(), 2u);
  dictionary->fail({});
  EXPECT_EQ(Card(), "LAKE ERROR: Oops! We're having trouble finding this definition.");
}

TEST_F(DefinitionsTest, NothingOddGetsIntoTheFile) {
  // A colon parts the word from its record and a line break parts the records, so either of them
  // in a word would spoil the file for later reading. An empty word could not be found again.
  for (const char* const lookup : {"A:B", "A\nB", ""}) {
    Look("ALE");
    dictionary->answer(Dictionary::Entry(lookup, "odd"));
    Close();
    Files::Remove(File());
  }
  Look("LAKE");
  // The definition is plain text instead of a record. It counts as a failure, and nothing is
  // written.
  dictionary->answer(Json().Set("definition", "no record"));
  EXPECT_TRUE(Card().starts_with("LAKE ERROR"));
  EXPECT_FALSE(Files::Exists(File()));
}

TEST_F(DefinitionsTest, TellsOnceThatThereAreDefinitions) {
  const auto* const bar = Scenes::FindFirst<WGGameplayMessage>();
  Submit("ALE");
  EXPECT_FALSE(bar->isMessageShowing());
  // The message needs level 3, so ALE at level 2 brought nothing. LEA brings nothing either, as it
  // is not one of the answers on the board.
  App::Player()->SetLevel(3);
  Submit("LEA");
  EXPECT_FALSE(bar->isMessageShowing());
  Speak("de");  // there are none
  Submit("LAKE");
  EXPECT_FALSE(bar->isMessageShowing());
  // Back in a language with definitions, the next answer brings the message and marks it as seen.
  Speak("en");
  Submit("LEAK");
  EXPECT_TRUE(bar->isMessageShowing());
  EXPECT_EQ(bar->message_text->text(), "Tap any word to view\nits definition!");
  EXPECT_TRUE(WGDefinitionManager::hasSeenDefFtux());
}

TEST_F(DefinitionsTest, ThatGivesWayToAWindow) {
  const auto* const bar = Scenes::FindFirst<WGGameplayMessage>();
  WGWindowManager::Instance()->CloseAllWindows();
  Wait(1);
  App::Player()->SetLevel(3);
  Submit("LAKE");
  Wait(1);
  EXPECT_TRUE(bar->isMessageShowing());
  // Looking a word up is what the message asks for, and the card takes its place at once.
  Look("LAKE");
  EXPECT_FALSE(bar->isMessageShowing());
}
