#pragma once
// The word game's own calls to the game server, such as the meaning of a word.

#include "app/KestrelSingleton.h"
#include "engine/data/Json.h"
#include "engine/data/Names.h"

#include <string_view>

class WGServerController : public KestrelSingleton<WGServerController> {
 public:
  static constexpr std::string_view WG_SERVER_UPDATE = "OnWGServerUpateNotification";
  using OnAnswer = Callback<void(const Json& answer)>;
  enum class RequestType { GET, POST, PUT, DELETE };

  void GetWordDefinition(std::string_view word, OnAnswer success, OnAnswer failure = {});

  // Failure gets the answer that says so, or null when there was none. Neither is called when the
  // scene changes first, or when the server marks its answer as out of date ("data_flush"). With
  // `doPostUpdate`, each accepted answer is announced.
  virtual void DoRequest(RequestType type, std::string_view path, const Json& parameters,
                         OnAnswer success, bool doPostUpdate, OnAnswer failure = {});
  // Nothing calls this yet. Sees each answer that is no failure first.
  virtual void RegisterDataFilter(OnAnswer filter) { dataFilter_ = std::move(filter); }

 protected:
  void InitKestrelSingleton() override { object()->Survive(); }
  virtual bool PreProcessFilter(const Json& answer, const OnAnswer& failure);

 private:
  OnAnswer dataFilter_;
};
ENUM_NAMES(WGServerController::RequestType, GET, POST, PUT, DELETE)
