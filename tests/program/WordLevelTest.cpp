// A word level from its first moment to its last, with the knobs that players get.

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "economy/ads/AdsUIController.h"
#include "engine/data/Files.h"
#include "engine/scene/Scenes.h"
#include "platform/TrackingFile.h"
#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "ui/popups/WGMessageFlyout.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/difficulty/DifficultySettingManager.h"
#include "words/flow/MainController.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"
#include "words/tutorials/WGFTUXManager.h"

// Drives a real game against the local server: commands tap and swipe as a player would, and the
// tests then read the singletons of the running level. Begin ends inside a level, Solve at its
// last word, and Finish in the level after it, so the calls can be chained.
class WordLevelTest : public GameTest {
 protected:
  // The game, the player's level and the knobs have to be set before Start, so that the game finds
  // them when it comes up. Knobs given later would need the knob command instead.
  void Begin(int level, GameId game = GameId::Lexomire, std::string_view knobs = "{}") {
    Choose(game);
    App::Player()->SetLevel(level);
    const LocalServer& server = StartServer();
    WithoutDailyWindows(server);
    server.Ask("POST", "/local/knobs", knobs);
    AdsUIController::SawAdsControl();
    Start();
    Play();
  }
  // From the lobby.
  void Play() {
    // Also used after Restart, which ends in the lobby. GetPast deals with windows that stand
    // before the Play button, and the level counts as begun once its name is shown.
    Do("idle");
    Wait(2);
    const auto does = [this](const std::string& command) { return Does(command); };
    ASSERT_TRUE(GetPast(does, "tap Play"));
    Do("until LevelName");
    Wait(2);
  }
  // Tries to solve, and after each failure puts one window away and tries again. After eight
  // windows it fails and prints the scene tree, instead of going on for ever.
  void Solve() {
    for (int windows = 0; !Does("solve"); ++windows) {
      ASSERT_LT(windows, 8) << Do("tree");  // all that explain themselves to a newcomer
      // Whether a video is offered depends on how soon the connection was checked.
      if (!Does("tap \"OK\"") && !Does("tap \"GOT IT\"")) Does("tap Close");
      Wait(1);
    }
  }
  // Leaves the player in the next level, so what a test reads through Level() afterwards is no
  // longer the level it has solved.
  void Finish() {
    Solve();
    Do("until Continue");
    Wait(2);
    Tap("Continue");
    Wait(4);
  }
  void SwitchLanguage(std::string_view language) {
    for (const std::string_view button : {"Menu", "Settings", "Language"}) Tap(button);
    Tap(Concat("Languages/", language));
    Tap("Confirm");
    Wait(3);
  }
  // Of all events of that name since the last time asked.
  Json Tracked(std::string_view event) {
    // Merges the properties of all those events, and the last value of a name wins. Asking also
    // uses them up, so a call whose result is dropped makes the next one begin anew.
    Json facts;
    for (const Json& line : Lines(Concat("tracked ", event)))
      for (const auto& [name, value] : line["properties"].Members()) facts.Set(name, value);
    return facts;
  }
  // What product analytics knows of the player by now.
  static Json PlayerFacts() {
    // Reads the whole tracking file from its start and merges the player's facts, later lines over
    // earlier ones. A missing file or a line that cannot be parsed adds nothing.
    Json facts;
    for (const std::string& line : Split(Files::Read(TrackingFile::Path()).value_or(""), "\n")) {
      const Json sent = Json::Parse(line).value_or(Json());
      for (const auto& [name, value] : sent["player"].Members()) facts.Set(name, value);
    }
    return facts;
  }
  // Valid just while a level is on. Tests copy what they want to compare, since another level may
  // stand here after a switch or a win.
  static GameLevel& Level() { return *MainController::instance()->gameLevel; }
};

// ---- its beginning ----

