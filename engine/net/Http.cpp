/*
 * Sends HTTP requests through libcurl on a thread of its own and hands the answers to listeners on
 * the thread that calls `Http::Deliver`. `Net` keeps the calls in the order of sending and passes
 * them to `Worker`, which wraps each in a `Transfer` and runs them side by side. A `Call` is
 * shared by both threads: the worker fills its `result` and sets `arrived`, while the main thread
 * may settle it earlier and sets `abandoned` so that the worker drops it. Failures found before
 * sending take the same way, so a listener hears of them in `Deliver` too, not within `Send`.
 */
#include "engine/net/Http.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/net/Curl.h"

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <thread>
#include <zlib.h>

namespace {

constexpr long kMaxRedirects = 5;
// More requests to one server wait for a free connection.
constexpr long kConnectionsPerHost = 16;

using Easy = std::unique_ptr<CURL, decltype(Curl::easy_cleanup)>;

// Cookies live in the library's own store. Several requests use them at the same time, hence the
// lock. The thread that runs them opens it.
class CookieJar {
 public:
  CookieJar() = default;
  ~CookieJar() {
    if (share_) curl().share_cleanup(share_);
  }
  // The library keeps this object's address for its lock functions, so a copy would share the
  // store but lock the wrong mutex.
  CookieJar(const CookieJar&) = delete;

  void Use(CURL* easy) {
    if (!share_) Open();
    curl().easy_setopt(easy, CURLOPT_SHARE, share_);
    curl().easy_setopt(easy, CURLOPT_COOKIEFILE, "");  // reads no file, only switches cookies on
  }

 private:
  // Runs at the first `Use`. The lock functions must be set before a request uses the store, and
  // only cookies are shared, not connections or name look-ups.
  void Open() {
    share_ = curl().share_init();
    curl().share_setopt(share_, CURLSHOPT_USERDATA, this);
    curl().share_setopt(share_, CURLSHOPT_LOCKFUNC, &CookieJar::Lock);
    curl().share_setopt(share_, CURLSHOPT_UNLOCKFUNC, &CookieJar::Unlock);
    curl().share_setopt(share_, CURLSHOPT_SHARE, CURL_LOCK_DATA_COOKIE);
  }
  static void Lock(CURL*, curl_lock_data, curl_lock_access, void* jar) {
    static_cast<CookieJar*>(jar)->mutex_.lock();
  }
  static void Unlock(CURL*, curl_lock_data, void* jar) {
    static_cast<CookieJar*>(jar)->mutex_.unlock();
  }

  CURLSH* share_ = nullptr;
  std::mutex mutex_;
};

HttpAnswer Failure(HttpError error, std::string text) {
  return {.error = error, .errorText = std::move(text)};
}

// Sorts the library's codes by what a caller can do about them. Whatever is not listed becomes
// `Other`, for example too many redirects, or a certificate that `acceptsCertificate` turned down.
HttpError KindOf(CURLcode code) {
  switch (code) {
    case CURLE_OK:
      return HttpError::None;
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_RESOLVE_PROXY:
    case CURLE_COULDNT_CONNECT:
    case CURLE_GOT_NOTHING:
    case CURLE_SEND_ERROR:
    case CURLE_RECV_ERROR:
    case CURLE_PARTIAL_FILE:
      return HttpError::NoConnection;
    case CURLE_OPERATION_TIMEDOUT:
      return HttpError::Timeout;
    case CURLE_SSL_CONNECT_ERROR:
    case CURLE_PEER_FAILED_VERIFICATION:
    case CURLE_SSL_CERTPROBLEM:
    case CURLE_SSL_CIPHER:
    case CURLE_SSL_CACERT_BADFILE:
    case CURLE_SSL_ISSUER_ERROR:
    case CURLE_SSL_INVALIDCERTSTATUS:
      return HttpError::Tls;
    case CURLE_FILESIZE_EXCEEDED:
      return HttpError::TooLarge;
    default:
      return HttpError::Other;
  }
}

// `compressBound` gives the room needed in the worst case; `compress` then sets `size` to what it
// really wrote, and the string is cut to that. The result has the zlib format, which HTTP calls
// "deflate".
std::string Pack(const std::string& body) {
  uLongf size = compressBound(body.size());
  std::string packed(size, '\0');
  compress(reinterpret_cast<Bytef*>(packed.data()), &size,
           reinterpret_cast<const Bytef*>(body.data()), body.size());
  packed.resize(size);
  return packed;
}

// One request. The worker fills `result` and then sets `arrived`; after that only the main thread
// looks at it. The main thread can settle a call earlier, whatever the worker still does.
class Call final : public HttpCall {
 public:
  Call(HttpRequest request, Http::Listener listener, std::shared_ptr<CookieJar> jar)
      : request(std::move(request)), jar(std::move(jar)), listener_(std::move(listener)) {}

