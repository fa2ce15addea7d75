#pragma once
// The HTTP library's server, with bounds to all that comes in, so that nobody can fill the memory
// or keep a thread for long. Only GameServer uses it.

#include <atomic>
#include <httplib.h>
#include <map>
#include <string>

class Listener : public httplib::Server {
 public:
  // Once it is bound: the library lets five wait at the door, and the sixth tries again after a
  // second.
  void LetManyWait();

 private:
  bool process_and_close_socket(socket_t socket) override;
};

// The body of a request as it is once unfolded: a small one may stand for gigabytes. It counts as
// long as this lives.
class RequestBody {
 public:
  static constexpr size_t kLongest = 1'000'000, kLongestForm = 4'000'000;

  RequestBody() = default;
  RequestBody(const RequestBody&) = delete;
  ~RequestBody() { heldByAll_ -= held_; }

  // The status of a refusal, for one that is too large or breaks off; 0 when all is here.
  int Read(const httplib::Request& asked, const httplib::ContentReader& content);
  int Refuse(int status);  // what is still to come is not heard

  std::string text;
  std::map<std::string, std::string> form;  // the fields and files of a multipart body

 private:
  bool Take(std::string& into, const char* bytes, size_t count, size_t most);

  static std::atomic<size_t> heldByAll_;
  size_t size_ = 0, held_ = 0;
  int refusal_ = 0;
};

// Sends a file piece by piece, and never holds it whole.
bool AnswerWithFile(httplib::Response& response, const std::string& path, const std::string& type);
