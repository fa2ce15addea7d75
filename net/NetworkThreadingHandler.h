#pragma once
// Carries one request through the frames: sends it, waits, has the answer read and delivers
// it. Each request has its own, so they run side by side and survive scene changes.
// Game code asks JsonApiRequester, ImageRequest or DLCManager, which make the requests.

#include "engine/net/Http.h"
#include "engine/scene/Component.h"

#include <memory>

struct NetworkRequest {
  HttpRequest http;
  bool destroy = false;  // of no interest any more once another scene has taken over

  virtual ~NetworkRequest() = default;
  // Makes of the bytes what is wanted; for long answers and large pictures on a thread of its own,
  // so that no frame waits.
  virtual void finalize(const HttpAnswer& answer) = 0;
  virtual void fireCallback() = 0;
};

class NetworkThreadingHandler : public Component {
 public:
  // The debug page's slow internet: every request waits 3 s before it is sent and 3 s before its
  // callback.
  static bool& HackThrottle;

  static void Launch(std::shared_ptr<NetworkRequest> request);

 private:
  Routine ExecuteRequest(std::shared_ptr<NetworkRequest> request);
};