  bool done() const override { return settled_ || arrived; }
  // A settled answer goes first: if the worker still finishes a cancelled call, the caller goes on
  // seeing "Cancelled". `result` is not touched before `arrived` is set, as the worker may be
  // writing to it.
  const HttpAnswer& answer() const override {
    static const HttpAnswer kNone;
    return settled_ ? *settled_ : arrived ? result : kNone;
  }
  float progress() const override { return received; }
  // Dropping the listener comes first and works even when the answer has already arrived. In that
  // case `Settle` changes nothing, and the answer can still be read, but nobody is called.
  void Cancel() override {
    listener_ = nullptr;
    Settle(HttpError::Cancelled, "Cancelled");
  }

  // The first outcome stays: a call that has arrived or was settled before keeps its answer. Main
  // thread only, as `settled_` has no lock.
  void Settle(HttpError error, std::string text) {
    if (done()) return;
    settled_ = Failure(error, std::move(text));
    abandoned = true;
  }
  Http::Listener TakeListener() { return std::exchange(listener_, nullptr); }

  const HttpRequest request;
  const std::shared_ptr<CookieJar> jar;
  HttpAnswer result;
  // Set last by the worker. Whoever sees it true also sees all that was written to `result`
  // before.
  std::atomic<bool> arrived = false;
  std::atomic<bool> abandoned = false;
  std::atomic<float> received = 0;

 private:
  Http::Listener listener_;
  std::optional<HttpAnswer> settled_;
};

// One call being run by the worker. Its address must not change.
class Transfer {
 public:
  // Runs on the worker's thread. The library keeps pointers to this object, to `errorText_` and to
  // the body, so all of them must stay in place until the destructor has removed the handle.
  Transfer(CURLM* multi, std::shared_ptr<Call> call)
      : multi_(multi), call_(std::move(call)), easy_(curl().easy_init(), curl().easy_cleanup) {
    const HttpRequest& request = call_->request;
    // `FinishDone` gets only the library's handle back and finds the transfer through this.
    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_URL, request.url.c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, kMaxRedirects);
    // In milliseconds: a timeout of 2 gives 2000. One of 0 becomes 1, since the library takes 0
    // for no limit at all.
    Set(CURLOPT_TIMEOUT_MS, std::max(1L, long(request.timeout * 1000)));
    // A large download may take minutes, but not one of silence.
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    Set(CURLOPT_LOW_SPEED_TIME, 60L);
    // Stops at once when the server announces a larger size. `OnBody` counts what really comes,
    // for answers that announce none or are packed.
    Set(CURLOPT_MAXFILESIZE_LARGE, curl_off_t(request.maxBytes));
    Set(CURLOPT_ACCEPT_ENCODING, "");  // all that the library knows
    Set(CURLOPT_ERRORBUFFER, errorText_);
    Set(CURLOPT_NOSIGNAL, 1L);
    // Do not wait for a name look-up that nobody needs any more.
    Set(CURLOPT_QUICK_EXIT, 1L);
    // A proxy for the internet does not lead to a server on this machine.
    if (!std::getenv("no_proxy") && !std::getenv("NO_PROXY")) {
      Set(CURLOPT_NOPROXY, "localhost,127.0.0.1");
    }
    if (call_->jar) call_->jar->Use(easy_.get());
    // Must come after the usual options, as `Pin` takes back the following of redirects.
    if (request.acceptsCertificate && ToLower(request.url).starts_with("https:")) Pin();
    SetMethod(request);
    AddHeader("Expect:");  // a large body goes out at once, without asking first
    for (const auto& [name, value] : request.headers) AddHeader(name + ": " + value);
    // Set once the list is complete: `SetMethod` may have added a line as well, and before the
    // first `AddHeader` there is no list to point to.
    Set(CURLOPT_HTTPHEADER, headers_);
    Set(CURLOPT_HEADERFUNCTION, &Transfer::OnHeader);
    Set(CURLOPT_HEADERDATA, this);
    Set(CURLOPT_WRITEFUNCTION, &Transfer::OnBody);
    Set(CURLOPT_WRITEDATA, this);
    curl().multi_add_handle(multi_, easy());
  }
  ~Transfer() {
    // The order matters: the handle leaves `multi_` before it is closed, and the headers are freed
    // only when no handle uses them. `call_` goes last of all, so a cookie jar that it alone still
    // holds is closed after its last user.
    curl().multi_remove_handle(multi_, easy());
    easy_.reset();
    curl().slist_free_all(headers_);
  }
  Transfer(const Transfer&) = delete;

