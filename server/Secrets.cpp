/*
 * Rebuilds a JSON value level by level without the members whose names, lower-cased, have certain
 * endings.
 */
#include "server/Secrets.h"

static bool IsSecret(std::string_view name) {
  const std::string lower = ToLower(name);
  return lower.ends_with("token") || lower.ends_with("password") || lower.ends_with("secret");
}

Json WithoutSecrets(const Json& json) {
  // Whatever gets past this line is rebuilt as an array or an object.
  if (json.empty()) return json;
  Json clean = json.IsArray() ? Json::EmptyArray() : Json::EmptyObject();
  for (const Json& item : json) clean.Add(WithoutSecrets(item));
  for (const auto& [name, value] : json.Members())
    if (!IsSecret(name)) clean.Set(name, WithoutSecrets(value));
  return clean;
}
