/*
 * Checks a mixed set of helpers: waiting times for actions, connection checks, pictures kept on
 * disk, points, lists and weighted choice. Time and frames are moved by hand, so waiting costs no
 * real time except where a local server answers. That server is started only by CUtilsNetTest; the
 * other tests do without it.
 */
#include "common/CUtils.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/net/Http.h"
#include "net/NetworkConnectivityPinger.h"
#include "tests/engine/scene/Probe.h"
#include "tests/support/GameTest.h"

#include <gmock/gmock.h>

using testing::AllOf;
using testing::ElementsAre;
using testing::Ge;
using testing::IsEmpty;
using testing::Le;

using CUtilsTest = GameTest;

TEST_F(CUtilsTest, AnActionIsAvailableAgainAfterItsTime) {
  EXPECT_EQ(CUtils::GetActionDeltaTime("spin"), 0);
  EXPECT_TRUE(CUtils::IsActionAvailable("spin", 60, true));
  EXPECT_EQ(CUtils::GetActionTime("spin"), 0) << "a question that is answered yes leaves no mark";

  // For an action without a mark the last argument is the answer, and a "no" sets the mark. Later
  // questions leave it alone: 59 and 1.5 seconds add up to 60.5 since this call.
  EXPECT_FALSE(CUtils::IsActionAvailable("spin", 60, false));
  Clock::Advance(TimeSpan::FromSeconds(59));
  EXPECT_FALSE(CUtils::IsActionAvailable("spin", 60, false));
  Clock::Advance(TimeSpan::FromSeconds(1.5));
  EXPECT_TRUE(CUtils::IsActionAvailable("spin", 60, false));
  EXPECT_NEAR(CUtils::GetActionDeltaTime("spin"), 60.5, 0.01);

  EXPECT_EQ(CUtils::IncreaseNumofEnterScene("Lobby"), 1);
  EXPECT_EQ(CUtils::IncreaseNumofEnterScene("Lobby"), 2);
  EXPECT_EQ(CUtils::GetNumofEnterScene("Game"), 0);
}

TEST_F(CUtilsTest, ADisconnectionNeedsTwoFailures) {
  NetworkConnectivityPinger::probeUrl = "http://127.0.0.1:9/ping";
  Http::SetOffline(true);
  Component* const owner = SceneObject::Make("Owner")->Add<Probe>();
  int result = -1, disconnections = 0;
  CUtils::CheckConnection(owner, [&](int answer) { result = answer; });
  CUtils::CheckDisconnection(owner, [&] { ++disconnections; });
  // Answers are delivered before the frame, so the waiting code can see them in that same frame.
  const auto frame = [] {
    Http::Deliver();
    World::Frame(0.1);
  };
  // One second of game time is enough for a single check to fail, but not for a disconnection,
  // which needs a second failure. The next two seconds bring it, and it is reported once.
  for (int i = 0; i < 10; ++i) frame();
  EXPECT_EQ(result, CUtils::Failed);
  EXPECT_EQ(disconnections, 0);
  for (int i = 0; i < 20; ++i) frame();
  EXPECT_EQ(disconnections, 1);
}

class CUtilsNetTest : public GameTest {
 protected:
  CUtilsNetTest() { StartServer(LocalServer::kBlank); }
};

TEST_F(CUtilsNetTest, PicturesOutliveTheConnection) {
  // Three pixels wide, so a "3" in heard means that this very picture arrived.
  Picture(3, 2).SavePng(server().folder() / "files/face.png");
  const std::string face = server().Url("/content/face.png"), noPicture = server().Url("/ping");
  std::string heard;
  const auto hear = [&](const TextureRef& picture) { heard += ToText(picture->width()); };
  const auto cached = [&](bool done) { heard += done ? " kept" : " lost"; };

  CUtils::LoadPicture(face, hear, true);
  EXPECT_TRUE(Until([&] { return heard == "3"; }));
  CUtils::CachePicture(noPicture, cached);
  EXPECT_TRUE(Until([&] { return heard == "3 lost"; }));
  EXPECT_TRUE(CUtils::IsCacheExists(face));
  EXPECT_FALSE(CUtils::IsCacheExists(noPicture));

  heard.clear();
  Http::SetOffline(true);
  // Offline, the face comes from the copy kept by the first load, while the address without a
  // picture never calls back. So heard is "3" and nothing more.
  CUtils::LoadPicture(face, hear, false);
  CUtils::LoadPicture(noPicture, hear, false);
  Frames(5);
  EXPECT_EQ(heard, "3");
}

