/*
 * Drives the Http client against a RawServer on this machine, which sends back the bytes a test
 * has stored for a path, and against a ClosedPort that refuses connections. Many tests go through
 * Ask, which sends one request and plays frames by calling Http::Deliver until the call is done;
 * those about listeners, cancelling and being offline call Send and Deliver themselves. The state
 * of Http is shared by the whole program, so the fixture resets it when a test ends. Answers are
 * stored before the request goes out, since the server stays silent on a path it does not know,
 * which "/silent" uses on purpose.
 */
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/net/Http.h"
#include "tests/engine/net/ClosedPort.h"
#include "tests/engine/net/RawServer.h"

#include <chrono>
#include <filesystem>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <thread>
#include <unistd.h>

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

class HttpTest : public testing::Test {
 protected:
  // The body of a destructor runs before the members go, so Http is reset while server_ still
  // stands. The locals that listeners captured by reference are gone by then, so nothing may call
  // Deliver for them any more.
  ~HttpTest() override { Http::Reset(); }

  // Frames until the condition holds; false after ten seconds.
  template <class Condition>
  static bool RunUntil(Condition condition) {
    for (int frame = 0; frame < 5000; ++frame) {
      // Delivering comes before the check, so that a condition set by a listener can hold in the
      // very frame that calls it.
      Http::Deliver();
      if (condition()) return true;
      std::this_thread::sleep_for(2ms);
    }
    return false;
  }

  // A call that does not finish is recorded as a failure but does not stop the test. A request
  // needs a timeout below the ten seconds of RunUntil if its own timeout is to be seen.
  static HttpAnswer Ask(HttpRequest request) {
    const auto call = Http::Send(std::move(request));
    EXPECT_TRUE(RunUntil([&] { return call->done(); }));
    return call->answer();
  }

  RawServer server_;
};

TEST_F(HttpTest, SendsAndReceives) {
  // The blank before the line end must be trimmed from the value, and the header is looked up in
  // another case below, as header names ignore case.
  server_.Answer("/users?a=1", RawServer::Ok("{}", "X-Kind: json \r\n"));
  const HttpAnswer answer = Ask({.url = server_.Url("/users?a=1"),
                                 .method = "PUT",
                                 .headers = {{"Content-Type", "application/json"}},
                                 .body = "{\"level\":4}"});
  EXPECT_TRUE(answer.ok());
  EXPECT_EQ(answer.status, 200);
  EXPECT_EQ(answer.body, "{}");
  EXPECT_EQ(answer.Header("x-kind"), "json");
  EXPECT_GT(answer.seconds, 0);
  const std::string sent = server_.lastRequest();
  EXPECT_THAT(sent, StartsWith("PUT /users?a=1 HTTP/1.1\r\n"));
  EXPECT_THAT(sent, HasSubstr("Content-Type: application/json\r\n"));
  EXPECT_THAT(sent, testing::EndsWith("\r\n\r\n{\"level\":4}"));
}

TEST_F(HttpTest, FollowsRedirectsToTheLastAnswer) {
  // X-Kind stands in both answers and Location only in the first, so any header kept from the
  // redirect would show in the checks below.
  server_.Answer(
      "/old", "HTTP/1.1 302 Found\r\nLocation: /new\r\nX-Kind: old\r\nContent-Length: 0\r\n\r\n");
  server_.Answer("/new", RawServer::Ok("here", "X-Kind: new\r\n"));
  const HttpAnswer answer = Ask({.url = server_.Url("/old")});
  EXPECT_EQ(answer.status, 200);
  EXPECT_EQ(answer.body, "here");
  EXPECT_EQ(answer.Header("X-Kind"), "new");
  EXPECT_EQ(answer.Header("Location"), "");
}

TEST_F(HttpTest, UsesTheRightMethod) {
  server_.Answer("/", RawServer::Ok(""));
  for (const char* method : {"GET", "POST", "PUT", "DELETE"}) {
    const std::string line = method + std::string(" / HTTP/1.1\r\n");
    EXPECT_TRUE(Ask({.url = server_.Url("/"), .method = method}).ok());
    EXPECT_THAT(server_.lastRequest(), StartsWith(line));
    // True for POST and PUT, which must state a length of 0 when they have no body; GET and DELETE
    // must leave the header out.
    EXPECT_EQ(server_.lastRequest().find("Content-Length: 0") != std::string::npos, line[0] == 'P');
    // A body must not change the method: GET with "x" still has to arrive as GET.
    EXPECT_TRUE(Ask({.url = server_.Url("/"), .method = method, .body = "x"}).ok());
    EXPECT_THAT(server_.lastRequest(), StartsWith(line));
  }
}

