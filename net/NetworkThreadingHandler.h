#pragma once
// Carries one request through the frames: sends it, waits, has the answer read on another thread
// and delivers it. Each request has its own, so they run side by side and survive scene changes.
// Game code asks JsonApiRequester, ImageRequest or DLCManager, which make the requests.

#include "engine/net/Http.h"
#include "engine/scene/Component.h"

#include <memory>

struct NetworkRequest {
  HttpRequest http;
  bool destroy = false;  // of no interest any more once another scene has taken over

  virtual ~NetworkRequest() = default;
  // Makes of the bytes what is wanted. Runs on a thread of its own, as a long answer or a large
  // picture must not hold up a frame.
  virtual void finalize(const HttpAnswer& answer) = 0;
  virtual void fireCallback() = 0;
};

class NetworkThreadingHandler : public Component {
 public:
  // The debug page's slow internet: every request waits 3 s before it is sent and 3 s before its
  // callback.
  static bool HackThrottle;

  static void Launch(std::shared_ptr<NetworkRequest> request);

 private:
  Routine ExecuteRequest(std::shared_ptr<NetworkRequest> request);
};
