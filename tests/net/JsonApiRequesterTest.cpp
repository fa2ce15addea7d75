/*
 * Checks the requests that carry JSON between the game and its server: what is sent, how answers
 * and failures reach the caller, and what happens to requests when the scene changes. The fixture
 * starts a local server and builds the requester on its address. Get sends one request and waits,
 * so most tests read as question and answer, while those about order or scenes count the callbacks
 * themselves.
 */
#include "engine/scene/Scenes.h"
#include "net/ApiRequester.h"
#include "net/JsonApiRequester.h"
#include "net/NetworkThreadingHandler.h"
#include "tests/engine/net/ClosedPort.h"
#include "tests/support/GameTest.h"

#include <gmock/gmock.h>
#include <optional>

class JsonApiRequesterTest : public GameTest {
 protected:
  void SetUp() override {
    StartServer(LocalServer::kBlank);
    // The requester needs the server's address, so the server has to be started first.
    requester_.emplace(server().Url(), "", false);
  }
  JsonApiRequester::OnComplete Listen() {
    return [this](const Json& answer) {
      ++answers_;
      answer_ = answer;
    };
  }
  Json Get(const std::string& path, const RequestOptions& options = {}) {
    // The count is reset before the request goes out, as an earlier answer would end the wait at
    // once.
    answers_ = 0;
    requester_->DoGet(path, Listen(), {}, options);
    EXPECT_TRUE(Until([&] { return answers_ > 0; }));
    return answer_;
  }

  std::optional<JsonApiRequester> requester_;
  int answers_ = 0;
  Json answer_;
};

TEST_F(JsonApiRequesterTest, DeliversWhatTheServerSent) {
  server().Next(R"({"body": "{\"credits\": 0.10, \"list\": [1, null]}"})");
  // The number keeps its last zero, 0.10, so amounts pass through as they were written.
  EXPECT_EQ(Get("/ping").Write(), R"({"credits":0.10,"list":[1,null]})");
  // An empty body, an array, a bare word and an object cut short all reach the caller as null.
  for (const char* noObject : {"", "[1]", "word", "{\\\"half\\\": "}) {
    server().Next(Concat("{\"body\": \"", noObject, "\"}"));
    EXPECT_TRUE(Get("/ping").IsNull()) << noObject;
  }
  EXPECT_EQ(Scenes::surviving()->roots().size(), 0u) << "requests that stay";
}

TEST_F(JsonApiRequesterTest, TellsOfFailuresInOneForm) {
  // The body claims success, but the status 500 decides, and the caller gets an error object in
  // place of the body.
  server().Next(R"({"status": 500, "body": "{\"success\": true}"})");
  Json failure = Get("/ping");
  EXPECT_EQ(failure["error_status"], Json(500));
  EXPECT_EQ(failure["errors"].Write(), R"(["WebException"])");
  EXPECT_FALSE(failure["success"].Bool(true));

  server().Next(R"({"wait": 1000})");
  failure = Get("/ping", {.timeout = 1});
  EXPECT_FALSE(failure["success"].Bool(true));
  EXPECT_NE(failure["error_message"].Text(), "");

  const ClosedPort closed;
  JsonApiRequester gone(closed.Url());
  answers_ = 0;
  gone.DoPost("/x", {}, Listen());
  EXPECT_TRUE(Until([&] { return answers_ > 0; }));
  EXPECT_FALSE(answer_["success"].Bool(true));
  EXPECT_TRUE(Logged(Concat("DoPost(). url:", closed.Url(), "/x WebException: ")));
}

TEST_F(JsonApiRequesterTest, BeingOfflineIsNoError) {
  Http::SetOffline(true);
  EXPECT_EQ(Get("/ping")["errors"].Write(), R"(["WebException"])");
  // The caller is told of the same error as for a failed request, but nothing goes to the log.
  EXPECT_FALSE(Logged("WebException"));
}

TEST_F(JsonApiRequesterTest, FailsQuietlyWithoutAServer) {
  const LogCapture log;
  JsonApiRequester none("");
  EXPECT_FALSE(none.Reachable());
  none.DoPost("/x", {}, Listen());
  EXPECT_TRUE(Until([&] { return answers_ > 0; }));
  EXPECT_FALSE(answer_["success"].Bool(true));
  EXPECT_TRUE(log.lines().empty());
}