TEST_F(CUtilsNetTest, TheServerProvesTheConnection) {
  int result = -1;
  CUtils::CheckConnection(SceneObject::Make("Owner")->Add<Probe>(), [&](int r) { result = r; });
  EXPECT_TRUE(Until([&] { return result == CUtils::Connected; }));
}

TEST_F(CUtilsTest, PictureAddresses) {
  EXPECT_EQ(CUtils::GetFacePictureURL("42", 100), "/42/picture?g&width=100&redirect=false");
  EXPECT_EQ(CUtils::GetFacePictureURL("42", 0, 50, "square"),
            "/42/picture?g&height=50&type=square&redirect=false");
}

TEST_F(CUtilsTest, Points) {
  EXPECT_TRUE(CUtils::EqualVector3({1, 1}, {1.0003f, 1}));
  // The tolerance lies between 0.0003 and 0.0004.
  EXPECT_FALSE(CUtils::EqualVector3({1, 1}, {1.0004f, 1}));
  // A point on the line counts as the positive side.
  EXPECT_EQ(CUtils::GetSign({0, 0}, {2, 0}, {1, 0}), 1);
  EXPECT_EQ(CUtils::GetSign({0, 0}, {2, 0}, {1, 1}), 1);
  EXPECT_EQ(CUtils::GetSign({0, 0}, {2, 0}, {1, -1}), -1);
  // The point lies one to the right of the pivot; a quarter turn counterclockwise puts it one
  // above, at (1, 2).
  EXPECT_TRUE(CUtils::EqualVector3(CUtils::RotatePointAroundPivot({2, 1}, {1, 1}, 90), {1, 2}));
  // The middle is (5, 0), and the 3 moves it at right angles to the line.
  EXPECT_EQ(CUtils::GetMiddlePoint({0, 0}, {10, 0}, 3), (Vec2{5, 3}));
  EXPECT_FALSE(CUtils::IsOutOfScreen({-9, 1929}, 10));
  EXPECT_TRUE(CUtils::IsOutOfScreen({-11, 500}, 10));
}

TEST_F(CUtilsTest, Lists) {
  // A carriage return with a line feed is one break, each of them alone is one too, and a break at
  // the end leaves an empty last line.
  EXPECT_THAT(CUtils::SeparateLines("a\r\n\r\nb\rc\n"), ElementsAre("a", "", "b", "c", ""));
  EXPECT_THAT(CUtils::BuildListFromString<int>("3|5||7", '|'), ElementsAre(3, 5, 7));
  EXPECT_THAT(CUtils::BuildListFromString("", '|'), IsEmpty());
  {
    // Empty pieces are skipped, but a single unreadable one empties the whole list, including the
    // 3 before it.
    EXPECT_THAT(CUtils::BuildListFromString<int>("3,x,7", ','), IsEmpty());
    EXPECT_TRUE(Logged("x"));
  }

  const std::vector<int> numbers = {1, 0, 0, 2, 3, 0};
  const auto isZero = [](int number) { return number == 0; };
  // Split drops the zeros and makes no empty groups between or after them. GetArrList does the
  // reverse and returns the runs of zeros.
  EXPECT_THAT(CUtils::Split(numbers, isZero), ElementsAre(ElementsAre(1), ElementsAre(2, 3)));
  EXPECT_THAT(CUtils::GetArrList(numbers, isZero), ElementsAre(ElementsAre(0, 0), ElementsAre(0)));
}

TEST_F(CUtilsTest, ChoosesInProportion) {
  EXPECT_EQ(CUtils::ChooseRandomWithProbs({}), -1);
  int second = 0;
  for (int i = 0; i < 1000; ++i) {
    // Weights need not add up to 1, and a weight of 0 is never chosen.
    EXPECT_EQ(CUtils::ChooseRandomWithProbs({0, 0, 5}), 2);
    second += CUtils::ChooseRandomWithProbs({0.1f, 0.3f});
  }
  // The index is 0 or 1, so the sum counts the second choice. 0.3 of 0.4 gives 750 expected in
  // 1000, with a standard deviation near 14; bounds 60 away hardly ever fail by chance.
  EXPECT_THAT(second, AllOf(Ge(690), Le(810)));
}
