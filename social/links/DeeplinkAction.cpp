/*
 * Takes a received link apart and decodes its payload. The constructor finds the encoded text and
 * the parameters, PayloadOf chooses which of them holds the payload, and the codec below undoes
 * escaping and base64. Whatever fails on the way leaves decodedAction empty, which is how
 * IsValidAction tells.
 */
#include "social/links/DeeplinkAction.h"

#include "engine/data/Log.h"

#include <stdexcept>

// Our invitations name the friend in "a"; the "c" beside it is his code, and elsewhere a payload.
static std::string PayloadOf(const Json& parameters, const std::string& action) {
  const std::string inviter = parameters["a"].Text();
  const bool invites = !inviter.empty() && inviter.find_first_not_of("0123456789") == inviter.npos;
  // An "a" of 123 without "g" becomes {"a": "123"} and nothing is decoded. With "g" present, that
  // is decoded instead.
  if (invites && !parameters.Has("g")) return Json().Set("a", inviter).Write();
  const Json& given = parameters[parameters.Has("g") ? "g" : "c"];
  // "g" goes before "c", and the action's own text stands in when the chosen one has none.
  return DeeplinkAction::TryBase64ForUrlDecode(given.Text(action)).value_or("");
}

DeeplinkAction::DeeplinkAction(std::string_view text) {
  const Json launch = Json::Parse(text).value_or(Json());
  identifier = launch["identifier"].Text();
  // Text that is no JSON object is itself the encoded payload; parameters then keep their empty
  // object, so decoding still goes ahead.
  encodedAction = launch.IsObject() ? launch["action"].Text() : std::string(text);
  if (launch.Has("parameters")) parameters = launch["parameters"];
  if (!parameters.IsObject()) {
    parameters = {};
    Log::Warning("DeeplinkAction. All good but unable to parse ", text);
    return;
  }
  decodedAction = PayloadOf(parameters, encodedAction);
}

void DeeplinkAction::ForceJson(std::string_view json) {
  Log::Warning("DeeplinkAction. Forcing Json: ", json);
  decodedAction = json;
  forcedJson = true;
}

std::string DeeplinkAction::ToString() const {
  return Format(
      "DeeplinkAction: identifier={0} state={1} valid={2} encodedAction={3} decodedAction={4} "
      "parameters={5}",
      identifier, NameOf(state), IsValidAction(), encodedAction, decodedAction, parameters);
}

// ---- the codec ----

std::string DeeplinkAction::Base64ForUrlEncode(std::string_view text) {
  return Replace(Replace(Replace(ToBase64(text), "+", "%2b"), "/", "%2f"), "=", "%3d");
}

std::optional<std::string> DeeplinkAction::UnscapeURLAndDecode(std::string_view text) {
  // The plus signs go first. After unescaping, a "+" that came from "%2b" would be turned into a
  // space too.
  return FromBase64(UnescapeUrl(Replace(text, "+", " ")));
}

std::optional<std::string> DeeplinkAction::TryBase64ForUrlDecode(std::string_view text) {
  const std::optional<std::string> bytes = UnscapeURLAndDecode(text);
  if (!bytes) return {};
  return RepairUtf8(*bytes);
}

std::string DeeplinkAction::Base64ForUrlDecode(std::string_view text) {
  if (const auto decoded = TryBase64ForUrlDecode(text)) return *decoded;
  throw std::invalid_argument(Concat("Not the payload of a link: ", text));
}
