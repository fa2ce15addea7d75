/*
 * Plays the social network for a desktop. The login and a followed link share one stored state,
 * while the token lives in memory with the world. Init must have run before a stored login counts,
 * and Get and Post need that login and a connection. Logging in and sharing go through
 * AccountSheet; answers made up here go through Soon, so that the caller's own call ends first.
 */
#include "platform/accounts/SocialNetwork.h"

#include "engine/data/Cipher.h"
#include "engine/data/Clock.h"
#include "engine/net/Http.h"
#include "engine/play/KeptState.h"
#include "engine/play/WorldServer.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "platform/NativePlugin.h"
#include "platform/SocialEvents.h"
#include "platform/TrackingFile.h"
#include "platform/accounts/AccountSheet.h"
#include "platform/outside/Outside.h"

using Outcome = AccountSheet::Outcome;

// As with the Apple account, the user id is hashed from this text, so changing the heading changes
// the ids.
static constexpr std::string_view kSocialNetworkService = "Social network";
static const KeptState socialNetworkKept("social", KeptState::Of::Game);

static std::string& token = PerWorld();

// Only its presence matters.
static const NativePlugin facebookPlugin("FacebookPlugin", {});

static void Soon(Action answer) {
  Tween::Delay(nullptr, 0, std::move(answer));
}

void SocialNetwork::Init(Action done) {
  // The start itself waits too: IsInitialized turns true just before done is called, not when Init
  // returns.
  Soon([done] {
    SocialEvents::Start();
    done();
  });
}

bool SocialNetwork::IsInitialized() {
  return SocialEvents::started();
}

void SocialNetwork::SetDataProcessingOptions(const std::vector<std::string>& options) {
  if (!options.empty()) TrackingFile::Add("Facebook", Json().Set("options", Join(options, ",")));
}

// ---- the account ----

void SocialNetwork::LogInWithReadPermissions(const std::vector<std::string>& permissions,
                                             Action done) {
  const std::string more = permissions.empty() ? "" : ", " + Join(permissions, ", ");
  AccountSheet::Show(kSocialNetworkService,
                     Concat("This game may see: name, picture, friends", more),
                     [done](Outcome outcome) {
                       // The caller is not told the outcome: after a cancel or a failure the
                       // stored login is as it was, and he has to ask IsLoggedIn.
                       if (outcome == Outcome::kAccepted) SetLoggedIn(true);
                       done();
                     });
}

void SocialNetwork::SetLoggedIn(bool loggedIn) {
  // Reads first and changes one entry, because the link is kept in the same state and would
  // otherwise be lost.
  socialNetworkKept.Write(socialNetworkKept.Read().Set("logged_in", loggedIn));
}

bool SocialNetwork::IsLoggedIn() {
  return IsInitialized() && socialNetworkKept.Read()["logged_in"].Bool();
}

std::string SocialNetwork::UserId() {
  return IsLoggedIn() ? AccountSheet::AccountId(kSocialNetworkService) : "";
}

std::string SocialNetwork::AccessToken() {
  if (!IsLoggedIn()) return {};
  // Made at the first question and then kept. The time in the hash gives a later world another
  // token, though the user id is the same.
  if (token.empty()) token = Sha256(Concat(UserId(), Clock::utcNow()));
  return token;
}

// ---- questions ----

std::string SocialNetwork::GraphUrl(std::string_view path) {
  const std::string local = WorldServer::Url(Concat("/social", path));
  return local.empty() ? Concat("https://graph.social.example", path) : local;
}

static std::string WhyNot() {
  // An empty text means go ahead. A missing connection is named first, even when nobody is logged
  // in.
  return Http::offline() ? "No connection" : SocialNetwork::IsLoggedIn() ? "" : "Not logged in";
}

static Json Me() {
  return Json()
      .Set("id", SocialNetwork::UserId())
      .Set("first_name", AccountSheet::kFirstName)
      .Set("last_name", AccountSheet::kLastName)
      .Set("picture", Json().Set("data", Json().Set("is_silhouette", false)));
}

void SocialNetwork::Get(std::string_view path, Callback<void(const GraphResult&)> then) {
  if (const std::string why = WhyNot(); !why.empty()) return Soon([=] { then({why, ""}); });
  // The query is cut off for the comparison, so "/me?fields=id" is answered here as well, without
  // a server and with the same fields whatever was asked for.
  if (path.substr(0, path.find('?')) == "/me") return Soon([=] { then({"", Me().Write()}); });
  // A path "/me/friends" goes out as "/social/", the user's id and "/friends", so the path itself
  // says who is meant.
  WorldServer::Send("GET", Concat("/social", Replace(path, "/me/", Concat("/", UserId(), "/"))), {},
                    [then](const WorldServer::Reply& reply) {
                      then({reply.trouble, reply.body.Write()});
                    });
}

void SocialNetwork::Post(std::string_view path, const ImageForm& form,
                         Callback<void(const GraphResult&)> then) {
  if (const std::string why = WhyNot(); !why.empty()) return Soon([=] { then({why, ""}); });
  Outside::Open("post",
                Json().Set("to", path).Set("text", form.fileName).Set("bytes", form.bytes.size()));
  // The id is worked out now and not in the later frame, so the form need not live that long. The
  // same bytes give the same id.
  Soon([then, id = Md5(form.bytes)] { then({"", Json().Set("id", id).Write()}); });
}

// ---- links ----

void SocialNetwork::SetAppLink(std::string_view url) {
  socialNetworkKept.Write(socialNetworkKept.Read().Set("link", url));
}

// No game on a desktop is installed by a link.
void SocialNetwork::FetchDeferredAppLinkData(Callback<void(const AppLink&)> then) {
  Soon([then] { then({}); });
}

void SocialNetwork::GetAppLink(Callback<void(const AppLink&)> then) {
  const std::string url = socialNetworkKept.Read()["link"].Text();
  // Cleared before the answer is given, so a link is handed out once; the copy above still holds
  // it.
  if (!url.empty()) SetAppLink("");
  Soon([=] { then({url, ""}); });
}

// ---- dialogs ----

static void Share(const Json& post, Callback<void(const SocialNetwork::DialogResult&)> then) {
  AccountSheet::Show(kSocialNetworkService, "Post " + post["url"].Text() + "?",
                     [=](Outcome outcome) {
                       // The result holds whether he cancelled, then the error, then the data. A
                       // cancel carries no error text, so the caller can tell it from a failure.
                       if (outcome == Outcome::kCancelled) return then({true, "", {}});
                       if (outcome == Outcome::kFailed)
                         return then({false, "The post could not be sent", {}});
                       Outside::Open("post", post);
                       then({false, "", Json().Set("posted", true)});
                     });
}

void SocialNetwork::ShareLink(std::string_view url, std::string_view title,
                              Callback<void(const DialogResult&)> then) {
  Share(Json().Set("url", url).Set("text", title), std::move(then));
}

void SocialNetwork::FeedShare(std::string_view toId, std::string_view link,
                              Callback<void(const DialogResult&)> then) {
  Share(Json().Set("url", link).Set("to", toId), std::move(then));
}
