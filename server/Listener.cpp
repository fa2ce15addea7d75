#include "server/Listener.h"

#include <algorithm>
#include <chrono>
#include <fstream>
#include <memory>
#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <system_error>
#include <unistd.h>

namespace {

using Moment = std::chrono::steady_clock::time_point;

constexpr size_t kLongestHead = 32'000;  // of a request: its first line and its headers
constexpr size_t kLongestOnTheWire = RequestBody::kLongest + 100'000;
constexpr std::chrono::milliseconds kIdle{1000};  // a connection that is kept open holds a thread
constexpr std::chrono::seconds kToArrive{5}, kToLeave{30};
constexpr std::chrono::milliseconds kToHear{500};  // the answer, for who is still sending

std::string AddressOf(socket_t socket) {
  sockaddr_storage from{};
  socklen_t size = sizeof from;
  char text[NI_MAXHOST] = "";
  auto* const peer = reinterpret_cast<sockaddr*>(&from);
  if (getpeername(socket, peer, &size) == 0)
    getnameinfo(peer, size, text, sizeof text, nullptr, 0, NI_NUMERICHOST);
  return text;
}

// One connection, on which requests come one after another. The library reads heads byte by byte
// and for ever; here they end.
class Connection : public httplib::Stream {
 public:
  explicit Connection(socket_t socket) : socket_(socket) {}
  ~Connection() override {
    shutdown(socket_, SHUT_WR);
    until_ = Now() + kToHear;
    char unheard[4096];
    while (leftOver && Waits(POLLIN) && recv(socket_, unheard, sizeof unheard, 0) > 0) {
    }
    close(socket_);
  }

  bool BeginsAnother() {
    until_ = Now() + kIdle;
    if (leftOver || !is_readable()) return false;
    until_ = Now() + kToArrive;
    answering_ = false;
    leftOver = true;
    head_ = body_ = 0;
    lineEnds_ = 0;
    return true;
  }

  // Until a request is read to its end, what is still to come of it would look like another one.
  // The library answers some by itself, such as one with too long an address, and reads no further.
  bool leftOver = false;

  bool is_readable() const override { return from_ < to_ || Waits(POLLIN); }
  bool is_writable() const override { return Waits(POLLOUT); }
  socket_t socket() const override { return socket_; }
  void get_remote_ip_and_port(std::string& address, int&) const override {
    address = AddressOf(socket_);
  }
  void get_local_ip_and_port(std::string&, int&) const override {}

  ssize_t read(char* bytes, size_t count) override {
    if (from_ == to_) {
      const ssize_t came = Waits(POLLIN) ? recv(socket_, buffer_, sizeof buffer_, 0) : -1;
      if (came <= 0) return came;
      from_ = 0;
      to_ = static_cast<size_t>(came);
    }
    count = std::min(count, to_ - from_);
    std::copy_n(buffer_ + from_, count, bytes);
    from_ += count;
    return IsWithinBounds({bytes, count}) ? static_cast<ssize_t>(count) : -1;
  }

  ssize_t write(const char* bytes, size_t count) override {
    if (!answering_) until_ = Now() + kToLeave;
    answering_ = true;
    return Waits(POLLOUT) ? send(socket_, bytes, count, MSG_NOSIGNAL) : -1;
  }

 private:
  static Moment Now() { return std::chrono::steady_clock::now(); }

  bool Waits(short event) const {
    const auto left = std::chrono::ceil<std::chrono::milliseconds>(until_ - Now()).count();
    pollfd wanted{socket_, event, 0};
    return left > 0 && poll(&wanted, 1, static_cast<int>(left)) > 0;
  }

  // The head ends with an empty line.
  bool IsWithinBounds(std::string_view bytes) {
    for (; !bytes.empty() && !pastHead(); bytes.remove_prefix(1)) {
      if (++head_ > kLongestHead) return !(leftOver = true);
      if (bytes[0] == '\n') ++lineEnds_;
      if (bytes[0] != '\n' && bytes[0] != '\r') lineEnds_ = 0;
    }
    body_ += bytes.size();
    return body_ <= kLongestOnTheWire || !(leftOver = true);
  }
  bool pastHead() const { return head_ > 0 && lineEnds_ >= 2; }

  const socket_t socket_;
  Moment until_;
  bool answering_ = false;
  size_t head_ = 0, body_ = 0;
  int lineEnds_ = 0;
  char buffer_[16384];
  size_t from_ = 0, to_ = 0;  // what has come and is not read yet
};

// That of the request which this thread is answering.
thread_local Connection* wireInUse = nullptr;

}  // namespace

// Who is told that the connection stays would send the next request into a closed one.
Listener::Listener() {
  set_post_routing_handler([](const httplib::Request&, httplib::Response& response) {
    if (!wireInUse->leftOver) return;
    for (const char* const header : {"Keep-Alive", "Connection"}) response.headers.erase(header);
    response.set_header("Connection", "close");
  });
}