TEST_F(HttpTest, PacksALargeBodyForAServerThatUnpacksIt) {
  server_.Answer("/", RawServer::Ok(""));
  HttpRequest request = {
      .url = server_.Url("/"), .method = "PUT", .body = std::string(10'000, 'x')};
  EXPECT_TRUE(Ask(request).ok());
  // Ask took a copy of the request, so its body is still there to compare with and to send again.
  EXPECT_THAT(server_.lastRequest(), testing::EndsWith(request.body));
  request.packsBody = true;
  EXPECT_TRUE(Ask(request).ok());
  // RawServer keeps a request as it came, without unpacking. Head and body together must fit in
  // 1000 bytes, though the body alone has 10,000 before packing.
  EXPECT_LT(server_.lastRequest().size(), 1000u);
}

TEST_F(HttpTest, AnErrorStatusIsAnAnswer) {
  server_.Answer("/", "HTTP/1.1 500 Oh\r\nContent-Length: 4\r\n\r\nsorr");
  const HttpAnswer answer = Ask({.url = server_.Url("/")});
  // HttpError tells only of exchanges that failed. A complete answer with status 500 has the error
  // None, and ok() is what turns false.
  EXPECT_EQ(answer.error, HttpError::None);
  EXPECT_EQ(answer.status, 500);
  EXPECT_FALSE(answer.ok());
}

TEST_F(HttpTest, CallsEachListenerOnceFromDeliver) {
  server_.Answer("/", RawServer::Ok("x"));
  int heard = 0;
  std::vector<std::shared_ptr<HttpCall>> calls;
  const auto listener = [&](const HttpAnswer& answer) { heard += answer.ok(); };
  for (int i = 0; i < 100; ++i) {
    calls.push_back(Http::Send({.url = server_.Url("/")}, listener));
  }
  // Waits without Deliver: calls finish on their own, but their listeners must not run before this
  // thread delivers. That is why heard is still 0 afterwards and needs no lock.
  for (const auto& call : calls) {
    while (!call->done()) std::this_thread::sleep_for(1ms);
  }
  EXPECT_EQ(heard, 0);
  Http::Deliver();
  EXPECT_EQ(heard, 100);
  Http::Deliver();
  EXPECT_EQ(heard, 100);
  EXPECT_LE(server_.connections(), 16) << "connections are used again";
}

TEST_F(HttpTest, ListenersMaySendCancelAndThrow) {
  server_.Answer("/", RawServer::Ok("x"));
  const LogCapture log;
  bool again = false, cancelledHeard = false;
  std::shared_ptr<HttpCall> cancelled;
  Http::SetOffline(true);  // makes all three arrive in one frame
  Http::Send({.url = server_.Url("/")}, [&](const HttpAnswer&) {
    // The variable is captured by reference and filled only after this Send. That works because no
    // listener runs before the Deliver below.
    cancelled->Cancel();
    Http::SetOffline(false);
    Http::Send({.url = server_.Url("/")}, [&](const HttpAnswer&) { again = true; });
    // The exception must not leave Deliver. It ends up in the log, and the listeners after this
    // one still get their turn.
    throw std::runtime_error("bad listener");
  });
  cancelled = Http::Send({.url = server_.Url("/")}, [&](const auto&) { cancelledHeard = true; });
  Http::Deliver();
  // What a listener sends is not answered within the same Deliver; it takes a later frame.
  EXPECT_FALSE(again);
  EXPECT_TRUE(RunUntil([&] { return again; }));
  EXPECT_FALSE(cancelledHeard);
  EXPECT_TRUE(log.Has("bad listener"));
}

TEST_F(HttpTest, NamesWhatWentWrong) {
  server_.Answer("/garbage", "\x01\x02 what?\r\n\r\n");
  // Promises 100 bytes, sends 4 and keeps the connection open, so only the timeout can end it.
  server_.Answer("/short", "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf");
  server_.Answer("/long", RawServer::Ok(std::string(2000, 'x')));
  // Without a length the client cannot refuse in advance. It has to count what arrives and stop
  // beyond maxBytes, while "/long" announces its 2000 bytes.
  server_.Answer("/endless", "HTTP/1.1 200 OK\r\n\r\n" + std::string(2000, 'x'));
  // Leads to itself, so the call ends only if the client limits how many redirects it follows.
  server_.Answer("/round", "HTTP/1.1 302 Found\r\nLocation: /round\r\nContent-Length: 0\r\n\r\n");
  // A server must not be able to send the client to a file of this machine, so the redirect fails
  // just as the direct file address in the list does.
  server_.Answer("/file",
                 "HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\n"
                 "Content-Length: 0\r\n\r\n");
  const ClosedPort closed;
  const std::pair<std::string, HttpError> cases[] = {
      {closed.Url(), HttpError::NoConnection},
      {"http://no-such-host.invalid/", HttpError::NoConnection},
      {server_.Url("/silent"), HttpError::Timeout},
      {server_.Url("/short"), HttpError::Timeout},
      {server_.Url("/long"), HttpError::TooLarge},
      {server_.Url("/endless"), HttpError::TooLarge},
      {server_.Url("/garbage"), HttpError::Other},
      {server_.Url("/round"), HttpError::Other},
      {server_.Url("/file"), HttpError::Other},
      {"file:///etc/hostname", HttpError::Other},
      {"", HttpError::Other},
  };
  for (const auto& [url, error] : cases) {
    // On a busy machine everything takes its time.
    const double patience = error == HttpError::Timeout ? 0.5 : 9;
    // The longer patience of 9 seconds still lies below the ten that RunUntil waits, so a slow
    // call ends with an answer of its own.
    const HttpAnswer answer = Ask({.url = url, .timeout = patience, .maxBytes = 1000});
    EXPECT_EQ(answer.error, error) << url << ": " << answer.errorText;
    EXPECT_NE(answer.errorText, "") << url;
    // Part of a body had arrived for "/short", yet a failed call must not hand out the piece.
    EXPECT_EQ(answer.body, "") << url;
    EXPECT_FALSE(answer.ok());
  }
}

TEST_F(HttpTest, RefusesServersThatCannotProveWhoTheyAre) {
  const std::string folder = std::filesystem::temp_directory_path() / "http-tls-test";
  Files::MakeFolder(folder);
  // The certificate names the right address but is signed by itself, so only the missing trust can
  // be the reason to refuse. Port 0 lets the system choose a free one. With -naccept 1 the server
  // ends after one connection, which pclose needs, as it waits for that end.
  const std::string command =
      "cd " + folder +
      " && openssl req -x509 -newkey rsa:2048 -nodes -subj /CN=127.0.0.1 -keyout key -out cert"
      " 2>/dev/null && exec openssl s_server -accept 127.0.0.1:0 -naccept 1 -www -cert cert -key "
      "key"
      " 2>/dev/null </dev/null";
  FILE* server = popen(command.c_str(), "r");
  char line[200] = "";
  int port = 0;
  while (!port && std::fgets(line, sizeof line, server)) {
    std::sscanf(line, "ACCEPT 127.0.0.1:%d", &port);
  }
  if (!port) GTEST_SKIP() << "needs the openssl program";
  const HttpAnswer answer = Ask({.url = "https://127.0.0.1:" + std::to_string(port) + "/"});
  EXPECT_EQ(answer.error, HttpError::Tls) << answer.errorText;
  pclose(server);
  std::filesystem::remove_all(folder);
}

// One after the other, they would take longer than is waited here.
TEST_F(HttpTest, ManySilentServersHoldUpNobodyForLong) {
  int timeouts = 0;
  // In a row, 50 calls of 0.3 seconds would take 15, more than the ten of RunUntil.
  for (int i = 0; i < 50; ++i) {
    Http::Send({.url = server_.Url("/silent"), .timeout = 0.3},
               [&](const HttpAnswer& answer) { timeouts += answer.error == HttpError::Timeout; });
  }
  EXPECT_TRUE(RunUntil([&] { return timeouts == 50; })) << timeouts;
}

TEST_F(HttpTest, RefusesHeadersWithLineEnds) {
  server_.Answer("/", RawServer::Ok(""));
  const HttpAnswer answer =
      Ask({.url = server_.Url("/"), .headers = {{"X-Name", "Ann\r\nX-Admin: 1"}}});
  EXPECT_EQ(answer.error, HttpError::Other);
  // Still empty, as no request ever reached the server: the header is refused before anything is
  // sent.
  EXPECT_EQ(server_.lastRequest(), "");
}

TEST_F(HttpTest, CancellingAndQuittingNeverWait) {
  bool heard = false;
  const auto call = Http::Send({.url = server_.Url("/silent"), .timeout = 1000},
                               [&](const HttpAnswer&) { heard = true; });
  // Nobody keeps this call, and it must go on all the same until Reset ends it.
  Http::Send({.url = server_.Url("/silent"), .timeout = 1000},
             [&](const HttpAnswer&) { heard = true; });
  while (server_.connections() < 2) std::this_thread::sleep_for(1ms);

  // Both connections stand by now, so there is something to wait for. Waiting for a timeout would
  // take 1000 seconds, far over the 100 allowed below.
  const auto start = std::chrono::steady_clock::now();
  call->Cancel();
  EXPECT_TRUE(call->done());
  EXPECT_EQ(call->answer().error, HttpError::Cancelled);
  Http::Deliver();
  Http::Reset();
  Http::Deliver();
  EXPECT_LT(std::chrono::steady_clock::now() - start, 100s);
  EXPECT_FALSE(heard);
}

TEST_F(HttpTest, OfflineStopsEverythingUntilOnlineAgain) {
  server_.Answer("/", RawServer::Ok("x"));
  std::vector<HttpError> heard;
  const auto listener = [&](const HttpAnswer& answer) { heard.push_back(answer.error); };
  Http::Send({.url = server_.Url("/silent")}, listener);
  // Ends the call already under way as well as refusing the next one, but both listeners hear of
  // it only from Deliver.
  Http::SetOffline(true);
  Http::Send({.url = server_.Url("/")}, listener);
  EXPECT_TRUE(heard.empty());
  Http::Deliver();
  EXPECT_THAT(heard, ElementsAre(HttpError::NoConnection, HttpError::NoConnection));
  Http::SetOffline(false);
  EXPECT_TRUE(Ask({.url = server_.Url("/")}).ok());
}

TEST_F(HttpTest, SharesCookiesByName) {
  server_.Answer("/login", RawServer::Ok("", "Set-Cookie: id=abc; Path=/\r\n"));
  server_.Answer("/", RawServer::Ok(""));
  Ask({.url = server_.Url("/login"), .cookies = "game"});
  Ask({.url = server_.Url("/"), .cookies = "game"});
  EXPECT_THAT(server_.lastRequest(), HasSubstr("Cookie: id=abc"));
  for (const char* other : {"", "raid"}) {
    Ask({.url = server_.Url("/"), .cookies = other});
    EXPECT_THAT(server_.lastRequest(), Not(HasSubstr("Cookie")));
  }
}

TEST_F(HttpTest, WritesSuccessfulAnswersToAFile) {
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("http-" + std::to_string(getpid()));
  // Nobody has made these folders, so writing the file must make them.
  const std::string file = folder / "pictures" / "cat.png";
  server_.Answer("/cat", RawServer::Ok("meow"));
  server_.Answer("/gone", "HTTP/1.1 404 Gone\r\nContent-Length: 4\r\n\r\noops");
  server_.Answer("/short", "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf");
  EXPECT_TRUE(Ask({.url = server_.Url("/cat"), .file = file}).ok());
  EXPECT_EQ(Files::Read(file), "meow");
  for (const char* bad : {"/gone", "/short"}) {
    // "/gone" is complete but no success, and "/short" breaks off after 4 of 100 bytes. Neither
    // may touch the file, so an answer must not be written straight over the old one.
    EXPECT_FALSE(Ask({.url = server_.Url(bad), .timeout = 0.3, .file = file}).ok());
    EXPECT_EQ(Files::Read(file), "meow") << "the old file stays";
  }
  const LogCapture log;
  // cat.png is a file and cannot be a folder too, so writing fails and the call with it, although
  // the server answered 200.
  EXPECT_EQ(Ask({.url = server_.Url("/cat"), .file = file + "/below"}).error, HttpError::Other);
  std::filesystem::remove_all(folder);
}

TEST_F(HttpTest, TellsHowFarItIs) {
  server_.Answer("/half",
                 "HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\n" + std::string(500, 'x'));
  const auto call = Http::Send({.url = server_.Url("/half")});
  EXPECT_EQ(call->progress(), 0);
  // 500 of 1000 bytes is exactly 0.5 as a float, so == is enough. The server sends no more, so the
  // value stays until a frame sees it.
  EXPECT_TRUE(RunUntil([&] { return call->progress() == 0.5f; }));
}
