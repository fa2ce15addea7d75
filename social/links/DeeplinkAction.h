#pragma once
// One link as it was received, with its payload: a JSON text that travels in base64, escaped for an
// address. Whoever builds a link to share takes Base64ForUrlEncode.

#include "engine/data/Json.h"
#include "engine/data/Names.h"

#include <optional>
#include <string>
#include <string_view>

// The door by which a link came. Its name is tracked.
enum class DeeplinkSource { RPNs, LPNs, EmailBlast, PlainDeeplink, Facebook, Adjust };
ENUM_NAMES(DeeplinkSource, RPNs, LPNs, EmailBlast, PlainDeeplink, Facebook, Adjust)

enum class DeeplinkActionState { Enqueued, Processing };
ENUM_NAMES(DeeplinkActionState, Enqueued, Processing)

class DeeplinkAction {
 public:
  // The encoded payload, or {"identifier": ..., "action": payload, "parameters": {"g": payload}}.
  explicit DeeplinkAction(std::string_view text);

  const std::string& Identifier() const { return identifier; }
  const std::string& EncodedAction() const { return encodedAction; }
  const std::string& DecodedAction() const { return decodedAction; }
  const Json& Parameters() const { return parameters; }
  bool IsForcedJson() const { return forcedJson; }  // Nothing calls this yet.
  bool IsValidAction() const { return !decodedAction.empty(); }
  void ForceJson(std::string_view json);  // a payload that never was encoded
  std::string ToString() const;

  DeeplinkActionState state = DeeplinkActionState::Enqueued;
  std::string source;

  static std::string Base64ForUrlEncode(std::string_view text);
  // Nothing calls this yet. Throws on bad input.
  static std::string Base64ForUrlDecode(std::string_view text);
  static std::optional<std::string> TryBase64ForUrlDecode(std::string_view text);
  static std::optional<std::string> UnscapeURLAndDecode(std::string_view text);  // the bare bytes

 private:
  std::string identifier, encodedAction, decodedAction;
  Json parameters = Json::EmptyObject();
  bool forcedJson = false;
};
