#include "net/ServerHandler.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Receipts.h"
#include "app/due/SettledIds.h"
#include "app/player/Deeds.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "app/support/CompanyDevices.h"
#include "app/support/StorageManager.h"
#include "app/timing/TrueTime.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/play/Settings.h"
#include "net/JsonApiRequester.h"
#include "platform/DeviceIdPlugin.h"

#include <algorithm>

namespace {

constexpr std::string_view missed_msgs_key = "missed_messages";
// The server repeats an award when it does not know whether its answer arrived.
const SettledIds receivedAwards("awards_received");
const SettledIds takenOverrides("player_overrides_taken", 20);
constexpr std::string_view kSocialIdKey = "facebook_app_user_id";
constexpr std::string_view kSocialIdSentKey = "sent_facebook_app_user_id";

constexpr size_t kMostMessages = 20;  // that wait; the oldest give way

constexpr std::string_view kSend = "send";  // a timer

void Post(ServerHandler* sender, std::string_view name, Json data = {}) {
  NotificationCenter::DefaultCenter()->PostNotification(sender, name, std::move(data));
}

// The player's id at the social network, until the server has it.
std::string SocialIdToSend() {
  const std::string id = Prefs::GetString(kSocialIdKey);
  return Prefs::HasKey(kSocialIdSentKey) || id == "sent" ? "" : id;  // "sent": there is none
}

Json PlayerUpload(Player& player) {
  Json user = player.Encode();
  user.Set("deviceId", player.uuid).Set("override_taken", takenOverrides.All());
  ServerHandler::PlayerUploads().Run(user);
  return user;
}

// What was bought since the server last heard of it comes on top of what somebody has set there.
void AddNewPurchases(Json& user) {
  constexpr std::pair<std::string_view, std::string_view> kRewards[] = {
      {"credits", "credits"}, {"gems", "gems"}, {"pet_food", "pets_food"}};
  const Json bought = Receipts::UnknownToServer();
  for (const auto& [token, goods] : bought.Members())
    for (const auto& [name, reward] : kRewards)
      if (user.Has(name)) user.Set(name, user[name].Decimal() + goods["rewards"][reward].Decimal());
}

// What somebody has set on the server comes again until an upload names its id, and long afterwards
// from a server that was set back to a backup. The id by which it comes, as each device may hear of
// it; none for nothing new.
std::string TakeOverride(Json& user) {
  const std::string id = user["override_id"].Text();
  if (id.empty()) return {};
  if (!takenOverrides.Add(id)) {
    user.Remove("override_user_data");
    user.Remove("level");
    return {};
  }
  if (!user.Has("level")) user.Set("level", App::Player()->level());  // nobody has set that
  AddNewPurchases(user);
  Deeds::Count();
  return Concat(Ledger::kPrice, "set ", id);
}

// False for one that cannot be right.
bool ReadAmount(const Json& sent, Award& award) {
  if (!FromText(sent["amount"].Text(), award.amount)) return false;
  if (award.kind == "level") return Player::IsPossibleLevel(sent["amount"].Int());
  const bool mayBeNone = award.kind == "total_purchase" || award.kind == "no_ads";
  return award.amount.IsWhole() && award.amount >= (mayBeNone ? 0 : 1);
}

// From support. It has a receipt, so that his other devices add it.
constexpr std::string_view kNoAdsReceipt = "no ads ";
void AddMonthWithoutAds(const std::string& receipt, const Json& goods) {
  if (!receipt.starts_with(kNoAdsReceipt)) return;
  Rewards::ExtendNoAdsPeriod();
  Receipts::Add(receipt, goods);
}
const Step cameAlong(kAllGames, Receipts::CameAlong(), 0, &AddMonthWithoutAds);

}  // namespace

// ---- asking ----

