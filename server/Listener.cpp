#include "server/Listener.h"

#include "engine/data/Log.h"

#include <arpa/inet.h>
#include <atomic>
#include <fcntl.h>
#include <microhttpd.h>
#include <stdexcept>
#include <strings.h>
#include <sys/socket.h>
#include <unistd.h>
#include <zlib.h>

namespace {

constexpr unsigned kMostConnections = 500;  // each has a thread
constexpr unsigned kMostOfAnAddress = 100;  // others need some, too
constexpr std::chrono::seconds kToArrive{5}, kToLeave{30}, kForever{0};
constexpr size_t kLongestBody = 4'000'000, kSmallBody = 50'000, kMostOfAllBodies = 32'000'000;
constexpr size_t kMostParts = 20;

std::string HeaderOf(MHD_Connection* wire, const char* name) {
  const char* const value = MHD_lookup_connection_value(wire, MHD_HEADER_KIND, name);
  return value ? value : "";
}

// Any web page can make a browser ask this machine, also under the page's own host name. The
// browser then tells in one of these headers.
bool IsFromThisMachine(const WebRequest& request, int port) {
  const std::string host = request.header("Host"), origin = request.header("Origin");
  if (host != Concat("127.0.0.1:", port) && host != Concat("localhost:", port)) return false;
  const std::string site = request.header("Sec-Fetch-Site");
  return (origin.empty() || origin == "http://" + host) &&
         (site.empty() || site == "none" || site == "same-origin");
}

// Else nobody can tell where the next request begins.
bool HasClearEnd(MHD_Connection* wire) {
  int ends = 0;
  const auto count = [](void* ends, MHD_ValueKind, const char* name, const char*) {
    for (const char* const end : {"Content-Length", "Transfer-Encoding"})
      *static_cast<int*>(ends) += strcasecmp(name, end) == 0;
    return MHD_YES;
  };
  MHD_get_connection_values(wire, MHD_HEADER_KIND, count, &ends);
  return ends < 2;
}

// One request while it comes in, and its answer until that has left.
class Exchange {
 public:
  Exchange(MHD_Connection* wire, const char* method, const char* path);
  ~Exchange();
  Exchange(const Exchange&) = delete;

  void Take(const char* bytes, size_t count);
  bool IsWhole() const { return unfolded_ == Z_STREAM_END; }
  bool Send(MHD_Connection* wire);

  WebRequest request;
  WebAnswer answer;
  int refusal = 0;  // its status. What still comes is let go by, else the client would not hear it

 private:
  void TakePlain(const char* bytes, size_t count);
  MHD_Result TakePart(const char* name, const char* bytes, size_t count);

  static std::atomic<size_t> heldByAll_;
  size_t size_ = 0, held_ = 0;
  z_stream folded_{};  // a small body may stand for gigabytes
  bool isFolded_ = false;
  int unfolded_ = Z_STREAM_END;  // how far: nothing has no end to wait for
  MHD_PostProcessor* parts_ = nullptr;
};

std::atomic<size_t> Exchange::heldByAll_ = 0;

Exchange::Exchange(MHD_Connection* wire, const char* method, const char* path) {
  request.method = method;
  request.path = path;
  request.header = [wire](const char* name) { return HeaderOf(wire, name); };
  const sockaddr* const from =
      MHD_get_connection_info(wire, MHD_CONNECTION_INFO_CLIENT_ADDRESS)->client_addr;
  char address[INET_ADDRSTRLEN] = "";
  inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(from)->sin_addr, address,
            sizeof address);
  request.address = address;
  const auto add = [](void* query, MHD_ValueKind, const char* name, const char* value) {
    static_cast<Json*>(query)->Set(name, value ? value : "");
    return MHD_YES;
  };
  MHD_get_connection_values(wire, MHD_GET_ARGUMENT_KIND, add, &request.query);

  const std::string encoding = request.header("Content-Encoding");
  if (encoding == "gzip" || encoding == "deflate")
    isFolded_ = inflateInit2(&folded_, MAX_WBITS + 32) == Z_OK;  // either of them
  else if (!encoding.empty() && encoding != "identity")
    refusal = 415;

  constexpr std::string_view kMultipart = "multipart/form-data";
  if (strncasecmp(request.header("Content-Type").c_str(), kMultipart.data(), kMultipart.size()))
    return;
  const auto take = [](void* self, MHD_ValueKind, const char* name, const char*, const char*,
                       const char*, const char* bytes, uint64_t, size_t count) {
    return static_cast<Exchange*>(self)->TakePart(name, bytes, count);
  };
  parts_ = MHD_create_post_processor(wire, 4096, take, this);
  if (!parts_) refusal = 400;
}

Exchange::~Exchange() {
  heldByAll_ -= held_;
  if (isFolded_) inflateEnd(&folded_);
  if (parts_) MHD_destroy_post_processor(parts_);
}

void Exchange::Take(const char* bytes, size_t count) {
  if (refusal != 0) return;
  if (!isFolded_) return TakePlain(bytes, count);
  folded_.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes));
  folded_.avail_in = static_cast<uInt>(count);
  char part[65536];
  do {
    folded_.next_out = reinterpret_cast<Bytef*>(part);
    folded_.avail_out = sizeof part;
    unfolded_ = inflate(&folded_, Z_NO_FLUSH);
    if (unfolded_ != Z_OK && unfolded_ != Z_STREAM_END && unfolded_ != Z_BUF_ERROR) refusal = 400;
    if (refusal == 0) TakePlain(part, sizeof part - folded_.avail_out);
  } while (refusal == 0 && folded_.avail_out == 0);
}

