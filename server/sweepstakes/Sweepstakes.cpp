// The sweepstakes server: one campaign, an account for each device, no real money. Every call is
// checked against its signature, which is computed from the body as it came. Nothing that tells who
// a player is gets into the database.

#include "engine/data/Cipher.h"
#include "engine/data/Decimal.h"
#include "server/Route.h"
#include "server/Tables.h"
#include "server/limits/Limits.h"

#include <algorithm>
#include <utility>

namespace {

const Tables kSweepstakesTables("sweepstakes",
                                {"CREATE TABLE sweepstakes (game TEXT, device TEXT, session TEXT,"
                                 " account TEXT, PRIMARY KEY (game, device))"});

// ---- the signature ----

// The text of the object that the body holds under "payload"; empty when there is none.
std::string_view PayloadText(std::string_view body) {
  // `begin` stays 0 until the object is found, which cannot stand at 0, as the outer brace comes
  // first. In {"payload":{"a":1}} the inner brace at 11 makes the depth 2, right after the string
  // "payload"; the brace at 17 brings it back to 1, and the 7 characters from 11 on are returned.
  int depth = 0;
  size_t begin = 0;
  std::string_view lastText;
  for (size_t at = 0; at < body.size(); ++at) {
    const char c = body[at];
    // Strings are stepped over whole, so that braces within them do not count; a backslash takes
    // the next character along, so an escaped quote does not end the string.
    if (c == '"') {
      const size_t from = ++at;
      while (at < body.size() && body[at] != '"') at += body[at] == '\\' ? 2 : 1;
      lastText = body.substr(from, at - from);
    } else if (c == '{' || c == '[') {
      if (++depth == 2 && c == '{' && lastText == "payload") begin = at;
    } else if ((c == '}' || c == ']') && --depth == 1 && begin > 0) {
      return body.substr(begin, at + 1 - begin);
    }
  }
  return {};
}

bool IsSigned(const ServerCall& call, const Json& campaign, std::string_view payload) {
  const Json& request = call.body["request"];
  // Each value is reversed by itself, then joined in this order: "ab" and "cd" give "badc". An
  // empty one refuses the call, so a campaign without key or secret admits nobody.
  std::string reversed;
  for (const Json& param : {campaign["apiKey"], campaign["apiSecret"], campaign["campaign"],
                            request["id"], request["time"], request["seed"]}) {
    const std::string text = param.Text();
    if (text.empty()) return false;
    reversed.append(text.rbegin(), text.rend());
  }
  return request["signature"].Text() ==
         Sha512(reversed + Sha512(payload.empty() ? "empty" : payload) + reversed);
}

// ---- the calls; each answers its payload ----

struct Visit {
  const Json campaign, payload;
  std::string device, session;
  // AnswerTo and its helpers change this copy only; kCall stores it afterwards.
  Json account;

