#pragma once
// A web server for tests that answers with exactly the bytes it is given, so that it can be as
// broken as servers on the way to a player are.

#include <atomic>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

class RawServer {
 public:
  RawServer();
  ~RawServer();

  // What to send for a path, byte for byte. Unknown paths are never answered.
  void Answer(const std::string& path, const std::string& bytes);
  // "HTTP/1.1 200 OK" with this body and further header lines, each ending with "\r\n".
  static std::string Ok(const std::string& body, const std::string& headers = {});

  std::string Url(const std::string& path) const;
  int connections() const { return connections_; }
  std::string lastRequest();  // head and body as they came

 private:
  void Accept();
  void Serve(int client);

  int socket_;
  int port_;
  std::atomic<int> connections_ = 0;
  std::mutex mutex_;
  std::map<std::string, std::string> answers_;
  std::string lastRequest_;
  std::vector<int> clients_;
  std::vector<std::thread> threads_;
  std::thread accepting_;
};
