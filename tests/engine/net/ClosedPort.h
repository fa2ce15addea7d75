#pragma once
// An address on this machine that refuses everyone. The port stays taken, so that no server of
// another test can open it meanwhile.

#include <arpa/inet.h>
#include <string>
#include <sys/socket.h>
#include <unistd.h>

// To a free port of this machine, which is the answer.
inline int BindAnywhere(int socket) {
  sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t size = sizeof address;
  bind(socket, reinterpret_cast<sockaddr*>(&address), size);
  getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
  return ntohs(address.sin_port);
}

class ClosedPort {
 public:
  ClosedPort() : socket_(socket(AF_INET, SOCK_STREAM, 0)), port_(BindAnywhere(socket_)) {}
  ~ClosedPort() { close(socket_); }
  ClosedPort(const ClosedPort&) = delete;

  std::string Url() const { return "http://127.0.0.1:" + std::to_string(port_); }

 private:
  int socket_;
  int port_;
};
