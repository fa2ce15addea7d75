/*
 * Runs the sweepstakes client against a local server that checks the requests, and reads back both
 * what the server received and what the client kept. The fixture's Open builds the client and
 * waits for initialization; a test then makes a call with done_, which stores the payload in
 * heard_, and takes it with Answer. Calls that need a session must come after Open. The last tests
 * need no server and fix the signature, the name conversions and the dictionary form of an event.
 */
#include "debug/sweepstakes/AnalyticsEvent.h"
#include "debug/sweepstakes/Security.h"
#include "debug/sweepstakes/SweepstakesSDK.h"
#include "debug/sweepstakes/SweepstakesUtil.h"
#include "tests/support/GameTest.h"
#include "tests/support/LocalServer.h"

using namespace Dovrelin;

namespace {

const std::string kKey = "local-sweepstakes-key-0000000001";
const std::string kSecret = "local-sweepstakes-secret-0000001";

class SweepstakesTest : public GameTest {
 protected:
  // Returns once initialization has been answered or refused, with that answer already taken out
  // of heard_.
  void Open(const std::string& secret = kSecret) {
    sdk_.emplace(StartServer().Url(), "2.0", kKey, secret, 1);
    sdk_->Initialize(done_);
    Answer();
  }
  // Lets the pending work finish first, then empties heard_, so that an old answer cannot pass for
  // that of the next call.
  Json Answer() {  // null when the caller hears nothing
    Do("idle");
    return std::exchange(heard_, {});
  }