void Exchange::TakePlain(const char* bytes, size_t count) {
  size_ += count;
  if (size_ > kSmallBody) {
    held_ += count;
    if ((heldByAll_ += count) > kMostOfAllBodies) refusal = 503;
  }
  if (size_ > kLongestBody) refusal = 413;
  if (refusal != 0) return;
  if (!parts_)
    request.body.append(bytes, count);
  else if (MHD_post_process(parts_, bytes, count) == MHD_NO)
    refusal = 400;
}

MHD_Result Exchange::TakePart(const char* name, const char* bytes, size_t count) {
  request.form[name ? name : ""].append(bytes, count);
  return request.form.size() <= kMostParts ? MHD_YES : MHD_NO;
}

bool Exchange::Send(MHD_Connection* wire) {
  MHD_Response* response = nullptr;
  if (answer.file.empty()) {
    response = MHD_create_response_from_buffer(answer.text.size(), answer.text.data(),
                                               MHD_RESPMEM_PERSISTENT);  // which this outlives
  } else {
    const int file = open(answer.file.c_str(), O_RDONLY | O_CLOEXEC);
    const off_t size = lseek(file, 0, SEEK_END);
    if (size < 0) return false;
    response = MHD_create_response_from_fd64(static_cast<uint64_t>(size), file);
  }
  for (const auto& [name, value] : answer.headers)
    MHD_add_response_header(response, name.c_str(), value.c_str());
  const auto status = static_cast<unsigned>(answer.status);
  const bool isOnItsWay = MHD_queue_response(wire, status, response) == MHD_YES;
  MHD_destroy_response(response);
  return isOnItsWay;
}

}  // namespace

Listener::Listener(int port, Answer answer) : answer_(std::move(answer)), port_(port) {
  const auto hear = [](void* self, MHD_Connection* wire, const char* path, const char* method,
                       const char*, const char* bytes, size_t* count, void** kept) {
    const bool goesOn = static_cast<Listener*>(self)->Hear(wire, path, method, bytes, count, kept);
    return goesOn ? MHD_YES : MHD_NO;
  };
  const auto onDone = [](void* self, MHD_Connection* wire, void** kept,
                         MHD_RequestTerminationCode) {
    delete static_cast<Exchange*>(*kept);
    static_cast<Listener*>(self)->Allow(wire, kToArrive);
  };
  const auto onConnection = [](void* self, MHD_Connection* wire, void**,
                               MHD_ConnectionNotificationCode what) {
    static_cast<Listener*>(self)->Allow(
        wire, what == MHD_CONNECTION_NOTIFY_STARTED ? kToArrive : kForever);
  };
  sockaddr_in place{};
  place.sin_family = AF_INET;
  place.sin_port = htons(static_cast<uint16_t>(port));
  place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  daemon_ = MHD_start_daemon(
      MHD_USE_THREAD_PER_CONNECTION | MHD_USE_POLL_INTERNAL_THREAD, 0, nullptr, nullptr, +hear,
      this, MHD_OPTION_SOCK_ADDR, &place, MHD_OPTION_CONNECTION_LIMIT, kMostConnections,
      MHD_OPTION_PER_IP_CONNECTION_LIMIT, kMostOfAnAddress, MHD_OPTION_NOTIFY_COMPLETED, +onDone,
      this, MHD_OPTION_NOTIFY_CONNECTION, +onConnection, this, MHD_OPTION_END);
  if (!daemon_) throw std::runtime_error(Concat("Port ", port, " is not free"));
  port_ = MHD_get_daemon_info(daemon_, MHD_DAEMON_INFO_BIND_PORT)->port;
  watch_ = std::thread([this] { EndWhatIsLate(); });
}

Listener::~Listener() {
  MHD_stop_daemon(daemon_);
  {
    const std::lock_guard lock(mutex_);
    ending_ = true;
  }
  changed_.notify_one();
  watch_.join();
}

bool Listener::Hear(MHD_Connection* wire, const char* path, const char* method, const char* bytes,
                    size_t* count, void** kept) {
  if (!*kept) {
    auto* const exchange = new Exchange(wire, method, path);
    *kept = exchange;
    if (!IsFromThisMachine(exchange->request, port_)) exchange->refusal = 403;
    if (HasClearEnd(wire)) return true;
    exchange->answer = {.status = 400, .headers = {{"Connection", "close"}}};
    return exchange->Send(wire);
  }
  auto& exchange = *static_cast<Exchange*>(*kept);
  if (*count > 0) {
    exchange.Take(bytes, *count);
    *count = 0;
    return true;
  }
  Allow(wire, kForever);
  if (exchange.refusal == 0 && !exchange.IsWhole()) exchange.refusal = 400;
  try {
    exchange.answer =
        exchange.refusal != 0 ? WebAnswer{exchange.refusal} : answer_(exchange.request);
  } catch (const std::exception& error) {
    Log::Error(method, " ", path, ": ", error.what());
    exchange.answer = {.status = 500};
  }
  Allow(wire, kToLeave);
  return exchange.Send(wire);
}

// ---- connections that nothing comes from ----

void Listener::Allow(MHD_Connection* wire, std::chrono::seconds time) {
  const int socket = MHD_get_connection_info(wire, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd;
  const std::lock_guard lock(mutex_);
  if (time == kForever) {
    ends_.erase(socket);
    return;
  }
  if (ends_.empty()) changed_.notify_one();
  ends_[socket] = std::chrono::steady_clock::now() + time;
}

void Listener::EndWhatIsLate() {
  std::unique_lock lock(mutex_);
  while (!ending_) {
    for (const auto& [socket, end] : ends_)
      if (end < std::chrono::steady_clock::now()) shutdown(socket, SHUT_RDWR);
    if (ends_.empty())
      changed_.wait(lock);
    else
      changed_.wait_for(lock, std::chrono::seconds(1));
  }
}
