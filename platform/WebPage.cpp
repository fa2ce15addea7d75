/*
 * Stands in for the page by the ending of a function's name, whatever comes before the dot. A
 * request is sent, and its answer comes back as a message to a scene object; other calls are
 * written down first, and two kinds of them are then carried out as well.
 */
#include "platform/WebPage.h"

#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "platform/ClipboardHelper.h"
#include "platform/NativePlugin.h"
#include "platform/TrackingFile.h"
#include "platform/outside/Outside.h"

// Only a good answer is handed on; the one who waits gives up by himself.
static void Fetch(const std::vector<std::string>& arguments) {
  enum { kUrl, kMethod, kBody, kHandler };
  const std::string& method = arguments.at(kMethod);
  Http::Send({.url = arguments.at(kUrl),
              .method = method,
              .headers = {{"Content-Type", "application/json"}},
              .body = method == "GET" ? "" : arguments.at(kBody)},
             [handler = arguments.at(kHandler)](const HttpAnswer& answer) {
               // The handler is a name that is looked up only when the answer arrives; if the
               // object has gone by then, the answer is dropped.
               if (answer.ok()) NativePlugin::SendMessage(handler, "Receive", answer.body);
             });
}

void WebPage::Call(std::string_view function, const std::vector<std::string>& arguments) {
  if (function.ends_with(".Send")) return Fetch(arguments);  // not written down: it may hold tokens
  TrackingFile::Add("web page", Json().Set("call", function).Set("arguments", JsonList(arguments)));
  if (function.ends_with(".OpenNewTab")) Outside::OpenUrl(arguments.at(0));
  if (function.ends_with(".CopyToClipboard")) ClipboardHelper::SetClipBoard(arguments.at(0));
}