  int entries() const { return account["entries"].Int(); }
  Json Grant(int count) {
    account.Set("entries", entries() + count);
    return Success();
  }
};

Json SweepstakesRefusal(std::string_view why) {
  return Json().Set("success", false).Set("message", why);
}

// The mark is stored in the same account as the entries, so a device gets each `what` once, in
// whatever session it asks.
Json GrantOnce(Visit& visit, const std::string& what, int count) {
  if (visit.account["used"].Has(what)) return SweepstakesRefusal("used already");
  visit.account.Edit("used").Set(what, true);
  return visit.Grant(count);
}

// Prizes come in turn, each as often as its frequency says.
Json Redeem(Visit& visit) {
  // With frequencies 2 and 1 the round is A, A, B. After 4 redeemed, 3 more are turns 4, 5 and 6,
  // at places 1, 2 and 0: A, B, A. A negative frequency must become 0 before the cast, which would
  // make it huge.
  std::vector<Json> round;
  for (const Json& prize : visit.campaign["prizes"])
    round.insert(round.end(), size_t(std::max(0, prize["frequency"].Int(1))), prize);
  const int count = visit.payload["count"].Int();
  // The round's size divides below, so it must not be 0.
  if (round.empty()) return SweepstakesRefusal("no prizes");
  if (count < 1 || count > visit.entries()) return SweepstakesRefusal("not so many entries");
  const int before = visit.account["redeemed"].Int();
  Decimal balance = visit.account["balance"].Decimal();
  Json won;
  for (int turn = before; turn < before + count; ++turn) {
    const Json& prize = round[size_t(turn) % round.size()];
    if (prize["type"].Text() == "cash") balance += prize["value"].Decimal();
    won.Add(prize);
  }
  visit.account.Set("balance", balance).Set("redeemed", before + count);
  return visit.Grant(-count).Set("prizes", won);
}

Json AnswerTo(const std::string& endpoint, Visit& visit, const ServerCall& call) {
  const Json& payload = visit.payload;
  if (endpoint == "initialize") {
    // A new session replaces the former one in the device's row, so the former finds nothing from
    // then on. The account is kept.
    visit.session = HmacSha256(call.bodyText, visit.campaign["apiSecret"].Text());
    return Json()
        .Set("device", Json().Set("hash", visit.device))
        .Set("user", Json().Set("id", visit.device.substr(0, 12)))
        .Set("application", Json().Set("name", call.game))
        .Set("prizes", visit.campaign["prizes"]);
  }
  // kCall stores the emptied session, which Admit never matches; the account waits for the next
  // "initialize".
  if (endpoint == "terminate") return Json().Set("destroyed", std::exchange(visit.session, ""));
  if (endpoint == "ping" || endpoint == "log" || endpoint == "analytics") return Success();
  if (endpoint == "redeem") return Redeem(visit);
  if (endpoint == "perform") {
    const int count = visit.campaign["actions"][payload["name"].Text()].Int();
    return count > 0 ? visit.Grant(count) : SweepstakesRefusal("no such action");
  }
  // The prefix keeps a coupon with the code "amoe" apart from the mark of that endpoint.
  if (endpoint == "coupon") {
    const std::string code = payload["code"].Text();
    const int count = visit.campaign["coupons"][code].Int();
    return count > 0 ? GrantOnce(visit, "coupon " + code, count)
                     : SweepstakesRefusal("no such coupon");
  }
  if (endpoint != "amoe" && endpoint != "payout") return SweepstakesRefusal("no such endpoint");
  if (!Contains(payload["email"].Text(), "@")) return SweepstakesRefusal("no e-mail address");
  if (endpoint == "amoe") return GrantOnce(visit, "amoe", 1);
  const Decimal paid = visit.account["balance"].Decimal();
  if (paid <= 0) return SweepstakesRefusal("nothing to pay");
  visit.account.Set("balance", 0);
  return Success().Set("paid", paid);
}

// ---- the envelope ----

// Finds device and account: by the identifiers for a new session, else by the session.
bool Admit(ServerCall& call, const std::string& endpoint, Visit& visit) {
  if (endpoint == "initialize") {
    const std::string id = visit.payload["identifiers"]["openudid"][0].Text();
    if (id.empty()) return false;
    visit.device = Sha256(id);
  } else {
    visit.session = call.body["request"]["session"].Text();
    if (visit.session.empty()) return false;
  }
  // Just one of the two is filled in here. An empty session becomes NULL, which equals nothing;
  // otherwise "initialize" would also find the rows of other devices whose sessions were
  // terminated.
  const auto rows = call.database.Run(
      "SELECT device, account FROM sweepstakes WHERE game = ? AND (device = ? OR session = "
      "nullif(?, ''))",
      call.game, visit.device, visit.session);
  // A device that is not known yet may begin, with an empty account; any other call needs a
  // session that is stored.
  if (rows.empty()) return endpoint == "initialize";
  visit.device = rows[0][0];
  visit.account = Json::Parse(rows[0][1]).value_or(Json());
  return true;
}

Json StandingOf(const Visit& visit) {
  return Json().Set("balance", visit.account["balance"].Decimal()).Set("entries", visit.entries());
}

// A payload counts as an error by its "message", as SweepstakesRefusal sets it, so an answer that
// succeeds must not use that name.
Json Envelope(const std::string& endpoint, const Json& payload, Json response = {}) {
  response.Set("endpoint", endpoint).Set("error", payload.Has("message"));
  return Json().Set("payload", payload).Set("response", response);
}

const Route kCall("POST", "/v1/*", [](ServerCall& call) {
  const std::string& endpoint = call.names[0];
  const std::string_view signedText = PayloadText(call.bodyText);
  // Parsed from the very text that the signature covers, not taken from the parsed body, so that
  // what is acted on is what was signed.
  Visit visit{call.Settings("sweepstakes"), Json::Parse(signedText).value_or(Json())};
  if (!IsSigned(call, visit.campaign, signedText))
    return Envelope(endpoint, SweepstakesRefusal("wrong signature"));
  if (!Admit(call, endpoint, visit)) return Envelope(endpoint, SweepstakesRefusal("no session"));
  // Counted by device, which is known only after Admit; a new session does not start the count
  // anew.
  if (endpoint == "perform" && !Limits::May(call, "win entries", visit.device))
    return Envelope(endpoint, SweepstakesRefusal("enough for today"));

  // Must be taken before AnswerTo, which changes the account.
  const Json last = StandingOf(visit);
  const Json payload = AnswerTo(endpoint, visit, call);
  // Written after refusals too: the row holds the session as well as the account, and a new device
  // gets its row here.
  call.database.Run("INSERT OR REPLACE INTO sweepstakes VALUES (?, ?, ?, ?)", call.game,
                    visit.device, visit.session, visit.account);
  Json response = StandingOf(visit).Set("last", last);
  if (endpoint == "initialize") response.Set("session", visit.session);
  return Envelope(endpoint, payload, response);
});

}  // namespace
