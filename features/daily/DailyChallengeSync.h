#pragma once
// Asks the game server for the data of the daily challenge, and tells it what the player has won.
// One question is under way at a time, and its answer lasts for a visit of the lobby. What an
// answer means is for the classes that build on this one.

#include "engine/data/DateTime.h"
#include "engine/data/Json.h"
#include "engine/scene/Component.h"

class DailyChallengeSync {
 public:
  static constexpr std::string_view kPath = "/api/word/daily_challenges/1";
  static constexpr std::string_view DAILY_CHALLENGE_DATA_UPDATE = "OnDailyChallengeDataUpdate";
  static constexpr int DAILY_CHALLENGE_UNLOCK_LEVEL = 6;

  static bool FeatureAvailable();
  static int Version();
  static std::string GetStageForTracking();  // the open window

  static bool& HackDateTime;  // for the debug page: the server goes by the shifted clock
  bool IsDataReady = false;   // since the player last came into the lobby

  // Each caller is answered once: with the outcome of the request under way, if there is one, and
  // with false when offline or when this visit of the lobby has its data already.
  void RequestServerUpdate(Callback<void(bool)> callback = {});
  void UnregisterRequestCallback(const Callback<void(bool)>& callback);  // Nothing calls this yet.
  void RequestChallengeData(bool firstTimeNewIdRequest);
  void RequestDataInLobby();
  void UpdateToSever(const Json& parameters, bool ofMorning = false);
  void OnPutResponse(const Json& reply);

 protected:
  virtual ~DailyChallengeSync() = default;
  virtual Component& self() = 0;
  virtual void CheckAndHandleRollover() = 0;                 // before each answer
  virtual bool UpdateDataFromServer(const Json& reply) = 0;  // false: it can't be read
  void TellOfChange();
  void AskAgain();  // the answer was of another day

 private:
  bool JustAnswered() const;
  void DoRequest();
  void OnDailyChallengeRequest(const Json& reply, bool outdated);
  void AnswerCallers(bool success);
  bool Take(const Json& reply);

  bool isRequesting = false;  // the data is on its way, or held for this visit of the lobby
  bool getUnderWay_ = false;
  int updatesTaken_ = 0;
  std::vector<Callback<void(bool)>> requestCallbacks;
  DateTime lastRequestSuccessTime;
  int lastKnownCheatSeconds = 0;
};