TEST_F(JsonApiRequesterTest, WritesParametersIntoTheAddress) {
  std::string sent;
  requester_->responseTracker = [&](const JsonRequestStats& stats, const Json&) {
    sent = stats.url;
  };
  // Null parameters leave the address alone, while an empty object still adds the question mark. A
  // list goes in as its encoded JSON text, a null value as nothing after the equals sign, and keys
  // are encoded as well.
  const std::pair<const char*, const char*> cases[] = {
      {"null", "/ping"},
      {"{}", "/ping?"},
      {R"({"a": "x y", "b": [1, 2], "c&": null})", "/ping?a=x+y&b=%5B1%2C2%5D&c%26="},
  };
  for (const auto& [params, address] : cases) {
    sent.clear();
    requester_->DoDelete("/ping", {}, JsonOf(params));
    EXPECT_TRUE(Until([&] { return !sent.empty(); }));
    EXPECT_EQ(sent, server().Url(address));
  }
}

TEST_F(JsonApiRequesterTest, SendsTheBodyAsItWasAtTheCall) {
  Json body = JsonOf(R"({"name": "Zoë", "credits": 0.10})");
  requester_->DoPost("/api/errors", body, Listen());
  // The body was fixed at the call, so this change must not reach the server.
  body.Set("name", "changed");
  EXPECT_TRUE(Until([&] { return answers_ == 1; }));
  EXPECT_EQ(server().LastBody("/api/errors").Write(), R"({"name":"Zoë","credits":0.10})");
}

TEST_F(JsonApiRequesterTest, AnswersWhatItMayNotSend) {
  // No admin address was set up, so the request cannot go out, yet the caller still gets an
  // answer.
  EXPECT_FALSE(Get("/ping", {.serverType = ServerType::ADMIN_SERVER})["success"].Bool(true));
  EXPECT_TRUE(Logged("admin URL is null"));
}

TEST_F(JsonApiRequesterTest, ForgetsRequestsOfAnotherSceneOnlyIfAsked) {
  Scenes::Register("one", [] {});
  Scenes::Register("two", [] {});
  Scenes::Load("one");
  Frames(3);
  int kept = 0, dropped = 0;
  requester_->DoGet("/ping", [&](const Json&) { ++kept; });
  // This request belongs to its scene and is dropped with it, so its callback never runs. The
  // others outlive the change to the second scene.
  requester_->DoGet("/ping", [&](const Json&) { ++dropped; }, {}, {.destroy = true});
  NetworkThreadingHandler::HackThrottle = true;  // the next one comes 6 s later
  requester_->DoGet("/ping", [&](const Json&) { ++kept; });
  Scenes::Load("two");
  EXPECT_TRUE(Until([&] { return Scenes::active()->name() == "two" && kept == 1; }));
  // Five seconds pass at sixty frames a second, so the request held back for six is still to come.
  Frames(5 * 60);
  EXPECT_EQ(kept, 1);
  EXPECT_TRUE(Until([&] { return kept == 2; }));
  EXPECT_EQ(dropped, 0);
}

TEST_F(JsonApiRequesterTest, KnowsWhetherThereIsANetwork) {
  EXPECT_TRUE(requester_->Reachable());
  EXPECT_FALSE(JsonApiRequester("").Reachable());
  Http::SetOffline(true);
  EXPECT_FALSE(requester_->Reachable());
}

TEST_F(JsonApiRequesterTest, FormsGoOneAfterAnother) {
  auto* forms = SceneObject::Make("Forms")->Add<ApiRequester>();
  forms->serverUrl = server().Url();
  std::string heard;
  forms->onRequestResponse.Add([&](const std::string& path, const Json& answer) {
    heard += path + (answer.IsObject() ? "+ " : "- ");
  });
  // The failed form is not reported to the listener at all, and it does not stop the two behind
  // it. The array counts as no object and gives the minus.
  server().Next(R"({"status": 500})");
  forms->doPost("/failing", {{"a b", "&"}});
  forms->doGet("/ping");
  forms->doGet("/local/requests");  // an array
  EXPECT_TRUE(Until([&] { return heard.ends_with("- "); }));
  EXPECT_EQ(heard, "/ping+ /local/requests- ");
}

TEST(QueryTest, IsReadAsTexts) {
  // The first of two equal names wins, a value keeps its further equals signs, and an empty name
  // is skipped. A part without an equals sign, even an empty one at the end, makes the whole
  // result empty.
  const std::pair<const char*, const char*> cases[] = {
      {"a=1&b=2&a=3", R"({"a":"1","b":"2"})"},
      {"a=b=c&=d", R"({"a":"b=c"})"},
      {"a=1&b", "{}"},
      {"a=1&", "{}"},
  };
  for (const auto& [query, values] : cases) {
    LogCapture log;
    EXPECT_EQ(JsonApiRequester::GetHashFromQuery(query).Write(), values);
  }
}
