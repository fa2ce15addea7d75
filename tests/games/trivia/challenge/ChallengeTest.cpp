/*
 * Checks challenges between friends: who gets which questions, who wins, and that each result is
 * paid and told once. The first test runs whole programs against one local server and carries the
 * link from one player to the other. The rest play a single player, with Open handing him a link,
 * Issue putting a challenge of his own on the server and FriendAnswers sending a friend's score to
 * it. Begin has to come before these three, as it starts the server. Sums of 1050 are the 1000
 * coins from Begin and 50 for one victory.
 */
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/JoinedSave.h"
#include "app/player/Ledger.h"
#include "app/player/WholePlayer.h"
#include "games/trivia/challenge/ChallengeFriendController.h"
#include "tests/games/trivia/completion/QuizRoadTest.h"
#include "tests/support/OtherDevice.h"
#include "tests/support/PlayedGame.h"

namespace {

// ---- two players on one server, each with the real program ----

struct Friend : PlayedGame {
  using PlayedGame::PlayedGame;

  // Returns the text of each question, so that two players' quizzes can be compared. It stops
  // early when no further question comes, so a short list means a quiz that broke off.
  std::vector<std::string> Win(int secondsToThink) {
    std::vector<std::string> questions;
    for (int i = 0; i < 4 && GetPast("answer wait"); ++i) {
      questions.push_back(Text("Question") + Text("Caption"));
      Do(Concat("wait ", secondsToThink));
      Do("answer right");
    }
    GetPast("tap NextQuestionButton");
    return questions;
  }
};

TEST(PlayedChallengeTest, AFriendGetsTheSameQuestionsAndBothSeeTheResultOnce) {
  const TestFolder annData, bobData;
  const LocalServer server;
  const std::string options = "--game Quizline --server " + server.Url();
  std::vector<std::string> questions;
  std::string link;
  {
    Friend ann(annData.path(), options);
    ASSERT_TRUE(ann.Does("until Play"));
    ann.Do(R"(player {"level": 4})");
    ASSERT_TRUE(ann.GetPast("tap Play"));
    // Three seconds a question against Bob's none: the shorter time scores higher, so he must win.
    // Her folder and the server outlive this block, and so the result can reach her at a later
    // start.
    questions = ann.Win(3);
    ASSERT_TRUE(ann.GetPast("tap Won/Table/ChestGroup/Chest"));
    ASSERT_TRUE(ann.GetPast("tap Card 2"));
    ASSERT_TRUE(ann.GetPast("tap ChallengeFriend"));
    link = ann.Ask("opened share")["url"].Text();
  }
  ASSERT_EQ(questions.size(), 4u);
  {
    Friend bob(bobData.path(), options + " --seed 2 --link " + link);
    ASSERT_TRUE(bob.Does("until QZRQuestionComplete"));
    const int coins = bob.Coins();
    EXPECT_EQ(bob.Win(0), questions);
    ASSERT_TRUE(bob.Does("until ChallengeFriendResultPopup"));
    EXPECT_TRUE(bob.Text("ChallengeFriendResultPopup/Card/Verdict").starts_with("You Won the "));
    ASSERT_TRUE(bob.GetPast("tap Collect"));
    ASSERT_TRUE(bob.Does("until Play"));
    bob.Do("link " + link);
    EXPECT_TRUE(bob.Does("until \"You have already played this challenge.\""));
    EXPECT_EQ(bob.Coins(), coins + 50);
    EXPECT_EQ(bob.Ask("player")["level"].Int(), 1);
    EXPECT_EQ(Trim(bob.Do("errors")), "ok");
  }
  // The first start has to tell Ann that she lost, the second has to stay silent. In the second
  // all eight turns pass, so a late popup would be noticed as well.
  for (const bool told : {true, false}) {
    Friend ann(annData.path(), options);
    ASSERT_TRUE(ann.Does("until Play"));
    ann.Do("wait 2");
    bool lost = false;
    for (int i = 0; i < 8 && !lost; ++i) {
      lost = ann.Text("ChallengeFriendResultPopup/Card/Verdict").starts_with("You Lost the ");
      ann.Does("on");
      ann.Do("wait 1");
    }
    EXPECT_EQ(lost, told);
  }
}

// ---- one of them, up close ----

class ChallengeTest : public QuizRoadTest {
 protected:
  using Packet = ChallengeFriendController::Packet;

