#include "server/users/Saves.h"

#include "server/Tables.h"
#include "server/users/Users.h"

#include <algorithm>
#include <tuple>

static const Tables kSaves(
    "saves", {"CREATE TABLE saves (game TEXT, player TEXT, goes_on TEXT, number INTEGER, copy TEXT,"
              " PRIMARY KEY (game, player))",
              "ALTER TABLE saves ADD COLUMN times_sent INTEGER DEFAULT 0",
              "ALTER TABLE saves DROP COLUMN times_sent;"
              "ALTER TABLE saves RENAME COLUMN goes_on TO device;"
              "ALTER TABLE saves RENAME COLUMN number TO deeds;"
              // Nobody has counted yet, so the device that goes on is known by its name.
              "UPDATE saves SET deeds = 0",
              "ALTER TABLE saves ADD COLUMN set_back INTEGER DEFAULT 0",
              "ALTER TABLE saves ADD COLUMN blows INTEGER DEFAULT 0"});

Saves::Decision Saves::Decide(const State& sent, const State& kept) {
  const auto done = [](const State& save) {
    return std::tie(save.setBack, save.level, save.deeds, save.blows);
  };
  const bool isSame = done(sent) == done(kept) && sent.device == kept.device;
  const bool counts = done(sent) > done(kept) || isSame || (sent.whole && !kept.whole);
  if (!counts) return Decision::kHandOut;
  return sent.whole ? Decision::kKeep : Decision::kGoOn;
}

Saves::Saves(ServerCall& call) : call_(call) {
  const auto kept = call.database.Run(
      "SELECT copy, deeds, device, set_back, blows FROM saves WHERE game = ? AND player = ?",
      call.game, call.player);
  if (kept.empty()) return;
  // Without a copy he begins from his record, and has all in its balances that was bought until
  // then. So nothing comes along from one with which no game can begin.
  const SaveCopy copy(kept[0][0]);
  if (!copy.playable()) return;
  copy_ = copy;
  state_ = {true,       copy_.level(),           Json(kept[0][1]).Long(),
            kept[0][2], Json(kept[0][3]).Long(), Json(kept[0][4]).Long()};
}

// An older game doesn't count. It goes on from the save that is kept, by its own name or by the
// number that it got with it (see ToTakeOver), or it is behind.
static int64_t DeedsOfOlderGame(const Json& sent, const Saves::State& kept) {
  if (sent["goes_on"].Text() == kept.device) return kept.deeds;
  return sent["began_with"].Long() == kept.deeds + 1 ? kept.deeds + 1 : -1;
}

static Saves::State StateOfSent(const Json& request, const SaveCopy& copy,
                                const Saves::State& kept) {
  constexpr size_t kLongestName = 100;
  const Json& sent = request["save"];
  const bool counts = sent.Has("deeds");
  // An older game goes on from these without knowing them.
  const int64_t setBack = sent.Has("set_back") ? sent["set_back"].Long() : kept.setBack,
                blows = sent.Has("blows") ? sent["blows"].Long() : kept.blows;
  return {copy.playable(),
          copy.playable() ? copy.level() : Users::LevelOf(request["user"]),
          counts ? std::max<int64_t>(sent["deeds"].Long(), 0) : DeedsOfOlderGame(sent, kept),
          sent[counts ? "device" : "goes_on"].Text().substr(0, kLongestName),
          setBack,
          blows};
}

Saves::Decision Saves::Take(const Json& record, bool setBack) {
  SaveCopy copy(call_.body["save"]["copy"].Text());
  State sent = StateOfSent(call_.body, copy, state_);
  if (setBack && !call_.body["save"].Has("set_back")) ++sent.setBack;  // an older game
  if (!state_.whole) state_.level = Users::LevelOf(record);
  const Decision decision = Decide(sent, setBack ? State{} : state_);
  if (decision != Decision::kKeep) return decision;
  copy.BringAlong(copy_);
  copy_ = copy;
  state_ = sent;
  call_.database.Run(
      "REPLACE INTO saves (game, player, deeds, device, set_back, blows, copy)"
      " VALUES (?, ?, ?, ?, ?, ?, ?)",
      call_.game, call_.player, sent.deeds, sent.device, sent.setBack, sent.blows, copy.Write());
  return decision;
}

Json Saves::ToTakeOver() const {
  if (!state_.whole) return {};
  return Json()
      .Set("set_back", state_.setBack)
      .Set("level", state_.level)
      .Set("deeds", state_.deeds)
      .Set("blows", state_.blows)
      .Set("device", state_.device)
      .Set("number", state_.deeds + 1)  // for an older game, which tells it again
      .Set("copy", copy_.Write());
}

void Saves::Forget(ServerCall& call) {
  call.database.Run("DELETE FROM saves WHERE game = ? AND player = ?", call.game, call.player);
}
