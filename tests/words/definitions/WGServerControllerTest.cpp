/*
 * Checks how a word lookup sorts what the server replies. Each reply is queued first, then the
 * word is asked for, and the test waits for the response tracker before it reads which callback
 * ran.
 */
#include "app/App.h"
#include "net/JsonApiRequester.h"
#include "tests/support/GameTest.h"
#include "words/definitions/WGServerController.h"

class WGServerControllerTest : public GameTest {
 protected:
  WGServerControllerTest() { StartServer(LocalServer::kBlank); }
};

TEST_F(WGServerControllerTest, DefinesWords) {
  auto* dictionary = SceneObject::Make("Server")->Add<WGServerController>();
  bool answered = false;
  App::ApiRequester()->responseTracker = [&](const JsonRequestStats&, const Json&) {
    answered = true;
  };
  const auto ask = [&](const char* answer) {
    server().Next(answer);
    std::string heard;
    dictionary->GetWordDefinition(
        "é/?", [&](const Json&) { heard = "success"; }, [&](const Json&) { heard = "failure"; });
    // Reading the flag also clears it, so the next question waits for its own response.
    EXPECT_TRUE(Until([&] { return std::exchange(answered, false); }));
    return heard;
  };
  EXPECT_EQ(ask(R"({"body": "{\"success\": true}"})"), "success");
  EXPECT_EQ(ask(R"({"body": "{\"definition\": {}, \"data_flush\": false}"})"), "success");
  EXPECT_EQ(ask(R"({"body": "{\"success\": false}"})"), "failure");
  EXPECT_EQ(ask(R"({"body": "?"})"), "failure");
  // With data_flush set, neither callback runs, even though the reply reports success.
  EXPECT_EQ(ask(R"({"body": "{\"success\": true, \"data_flush\": true}"})"), "");
}
