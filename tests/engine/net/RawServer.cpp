/*
 * Accepts connections on a thread of its own and serves each on a further one, sending the bytes
 * stored for the requested path. Tests call Answer and lastRequest while those threads run, so
 * mutex_ guards what they share. clients_ and threads_ have no lock: only the accepting thread
 * touches them until the destructor has joined it.
 */
#include "tests/engine/net/RawServer.h"

#include "tests/engine/net/ClosedPort.h"

#include <cstdlib>

RawServer::RawServer() : socket_(socket(AF_INET, SOCK_STREAM, 0)), port_(BindAnywhere(socket_)) {
  listen(socket_, 128);
  accepting_ = std::thread([this] { Accept(); });
}

RawServer::~RawServer() {
  // Makes accept fail, which ends Accept, so the lists no longer grow when they are walked.
  // Clients are shut down to wake their recv, and closed only after their threads have ended.
  shutdown(socket_, SHUT_RDWR);
  accepting_.join();
  for (const int client : clients_) shutdown(client, SHUT_RDWR);
  for (std::thread& thread : threads_) thread.join();
  for (const int client : clients_) close(client);
  close(socket_);
}

void RawServer::Answer(const std::string& path, const std::string& bytes) {
  const std::lock_guard lock(mutex_);
  answers_[path] = bytes;
}

std::string RawServer::Ok(const std::string& body, const std::string& headers) {
  return "HTTP/1.1 200 OK\r\n" + headers + "Content-Length: " + std::to_string(body.size()) +
         "\r\n\r\n" + body;
}

std::string RawServer::Url(const std::string& path) const {
  return "http://127.0.0.1:" + std::to_string(port_) + path;
}

std::string RawServer::lastRequest() {
  const std::lock_guard lock(mutex_);
  return lastRequest_;
}

void RawServer::Accept() {
  for (int client; (client = accept(socket_, nullptr, nullptr)) >= 0;) {
    ++connections_;
    clients_.push_back(client);
    threads_.emplace_back([this, client] { Serve(client); });
  }
}

void RawServer::Serve(int client) {
  std::string input;
  char buffer[65536];
  for (ssize_t got; (got = recv(client, buffer, sizeof buffer, 0)) > 0;) {
    input.append(buffer, size_t(got));
    const size_t head = input.find("\r\n\r\n");
    if (head == input.npos) continue;
    const size_t length = input.find("Content-Length: ");
    // 16 is the length of "Content-Length: ". If there is none, length is npos, which is not below
    // head, and the body counts as 0.
    const size_t body = length < head ? size_t(std::atoi(input.c_str() + length + 16)) : 0;
    if (input.size() < head + 4 + body) continue;

    const size_t path = input.find(' ') + 1;
    std::string answer;
    {
      const std::lock_guard lock(mutex_);
      lastRequest_ = input;
      answer = answers_[input.substr(path, input.find(' ', path) - path)];
    }
    input.clear();
    send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
    // Without a length the end of the connection ends the answer.
    if (!answer.empty() && answer.find("Content-Length") == answer.npos) {
      shutdown(client, SHUT_RDWR);
    }
  }
}