TEST_F(WordLevelTest, WhoDeclinesToSkipAheadLearnsOfHints) {
  Begin(2, GameId::Lexomire, R"({"word_gameplay": {"adv_d_l": 3}})");  // the level of that lesson
  Finish();
  Tap("Decline");
  Tap("\"GOT IT\"");
  Wait(1);
  Finish();
  EXPECT_EQ(Text("LevelName/Level"), "Level 4");
}

// The skip leads from level 8 to 18. The four shuffles are set by hand, so that a count carried
// over would show.
TEST_F(WordLevelTest, WhoSkipsAheadBeginsToCountAnew) {
  Begin(8);
  MainController::instance()->SetShufflesUsed(4);
  Tap("Skip");
  Wait(3);
  ASSERT_EQ(Text("LevelName/Level"), "Level 18");
  EXPECT_EQ(MainController::instance()->ShufflesUsed(), 0);
}

TEST_F(WordLevelTest, ATutorialWithNothingLeftToTeachMakesWayForTheMenu) {
  Begin(9);
  const auto& lines = WordRegion::instance()->lines;
  const auto does = [this](const std::string& command) { return Does(command); };
  // Leaves the last line unsolved, since solving it would end the level. With i + 1 on the left,
  // an empty list runs no round; size() - 1 would wrap around.
  for (size_t i = 0; i + 1 < lines.size(); ++i) {
    ASSERT_TRUE(GetPast(does, "swipe " + lines[i]->answer));
    Wait(1);
  }
  WGFTUXManager::Instance()->ShowFTUX();
  Wait(1);
  EXPECT_FALSE(WGFTUXManager::IsShowing());
  Tap("Menu");
  Wait(1);
  EXPECT_TRUE(Sees("WGFeatureMenu"));
}

// He may have solved it on one device, and win it on several. A feature that pays at its end, but
// between the board's own steps, has to say so: see IdOfPrizes.
TEST_F(WordLevelTest, WhatItsEndPaysIsNoGainOfThisDeviceAlone) {
  for (const GameId game : {GameId::Lexomire, GameId::Groveline}) {
    Begin(48, game);  // the last of a chapter, which brings a gift
    // A copy with references of its own, so that the loop does not depend on what the board does
    // to its list while the answers come in.
    const std::vector<Ref<LineWord>> lines = WordRegion::instance()->lines;
    for (const LineWord* const line : lines) WordRegion::instance()->CheckAnswer(line->answer);
    Frame();
    // Read before the level goes up, as Level() would then name the next one. The ledger is also
    // noted here, after the words and before the end pays.
    const std::string level = Level().IdOfPrizes();
    const Json before = Prefs::GetJson(Ledger::kLines);
    ASSERT_TRUE(Until([] { return player().level() == 49; }));
    Wait(1);
    // What the end pays must not appear in the ledger's lines, but it must be known under the id
    // of the level's prizes.
    EXPECT_EQ(Prefs::GetJson(Ledger::kLines), before);
    EXPECT_FALSE(Ledger::Had()[level].empty());
  }
}

TEST_F(WordLevelTest, WhoOnlyShufflesTheLettersHasDoneNothing) {
  Begin(9);
  Do("solve 1");
  Wait(2);
  // Noted after a solved word, so that the shuffle alone could change it. The shuffle is counted
  // in the level, yet it is no deed.
  const int deeds = Prefs::GetInt("save_deeds");
  Tap("Shuffle");
  Wait(1);
  EXPECT_EQ(MainController::instance()->ShufflesUsed(), 1);
  EXPECT_EQ(Prefs::GetInt("save_deeds"), deeds);
}

TEST_F(WordLevelTest, AnotherLanguageBringsItsOwnLevel) {
  Begin(7);
  // Copies, because the switch below puts another level in place of this one.
  const std::string wheel = Level().word, answers = Level().answers;
  Do("solve 1");
  Tap("Shuffle");
  SwitchLanguage("es");
  ASSERT_EQ(Level().language, "es");
  SwitchLanguage("en");
  EXPECT_EQ(Level().word, wheel) << "from the generator that English has";
  // Drops what has been tracked so far, so that the facts below come from the finish alone.
  Tracked("Level Complete");
  Finish();
  const Json facts = Tracked("Level Complete");
  EXPECT_EQ(facts["Shuffles Used"].Int(-1), 1) << "it has waited as it stood";
  // Compares lengths, so the order in which the words were found does not matter.
  EXPECT_EQ(facts["Words Completed"].Text().size(), answers.size() + 2) << facts.Write();
}

