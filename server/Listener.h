#pragma once
// Hears what is asked over HTTP, from this machine only and from no web page. Each request is
// handed over whole, on the thread of its connection. All that comes in has bounds, so that nobody
// can fill the memory or keep a thread for long. Only GameServer uses it.

#include "engine/data/Json.h"

#include <chrono>
#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>

struct MHD_Connection;
struct MHD_Daemon;

struct WebRequest {
  std::string method, path;
  std::string address;                      // of the machine or network that asks
  Json query = Json::EmptyObject();         // texts
  std::string body;                         // unfolded
  std::map<std::string, std::string> form;  // instead: the fields and files of a multipart body
  std::function<std::string(const char* name)> header;  // empty without one
};

struct WebAnswer {
  int status = 200;
  std::string text;
  std::string file;  // its path: sent instead of the text, piece by piece
  std::map<std::string, std::string> headers = {};
};

class Listener {
 public:
  using Answer = std::function<WebAnswer(WebRequest&)>;

  // Port 0 is any free one. Throws when it can't be used.
  Listener(int port, Answer answer);
  ~Listener();
  Listener(const Listener&) = delete;

  int port() const { return port_; }

 private:
  bool Hear(MHD_Connection* wire, const char* path, const char* method, const char* bytes,
            size_t* count, void** kept);
  // Until the next request is here whole, or the answer has left. 0: as long as it takes.
  void Allow(MHD_Connection* wire, std::chrono::seconds time);
  void EndWhatIsLate();

  const Answer answer_;
  int port_ = 0;
  std::mutex mutex_;                                           // for what follows
  std::map<int, std::chrono::steady_clock::time_point> ends_;  // of connections, by their sockets
  std::condition_variable changed_;
  bool ending_ = false;
  std::thread watch_;
  MHD_Daemon* daemon_ = nullptr;
};
