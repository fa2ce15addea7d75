/*
 * Carries calls to script functions of the page and brings their answers back. For an answer, the
 * name of a handler object travels with the call; the page's message to that name reaches
 * Receive(), and Finish() hands the result to the waiting request and destroys the object. Calls
 * such as OpenUrl() send only their data and leave no handler behind.
 */
#include "device/plugins/RunkitBridge.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Type.h"
#include "platform/NativePlugin.h"
#include "platform/WebPage.h"

// ---- the handler ----

DESCRIBE(HostRequestHandler, Component) {
  FUNCTIONS(Receive);
}

void HostRequestHandler::OnCreated() {
  constexpr float kPatience = 20;  // seconds
  object()->Survive();
  // The waiting time runs from the creation of the handler, not from Send().
  After(kPatience, {},
        {this,
         [this] { Finish({.error = HttpError::Timeout, .errorText = "No answer of the page"}); }});
}

void HostRequestHandler::Receive(NativeMessage& answer) {
  RunkitBridge::Receive(answer.text, *this);
}

void HostRequestHandler::Finish(const HttpAnswer& answer) {
  // Taking the request out first means that a late answer or time-out finds none and cannot
  // complete it twice. The local pointer also keeps it alive after the object is given up.
  const std::shared_ptr<NetworkRequest> request = std::exchange(Request, nullptr);
  object()->Destroy();
  if (!request) return;
  request->finalize(answer);
  request->fireCallback();
}

// A handler made here has no Request, so an answer or the time-out merely removes the object.
std::string RunkitBridge::CreateThreadingHandler() {
  return SceneObject::Make(generateThreadName())->Add<HostRequestHandler>()->name();
}

std::string RunkitBridge::generateThreadName(int length) {
  static constexpr std::string_view kCharacters = "0123456789abcdefghijklmnopqrstuvwxyz";
  std::string name = "nthread_";
  for (int i = 0; i < length; ++i) name += Random().Pick(kCharacters);
  return name;
}

// ---- requests ----

void RunkitBridge::Send(const std::string& url, const std::string& requestType, const Json& data,
                        HostRequestHandler& threadHandler) {
  const std::string json = data.Write();
  // The new name must be set before name() is read for the call below, or the page would answer to
  // the old one.
  threadHandler.object()->SetName(generateThreadName());
  if (threadHandler.logging) Log::Info("SEND(", requestType, "). Json sent is: ", json);
  WebPage::Call(SEND, {url, requestType, json, threadHandler.name()});
}

void RunkitBridge::Receive(const std::string& data, HostRequestHandler& threadHandler) {
  if (threadHandler.logging) Log::Info("RECEIVE. Json received is: ", data);
  // Whatever text arrives counts as status 200; the page's message carries no status of its own.
  threadHandler.Finish({.status = 200, .body = data});
}

// ---- all else ----

void RunkitBridge::FbRequest(const Json& data) {
  WebPage::Call(FB_REQUEST, {data.Write(), CreateThreadingHandler()});
}

void RunkitBridge::FbFeed(const std::string& url, const std::string& to) {
  WebPage::Call(FB_FEED, {url, to, CreateThreadingHandler()});
}

void RunkitBridge::FBShare(const std::string& url) {
  WebPage::Call(FB_SHARE, {url, url, CreateThreadingHandler()});
}

void RunkitBridge::InitEasyBuyBar(const std::string& packageData, const std::string& receiver) {
  WebPage::Call(EASY_BUY_MODULE_INIT, {packageData, receiver});
}

void RunkitBridge::OpenUrl(const std::string& url, const std::string& text,
                           const std::string& title) {
  WebPage::Call(OPENURL, {url, text, title});
}

void RunkitBridge::HideLoadingScreen() {
  WebPage::Call(HIDE_LOADING, {});
}

void RunkitBridge::CopyToClipboard(const std::string& text) {
  WebPage::Call(COPY_TO_CLIPBOARD, {text});
}