void ServerHandler::RequestDataFlush(bool immediate, bool reset,
                                     const Callback<void(bool isSettled)>& then) {
  ::Player& player = *Player();
  const bool isNew = !player.IsKnownToServer();
  constexpr float kNextTry = 15;  // seconds: a network may be there for moments only
  if ((inRequest_ && !immediate) || Settings::awaitNewStart()) return then(false);
  if (player.uuid == DeviceIdPlugin::UNIDENTIFIABLE_ANDROID_DEVICE) return then(true);
  JsonApiRequester& server = *App::ApiRequester();
  if (!server.Reachable()) return SendSoon(kNextTry), then(false);

  // His game comes back at his next rest.
  if (isNew && WholePlayer::joinsLater()) return then(false);
  Json request = player.SentFromHere({});
  if (immediate) request.Set("no_update", true);
  if (reset) request.Set("hard_reset", true);
  request.Set("versions", App::Storage()->EncodeInitialVersions());
  if (!isNew) {
    request.Set("user", PlayerUpload(player));
    WholePlayer::AddTo(request);
    request.Set("awards_received", receivedAwards.All()).Set("_method", "PUT");
  }
  CancelTimer(kSend);  // what it waited for is in this request
  request.Set("bucket", player.playerBucket)
      .Set("device_properties", player.GetDeviceProperties())
      .Set("ps_knobs", true);

  const std::string socialId = immediate ? "" : SocialIdToSend();
  if (!socialId.empty()) request.Set("fb_auid", socialId);
  inRequest_ = inRequest_ || !immediate;
  const auto onAnswer = [=, this, save = request["save"],
                         bought = Receipts::UnknownToServer()](const Json& answer) {
    if (Settings::awaitNewStart()) return;  // and he may be somebody else then
    if (!immediate) OnRequestResponse(answer, !socialId.empty());
    // A newcomer's request says nothing of what he has done.
    const bool isKept = answer["save_kept"].Bool();
    if (isNew || !(immediate ? answer["success"].Bool() : inStep_))
      return SendSoon(kNextTry), then(isKept);
    if (isKept) WholePlayer::ServerHas(save["name"].Text()), OnSaveKept(bought);
    // Ours builds on that of another device now, or has to hear of it first, or to come whole.
    const bool isRefused = answer["save_kept"] == Json(false), wasWhole = save.Has("copy");
    if (isRefused) WholePlayer::SendWholeNext();
    if (answer.Has("save") || (isRefused && (immediate || !wasWhole)))
      return RequestDataFlush(false, false, then);
    if (isRefused) Log::Error("The server cannot keep this save");
    then(true);
  };
  isNew ? server.DoPost("/api/users", request, {this, onAnswer})
        : server.DoPut("/api/users/" + EscapeUrl(player.id), request, {this, onAnswer});
}

void ServerHandler::SendSoon(float seconds) {
  ServerHandler* const server = Instance();
  const double due = Time::now() + seconds;
  if (!server || (server->HasTimer(kSend) && server->sendsAt_ <= due)) return;
  server->sendsAt_ = due;
  server->After(seconds, kSend, [server] {  // a newcomer needs the answer
    server->RequestDataFlush(App::Player()->IsKnownToServer());
  });
}

void ServerHandler::OnRequestResponse(const Json& answer, bool withSocialId) {
  inRequest_ = false;
  if (answer.Has("no_server_data")) {
    allowServerConnection_ = false;
    Log::Warning("NO SERVER DATA ALLOWED RESPONSE RECEIVED");
  }
  inStep_ = answer["meta"].Has("versions") && !WholePlayer::ComesBack(answer) &&
            UpdatedFromServer(answer);
  if (!inStep_) return Post(this, ONSERVERFAILED);
  if (withSocialId) Prefs::SetString(kSocialIdSentKey, "sent");
  Post(this, ONSERVERRESPONDED, Json().Set("response", answer));
}

void ServerHandler::OnSaveKept(const Json& boughtBefore) {
  if (!boughtBefore.empty()) {
    Receipts::ServerKnows(boughtBefore);
    PurchasesSynchronised().Run();
  }
  Ledger::PutAwayOldest();
  if (!Receipts::UnknownToServer().empty()) RequestDataFlush();  // bought while this one was out
}

void ServerHandler::importProgress(std::string_view supportId, std::string_view linkCode) {
  App::ApiRequester()->DoPost(
      "/api/imports",
      Json().Set("link_code", linkCode).Set("support_id", supportId).Set("user_id", Player()->id),
      {this, &ServerHandler::OnImportProgressResponse});
}

void ServerHandler::OnImportProgressResponse(const Json& answer) {
  if (answer["success"].Bool() && UpdatedFromServer(answer, true))
    return Post(this, ONSERVERIMPORTRESPONDED, Json().Set("response", answer));
  Log::Info("OnImportProgressResponse ONSERVERIMPORTFAILED");
  Post(this, ONSERVERIMPORTFAILED);
}

// ---- taking over ----

bool ServerHandler::IsSound(const Json& answer) {
  const auto isObject = [](const Json& part) { return part.IsNull() || part.IsObject(); };
  const auto isArray = [](const Json& part) { return part.IsNull() || part.IsArray(); };
  const Json& user = answer["user"];
  const Json& time = answer["srv_time"];
  return answer.IsObject() && isObject(user) && isArray(user["awards"]) &&
         isArray(user["notices"]) && isObject(answer["data"]) &&
         isObject(answer["data"]["knobs"]) && (time.IsNull() || time.Decimal() > 0);
}

