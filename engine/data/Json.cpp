/*
 * Holds JSON values, reads them from text with RapidJSON and writes them back. Texts, numbers and
 * booleans are kept as strings in text_ and converted when asked for, while arrays and objects
 * keep their parts in a Contents that copies share. The changing methods go through Own, which
 * first makes sure that this value has a Contents to itself. Parse feeds a Reader, which builds
 * the tree from the outside in, and WriteTo walks the tree to turn it into text again.
 */
#include "engine/data/Json.h"

#include "engine/data/Decimal.h"
#include "engine/data/Log.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <limits>
#include <rapidjson/error/en.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/reader.h>
#include <unordered_map>
#include <utility>

namespace {

constexpr size_t kMostLevels = 200;    // of nesting; deeper texts are refused
constexpr size_t kMembersToWalk = 16;  // with more, members are found through a table
// What the [] operators return for anything absent, so that a chain such as json["a"]["b"] ends in
// null instead of failing.
const Json kNull;

void WriteText(std::string& out, std::string_view text) {
  // Bytes above 127 fail this test whether char is signed or not, and so take the slower way
  // through NextCodePoint.
  const auto isPlain = [](char c) { return c >= ' ' && c <= '~' && c != '"' && c != '\\'; };
  out += '"';
  for (size_t at = 0; at < text.size();) {
    const size_t plain = at;
    while (at < text.size() && isPlain(text[at])) ++at;
    out.append(text, plain, at - plain);
    if (at == text.size()) break;
    const char32_t c = NextCodePoint(text, at);  // broken bytes must not make a file unreadable
    switch (c) {
      case '"':
        out += "\\\"";
        break;
      case '\\':
        out += "\\\\";
        break;
      case '\n':
        out += "\\n";
        break;
      case '\r':
        out += "\\r";
        break;
      case '\t':
        out += "\\t";
        break;
      default:
        if (c < ' ') {
          out += Concat("\\u00", ToHex(std::string(1, static_cast<char>(c))));
        } else {
          AppendCodePoint(out, c);
        }
    }
  }
  out += '"';
}

// A negative level means all in one line and adds nothing; level 2 starts a new line with 4
// spaces.
void BreakLine(std::string& out, int level) {
  if (level < 0) return;
  out += '\n';
  out.append(static_cast<size_t>(level) * 2, ' ');
}

std::optional<int64_t> WholeNumber(std::string_view text) {
  if (int64_t whole; FromText(text, whole)) return whole;
  // Some servers write 5 as 5.0 or 5e0.
  Decimal number;
  // The range is compared as Decimal, before ToLong could cut the number down to the ends of the
  // type. So 5.0 gives 5, while 5.5 and 1e19 give nothing.
  const bool fits = FromText(text, number) && number.IsWhole() &&
                    number >= std::numeric_limits<int64_t>::min() &&
                    number <= std::numeric_limits<int64_t>::max();
  return fits ? std::optional(number.ToLong()) : std::nullopt;
}

}  // namespace

// What an array or object holds. Shared by copies, so it only changes through Own.
struct Json::Contents {
  // Only one of the two lists is ever filled: Own lets an array reach its items and an object its
  // members, and size() counts on that by adding both.
  std::vector<Json> items;
  std::vector<JsonMember> members;
  std::unordered_map<std::string, size_t> places;  // of the members, when there are many

  JsonMember* Find(std::string_view name) {
    if (members.size() > kMembersToWalk) {
      const auto found = places.find(std::string(name));
      return found == places.end() ? nullptr : &members[found->second];
    }
    const auto found = std::find_if(members.begin(), members.end(),
                                    [&](const JsonMember& m) { return m.name == name; });
    return found == members.end() ? nullptr : &*found;
  }

  JsonMember& FindOrAdd(std::string_view name) {
    if (JsonMember* found = Find(name)) return *found;
    members.push_back({std::string(name), Json()});
    IndexFrom(members.size() - 1);
    return members.back();
  }

  // Brings the table up to date from member `first` on. Up to 16 members it stays empty; the 17th
  // finds it empty and so enters all 17, and later ones enter only themselves. Find trusts the
  // table alone above that limit, so each change of the members' positions must end here.
  void IndexFrom(size_t first) {
    if (members.size() <= kMembersToWalk) return places.clear();
    if (places.empty()) first = 0;
    for (size_t i = first; i < members.size(); ++i) places[members[i].name] = i;
  }
};