  static Packet Quiz(std::string subject = "Animals",
                     std::vector<std::string> questions = {"FTUXPIC3", "FTUXPIC1"}) {
    Packet packet;
    packet.category = packet.subcategory = std::move(subject);
    packet.timespan = TimeSpan::FromSeconds(37.254);
    packet.questionIDs = std::move(questions);
    return packet;
  }
  void Open(const std::string& id, const Packet& packet) {
    const Json challenge = Json().Set("unique_id", id).Set("challenge", packet.Serialize());
    Do("link " + Json().Set("challenge_friend", challenge).Write());
    Wait(1);
  }
  std::string Issue() {
    // The verdict is measured by this 4, which is what 25 seconds give, and not by the 37.254
    // seconds in the packet.
    const Json body = Json().Set("user_id", App::Player()->id).Set("score", 4);
    return Call("POST", "", Json(body).Set("level_data", Quiz().Serialize()))["unique_id"].Text();
  }
  void FriendAnswers(const std::string& id, double score) {
    // Naming the device after the challenge gives each one a friend of its own, whose user id is
    // read from the server's reply.
    const Json device = Json().Set("device", Concat("of a friend ", id));
    const Json known = Lines("server POST /api/users " + device.Write()).at(0);
    Call("PUT", "/" + id, Json().Set("user_id", known["user"]["id"]).Set("score", score));
  }
  Json Call(std::string_view method, const std::string& path, const Json& body) {
    return Lines(Concat("server ", method, " /api/challenges", path, " ", body)).at(0);
  }
};

TEST_F(ChallengeTest, APacketKeepsItsForm) {
  const std::string text =
      R"({"ct":"Animals","sc":"Animals","ts":"00:00:37.2540000","dl":0,"qids":["FTUXPIC3","FTUXPIC1"],"cr":""})";
  EXPECT_EQ(Quiz().Serialize(), text);
  EXPECT_EQ(Packet(text).Serialize(), text);
  EXPECT_EQ(ChallengeFriendController::GenerateScoreFromTimestamp(TimeSpan::FromSeconds(25)), 4);
  EXPECT_NEAR(ChallengeFriendController::GenerateScoreFromTimestamp({}), 100000, 1);
}

TEST_F(ChallengeTest, WhoGoesOnBeforeThereIsALinkIsNotAskedToShareIt) {
  Begin(4);
  ReachOffer();
  server().Next(R"({"path": "/api/challenges", "status": 500})");
  Win();
  Pick(2);
  SeeRewards();
  Do("idle");
  EXPECT_TRUE(Logged("The server refused it"));
  server().Next(R"({"path": "/api/challenges", "wait": 0.5})");
  Tap("ChallengeFriend");
  EXPECT_TRUE(Sees("ChallengeFriend/Picture/Waiting"));
  // He leaves while the link is still half a second away. The second of waiting below lets it
  // arrive, so the empty list shows that a late link opens nothing.
  Tap("NextQuiz");
  Do("idle");
  Wait(1);
  EXPECT_TRUE(Lines("opened share").empty());
}

TEST_F(ChallengeTest, WhoGivesUpHasLostAndTheChallengerIsPaidOnce) {
  Begin(1);
  Open("7", Quiz());
  Do("answer right");
  Wait(2);
  MetaGame().OnClickHome();
  WGWindowManager::Instance()->CloseCurrentWindow();
  Tap("\"HOME\"");
  Tap("ChallengeFriendResultPopup/Card/Ok");
  EXPECT_EQ(Coins(), 1000);

  // Now he is the challenger. The friend's 0 is below his 4, so the next start pays 50, and the
  // one after that must offer nothing.
  FriendAnswers(Issue(), 0);
  Restart();
  Tap("ChallengeFriendResultPopup/Card/Collect");
  EXPECT_EQ(Coins(), 1050);
  Restart();
  Wait(3);
  EXPECT_FALSE(Sees("ChallengeFriendResultPopup"));
  EXPECT_EQ(Coins(), 1050);
}

TEST_F(ChallengeTest, AVictoryIsPaidWithItsLastAnswerAndOnceOnAllHisDevices) {
  Begin(1);
  const Json before = WholePlayer::Save();
  Open("7", Quiz());
  Do("answer right");
  Do("answer right");
  Restart();
  EXPECT_EQ(Coins(), 1050);

  // Another of his devices has got further meanwhile.
  Json tablet = before;
  // This save is from before the challenge, yet ahead by a level. The coins and the mark "t:7"
  // must both get into the joined save: without the mark they could be paid again, without the
  // coins the prize would be lost.
  tablet.Edit("whole").Set("player_level", 2);
  const Json both = JoinedSave::Of(tablet, WholePlayer::Save());
  EXPECT_EQ(both["texts"]["player_credits"].Text(), "1050");
  EXPECT_EQ(both["secrets"]["f_c_settled"].Text(), R"(["t:7"])");
  EXPECT_TRUE(Ledger::Has("challenge t:7")) << "had once, also when he wins it on both";
}

TEST_F(ChallengeTest, AResultReachesTheServerAlsoWhenItWasWonOffline) {
  Begin(1);
  Open("7", Quiz());
  Do("offline on");
  Do("answer right");
  Do("answer right");
  const auto told = [this] {
    return std::ranges::count(server().Requests(), "PUT /api/challenges/7");
  };
  EXPECT_EQ(told(), 0);
  Restart();
  EXPECT_TRUE(Until([&] { return told() > 0; }));
}

TEST_F(ChallengeTest, ABrokenOffOneGoesOnWithTheHintThatWasPaidFor) {
  const std::vector<std::string> questions = {"FTUXPIC3", "2", "3"};
  Begin(14);
  Open("7", Quiz("Animals", questions));
  Do("answer right");
  Do("answer wait");
  // Made before the hint is bought, so it still shows the 30 gems that the hint costs. After the
  // quiz it has to show the lower number, not bring them back.
  const OtherDevice tablet;
  Tap("FiftyFifty");
  const int gems = App::Player()->gems();
  EXPECT_EQ(tablet.Gems(), gems + 30);
  Restart();
  Open("7", Quiz("Animals", questions));
  Do("answer wait");
  const QZRQuizProgress& quiz = *QZRMainController::getCurrentGame();
  EXPECT_EQ(quiz.countedAnswers(), 1);
  EXPECT_EQ(quiz.currentGameplayState.activeButtons.size(), 2u);
  EXPECT_EQ(App::Player()->gems(), gems);
  Do("answer right");
  Do("answer wait");
  EXPECT_EQ(quiz.currentQuestionData.questionID, "3") << "what he has answered isn't asked again";
  Do("answer right");
  EXPECT_EQ(Coins(), 1050);
  EXPECT_EQ(tablet.Gems(), gems);
}

TEST_F(ChallengeTest, ResultsComeOneAtATimeAndAnEqualScoreLoses) {
  Begin(1);
  // Both results wait before the first start, and each start may show just one. A friend's 4.0
  // only equals his own 4, so he wins; 4.5 beats it. Nobody taps Collect, so the 50 coins must be
  // credited without it, and the loss adds none.
  for (const double score : {4.0, 4.5}) FriendAnswers(Issue(), score);
  for (const std::string verdict : {"You Won", "You Lost"}) {
    Restart();
    ASSERT_TRUE(Until([] { return Sees("Verdict"); }));
    Wait(2);
    EXPECT_TRUE(Text("Verdict").starts_with(verdict));
    EXPECT_EQ(Coins(), 1050);
  }
}

TEST_F(ChallengeTest, AResultThatIsToldWhileHeIsInTheStoreFollowsIt) {
  Begin(1);
  FriendAnswers(Issue(), 4.5);
  // Holds back the answer to the check until LetGo, so that it arrives while the store is open.
  server().Next(R"({"path": "/api/challenges", "wait": 1000})");
  ChallengeFriendController::Instance()->DoChallengeChecks();
  Tap("Store");
  Wait(1);
  server().LetGo();
  Do("idle");
  Wait(1);
  EXPECT_FALSE(Sees("ChallengeFriendResultPopup"));
  LeaveStore();
  EXPECT_TRUE(Until([] { return Sees("ChallengeFriendResultPopup"); }));
}

TEST_F(ChallengeTest, ALinkThatCannotBePlayedLeavesThePlayerInTheLobby) {
  Begin(1);
  // The id becomes part of a request's path, as in "PUT /api/challenges/7", so one that leads
  // elsewhere has to be refused as a link.
  Open("../users", Quiz());
  EXPECT_TRUE(Logged("Failed to parse deeplink"));
  Open("7", Quiz("Animales"));
  EXPECT_TRUE(
      Sees("\"The questions of this challenge are not available in your language or version.\""));
  Packet own = Quiz();
  own.challengerSupportId = App::Player()->support;
  Open("8", own);
  EXPECT_TRUE(Sees("\"This is your own challenge. Send the link to a friend!\""));
  EXPECT_FALSE(QZRMainController::Instance());

  const std::string me = App::Player()->id;
  Call("PUT", "/" + Issue(), Json().Set("user_id", me).Set("score", 1));
  EXPECT_TRUE(Call("GET", "?user_id=" + me, {})["unrewarded_challenges"].empty());
}

TEST_F(ChallengeTest, ALostQuizIsNoneForAFriend) {
  Begin(30);
  ReachOffer();
  while (!Does("answer right")) PassOn();
  for (int i = 0; i < 60 && !Sees("TryAgain"); ++i)
    if (!Does("tap GiveUp") && !Does("answer wrong")) PassOn();
  ASSERT_TRUE(Sees("TryAgain"));
  EXPECT_FALSE(ChallengeFriendController::Instance()->ChallengeToShare());
}

}  // namespace
