#include "server/Schema.h"

#include <algorithm>
#include <map>
#include <regex>
#include <utility>

namespace {

std::string KindOf(const Json& value) {
  switch (value.kind()) {
    case Json::Kind::Null:
      return "null";
    case Json::Kind::Bool:
      return "boolean";
    case Json::Kind::Number:
      return "number";
    case Json::Kind::Text:
      return "string";
    case Json::Kind::Array:
      return "array";
    case Json::Kind::Object:
      return "object";
  }
  return {};
}

bool IsOfType(const Json& value, const Json& type) {
  if (type.IsArray())
    return std::ranges::any_of(type, [&](const Json& one) { return IsOfType(value, one); });
  const std::string name = type.Text(), kind = KindOf(value);
  return name == "integer" ? kind == "number" && value.Long() == value.Double() : name == kind;
}

// A few patterns stand for all names, and to compile one takes longer than all else here.
bool Matches(const std::string& text, const std::string& pattern) {
  thread_local std::map<std::string, std::regex> compiled;
  return std::regex_search(text, compiled.try_emplace(pattern, pattern).first->second);
}

class Check {
 public:
  Check(const Json& root, Schema::Findings& found) : root_(root), found_(found) {}

  void Value(const Json& value, const Json& before, const Json& rule, const std::string& place) {
    if (const std::string to = rule["$ref"].Text(); !to.empty())
      Value(value, before, Find(to), place);
    const Json& type = rule["type"];
    if (!type.IsNull() && !IsOfType(value, type))
      return Fault(place, Concat("is ", value, ", not of type ", type));
    const Json& allowed = rule["enum"];
    if (!allowed.IsNull() && std::ranges::count(allowed, value) == 0)
      return Fault(place, Concat("is ", value, ", none of ", allowed));
    const Json& ways = rule["anyOf"];
    if (!ways.IsNull() &&
        std::ranges::none_of(ways, [&](const Json& one) { return Fits(value, one); }))
      return Fault(place, Concat("is ", value, ", none of what it may be"));
    if (value.kind() == Json::Kind::Number) Number(value, rule, place);
    if (value.kind() == Json::Kind::Text && rule.Has("pattern") &&
        !Matches(value.Text(), rule["pattern"].Text()))
      Fault(place, Concat("is ", value, ", not like ", rule["pattern"]));
    if (value.IsArray()) Items(value, before, rule, place);
    if (value.IsObject()) Members(value, before, rule, place);
  }

 private:
  bool Fits(const Json& value, const Json& rule) const {
    Schema::Findings found;
    Check(root_, found).Value(value, {}, rule, {});
    return found.faults.empty();
  }
  void Fault(const std::string& place, std::string_view what) {
    found_.faults.push_back(Concat(place.empty() ? "the whole" : place, " ", what));
    found_.refused.insert(row_);
  }
  const Json& Find(const std::string& reference) const {
    const Json* part = &root_;
    for (const std::string& step : Split(reference, "/"))
      if (step != "#") part = &(*part)[step];
    return *part;
  }
  void Number(const Json& value, const Json& rule, const std::string& place) {
    const Json &least = rule["minimum"], &most = rule["maximum"];
    if (!least.IsNull() && value.Double() < least.Double())
      Fault(place, Concat("is ", value, ", below ", least));
    if (!most.IsNull() && value.Double() > most.Double())
      Fault(place, Concat("is ", value, ", above ", most));
  }
  void Items(const Json& value, const Json& before, const Json& rule, const std::string& place) {
    if (value.size() < size_t(rule["minItems"].Int())) Fault(place, "has too few items");
    const bool wasInList = std::exchange(isInList_, false);
    for (size_t i = 0; i < value.size(); ++i)
      Value(value[i], before[i], rule["items"], Concat(place, "[", i, "]"));
    isInList_ = wasInList;
  }
  void Members(const Json& value, const Json& before, const Json& rule, const std::string& place) {
    for (const Json& name : rule["required"])
      if (!value.Has(name.Text())) Fault(place, "has no " + name.Text());
    if (value.size() < size_t(rule["minProperties"].Int())) Fault(place, "is empty");
    std::vector<std::string> gone;
    for (const auto& [name, member] : before.Members())
      if (!value.Has(name)) gone.push_back(name);
    const Schema::Row around = row_;
    const bool wasInList = isInList_, isList = wasInList && !rule.Has("required");
    const auto rowOf = [&](const std::string& name) {
      Schema::Row row = around;
      if (isList) row.push_back(name);
      return row;
    };
    for (const auto& [name, member] : value.Members()) {
      const std::string at = Concat(place, place.empty() ? "" : ".", name);
      const Json& own = RuleFor(name, rule);
      row_ = rowOf(name);
      isInList_ = isList;
      if (own == Json(false) || !Fits(name, rule["propertyNames"])) {
        if (gone.empty() || before.Has(name)) {
          found_.unknown.push_back(at);
        } else {
          Fault(at, Concat("is no name that is known here, and stands in place of ", gone[0]));
          for (const std::string& missing : gone) found_.refused.insert(rowOf(missing));
        }
      }
      Value(member, before[name], own, at);
    }
    row_ = around;
    isInList_ = wasInList;
  }
  static const Json& RuleFor(const std::string& name, const Json& rule) {
    if (rule["properties"].Has(name)) return rule["properties"][name];
    for (const auto& [pattern, found] : rule["patternProperties"].Members())
      if (Matches(name, pattern)) return found;
    return rule["additionalProperties"];
  }

  const Json& root_;
  Schema::Findings& found_;
  Schema::Row row_;       // in which the value at hand lies
  bool isInList_ = true;  // of rows, and not within one
};

}  // namespace

Schema::Findings Schema::Look(const Json& schema, const Json& value, const Json& before) {
  Findings found;
  try {
    Check(schema, found).Value(value, before, schema, {});
  } catch (const std::regex_error& broken) {
    found = {.faults = {Concat("can't be checked, as a pattern of its schema is broken: ",
                               broken.what())},
             .refused = {Schema::Row()}};
  }
  return found;
}