bool ServerHandler::UpdatedFromServer(const Json& answer, bool forceUpdate) {
  if (!IsSound(answer)) {
    Log::Warning("The server sent a broken answer");
    return false;
  }
  Json user = answer["user"];
  Player()->forceUpdateFromServer = forceUpdate;
  if (WholePlayer::isAwaited) WholePlayer::isAwaited = 0;
  if (user.IsObject()) {
    const Ledger::Once set(TakeOverride(user));
    Player()->UpdateData(user);
    ProcessAwards(user["awards"]);
    ProcessMessages(user["notices"]);
  }
  App::Storage()->OnDataUpdate(answer);
  TrueTime::MendKept(Player()->created_at);
  Player()->SaveState();
  return true;
}

void ServerHandler::ProcessAwards(const Json& awards) {
  if (awards.empty()) return;
  for (const Json& award : awards) ProcessAward(award);
  AwardsArrived().Run();
}

// Some kinds take effect at once; all are then pending until they have been shown.
void ServerHandler::ProcessAward(const Json& sent) {
  Award award{.id = sent["id"].Text(), .kind = sent["kind"].Text()};
  if (award.id.empty()) award.id = NewAwardId();
  const bool isName = award.kind == "name_change";
  if (award.kind.empty() || !(isName || ReadAmount(sent, award)))
    return Log::Warning("An award that makes no sense: ", sent);
  if (!receivedAwards.Add(award.id)) return;

  if (isName) {
    award.text = sent["contents"].Text();
    DateTime given = ServerTime();  // he may have changed it since, and hear of it on each device
    FromText(sent["given"].Text(), given);
    Player()->properties->TakeName(award.text, given);
    PlayerHooks::Get().profileChanged.Run(true);
  } else if (award.kind == "level") {
    if (award.amount < Player()->level()) Deeds::CountStepBack();
    MetaGame().SetPlayerLevel(award.amount.ToInt());
  } else if (award.kind == "no_ads") {
    AddMonthWithoutAds(Concat(kNoAdsReceipt, award.id), "a month");
  } else if (award.kind == "total_purchase") {
    Player()->total_purchased = static_cast<float>((award.amount / 100).ToDouble());
    PurchasesRestored().Run();
    Post(this, "UpdatePlayerVIPBar");
  }
  AddAward(award);
}

// ---- awards and notices that wait ----

void ServerHandler::ProcessMessages(const Json& notices) {
  if (notices.empty()) return;
  Json waiting = Prefs::GetJson(missed_msgs_key);
  for (const Json& notice : notices) waiting.AddLatest(notice, kMostMessages);
  Prefs::SetJson(missed_msgs_key, waiting);
  AwardsArrived().Run();
}

std::vector<MessageParams> ServerHandler::ParsedMessages() {
  std::vector<MessageParams> messages;
  for (const Json& notice : Prefs::GetJson(missed_msgs_key)) {
    messages.push_back({.Message = notice["msg"].Text(), .Localize = notice["loc"].Bool()});
    FromText(notice["ack"].Text(), messages.back().Prompt);
  }
  return messages;
}

void ServerHandler::PopFirstMessage() {
  Json waiting = Prefs::GetJson(missed_msgs_key);
  if (waiting.Remove(size_t{0})) Prefs::SetJson(missed_msgs_key, waiting);
}

std::vector<Award> ServerHandler::Awards() {
  std::vector<Award> awards;
  for (const Json& one : Prefs::GetJson(kAwards))
    awards.push_back(
        {one["id"].Text(), one["kind"].Text(), one["amount"].Decimal(), one["text"].Text()});
  return awards;
}

std::string ServerHandler::NewAwardId() {
  const DateTime now = Clock::localNow();
  return Concat(now.Format("yyyy-MM-dd"), "_", now.millisecond(), "-", Random().Below(999999999));
}

void ServerHandler::AddAward(const Award& award) {
  Json one = Json().Set("id", award.id).Set("amount", ToText(award.amount)).Set("kind", award.kind);
  if (!award.text.empty()) one.Set("text", award.text);
  Prefs::SetJson(kAwards, Prefs::GetJson(kAwards).Add(one));
}

void ServerHandler::CashOutAward(std::string_view id) {
  const std::vector<Award> awards = Awards();
  const auto award = std::ranges::find(awards, id, &Award::id);
  if (award == awards.end()) return;
  Json left = Prefs::GetJson(kAwards);
  left.Remove(size_t(award - awards.begin()));
  Prefs::SetJson(kAwards, left);  // to disk at the end of the frame, together with the reward
  const Ledger::Once had(Concat("award ", id));
  RewardPlayer(award->kind, award->amount, "Award");
}

void ServerHandler::HackMultipleAwards(const std::vector<Award>& awards) {
  if (!CompanyDevices::CompanyDevice()) return;
  Json sent;
  for (const Award& award : awards)
    sent.Add(Json().Set("kind", award.kind).Set("amount", award.amount));
  ProcessAwards(sent);
}
