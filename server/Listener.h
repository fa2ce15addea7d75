#pragma once
// The HTTP library's server, with bounds to all that comes in, so that nobody can fill the memory
// or keep a thread for long. Only GameServer uses it.

#include <atomic>
#include <condition_variable>
#include <functional>
#include <httplib.h>
#include <list>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

class Listener : public httplib::Server {
 public:
  Listener();
  // Once it is bound: the library lets five wait at the door, and the sixth tries again after a
  // second.
  void LetManyWait();

 private:
  bool process_and_close_socket(socket_t socket) override;

  std::mutex mutex_;
  std::map<std::string, int> connections_;  // that are open now, by address
};

// As many threads as there are connections at a time, up to a bound; they stay for the next ones.
class Workers : public httplib::TaskQueue {
 public:
  explicit Workers(size_t most) : most_(most) {}

  void enqueue(std::function<void()> job) override;
  void shutdown() override;

 private:
  void Work();

  const size_t most_;
  std::vector<std::thread> threads_;
  std::mutex mutex_;  // for what follows
  std::condition_variable changed_;
  std::list<std::function<void()>> jobs_;
  size_t idle_ = 0;
  bool ending_ = false;
};

// The body of a request as it is once unfolded: a small one may stand for gigabytes. It counts as
// long as this lives.
class RequestBody {
 public:
  static constexpr size_t kLongest = 4'000'000;  // bytes

  RequestBody() = default;
  RequestBody(const RequestBody&) = delete;
  ~RequestBody() { heldByAll_ -= held_; }

  // A connection goes on only after a request that was heard to its end, by one of these two.
  // The status of a refusal, for a body that is too large or breaks off; 0 when all is here.
  int Read(const httplib::Request& asked, const httplib::ContentReader& content);
  static void ExpectNone(const httplib::Request& asked);  // whose kind has none, as a GET

  std::string text;
  std::map<std::string, std::string> form;  // the fields and files of a multipart body

 private:
  bool Take(std::string& into, const char* bytes, size_t count);

  static std::atomic<size_t> heldByAll_;
  size_t size_ = 0, held_ = 0;
  int refusal_ = 0;
};

// Sends a file piece by piece, and never holds it whole.
bool AnswerWithFile(httplib::Response& response, const std::string& path, const std::string& type);