void Listener::LetManyWait() {
  ::listen(svr_sock_, 1000);
}

bool Listener::process_and_close_socket(socket_t socket) {
  constexpr int kMostOfAnAddress = 100;  // others need threads, too
  const std::string address = AddressOf(socket);
  const auto count = [&](int step) {
    const std::lock_guard lock(mutex_);
    const int open = connections_[address] += step;
    if (open == 0) connections_.erase(address);
    return open;
  };
  const bool isOneTooMany = count(1) > kMostOfAnAddress;
  const std::shared_ptr<void> atTheEnd(nullptr, [&](void*) { count(-1); });
  Connection wire(socket);  // counts until it is closed: who is refused may take a while to hear it
  if (isOneTooMany) return false;
  wireInUse = &wire;
  bool answered = true, closed = false;
  // A range may be asked for a thousand times in one request.
  const auto whole = [](httplib::Request& request) { request.ranges.clear(); };
  while (answered && !closed && svr_sock_ != INVALID_SOCKET && wire.BeginsAnother())
    answered = process_request(wire, false, closed, whole);
  wireInUse = nullptr;
  return answered;
}

// ---- threads ----

void Workers::enqueue(std::function<void()> job) {
  const std::lock_guard lock(mutex_);
  jobs_.push_back(std::move(job));
  try {
    if (jobs_.size() > idle_ && threads_.size() < most_) threads_.emplace_back([this] { Work(); });
  } catch (const std::system_error&) {  // the machine has no more, so those there are must do
  }
  changed_.notify_one();
}

void Workers::shutdown() {
  {
    const std::lock_guard lock(mutex_);
    ending_ = true;
  }
  changed_.notify_all();
  for (std::thread& thread : threads_) thread.join();
}

void Workers::Work() {
  std::unique_lock lock(mutex_);
  while (true) {
    ++idle_;
    changed_.wait(lock, [this] { return !jobs_.empty() || ending_; });
    --idle_;
    if (jobs_.empty()) return;
    const std::function<void()> job = std::move(jobs_.front());
    jobs_.pop_front();
    lock.unlock();
    job();
    lock.lock();
  }
}

// ---- bodies ----

std::atomic<size_t> RequestBody::heldByAll_ = 0;

bool RequestBody::Take(std::string& into, const char* bytes, size_t count) {
  constexpr size_t kSmall = 50'000, kMostOfAll = 32'000'000;
  size_ += count;
  if (size_ > kSmall) {
    held_ += count;
    if ((heldByAll_ += count) > kMostOfAll) refusal_ = 503;
  }
  if (size_ > kLongest) refusal_ = 413;
  if (refusal_ == 0) into.append(bytes, count);
  return refusal_ == 0;
}

void RequestBody::ExpectNone(const httplib::Request& asked) {
  const std::string length = asked.get_header_value("Content-Length");
  const bool hasOne = asked.has_header("Transfer-Encoding") || (!length.empty() && length != "0");
  wireInUse->leftOver = hasOne;
}

// Else nobody can tell where the next request begins.
static bool HasClearEnd(const httplib::Request& asked) {
  const std::string length = asked.get_header_value("Content-Length");
  const bool isNumber = length.find_first_not_of("0123456789") == length.npos;
  return isNumber && asked.get_header_value_count("Content-Length") +
                             asked.get_header_value_count("Transfer-Encoding") <
                         2;
}

int RequestBody::Read(const httplib::Request& asked, const httplib::ContentReader& content) {
  constexpr size_t kMostParts = 20;
  std::string* part = nullptr;
  const bool whole =
      asked.is_multipart_form_data()
          ? content(
                [&](const httplib::MultipartFormData& header) {
                  part = &form[header.name];
                  return form.size() <= kMostParts;
                },
                [&](const char* bytes, size_t count) { return Take(*part, bytes, count); })
          : content([&](const char* bytes, size_t count) { return Take(text, bytes, count); });
  if (!whole) return refusal_ != 0 ? refusal_ : 400;
  wireInUse->leftOver = !HasClearEnd(asked);
  return 0;
}

bool AnswerWithFile(httplib::Response& response, const std::string& path, const std::string& type) {
  const auto file = std::make_shared<std::ifstream>(path, std::ios::binary | std::ios::ate);
  if (!*file) return false;
  const auto size = static_cast<size_t>(file->tellg());
  if (size == 0) {
    response.set_content("", type);
    return true;
  }
  response.set_content_provider(
      size, type, [file](size_t from, size_t count, httplib::DataSink& sink) {
        char piece[65536];
        file->seekg(static_cast<std::streamoff>(from));
        file->read(piece, static_cast<std::streamsize>(std::min(count, sizeof piece)));
        return file->gcount() > 0 && sink.write(piece, static_cast<size_t>(file->gcount()));
      });
  return true;
}
