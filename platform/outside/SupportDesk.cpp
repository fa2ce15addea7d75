/*
 * Keeps what the support desk knows of the player and hands it over when one of its pages is
 * opened. Install names the receiver that is asked for metadata, so it has to come before a page
 * is shown. Login and UpdateMetadata fill the rest of the shared desk. Calls that have no page are
 * only noted in the tracking file.
 */
#include "platform/outside/SupportDesk.h"

#include "engine/play/WorldServer.h"
#include "engine/scene/World.h"
#include "platform/DeviceProperties.h"
#include "platform/NativePlugin.h"
#include "platform/TrackingFile.h"
#include "platform/outside/Outside.h"

namespace {
struct Desk {
  std::string receiver, user;
  Json metadata;
};
}  // namespace
static Desk& desk = PerWorld();

static void NoteSupportDesk(const Json& facts) {
  TrackingFile::Add("support desk", facts);
}

void SupportDesk::Install(std::string_view, std::string_view domain, std::string_view appId,
                          const Json& options) {
  desk.receiver = options[kReceiver].Text();
  NoteSupportDesk(Json().Set("start", appId).Set("domain", domain).Set("options", options));
}

// Replaces the former metadata as a whole; nothing is merged.
void SupportDesk::UpdateMetadata(const Json& metadata) {
  desk.metadata = metadata;
}

void SupportDesk::Login(std::string_view identifier, std::string_view) {
  desk.user = identifier;
}

void SupportDesk::RegisterDeviceToken(std::string_view) {
  NoteSupportDesk(Json().Set("call", "register for notifications"));
}

void SupportDesk::RequestUnreadMessagesCount(bool fromServer) {
  NoteSupportDesk(Json().Set("call", "count unread messages").Set("fromServer", fromServer));
}

static void Show(std::string_view kind, const Json& options) {
  // Has to come first: the metadata is read below, so what the receiver hands to UpdateMetadata
  // during this call still goes along.
  NativePlugin::SendMessage(desk.receiver, "updateMetaData");
  // The kind is both the name of the page and the kind of the record, so "help" leads to
  // "/pages/help".
  const std::string page =
      Concat("/pages/", kind, "?language=", DeviceProperties::LanguageCode());
  Outside::Open(kind, Json()
                          .Set("url", WorldServer::Url(page))
                          .Set("options", options)
                          .Set("user", desk.user)
                          .Set("metadata", desk.metadata));
}

void SupportDesk::ShowFAQs(const Json& options) {
  Show("help", options);
}

void SupportDesk::ShowConversation(const Json& options) {
  Show("support", options);
}
