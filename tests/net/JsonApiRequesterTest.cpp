#include "engine/scene/Scenes.h"
#include "net/ApiRequester.h"
#include "net/JsonApiRequester.h"
#include "net/NetworkThreadingHandler.h"
#include "tests/engine/net/ClosedPort.h"
#include "tests/net/NetTest.h"

#include <gmock/gmock.h>
#include <optional>

class JsonApiRequesterTest : public NetTest {
 protected:
  void SetUp() override {
    NetTest::SetUp();
    server_.emplace(Url(""), "", false);
  }
  JsonApiRequester::OnComplete Listen() {
    return [this](const Json& answer) {
      ++answers_;
      answer_ = answer;
    };
  }
  Json Get(const std::string& path, const RequestOptions& options = {}) {
    answers_ = 0;
    EXPECT_TRUE(server_->DoGet(path, Listen(), {}, options));
    EXPECT_TRUE(RunUntil([&] { return answers_ > 0; }));
    return answer_;
  }

  std::optional<JsonApiRequester> server_;
  int answers_ = 0;
  Json answer_;
};

TEST_F(JsonApiRequesterTest, DeliversWhatTheServerSent) {
  Next(R"({"body": "{\"credits\": 0.10, \"list\": [1, null]}"})");
  EXPECT_EQ(Get("/ping").Write(), R"({"credits":0.10,"list":[1,null]})");
  for (const char* noObject : {"", "[1]", "word", "{\\\"half\\\": "}) {
    Next(Concat("{\"body\": \"", noObject, "\"}"));
    EXPECT_TRUE(Get("/ping").IsNull()) << noObject;
  }
  EXPECT_EQ(Scenes::surviving()->roots().size(), 0u) << "requests that stay";
}

TEST_F(JsonApiRequesterTest, TellsOfFailuresInOneForm) {
  Next(R"({"status": 500, "body": "{\"success\": true}"})");
  Json failure = Get("/ping");
  EXPECT_EQ(failure["error_status"], Json(500));
  EXPECT_EQ(failure["errors"].Write(), R"(["WebException"])");
  EXPECT_FALSE(failure["success"].Bool(true));

  Next(R"({"wait": 1000})");
  failure = Get("/ping", {.timeout = 1});
  EXPECT_FALSE(failure["success"].Bool(true));
  EXPECT_NE(failure["error_message"].Text(), "");

  LogCapture log;
  const ClosedPort closed;
  JsonApiRequester gone(closed.Url());
  answers_ = 0;
  gone.DoPost("/x", {}, Listen());
  EXPECT_TRUE(RunUntil([&] { return answers_ > 0; }));
  EXPECT_FALSE(answer_["success"].Bool(true));
  EXPECT_TRUE(log.Has(Concat("DoPost(). url:", closed.Url(), "/x WebException: ")));
}

TEST_F(JsonApiRequesterTest, FailsQuietlyWithoutAServer) {
  const LogCapture log;
  JsonApiRequester none("");
  EXPECT_FALSE(none.Reachable());
  none.DoPost("/x", {}, Listen());
  EXPECT_TRUE(RunUntil([&] { return answers_ > 0; }));
  EXPECT_FALSE(answer_["success"].Bool(true));
  EXPECT_TRUE(log.lines().empty());
}

TEST_F(JsonApiRequesterTest, WritesParametersIntoTheAddress) {
  std::string sent;
  server_->responseTracker = [&](const JsonRequestStats& stats, const Json&) { sent = stats.url; };
  const std::pair<const char*, const char*> cases[] = {
      {"null", "/ping"},
      {"{}", "/ping?"},
      {R"({"a": "x y", "b": [1, 2], "c&": null})", "/ping?a=x+y&b=%5B1%2C2%5D&c%26="},
  };
  for (const auto& [params, address] : cases) {
    sent.clear();
    server_->DoDelete("/ping", {}, Parse(params));
    EXPECT_TRUE(RunUntil([&] { return !sent.empty(); }));
    EXPECT_EQ(sent, Url(address));
  }
}

TEST_F(JsonApiRequesterTest, SendsTheBodyAsItWasAtTheCall) {
  Json body = Parse(R"({"name": "Zoë", "credits": 0.10})");
  server_->DoPost("/api/errors", body, Listen());
  body.Set("name", "changed");
  EXPECT_TRUE(RunUntil([&] { return answers_ == 1; }));
  EXPECT_EQ(LastBody("/api/errors").Write(), R"({"name":"Zoë","credits":0.10})");
}

TEST_F(JsonApiRequesterTest, SaysWhenNothingIsSent) {
  LogCapture log;
  EXPECT_FALSE(server_->DoPost("/x", {}, Listen(), {.serverType = ServerType::ADMIN_SERVER}));
  EXPECT_TRUE(log.Has("admin URL is null"));
}

TEST_F(JsonApiRequesterTest, ForgetsRequestsOfAnotherSceneOnlyIfAsked) {
  Scenes::Register("one", [] {});
  Scenes::Register("two", [] {});
  Scenes::Load("one");
  Frames(3);
  int kept = 0, dropped = 0;
  server_->DoGet("/ping", [&](const Json&) { ++kept; });
  server_->DoGet("/ping", [&](const Json&) { ++dropped; }, {}, {.destroy = true});
  NetworkThreadingHandler::HackThrottle = true;  // the next one comes 6 s later
  server_->DoGet("/ping", [&](const Json&) { ++kept; });
  Scenes::Load("two");
  EXPECT_TRUE(RunUntil([&] { return Scenes::active()->name() == "two" && kept == 1; }));
  Frames(5 * 60);
  EXPECT_EQ(kept, 1);
  EXPECT_TRUE(RunUntil([&] { return kept == 2; }));
  EXPECT_EQ(dropped, 0);
}

TEST_F(JsonApiRequesterTest, KnowsWhetherThereIsANetwork) {
  EXPECT_TRUE(server_->Reachable());
  EXPECT_FALSE(JsonApiRequester("").Reachable());
  Http::SetOffline(true);
  EXPECT_FALSE(server_->Reachable());
}

TEST_F(JsonApiRequesterTest, FormsGoOneAfterAnother) {
  auto* forms = SceneObject::Make("Forms")->Add<ApiRequester>();
  forms->serverUrl = Url("");
  std::string heard;
  forms->onRequestResponse.Add([&](const std::string& path, const Json& answer) {
    heard += path + (answer.IsObject() ? "+ " : "- ");
  });
  Next(R"({"status": 500})");
  forms->doPost("/failing", {{"a b", "&"}});
  forms->doGet("/ping");
  forms->doGet("/local/requests");  // an array
  EXPECT_TRUE(RunUntil([&] { return heard.ends_with("- "); }));
  EXPECT_EQ(heard, "/ping+ /local/requests- ");
}

TEST(QueryTest, IsReadAsTexts) {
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