TEST_F(WordLevelTest, AStoredLevelWithoutAnswersIsMadeAnew) {
  Begin(7);
  // Saved with this in place of its answers, so that the restart meets a level that cannot be
  // solved as stored. The player must stay on level 7 and be able to win it.
  Level().answers = "QQQ";
  PlayingLevel::Save();
  Restart();
  Play();
  Wait(5);
  EXPECT_EQ(App::Player()->level(), 7);
  Finish();
  EXPECT_EQ(App::Player()->level(), 8);
}

TEST_F(WordLevelTest, AGameThatHasLostItsWordsSaysSoAndPaysNothing) {
  Choose(GameId::Pocketril);
  // Begin is not used, as the files must be replaced before Start. Both the stored levels and the
  // word lists are emptied; with either left, the game might still find or make a level.
  for (const char* group : {"en", "en_B"})
    WriteResource(Concat("game/Pocketril/Levels/android/", group, "/Flattened_Levels.json"), "{}");
  for (const char* list : {"CommonWords/", "UncommonWords/", "RareWords/"})
    for (int length = 2; length <= 12; ++length)
      WriteResource(Concat("game/Pocketril/", list, length, ".json"), "[]");
  Start();
  Play();
  Wait(5);
  EXPECT_THAT(Text("WGMessagePopup"), testing::HasSubstr("could not be loaded"));
  Tap("\"OK\"");
  Do("until Play");
  EXPECT_EQ(App::Player()->level(), 1);
  EXPECT_TRUE(Logged("There is no level that can be played"));
}

// ---- challenge words ----

TEST_F(WordLevelTest, AChallengeWordOutlastsARestartAndPays) {
  Begin(12);
  Tap("\"GOT IT\"");
  // Noted before the restart, as it is the word swiped after it. It pays one coin a letter: a word
  // of five brings 5.
  const std::string word = Level().challengeWord;
  Restart();
  Play();
  EXPECT_TRUE(Sees("ChallengeCoin"));
  const Decimal coins = App::Player()->credits();
  Do("swipe " + word);
  Wait(1);
  EXPECT_EQ(App::Player()->credits(), coins + static_cast<int>(word.size()));
}

TEST_F(WordLevelTest, TheFirstChallengeWordOfACrosswordIsLit) {
  Begin(12, GameId::Pocketril);
  Do("until \"GOT IT\"");
  const auto& lines = WordRegion::instance()->lines;
  const auto found = std::ranges::find(lines, Level().challengeWord, &LineWord::answer);
  ASSERT_NE(found, lines.end());
  // Where the cells are while they are lit. After the lesson they must be back under the board and
  // less than 1 away from here, so lifting them out may not move them.
  std::vector<Vec2> places;
  for (const Cell* const cell : (*found)->cells) {
    EXPECT_THAT(cell->object()->Path(), testing::HasSubstr("MaskOverlay"));
    places.push_back(cell->object()->worldPosition());
  }
  Tap("\"GOT IT\"");
  Wait(1);
  for (size_t i = 0; i < places.size(); ++i) {
    const SceneObject* const cell = (*found)->cells[i]->object();
    EXPECT_EQ(cell->parent(), WordRegion::instance()->object());
    EXPECT_LT((cell->worldPosition() - places[i]).Length(), 1);
  }
}

// ---- its end ----

