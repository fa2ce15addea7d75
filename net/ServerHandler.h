#pragma once
// Keeps the player in step with the game server: sends record and save, and takes over what comes
// back: the save of a device that was faster (app/player/WholePlayer.h), values that somebody has
// set on the server, awards, notices and knobs. Also knows whether the server may be contacted at
// all, and keeps awards and notices until they were shown.

#include "app/Steps.h"
#include "app/support/DefaultHandler.h"
#include "engine/data/Clock.h"
#include "engine/data/Json.h"
#include "engine/data/Names.h"
#include "engine/scene/World.h"

#include <string>
#include <string_view>
#include <vector>

// Something the server gives the player, or news of what it has changed, such as his name. Each
// kind has a message of its own, and so it waits here and not among the Winnings, until
// CashOutAward grants it, once.
struct Award {
  std::string id;
  std::string kind;
  Decimal amount;
  std::string text;  // of news, such as the new name

  bool operator==(const Award&) const = default;
};

enum class PromptType { OK, CLOSE, OK_CLOSE };
ENUM_NAMES(PromptType, OK, CLOSE, OK_CLOSE)

struct MessageParams {
  std::string Message;
  PromptType Prompt = PromptType::OK;
  bool Localize = false;
};

class ServerHandler : public DefaultHandler<ServerHandler> {
 public:
  // Posted with {"response": answer}; the failures without data.
  static constexpr std::string_view ONSERVERRESPONDED = "OnServerResponded";
  static constexpr std::string_view ONSERVERFAILED = "OnServerFailed";
  static constexpr std::string_view ONSERVERIMPORTRESPONDED = "OnServerImportResponded";
  static constexpr std::string_view ONSERVERIMPORTFAILED = "OnServerImportFailed";

  // Does nothing offline, or while another one is under way. `immediate` sends in any case, and
  // hears only whether the save was kept; `reset` makes the server forget its copy. `then` hears
  // true when the server has all that was done until now, or never will.
  void RequestDataFlush(bool immediate = false, bool reset = false,
                        const Callback<void(bool isSettled)>& then = {});
  // The save, for his other devices. At the latest then; 0: with all that this frame does.
  static void SendSoon(float seconds = 0);
  bool InRequesting() const { return inRequest_; }
  bool inStep() const { return inStep_; }  // the last one that was listened to went well
  // An answer is taken over as a whole or not at all, so all its parts must have their right form.
  static bool IsSound(const Json& answer);
  // Takes over an answer and saves the player; false for a broken one, which changes nothing. With
  // `forceUpdate` the server's copy of the player wins even where the local one is ahead.
  bool UpdatedFromServer(const Json& answer, bool forceUpdate = false);
  // Nothing calls this yet.
  void importProgress(std::string_view supportId, std::string_view linkCode);

  // False from the moment the server asks for silence until the next start.
  static bool AllowServerConnection() { return allowServerConnection_; }
  static DateTime ServerTime() { return Clock::utcNow(); }
  static int64_t UnixServerTime() { return ServerTime().unixSeconds(); }

  static constexpr std::string_view kAwards = "awards_available";
  static std::vector<Award> Awards();
  static std::string NewAwardId();
  void AddAward(const Award& award);
  void CashOutAward(std::string_view id);
  // Notices that wait, the oldest first.
  static std::vector<MessageParams> ParsedMessages();
  static void PopFirstMessage();

  // As if the server had sent them. Only on test devices.
  void HackAnAward(const Award& award) { HackMultipleAwards({award}); }
  void HackMultipleAwards(const std::vector<Award>& awards);

  // Features add what they upload with the player ("pets").
  static inline Lasting<Steps<Json&>> PlayerUploads;
  // New awards or notices are pending: time to show them.
  static inline Lasting<Steps<>> AwardsArrived;
  // The server's record of all purchases came in.
  static inline Lasting<Steps<>> PurchasesRestored;
  // It has kept this save, with what was bought here.
  static inline Lasting<Steps<>> PurchasesSynchronised;

  void AwakeLogic() override { object()->Survive(); }

 private:
  void OnRequestResponse(const Json& answer, bool withSocialId);
  void OnImportProgressResponse(const Json& answer);
  void OnSaveKept(const Json& boughtBefore);

  void ProcessAwards(const Json& awards);
  void ProcessAward(const Json& sent);
  void ProcessMessages(const Json& notices);

  static inline bool& allowServerConnection_ = PerWorld(true);
  bool inRequest_ = false, inStep_ = false;
  double sendsAt_ = 0;  // in game time, while it waits to
};