  // Optional, so that a test can destroy the client while a call is still open.
  std::optional<SweepstakesSDK> sdk_;
  Json heard_;
  const SweepstakesSDK::Completion done_ = [this](const std::string&, const Json& payload) {
    heard_ = payload;
  };
};

TEST_F(SweepstakesTest, EveryCallPassesTheServersCheckAndLeavesNoTraceInTheLog) {
  Open();
  ASSERT_TRUE(sdk_->Initialized());
  ASSERT_EQ(sdk_->Distribution().size(), 3u);
  EXPECT_EQ(sdk_->Distribution()[1].Value(), 0);
  EXPECT_EQ(sdk_->Distribution()[2].Frequency, 1);

  const std::function<void()> calls[] = {
      [&] { sdk_->Ping(done_); },
      [&] { sdk_->Perform("level_complete", Json().Add(0.1).Add("é \"}\\"), done_); },
      [&] { sdk_->Coupon("WELCOME", done_); },
      [&] { sdk_->Amoe("ann@example.com", done_); },
      [&] { sdk_->Log({"one\ntwo"}, done_); },
      [&] { sdk_->LogAnalytics({AnalyticsEvent("opened")}, done_); },
      [&] { sdk_->Redeem(4, done_); },
      [&] {
        sdk_->Payout("ann@example.com", "Annika", "B", "1 Elm", "C", "OR", "97000", 5'035'550'100,
                     "1990-01-01", "check", done_);
      }};
  for (const auto& call : calls) {
    call();
    // The pointer difference is the index in the table, which tells in a failure which call it
    // was.
    EXPECT_EQ(Answer()["success"], Json(true)) << &call - calls;
  }
  EXPECT_EQ(sdk_->Entries(), 3);
  EXPECT_EQ(sdk_->LastBalance(), 0.75);
  EXPECT_EQ(sdk_->Balance(), 0);

  const Json payout = server().LastBody("/v1/payout");
  // 5,035,550,100 is more than 32 bits can hold, so a narrower integer on the way would show here.
  EXPECT_EQ(payout["payload"]["phone"].Long(), 5'035'550'100);
  EXPECT_TRUE(payout["request"]["device"].Has("hash"));
  EXPECT_TRUE(server().LastBody("/v1/initialize")["request"]["device"].Has("type"));
  sdk_->Terminate();
  Answer();
  EXPECT_FALSE(sdk_->Initialized());
  for (const std::string& secret : {kKey, kSecret, payout["request"]["session"].Text(),
                                    std::string("ann@"), std::string("Annika")})
    EXPECT_FALSE(log_.Has(secret)) << secret;
}

TEST_F(SweepstakesTest, TheServerJudgesTheTextAsItCame) {
  Open();
  const std::string body = server().LastBody("/v1/initialize").Write();
  const auto refused = [this](const std::string& text) {
    return JsonOf(server().Ask("POST", "/v1/initialize", text).body)["response"]["error"].Bool();
  };
  // Sent again unchanged the body is accepted, so the refusal below is due to the added space
  // alone.
  EXPECT_FALSE(refused(body));
  // The space leaves the JSON's meaning as it was; a refusal therefore shows that the check covers
  // the raw text, not the parsed values.
  EXPECT_TRUE(refused(Replace(body, "\"campaign\":", "\"campaign\": ")));
}

TEST_F(SweepstakesTest, AWrongSecretGetsNoSessionAndNothingIsSentWithout) {
  // A wrong secret of the right length, 32 characters, gets past the constructor, which throws
  // below for a key of 33 and a secret of 31.
  Open(std::string(32, 'x'));
  sdk_->Ping(done_);
  // Read without Answer, because the empty object must come during the call itself and not after a
  // round trip.
  EXPECT_EQ(heard_, Json::EmptyObject());
  EXPECT_TRUE(Logged("not initialized"));
  Answer();
  EXPECT_THAT(server().Requests(), testing::Not(testing::Contains("POST /v1/ping")));
  EXPECT_THROW(SweepstakesSDK("", "", kKey + "x", kSecret, 1), std::invalid_argument);
  EXPECT_THROW(SweepstakesSDK("", "", kKey, kSecret.substr(1), 1), std::invalid_argument);
}

TEST_F(SweepstakesTest, OddAnswers) {
  Open();
  // The rows run in order on one client, so a balance carries over where an answer is not taken.
  // Halves go to the even cent: 2.125 becomes 2.12 and 2.135 becomes 2.14. The third row also
  // shows that a good answer ends the disabling of the second.
  const struct {
    const char* body;
    bool heard, disabled;
    double balance;
  } cases[] = {{R"({"response": {"balance": 2.125}})", true, false, 2.12},
               {R"({"response": {"balance": 5, "disable": true}})", false, true, 2.12},
               {R"({"response": {"balance": 2.135}})", true, false, 2.14},
               {R"({"response": {"balance": 5, "last": 3}})", false, false, 2.14},
               {"[]", false, true, 2.14}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.body);
    server().Next(Json().Set("path", "/v1/ping").Set("body", c.body).Write());
    sdk_->Ping(done_);
    EXPECT_EQ(!Answer().IsNull(), c.heard);
    EXPECT_EQ(sdk_->Disabled(), c.disabled);
    EXPECT_DOUBLE_EQ(sdk_->Balance(), c.balance);
  }
  EXPECT_TRUE(Logged("Sweepstakes is disabled") && Logged("Malformed"));

  sdk_->Ping(done_);
  // The ping is still open here; its callback must not run once the client is gone.
  sdk_.reset();
  EXPECT_TRUE(Answer().IsNull());
}

TEST(SweepstakesTextTest, TheSignatureIsTheAgreedOne) {
  // Compares only the first 32 characters of the signature.
  EXPECT_EQ(Security::Sign({"ab", "12"}, {}).substr(0, 32), "bca18013278b77f6c38f9192d6ceb9de");
}

TEST(SweepstakesTextTest, Names) {
  EXPECT_EQ(StringUtil::ToCamelCase("first_name-two"), "firstNameTwo");
  // With true the first letter is raised as well, and the accented letter counts as a letter.
  EXPECT_EQ(StringUtil::ToCamelCase("été_x", true), "ÉtéX");
  // A run of capitals is not split, so HTTPServer2 gives httpserver2 and not http_server2.
  EXPECT_EQ(StringUtil::ToUnderscore("FirstName of HTTPServer2"), "first_name_of_httpserver2");
}

TEST(AnalyticsEventTest, TellsWhenAndWhat) {
  const AnalyticsEvent event("tap", {{"a", "b"}});
  const Json json = event.ToDictionary();
  // The map is written as a flat list, key followed by value.
  EXPECT_EQ(json["parameters"].Write(), R"(["a","b"])");
  EXPECT_GT(json["timestamp"].Double(), 1.7e9);
  EXPECT_FALSE(AnalyticsEvent("tap").ToDictionary().Has("parameters"));
}

}  // namespace