// --- Making -------------------------------------------------------------------------------------

Json::Json(std::string_view text) : kind_(Kind::Text), text_(text) {}

Json::Json(double number) {
  // JSON has no way to write infinity or NaN, so these stay null.
  if (!std::isfinite(number)) return;
  kind_ = Kind::Number;
  text_ = ToText(number);
}

// Not left to the double constructor, because the widening would show in the digits: 0.1f as a
// double is 0.10000000149.
Json::Json(float number) {
  if (!std::isfinite(number)) return;
  kind_ = Kind::Number;
  text_ = ToText(number);
}

Json::Json(const ::Decimal& number) : kind_(Kind::Number), text_(ToText(number)) {}

Json Json::EmptyArray() {
  Json json;
  json.kind_ = Kind::Array;
  return json;
}

Json Json::EmptyObject() {
  Json json;
  json.kind_ = Kind::Object;
  return json;
}

// --- Reading values -----------------------------------------------------------------------------

int Json::Int(int fallback) const {
  const auto whole = WholeNumber(text_);
  // The cast must give the number back unchanged. 3000000000 would turn into -1294967296, so it
  // yields the fallback.
  return whole && *whole == static_cast<int>(*whole) ? static_cast<int>(*whole) : fallback;
}

int64_t Json::Long(int64_t fallback) const {
  return WholeNumber(text_).value_or(fallback);
}

double Json::Double(double fallback) const {
  // Counts on FromText leaving `fallback` alone when the text is no number.
  FromText(text_, fallback);
  return fallback;
}

bool Json::Bool(bool fallback) const {
  FromText(text_, fallback);
  return fallback;
}

std::string Json::Text(std::string_view fallback) const {
  const bool plain = kind_ == Kind::Text || kind_ == Kind::Number || kind_ == Kind::Bool;
  return plain ? text_ : std::string(fallback);
}

Decimal Json::Decimal() const {
  return Decimal(::Decimal());
}

// Within Json the plain name Decimal means this method, so the class has to be written ::Decimal.
Decimal Json::Decimal(const ::Decimal& fallback) const {
  ::Decimal value = fallback;
  FromText(text_, value);
  return value;
}

const Json& Json::operator[](std::string_view name) const {
  const JsonMember* member = contents_ ? contents_->Find(name) : nullptr;
  return member ? member->value : kNull;
}

const Json& Json::operator[](size_t index) const {
  return IsArray() && index < size() ? contents_->items[index] : kNull;
}

bool Json::Has(std::string_view name) const {
  return contents_ && contents_->Find(name);
}

size_t Json::size() const {
  return contents_ ? contents_->items.size() + contents_->members.size() : 0;
}

// Walks the items of an array. For an object the range is empty; its members come from Members().
const Json* Json::begin() const {
  return contents_ ? contents_->items.data() : nullptr;
}

const Json* Json::end() const {
  return contents_ ? contents_->items.data() + contents_->items.size() : nullptr;
}

const std::vector<JsonMember>& Json::Members() const {
  static const std::vector<JsonMember> kNone;
  return contents_ ? contents_->members : kNone;
}

// Numbers are compared as they are written, so 1.0 and 1 differ. The order of members does not
// matter: names are unique and the sizes are equal, so finding each of ours in the other is
// enough.
bool Json::operator==(const Json& other) const {
  if (kind_ != other.kind_ || text_ != other.text_ || size() != other.size()) return false;
  if (contents_ == other.contents_) return true;
  return std::equal(begin(), end(), other.begin(), other.end()) &&
         std::all_of(Members().begin(), Members().end(), [&](const JsonMember& member) {
           return other.Has(member.name) && other[member.name] == member.value;
         });
}

// --- Changing -----------------------------------------------------------------------------------

Json::Contents* Json::Own(Kind kind) {
  if (kind_ == Kind::Null) kind_ = kind;
  if (kind_ != kind) {
    Log::Error("JSON: an ", kind == Kind::Array ? "array" : "object", " was expected, not ",
               Write().substr(0, 80));
    return nullptr;
  }
  if (!contents_) {
    contents_ = std::make_shared<Contents>();
  } else if (contents_.use_count() > 1) {
    contents_ = std::make_shared<Contents>(*contents_);
  } else {
    // Another thread may just have let go of it: see all that it did before.
    std::atomic_thread_fence(std::memory_order_acquire);
  }
  return contents_.get();
}

