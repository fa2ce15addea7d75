#pragma once
// Whatever would take the player out of the game on a phone: a page, a mail, the share sheet, the
// store. A desktop says in a short notice what it would be, or what has come by mail, and remembers
// it for the driver's `opened`. Pages of the local server really open, in the browser of a person
// who plays in a window.

#include "engine/data/Json.h"

#include <string_view>

class Outside {
 public:
  // `kind` is one word, such as "mail"; `facts` an object, whose "url" or "text" the notice shows.
  static void Open(std::string_view kind, const Json& facts = {});
  static void OpenUrl(std::string_view url);  // a "page", or the "store"
  // The server has sent him a code there. On a phone, his app for mails tells him.
  static void AwaitMail(const std::string& address);
  static void CloseNotice();  // he has typed it
};
