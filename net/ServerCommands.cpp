#include "net/ServerCommands.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Clock.h"
#include "engine/play/Driver.h"
#include "engine/play/Settings.h"
#include "engine/play/WorldServer.h"
#include "net/JsonApiRequester.h"
#include "net/ServerHandler.h"

DriverAnswer ServerCommands::Synchronise(Driver& driver) {
  driver.Idle();  // there is only one synchronisation at a time
  if (!ServerHandler::Instance() || !App::ApiRequester()->Reachable())
    return DriverAnswer::Error("the game cannot reach its server");
  ServerHandler::Instance()->RequestDataFlush();
  // The answer may have the game start anew.
  if (!driver.Idle() || !ServerHandler::Instance() || !ServerHandler::Instance()->inStep())
    return DriverAnswer::Error("the game got no good answer from its server");
  Settings::FlushNow();  // the server says some things only once, and a kill may come next
  return DriverAnswer::Ok();
}

static DriverAnswer ShowPlayer() {
  const Player& player = *App::Player();
  Json line = Json()
                  .Set("id", Trim(player.id))
                  .Set("level", player.level())
                  .Set("credits", player.credits())
                  .Set("gems", player.gems())
                  .Set("stars", player.stars());
  ServerCommands::Balances().Run(line);
  return DriverAnswer::Of({line});
}

static DriverAnswer ChangeAndFetch(Driver& driver, std::string_view path, const Json& changes) {
  const WorldServer::Reply reply = WorldServer::Ask("POST", path, changes);
  return reply.ok() ? ServerCommands::Synchronise(driver) : DriverAnswer::Error(reply.trouble);
}

// Who is so far has not come only today.
static void ComeEarlier() {
  Player& player = *App::Player();
  if (Clock::ToLocal(player.created_at).date() != DateTimeCheat::Today()) return;
  player.created_at = player.created_at.AddDays(-1);
  player.SaveState();
}

static DriverAnswer ShowOrChangePlayer(Driver& driver, const std::string& text) {
  if (text.empty()) return ShowPlayer();
  const Json values = Json::Parse(text).value_or(Json());
  if (!values.IsObject()) return DriverAnswer::Error(R"(which values? for example {"level": 20})");
  if (values.Has("level") && !Player::IsPossibleLevel(values["level"].Int()))
    return DriverAnswer::Error("no player can be at that level");
  // What is still unknown to the server, such as a purchase, would come on top of these. A
  // newcomer's first request carries no record yet.
  driver.Idle();
  if (values["level"].Int() > 1) ComeEarlier();
  for (int left = App::Player()->IsKnownToServer() ? 1 : 2; left > 0; --left)
    if (const DriverAnswer answer = ServerCommands::Synchronise(driver); !answer.ok) return answer;
  return ChangeAndFetch(driver, "/local/users/" + EscapeUrl(App::Player()->id), values);
}

static DriverAnswer SetKnob(Driver& driver, const std::string& rest) {
  const size_t dot = rest.find('.'), blank = rest.find(' ');
  const auto value = blank == rest.npos ? std::nullopt : Json::Parse(rest.substr(blank));
  if (!value || dot == 0 || dot >= blank - 1)
    return DriverAnswer::Error("which knob, and its value? for example word_gameplay.hint_cost 50");
  const Json knob = Json().Set(rest.substr(dot + 1, blank - dot - 1), *value);
  return ChangeAndFetch(driver, "/local/knobs", Json().Set(rest.substr(0, dot), knob));
}

static const DriverCommand commands[] = {
    {"player", "[JSON]", "level and balances; or the server gives this player these values",
     ShowOrChangePlayer},
    {"knob", "GROUP.KEY JSON", "sets a knob on the server (null: as shipped); the game fetches it",
     SetKnob},
};