Json& Json::Set(std::string_view name, Json value) {
  if (Contents* contents = Own(Kind::Object)) contents->FindOrAdd(name).value = std::move(value);
  return *this;
}

Json& Json::Set(size_t index, Json value) {
  if (Contents* contents = Own(Kind::Array)) {
    if (index < contents->items.size()) {
      contents->items[index] = std::move(value);
    } else {
      Log::Error("JSON: no item ", index, " in an array of ", contents->items.size());
    }
  }
  return *this;
}

// The item comes by value, so json.Add(json) cannot make a circle: the copy shares the contents,
// and Own therefore gives the array new ones before the item goes in.
Json& Json::Add(Json item) {
  if (Contents* contents = Own(Kind::Array)) contents->items.push_back(std::move(item));
  return *this;
}

Json& Json::AddLatest(Json item, size_t most) {
  Add(std::move(item));
  while (size() > most) Remove(size_t{0});
  return *this;
}

bool Json::Remove(std::string_view name) {
  // Asked before Own, so that a name that is not there neither copies shared contents nor turns a
  // null into an object.
  if (!Has(name)) return false;
  Contents* contents = Own(Kind::Object);
  const auto index = contents->Find(name) - contents->members.data();
  contents->members.erase(contents->members.begin() + index);
  // All members behind the erased one have moved down by one, so the old positions are useless and
  // the table is built anew.
  contents->places.clear();
  contents->IndexFrom(0);
  return true;
}

bool Json::Remove(size_t index) {
  if (!IsArray() || index >= size()) return false;
  Contents* contents = Own(Kind::Array);
  contents->items.erase(contents->items.begin() + static_cast<std::ptrdiff_t>(index));
  return true;
}

// The reference points into the list of members. Adding or removing a member may move it, and a
// copy of this Json made meanwhile would share what is written through it, so use it at once and
// ask again later.
Json& Json::Edit(std::string_view name) {
  if (Contents* contents = Own(Kind::Object)) return contents->FindOrAdd(name).value;
  // Emptied at each call, so nothing written here by mistake turns up in a later one.
  static thread_local Json lost;  // takes what has no place
  return lost = Json();
}

// --- Text ---------------------------------------------------------------------------------------

std::string Json::Write() const {
  std::string out;
  WriteTo(out, -1);
  return out;
}

std::string Json::WritePretty() const {
  std::string out;
  WriteTo(out, 0);
  out += '\n';
  return out;
}

// `level` is that of the lines between the brackets' own; -1 writes all in one line.
void Json::WriteTo(std::string& out, int level) const {
  if (kind_ == Kind::Null) {
    out += "null";
  } else if (kind_ == Kind::Text) {
    WriteText(out, text_);
  } else if (!IsArray() && !IsObject()) {
    out += text_;
  } else {
    const int inner = level < 0 ? level : level + 1;
    const char* separator = "";
    out += IsArray() ? '[' : '{';
    for (const Json& item : *this) {
      // Gives "" before the first entry and "," before each later one.
      out += std::exchange(separator, ",");
      BreakLine(out, inner);
      item.WriteTo(out, inner);
    }
    for (const auto& [name, value] : Members()) {
      out += std::exchange(separator, ",");
      BreakLine(out, inner);
      WriteText(out, name);
      out += level < 0 ? ":" : ": ";
      value.WriteTo(out, inner);
    }
    // An empty array or object stays on one line, as [] or {}.
    if (!empty()) BreakLine(out, level);
    out += IsArray() ? ']' : '}';
  }
}

// Builds the value while RapidJSON reads; false from any of its calls ends the reading.
class Json::Reader {
 public:
  Json result;
  const char* problem = "";  // why it ended the reading

