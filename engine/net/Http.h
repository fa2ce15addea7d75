#pragma once
// HTTP requests that never make a frame wait. They run side by side on a thread of their own; the
// main thread gets each answer once, when it calls Http::Deliver(), or looks at the request itself.
// Everything here belongs to the main thread. TLS certificates are always verified.

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct HttpRequest {
  std::string url;
  std::string method = "GET";
  std::vector<std::pair<std::string, std::string>> headers;
  std::string body;
  bool packsBody = false;         // a large one, for a server that unpacks it
  double timeout = 20;            // seconds, from the call to the last byte
  int64_t maxBytes = 32'000'000;  // a longer answer is given up
  std::string cookies;  // name of a jar, shared by all requests that name it; none: no cookies
  std::string file;     // where a successful answer's body is also written, whole or not at all
  bool evenOffline = false;  // it is not the device that asks, but the world around it
  // For a server with a pinned key: judges its certificate (DER) in place of the authorities,
  // before anything is sent. Called on the requests' thread.
  std::function<bool(std::string_view certificate)> acceptsCertificate;
};

enum class HttpError {
  None,          // there is an answer, whatever its status
  NoConnection,  // offline, unknown host, refused, or broken off
  Timeout,
  Tls,  // the server could not prove who it is
  TooLarge,
  Cancelled,
  Other,  // a broken address or answer, too many redirects, no room for the file: see the text
};

struct HttpAnswer {
  HttpError error = HttpError::None;
  std::string errorText;
  int status = 0;  // 200 and so on; 0 without an answer
  std::vector<std::pair<std::string, std::string>> headers;
  std::string body;
  double seconds = 0;

  bool ok() const { return error == HttpError::None && status >= 200 && status < 300; }
  std::string trouble() const;                      // why it isn't, for the log
  std::string Header(std::string_view name) const;  // the first of that name, in any case
};

// A request under way. Letting go of it changes nothing: its listener is still called.
class HttpCall {
 public:
  virtual ~HttpCall() = default;
  virtual bool done() const = 0;
  virtual const HttpAnswer& answer() const = 0;  // empty until done
  virtual float progress() const = 0;            // 0 to 1, when the server said how much is coming
  // Done at once, as Cancelled; the listener is not called any more. Harmless when done.
  virtual void Cancel() = 0;
};

class Http {
 public:
  using Listener = std::function<void(const HttpAnswer&)>;

  static std::shared_ptr<HttpCall> Send(HttpRequest request, Listener listener = {});
  // Once a frame: calls the listeners of the requests that are done. Listeners may send again.
  static void Deliver();

  // Whether any request has no answer yet, and whether any answer waits for Deliver.
  static bool underWay();
  static bool undelivered();

  // The one who sees every request before it leaves, and every answer before its listener.
  struct Watcher {
    void (*sending)(HttpRequest& request) = nullptr;
    void (*answered)(const HttpRequest& request, const HttpAnswer& answer) = nullptr;
  };
  static void Watch(Watcher watcher);

  // As if the device had no network: requests under way and new ones fail.
  static void SetOffline(bool offline);
  static bool offline();

  // In a process that has just been forked, where no thread came along: requests can be sent again,
  // and what is for one address ("http://127.0.0.1:8000") goes to another. None may be under way.
  static void GoOnAfterFork(std::string_view address, std::string_view instead);

  // Ends all requests, unheard, forgets all cookies and is online again. For quitting and between
  // tests.
  static void Reset();
};