  CURL* easy() const { return easy_.get(); }
  bool abandoned() const { return call_->abandoned; }

  // Completes `result` before setting `arrived`, including the file, so that a listener finds it
  // already written. The library may leave `errorText_` empty; then its general text for the code
  // is used.
  void Finish(CURLcode code) {
    HttpAnswer& result = call_->result;
    curl_off_t microseconds = 0;
    curl().easy_getinfo(easy(), CURLINFO_TOTAL_TIME_T, &microseconds);
    result.seconds = double(microseconds) / 1e6;
    if (code != CURLE_OK) {
      result = Failure(tooLarge_ ? HttpError::TooLarge : KindOf(code),
                       errorText_[0] ? errorText_ : curl().easy_strerror(code));
    } else {
      result.status = int(Status());
      SaveFile();
    }
    call_->received = 1;
    call_->arrived = true;
  }

 private:
  void Set(CURLoption option, auto value) { curl().easy_setopt(easy(), option, value); }

  // Only a whole handshake shows the certificate, so the connection is shared with nobody.
  void Pin() {
    Set(CURLOPT_SSL_VERIFYPEER, 0L);
    Set(CURLOPT_SSL_VERIFYHOST, 0L);
    Set(CURLOPT_FRESH_CONNECT, 1L);
    Set(CURLOPT_FORBID_REUSE, 1L);
    Set(CURLOPT_SSL_SESSIONID_CACHE, 0L);
    Set(CURLOPT_FOLLOWLOCATION, 0L);
    Set(CURLOPT_CERTINFO, 1L);
    Set(CURLOPT_PREREQFUNCTION, &Transfer::OnConnected);
    Set(CURLOPT_PREREQDATA, this);
  }

  static int OnConnected(void* self, char*, char*, int, int) {
    const auto& transfer = *static_cast<Transfer*>(self);
    return transfer.call_->request.acceptsCertificate(transfer.Certificate())
               ? CURL_PREREQFUNC_OK
               : CURL_PREREQFUNC_ABORT;
  }

  // The server's own; empty when it has shown none.
  std::string Certificate() const {
    curl_certinfo* chain = nullptr;
    curl().easy_getinfo(easy_.get(), CURLINFO_CERTINFO, &chain);
    // The first entry of the chain is the server's own certificate, those after it belong to its
    // issuers. Each entry is a list of "name:value" texts, of which only "Cert:" is wanted.
    if (!chain || chain->num_of_certs == 0) return {};
    for (const curl_slist* fact = chain->certinfo[0]; fact; fact = fact->next) {
      // "Cert:-----BEGIN CERTIFICATE-----", lines of base64, "-----END ..."
      const std::vector<std::string> parts = Split(fact->data, "-----");
      // Split at the dashes, the text gives "Cert:", "BEGIN CERTIFICATE", the base64 lines and
      // "END CERTIFICATE", so part 2 is the content. Its line ends are taken out before decoding;
      // if that fails, the certificate counts as empty.
      if (parts.size() > 2 && parts[0] == "Cert:")
        return FromBase64(Replace(parts[2], "\n", "")).value_or("");
    }
    return {};
  }