  bool Null() { return Put(Json()); }
  bool Bool(bool value) { return Put(value); }
  bool String(const char* text, unsigned length, bool) {
    return CheckText({text, length}) && Put(std::string_view(text, length));
  }
  bool RawNumber(const char* text, unsigned length, bool) {
    // The digits are kept as they came, so 1.10 is written again as 1.10 and long numbers lose
    // nothing.
    Json number{std::string_view(text, length)};
    number.kind_ = Kind::Number;
    return Put(std::move(number));
  }
  bool StartObject() { return Open(EmptyObject()); }
  bool Key(const char* name, unsigned length, bool) {
    if (!CheckText({name, length})) return false;
    // A name that occurs twice finds its first member again, so {"a":1,"a":2} ends with a = 2.
    member_ = &open_.back()->Edit(std::string_view(name, length));
    return true;
  }
  bool EndObject(unsigned) { return Close(); }
  bool StartArray() { return Open(EmptyArray()); }
  bool EndArray(unsigned) { return Close(); }

  // Never called: all numbers come as text.
  bool Int(int) { return false; }
  bool Uint(unsigned) { return false; }
  bool Int64(int64_t) { return false; }
  bool Uint64(uint64_t) { return false; }
  bool Double(double) { return false; }

 private:
  bool Fail(const char* why) {
    problem = why;
    return false;
  }
  // RapidJSON lets the second half of a surrogate pair stand alone.
  bool CheckText(std::string_view text) {
    return IsUtf8(text) || Fail("A \\u escape is half of a pair.");
  }
  // Where the next value goes: the result itself at the outermost level, the member whose name was
  // just read, or a new item at the end of the innermost array.
  Json& Place() {
    if (open_.empty()) return result;
    if (open_.back()->IsObject()) return *member_;
    return open_.back()->Own(Kind::Array)->items.emplace_back();
  }
  bool Put(Json value) {
    Place() = std::move(value);
    return true;
  }
  bool Open(Json value) {
    // 200 levels may be open at once, and the 201st is refused. The limit also bounds the
    // recursion of WriteTo for values that were read.
    if (open_.size() == kMostLevels) return Fail("Nested too deeply.");
    Json& place = Place();
    place = std::move(value);
    // The address is taken after the value has been put in its place, as later calls fill it
    // there. No sibling can be added before Close takes it off again, so the list around it does
    // not move.
    open_.push_back(&place);
    return true;
  }
  bool Close() {
    open_.pop_back();
    return true;
  }

  std::vector<Json*> open_;  // these stay where they are: only the innermost one grows
  Json* member_ = nullptr;   // whose name was read last
};

std::optional<Json> Json::Parse(std::string_view text, std::string* error) {
  constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
  if (text.starts_with(kByteOrderMark)) text.remove_prefix(kByteOrderMark.size());

  // Numbers arrive as text through RawNumber, broken UTF-8 is an error, and the iterative parser
  // does not use the call stack for nesting.
  constexpr unsigned kFlags = rapidjson::kParseNumbersAsStringsFlag |
                              rapidjson::kParseValidateEncodingFlag |
                              rapidjson::kParseIterativeFlag;
  Reader reader;
  rapidjson::MemoryStream stream(text.data(), text.size());
  rapidjson::Reader parser;
  const rapidjson::ParseResult parsed = parser.Parse<kFlags>(stream, reader);

  size_t offset = parsed.Offset();
  std::string message;
  // Termination means that the Reader returned false, so the reason lies there and not with
  // RapidJSON.
  if (parsed.Code() == rapidjson::kParseErrorTermination) {
    message = reader.problem;
  } else if (parsed.IsError()) {
    message = rapidjson::GetParseError_En(parsed.Code());
  } else if (stream.Tell() < text.size()) {
    // The parser takes a zero byte for the end.
    offset = stream.Tell();
    message = "There is more after the value.";
  } else {
    return std::move(reader.result);
  }
  if (error) {
    const std::string_view before = text.substr(0, offset);
    const auto line = std::count(before.begin(), before.end(), '\n') + 1;
    const size_t column = offset - (before.rfind('\n') + 1) + 1;  // npos + 1 is 0
    *error = Format("{} (line {}, column {})", message, line, column);
  }
  return std::nullopt;
}

bool FromText(std::string_view text, Json& value) {
  const auto parsed = Json::Parse(text);
  // Parse builds a value of its own, so `value` keeps what it had when the text is wrong.
  if (parsed) value = *parsed;
  return parsed.has_value();
}