TEST_F(WordLevelTest, TheLastWordSendsFlyoutsAndButtonsAway) {
  Begin(7);
  Solve();
  const Ref<WGMessageFlyout> flyout = MetaGame().ShowPanelryFlyOut<WGMessageFlyout>();
  flyout->SetupMessage("Well done", 60);
  // Does, not Tap, because the button may refuse: the point is that no menu opens once the last
  // word is solved.
  Does("tap Menu");
  Wait(1);
  // The reference turns false when the flyout is destroyed. It is still there after the first wait
  // and must be gone after the second.
  EXPECT_TRUE(flyout);
  EXPECT_FALSE(Sees("WGFeatureMenu"));
  Wait(2);
  EXPECT_FALSE(flyout);
  EXPECT_FALSE(Sees("HintButton"));
  EXPECT_TRUE(Sees("LevelCompletePopup"));
}

TEST_F(WordLevelTest, AWindowThatGoesWithTheLevelLeadsNowhere) {
  Begin(7);
  Tap("Menu");
  Tap("Settings");
  Wait(1);
  // Changes the scene with Settings still open above the menu. Closing it must not bring the menu
  // back in the new level.
  Enter(SceneType::Game);
  Wait(1);
  EXPECT_FALSE(Sees("WGFeatureMenu"));
}

TEST_F(WordLevelTest, AFastPlayerIsLedPastAnEasyLevelAndASlowOneIsNot) {
  Begin(6, GameId::Pocketril);
  // Makes the first level a slow one, and nothing is removed. The second is solved at once and one
  // level is removed, yet the number shown goes on from 7 to 8.
  Wait(120);
  Finish();
  EXPECT_EQ(App::Player()->levelsRemoved, 0);
  Finish();
  EXPECT_EQ(App::Player()->levelsRemoved, 1);
  EXPECT_EQ(Text("LevelName/Level"), "Level 8");
}

// ---- what analytics hears ----

TEST_F(WordLevelTest, TheChallengeBonusIsTrackedWhenItIsPaid) {
  // A level played without an event, so that no event's award mixes with the one tracked below.
  Begin(61);
  Do("event none");
  Do(R"(knob word_gameplay.d_s {"pl": 10})");
  // Each choice counts from the next level on.
  for (const DifficultyMode next : {DifficultyMode::Challenging, DifficultyMode::Normal}) {
    // The first round chooses Challenging while its level is still played as Normal, so no bonus
    // is due. The second chooses Normal, but its level began as Challenging and pays the bonus.
    const bool paid = next == DifficultyMode::Normal;
    DifficultySettingManager::Instance()->UpdateSetting(next);
    const int apples = App::Player()->stars();
    Finish();
    const Json facts = Tracked("NonCoin Award");
    ASSERT_TRUE(facts.Has("Base Reward")) << facts.Write();
    EXPECT_EQ(facts.Has("Challenge Bonus"), paid);
    // The amount told must be what the player really got, with the bonus in it when there is one.
    EXPECT_EQ(facts["Amount"].Int(), App::Player()->stars() - apples);
  }
}

TEST_F(WordLevelTest, EventsTellThePlayersSettings) {
  Begin(7);
  Json facts = PlayerFacts();
  for (const char* name : {"Music On", "Sound On", "Notifications On"})
    EXPECT_TRUE(facts[name].Bool()) << name;
  EXPECT_EQ(facts["Difficulty Setting"].Text(), "Normal");
  // Compared with a JSON false, not read through Bool(), so that the fact itself has to be there
  // and be false.
  EXPECT_EQ(facts["Golden Multiplier"], Json(false));
  EXPECT_EQ(facts["Total Multiplier"], Json(false));

  for (const char* button : {"Menu", "Settings", "Music/Switch"}) Tap(button);
  // Entering a level again makes the game tell its facts anew. Just the music may have changed;
  // the sound is checked to show that the two are not mixed up.
  Enter(SceneType::Game);
  Wait(1);
  facts = PlayerFacts();
  EXPECT_EQ(facts["Music On"], Json(false));
  EXPECT_EQ(facts["Sound On"], Json(true));
}
