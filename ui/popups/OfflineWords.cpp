/*
 * Looks up the title and the message of the offline notice by their keys, passing the English
 * words along with each.
 */
#include "ui/popups/OfflineWords.h"

#include "common/Localization.h"

std::string OfflineWords::Title() {
  return Localization::Localize("internet_required_upper", "INTERNET REQUIRED");
}

std::string OfflineWords::Message() {
  return Localization::Localize("connection_required_explanation",
                                "Sorry, internet connection required.\n\nPlease make sure you are "
                                "connected to the internet and try again!");
}