  void SetMethod(const HttpRequest& request) {
    // The library needs its own switch for HEAD: with only the name changed, it would wait for a
    // body that never comes. A body in the request is ignored.
    if (request.method == "HEAD") {
      Set(CURLOPT_NOBODY, 1L);
      return;
    }
    // Servers wait for the length of a POST or PUT, even of an empty one.
    const bool hasBody =
        !request.body.empty() || (request.method != "GET" && request.method != "DELETE");
    if (hasBody) {
      constexpr size_t kLarge = 1000;
      // Exactly 1000 bytes still go out as they are, 1001 are packed if the request allows it.
      const bool packs = request.packsBody && request.body.size() > kLarge;
      if (packs) {
        packed_ = Pack(request.body);
        AddHeader("Content-Encoding: deflate");
      }
      const std::string& body = packs ? packed_ : request.body;
      // With the size given, zero bytes within the body do not end it. The library does not copy
      // the body, which is why the packed one is kept in `packed_` and the other stays in the
      // call's constant request.
      Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body.size()));
      Set(CURLOPT_POSTFIELDS, body.c_str());
    }
    // The library itself chooses POST with a body and GET without. Only other cases need a name:
    // PUT, DELETE, or a GET that has a body.
    if (request.method != (hasBody ? "POST" : "GET")) {
      Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
    }
  }

  void AddHeader(const std::string& line) {
    // The text is copied into the list, so a temporary one will do.
    headers_ = curl().slist_append(headers_, line.c_str());
  }

  long Status() const {
    long status = 0;
    curl().easy_getinfo(easy(), CURLINFO_RESPONSE_CODE, &status);
    return status;
  }

  // Called once for each line. Every status line starts the list anew, so only the headers of the
  // last answer remain. The empty line at the end has no colon and is passed over.
  static size_t OnHeader(const char* data, size_t, size_t size, void* self) {
    auto& headers = static_cast<Transfer*>(self)->call_->result.headers;
    const std::string_view line(data, size);
    const size_t colon = line.find(':');
    if (line.starts_with("HTTP/")) {
      headers.clear();  // those of a redirect
    } else if (colon != line.npos) {
      headers.emplace_back(line.substr(0, colon), Trim(line.substr(colon + 1)));
    }
    return size;
  }

  static size_t OnBody(const char* data, size_t, size_t size, void* self) {
    auto& transfer = *static_cast<Transfer*>(self);
    std::string& body = transfer.call_->result.body;
    // Unpacked bytes count, so a small answer cannot unfold without end.
    if (int64_t(body.size() + size) > transfer.call_->request.maxBytes) {
      transfer.tooLarge_ = true;
      return 0;
    }
    body.append(data, size);
    curl_off_t expected = 0;
    curl().easy_getinfo(transfer.easy(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
    // 250 of 1000 bytes give 0.25. The announced length is that of the packed answer while the
    // body is counted unpacked, hence the limit of 1. Without a length, progress stays 0 until
    // `Finish`.
    if (expected > 0) {
      transfer.call_->received = std::min(1.f, float(body.size()) / float(expected));
    }
    return size;
  }

  void SaveFile() {
    const std::string& file = call_->request.file;
    HttpAnswer& result = call_->result;
    if (file.empty() || !result.ok() || call_->abandoned) return;
    Files::MakeFolder(std::filesystem::absolute(file).parent_path());
    if (!Files::Write(file, result.body)) {
      result = Failure(HttpError::Other, "Could not write " + file);
    }
  }

  CURLM* multi_;
  std::shared_ptr<Call> call_;
  Easy easy_;
  curl_slist* headers_ = nullptr;
  std::string packed_;  // the body
  char errorText_[CURL_ERROR_SIZE] = "";
  bool tooLarge_ = false;
};

// The thread that runs all transfers side by side. It keeps connections open for the next request.
class Worker {
 public:
  Worker() : thread_([this] { Work(); }) {}
  // The thread must have ended before its transfers are touched, and they need `multi_` until they
  // are gone.
  ~Worker() {
    quitting_ = true;
    Wake();
    thread_.join();
    transfers_.clear();
    curl().multi_cleanup(multi_);
  }
  Worker(const Worker&) = delete;

  void Start(std::shared_ptr<Call> call) {
    {
      const std::lock_guard lock(mutex_);
      starting_.push_back(std::move(call));
    }
    Wake();
  }

 private:
  // Before it has opened, it will look by itself.
  void Wake() {
    if (CURLM* const multi = multi_) curl().multi_wakeup(multi);
  }

  void Work() {
    multi_ = curl().multi_init();
    curl().multi_setopt(multi_, CURLMOPT_MAX_HOST_CONNECTIONS, kConnectionsPerHost);
    // Calls abandoned before their start are removed again before `multi_perform`, so nothing of
    // them is sent. Those abandoned on the way go after about 100 milliseconds at the latest, when
    // the poll below returns.
    while (!quitting_) {
      StartNew();
      std::erase_if(transfers_, [](const auto& transfer) { return transfer->abandoned(); });
      int running = 0;
      curl().multi_perform(multi_, &running);
      FinishDone();
      // Wakes up for data, a new call or quitting; now and then to see what was abandoned.
      curl().multi_poll(multi_, nullptr, 0, transfers_.empty() ? 60'000 : 100, nullptr);
    }
  }

  void StartNew() {
    std::vector<std::shared_ptr<Call>> starting;
    {
      const std::lock_guard lock(mutex_);
      // Swapped out, so that the lock is not held while transfers are set up and `Start` need not
      // wait.
      starting.swap(starting_);
    }
    for (auto& call : starting) {
      transfers_.push_back(std::make_unique<Transfer>(multi_, std::move(call)));
    }
  }

  void FinishDone() {
    int left = 0;
    while (const CURLMsg* message = curl().multi_info_read(multi_, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      Transfer* transfer = nullptr;
      curl().easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
      transfer->Finish(message->data.result);
      // Destroys the transfer and with it the handle that `message` refers to, so the message must
      // not be read after this.
      std::erase_if(transfers_, [&](const auto& other) { return other.get() == transfer; });
    }
  }

  std::atomic<CURLM*> multi_ = nullptr;
  std::vector<std::unique_ptr<Transfer>> transfers_;
  std::mutex mutex_;
  std::vector<std::shared_ptr<Call>> starting_;
  std::atomic<bool> quitting_ = false;
  // Declared last: the thread starts in the constructor and uses all the members above.
  std::thread thread_;
};

// Line ends would let a value smuggle in further headers.
bool CanBeSent(const HttpRequest& request) {
  const auto clean = [](const std::string& text) {
    // The length 3 is needed, or the text would end at its own zero byte. A zero byte is refused
    // as well, because the library would read the value only up to there.
    return text.find_first_of(std::string_view("\r\n\0", 3)) == text.npos;
  };
  return clean(request.method) && clean(request.url) &&
         std::ranges::all_of(request.headers, [&](const auto& header) {
           return clean(header.first) && clean(header.second);
         });
}

class Net {
 public:
  static Net& Get() {
    static Net net;
    return net;
  }

  std::shared_ptr<HttpCall> Send(HttpRequest request, Http::Listener listener) {
    // Only the beginning is replaced: from "abc" to "xy", "abcd" becomes "xyd". The watcher
    // already sees the new address.
    if (const auto& [from, to] = moved_; !from.empty() && request.url.starts_with(from))
      request.url.replace(0, from.size(), to);
    if (watcher.sending) watcher.sending(request);
    auto jar = request.cookies.empty() ? nullptr : Jar(request.cookies);
    auto call = std::make_shared<Call>(std::move(request), std::move(listener), std::move(jar));
    // Added before it can fail, so that calls settled below are delivered like all others.
    calls_.push_back(call);
    if (offline_ && !call->request.evenOffline) {
      call->Settle(HttpError::NoConnection, "Offline");
    } else if (!CanBeSent(call->request)) {
      call->Settle(HttpError::Other, "Line ends in a request");
    } else {
      if (!worker_) worker_ = std::make_unique<Worker>();
      worker_->Start(call);
    }
    return call;
  }

  void Deliver() {
    // Taken out first: what listeners send or cancel meanwhile must not upset the walk.
    const auto firstDone = std::stable_partition(calls_.begin(), calls_.end(),
                                                 [](const auto& call) { return !call->done(); });
    const std::vector<std::shared_ptr<Call>> ready(std::make_move_iterator(firstDone),
                                                   std::make_move_iterator(calls_.end()));
    calls_.erase(firstDone, calls_.end());
    // A listener may call `Reset`, which cannot reach the calls in `ready`. The changed count ends
    // the walk instead, and the remaining ones are dropped.
    const int run = run_;
    for (const auto& call : ready) {
      if (run != run_) return;
      if (watcher.answered) watcher.answered(call->request, call->answer());
      // Taken at the last moment: if an earlier listener has cancelled this call, there is none
      // left. The watcher is told all the same.
      const Http::Listener listener = call->TakeListener();
      if (!listener) continue;
      try {
        listener(call->answer());
      } catch (const std::exception& error) {
        Log::Error("While reading the answer of ", call->request.url, ": ", error.what());
      }
    }
  }

  bool HasCall(bool done) const {
    return std::ranges::any_of(calls_, [done](const auto& call) { return call->done() == done; });
  }

  void SetOffline(bool offline) {
    offline_ = offline;
    if (!offline) return;
    // Calls whose answer has arrived keep it. The others fail now, are delivered by the next
    // `Deliver`, and do not start again when the network is back.
    for (const auto& call : calls_)
      if (!call->request.evenOffline) call->Settle(HttpError::NoConnection, "Offline");
  }
  bool offline() const { return offline_; }

  void GoOnAfterFork(std::string_view address, std::string_view instead) {
    // A fork copies only the thread that calls it, so this worker's thread does not exist here and
    // joining it would never end. The next `Send` makes a new worker.
    static_cast<void>(worker_.release());  // it would wait for its thread
    // What was read from the first one keeps its address through all that follow.
    if (moved_.first.empty()) moved_.first = address;
    // After moves from A to B and then to C, requests for A go to C.
    moved_.second = instead;
  }

  std::shared_ptr<CookieJar> Jar(const std::string& name) {
    auto& jar = jars_[name];
    if (!jar) jar = std::make_shared<CookieJar>();
    return jar;
  }

  // Cancelling first marks the calls as abandoned, so the worker writes no files for them while it
  // is being waited for. The watcher and the replaced address stay.
  void Reset() {
    ++run_;
    for (const auto& call : calls_) call->Cancel();
    calls_.clear();
    worker_.reset();
    jars_.clear();
    offline_ = false;
  }

  Http::Watcher watcher;

 private:
  std::vector<std::shared_ptr<Call>> calls_;  // not delivered yet, in the order of sending
  std::map<std::string, std::shared_ptr<CookieJar>> jars_;
  std::unique_ptr<Worker> worker_;
  std::pair<std::string, std::string> moved_;  // from where to where
  bool offline_ = false;
  int run_ = 0;  // counts resets
};

}  // namespace

std::string HttpAnswer::trouble() const {
  // A server that answered is described by its status, as in "status 404"; without one, the text
  // of the failure says why.
  return status ? Concat("status ", status) : errorText;
}

std::string HttpAnswer::Header(std::string_view name) const {
  // The first match counts when a header comes several times. An empty result can mean a missing
  // header or an empty value.
  for (const auto& [known, value] : headers) {
    if (EqualsIgnoreCase(known, name)) return value;
  }
  return {};
}

std::shared_ptr<HttpCall> Http::Send(HttpRequest request, Listener listener) {
  return Net::Get().Send(std::move(request), std::move(listener));
}
void Http::Deliver() {
  Net::Get().Deliver();
}
bool Http::underWay() {
  return Net::Get().HasCall(false);
}
bool Http::undelivered() {
  return Net::Get().HasCall(true);
}
void Http::Watch(Watcher watcher) {
  Net::Get().watcher = watcher;
}
void Http::SetOffline(bool offline) {
  Net::Get().SetOffline(offline);
}
bool Http::offline() {
  return Net::Get().offline();
}
void Http::GoOnAfterFork(std::string_view address, std::string_view instead) {
  Net::Get().GoOnAfterFork(address, instead);
}
void Http::Reset() {
  Net::Get().Reset();
}
