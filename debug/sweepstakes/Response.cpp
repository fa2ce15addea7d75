/*
 * Reads a server answer into typed fields and checks the kind of each member it knows on the way.
 * The constructor splits the envelope into Payload and Security first, since all later reads,
 * those of ReadSession included, go to these two. Absent members become empty optionals or
 * defaults, while a wrong kind throws out of the constructor, so no half-read Response exists.
 */
#include "debug/sweepstakes/Response.h"

#include "engine/data/Decimal.h"

#include <stdexcept>

namespace Dovrelin {

using Kind = Json::Kind;

// Null when it is absent.
static const Json& Member(const Json& object, std::string_view name, Kind kind) {
  const Json& member = object[name];
  if (!member.IsNull() && member.kind() != kind)
    throw std::invalid_argument(Concat("\"", name, "\" is of the wrong kind"));
  return member;
}

// An absent amount stays apart from an amount of zero. Rounding is done in decimal and only then
// turned into a double: 12.3449 becomes 12.34.
static std::optional<double> Money(const Json& object, std::string_view name) {
  const Json& amount = Member(object, name, Kind::Number);
  return amount.IsNull() ? std::nullopt : std::optional(amount.Decimal().Round(2).ToDouble());
}

static std::optional<int> Count(const Json& object, std::string_view name) {
  const Json& count = Member(object, name, Kind::Number);
  return count.IsNull() ? std::nullopt : std::optional(Json(count.Decimal().Round()).Int());
}

Distribution::Distribution(const Json& prize) : Type(prize["type"].Text()) {
  if (!prize.IsObject()) throw std::invalid_argument("a prize is of the wrong kind");
  // Only cash has its value read, so for other types a value is neither checked nor kept, and
  // Value() gives 0.
  if (Type == "cash") value = Money(prize, "value");
  Frequency = Count(prize, "frequency").value_or(1);
}

Response::Response(const Json& answer) {
  // Keeps the defaults, so an answer that is no object counts as an error and as not enabled.
  if (!answer.IsObject()) return;
  if (Member(answer, "payload", Kind::Object).IsObject()) Payload = answer["payload"];
  if (Member(answer, "response", Kind::Object).IsObject()) Security = answer["response"];
  // A missing flag counts as an error; the server has to say false for success.
  Error = Member(Security, "error", Kind::Bool).Bool(true);
  Endpoint = Security["endpoint"].Text();
  Enabled = !Member(Security, "disable", Kind::Bool).Bool();
  Balance = Money(Security, "balance");
  Entries = Count(Security, "entries");
  const Json& last = Member(Security, "last", Kind::Object);
  LastBalance = Money(last, "balance");
  LastEntries = Count(last, "entries");
  if (Endpoint == "initialize") ReadSession();
  // Called just for its check: a "success" of the wrong kind throws, and the value itself stays in
  // Payload.
  if (Endpoint == "perform") Member(Payload, "success", Kind::Bool);
}

// All is checked here, so that the client takes an answer whole or not at all.
void Response::ReadSession() {
  Session = Security["session"].Text();
  DeviceHash = Member(Payload, "device", Kind::Object)["hash"].Text();
  // These are checked but not copied; whoever needs them reads them from Payload. Absent ones
  // pass.
  for (const char* name : {"iaps", "user", "application", "assets"})
    Member(Payload, name, Kind::Object);
  const Json& prizes = Member(Payload, "prizes", Kind::Array);
  // Builds a Distribution from each element, and one bad prize throws and refuses the whole
  // answer. An empty list gives an empty vector, an absent one leaves Prizes unset.
  if (prizes.IsArray()) Prizes.emplace(prizes.begin(), prizes.end());
}

}  // namespace Dovrelin
