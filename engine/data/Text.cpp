/*
 * Turns values into text and back, walks and changes text by letter or code point, cuts and
 * rejoins it, and codes bytes for URLs, hex and Base64. Numbers pass through ReadNumber and
 * WriteNumber, which build on std::from_chars and std::to_chars and so ignore the locale. Unicode
 * work rests on NextCodePoint and AppendCodePoint: MapCodePoints decodes with one and encodes with
 * the other, so what is built on it also repairs broken bytes. utf8proc supplies case, composition
 * and the borders between letters. Nothing here keeps state between calls.
 */
#include "engine/data/Text.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <utf8proc.h>

namespace {

constexpr std::string_view kBlanks = " \t\r\n\v\f";
constexpr char32_t kBroken = 0xFFFD;

std::string_view Trimmed(std::string_view text) {
  const size_t first = text.find_first_not_of(kBlanks);
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}

bool IsAscii(std::string_view text) {
  return std::none_of(text.begin(), text.end(), [](char c) { return c & 0x80; });
}

// Parses into a local first, so a failure leaves the caller's value alone. The number must fill
// the whole trimmed text: "12 " reads as 12, while "12px", an empty text and a number too large
// for T fail.
template <class T>
bool ReadNumber(std::string_view text, T& value) {
  text = Trimmed(text);
  // std::from_chars takes no leading plus. It is dropped only before a digit or a point, so that
  // "+-5" still fails.
  if (text.size() > 1 && text[0] == '+' && (IsDigit(text[1]) || text[1] == '.')) {
    text.remove_prefix(1);
  }
  T read;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  // std::from_chars also accepts "inf" and "nan", which must not get in as numbers.
  if constexpr (std::floating_point<T>) {
    if (!std::isfinite(read)) return false;
  }
  value = read;
  return true;
}

template <class T>
std::string WriteNumber(T value) {
  // Negative zero equals 0 as well, so it never comes out as "-0".
  if (value == 0) return "0";
  char buffer[64];
  std::to_chars_result result;
  if constexpr (std::floating_point<T>) {
    const T size = std::abs(value);
    // Without a precision std::to_chars writes the shortest digits that read back the same. The
    // limits keep the fixed form short enough for the buffer: 0.5 gives "0.5", but 1e15 gives
    // "1e+15".
    const bool plain = size >= T(1e-5) && size < T(1e15);
    result = std::to_chars(buffer, std::end(buffer), value,
                           plain ? std::chars_format::fixed : std::chars_format::scientific);
  } else {
    result = std::to_chars(buffer, std::end(buffer), value);
  }
  return std::string(buffer, result.ptr);
}

// Composes the text, with further utf8proc options on top. The text is repaired first because
// utf8proc_map refuses invalid UTF-8; if it fails all the same, the repaired text comes back as it
// is.
std::string Normalised(std::string_view text, int options) {
  const std::string sound = RepairUtf8(text);
  utf8proc_uint8_t* mapped = nullptr;
  const auto length =
      utf8proc_map(reinterpret_cast<const utf8proc_uint8_t*>(sound.data()),
                   static_cast<utf8proc_ssize_t>(sound.size()), &mapped,
                   static_cast<utf8proc_option_t>(UTF8PROC_STABLE | UTF8PROC_COMPOSE | options));
  if (length < 0) return sound;
  std::string out(reinterpret_cast<const char*>(mapped), static_cast<size_t>(length));
  // utf8proc_map allocates its result with malloc, and the caller has to free it.
  std::free(mapped);
  return out;
}

// Calls found(letter) for each letter in turn.
void EachLetter(std::string_view text, auto found) {
  // In ASCII each byte is a letter, so composing can be skipped. Empty text ends here too, which
  // is why the code below may read a first code point unasked.
  if (IsAscii(text)) {
    for (size_t i = 0; i < text.size(); ++i) found(text.substr(i, 1));
    return;
  }
  // The views passed to found point into this local text, so found has to copy whatever it keeps.
  const std::string composed = Normalised(text, 0);
  const std::string_view all = composed;
  size_t start = 0, at = 0;
  utf8proc_int32_t state = 0;
  char32_t before = NextCodePoint(all, at);
  while (at < all.size()) {
    const size_t next = at;
    const char32_t codePoint = NextCodePoint(all, at);
    // A Devanagari consonant right after the sign U+094D stays in one letter with what precedes
    // it.
    const bool joined = before == 0x94d && codePoint >= 0x915 && codePoint < 0x93a;  // as in क्ष
    // The call stands before the test of joined so that it sees every pair: state carries what it
    // learnt from earlier code points, which it needs for flags and joined emoji.
    if (utf8proc_grapheme_break_stateful(static_cast<utf8proc_int32_t>(before),
                                         static_cast<utf8proc_int32_t>(codePoint), &state) &&
        !joined) {
      found(all.substr(start, next - start));
      start = next;
    }
    before = codePoint;
  }
  // The loop reports a letter only when the next one begins, so the last is still due.
  found(all.substr(start));
}

std::string MapCodePoints(std::string_view text, auto change) {
  std::string out;
  out.reserve(text.size());
  for (size_t at = 0; at < text.size();) AppendCodePoint(out, change(NextCodePoint(text, at)));
  return out;
}

int HexDigit(char c) {
  if (IsDigit(c)) return c - '0';
  if (c >= 'a' && c <= 'f') return c - 'a' + 10;
  if (c >= 'A' && c <= 'F') return c - 'A' + 10;
  return -1;
}

// The byte that two hex digits at this place stand for, or -1.
int HexByte(std::string_view text, size_t at) {
  // A pair cut off by the end of the text is no byte. FromHex thereby refuses an odd number of
  // digits.
  if (at + 2 > text.size()) return -1;
  const int high = HexDigit(text[at]), low = HexDigit(text[at + 1]);
  return high < 0 || low < 0 ? -1 : high * 16 + low;
}

void AppendHex(std::string& out, char byte, const char* digits) {
  // char may be signed; without the cast a byte such as 0xC3 could give a negative index into
  // digits.
  const auto value = static_cast<unsigned char>(byte);
  out += digits[value >> 4];
  out += digits[value & 15];
}

constexpr std::string_view kBase64 =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

}  // namespace

// --- Values as text -----------------------------------------------------------------------------

std::string WholeToText(int64_t value) {
  return WriteNumber(value);
}
std::string WholeToText(uint64_t value) {
  return WriteNumber(value);
}
std::string ToText(double value) {
  return WriteNumber(value);
}
std::string ToText(float value) {
  return WriteNumber(value);
}

// Reads at full 64-bit width and then checks the range, both ends included, so that narrower types
// refuse a number instead of wrapping it. With 0 to 255, "256" fails and value stays.
bool WholeFromText(std::string_view text, int64_t low, int64_t high, int64_t& value) {
  int64_t read;
  if (!ReadNumber(text, read) || read < low || read > high) return false;
  value = read;
  return true;
}

bool FromText(std::string_view text, uint64_t& value) {
  return ReadNumber(text, value);
}
bool FromText(std::string_view text, double& value) {
  return ReadNumber(text, value);
}
bool FromText(std::string_view text, float& value) {
  return ReadNumber(text, value);
}

bool FromText(std::string_view text, bool& value) {
  text = Trimmed(text);
  const bool yes = text == "1" || EqualsIgnoreCase(text, "true");
  if (!yes && text != "0" && !EqualsIgnoreCase(text, "false")) return false;
  value = yes;
  return true;
}

// Copies up to each brace and then decides whether it names a value. An empty pair takes the value
// after the one used last, so "{1} {}" writes values 1 and 2.
std::string FormatTexts(std::string_view pattern, const std::vector<std::string>& values) {
  std::string out;
  size_t next = 0;
  while (!pattern.empty()) {
    const size_t open = pattern.find('{');
    out += pattern.substr(0, open);
    if (open == pattern.npos) break;
    pattern.remove_prefix(open);

    const size_t close = pattern.find('}');
    size_t index = next;
    // FromText leaves index alone when it fails, and close == 1 means "{}", which keeps index at
    // next.
    const bool named = close != pattern.npos &&
                       (close == 1 || FromText(pattern.substr(1, close - 1), index)) &&
                       index < values.size();
    if (named) {
      out += values[index];
      next = index + 1;
      pattern.remove_prefix(close + 1);
    } else {
      // Only the brace itself is passed over, so a real placeholder behind it is still found: "{
      // {0}" keeps the first brace and fills in the second.
      out += '{';
      pattern.remove_prefix(1);
    }
  }
  return out;
}

// --- Letters ------------------------------------------------------------------------------------

std::vector<std::string> Letters(std::string_view text) {
  std::vector<std::string> letters;
  EachLetter(text, [&](std::string_view letter) { letters.emplace_back(letter); });
  return letters;
}

size_t LetterCount(std::string_view text) {
  size_t count = 0;
  EachLetter(text, [&](std::string_view) { ++count; });
  return count;
}

// Walks the whole text on each call; to visit all letters, Letters does it in one pass.
std::string LetterAt(std::string_view text, size_t index) {
  std::string found;
  EachLetter(text, [&](std::string_view letter) {
    // After the hit index wraps round to the largest size_t, so no later letter matches.
    if (index-- == 0) found = std::string(letter);
  });
  return found;
}

std::string ToUpper(std::string_view text) {
  return MapCodePoints(text, [](char32_t c) {
    return static_cast<char32_t>(utf8proc_toupper(static_cast<utf8proc_int32_t>(c)));
  });
}

std::string ToLower(std::string_view text) {
  return MapCodePoints(text, [](char32_t c) {
    return static_cast<char32_t>(utf8proc_tolower(static_cast<utf8proc_int32_t>(c)));
  });
}

std::string StripAccents(std::string_view text) {
  return IsAscii(text) ? std::string(text) : Normalised(text, UTF8PROC_STRIPMARK);
}

// Compares code points without composing them, so "é" as one code point differs from "e" with a
// separate accent.
bool EqualsIgnoreCase(std::string_view a, std::string_view b) {
  return ToLower(a) == ToLower(b);
}

// Needs at < text.size(), since the first byte is read unchecked.
char32_t NextCodePoint(std::string_view text, size_t& at) {
  const auto* bytes = reinterpret_cast<const utf8proc_uint8_t*>(text.data()) + at;
  if (*bytes < 0x80) return ++at, *bytes;
  utf8proc_int32_t codePoint;
  const auto length =
      utf8proc_iterate(bytes, static_cast<utf8proc_ssize_t>(text.size() - at), &codePoint);
  // Moving on by a single byte makes sure that loops end and that sound text after a broken byte
  // is found again.
  if (length <= 0) return ++at, kBroken;
  at += static_cast<size_t>(length);
  return static_cast<char32_t>(codePoint);
}

void AppendCodePoint(std::string& text, char32_t codePoint) {
  if (codePoint < 0x80) {
    text += static_cast<char>(codePoint);
    return;
  }
  // utf8proc_encode_char does not check its input. Surrogates such as 0xD800 and values above
  // 0x10FFFF would give invalid UTF-8.
  if (!utf8proc_codepoint_valid(static_cast<utf8proc_int32_t>(codePoint))) codePoint = kBroken;
  utf8proc_uint8_t bytes[4];
  const auto length = utf8proc_encode_char(static_cast<utf8proc_int32_t>(codePoint), bytes);
  text.append(reinterpret_cast<const char*>(bytes), static_cast<size_t>(length));
}

bool IsUtf8(std::string_view text) {
  // Text is valid when repairing changes nothing. A genuine U+FFFD passes, as it is written back
  // with the same bytes.
  return IsAscii(text) || RepairUtf8(text) == text;
}

std::string RepairUtf8(std::string_view text) {
  return MapCodePoints(text, [](char32_t c) { return c; });
}

// --- Pieces -------------------------------------------------------------------------------------

std::string Trim(std::string_view text) {
  return std::string(Trimmed(text));
}

// With Keep there is one part more than there are separators, so empty text gives one empty part.
// An empty separator never matches, and the text stays whole.
std::vector<std::string> Split(std::string_view text, std::string_view separator,
                               EmptyParts empty) {
  std::vector<std::string> parts;
  while (true) {
    const size_t end = separator.empty() ? text.npos : text.find(separator);
    const std::string_view part = text.substr(0, end);
    if (!part.empty() || empty == EmptyParts::Keep) parts.emplace_back(part);
    if (end == text.npos) return parts;
    text.remove_prefix(end + separator.size());
  }
}

std::string Replace(std::string_view text, std::string_view from, std::string_view to) {
  // Text that was put in is not searched again: replacing "aa" by "b" in "aaa" gives "ba". An
  // empty `from` changes nothing.
  return Join(Split(text, from), to);
}

// --- Codes --------------------------------------------------------------------------------------

std::string EscapeUrl(std::string_view text) {
  std::string out;
  // Works byte by byte, so "é" becomes "%C3%A9".
  for (const char c : text) {
    const bool plain = IsDigit(c) || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '-' ||
                       c == '_' || c == '.' || c == '~';
    if (plain) {
      out += c;
    } else {
      out += '%';
      AppendHex(out, c, "0123456789ABCDEF");
    }
  }
  return out;
}

std::string UnescapeUrl(std::string_view text) {
  std::string out;
  for (size_t i = 0; i < text.size(); ++i) {
    // A percent sign without two hex digits behind it stays as it is, and so does a plus sign.
    const int byte = text[i] == '%' ? HexByte(text, i + 1) : -1;
    out += byte < 0 ? text[i] : static_cast<char>(byte);
    if (byte >= 0) i += 2;
  }
  return out;
}

std::string ToHex(std::string_view bytes) {
  std::string out;
  for (const char c : bytes) AppendHex(out, c, "0123456789abcdef");
  return out;
}

std::optional<std::string> FromHex(std::string_view text) {
  std::string out;
  for (size_t i = 0; i < text.size(); i += 2) {
    const int byte = HexByte(text, i);
    if (byte < 0) return std::nullopt;
    out += static_cast<char>(byte);
  }
  return out;
}

std::string ToBase64(std::string_view bytes) {
  std::string out;
  for (size_t i = 0; i < bytes.size(); i += 3) {
    const size_t count = std::min<size_t>(3, bytes.size() - i);
    // Missing bytes count as zero, so a group always has 24 bits.
    uint32_t group = 0;
    for (size_t k = 0; k < 3; ++k) {
      group = group << 8 | (k < count ? static_cast<unsigned char>(bytes[i + k]) : 0u);
    }
    for (size_t k = 0; k < 4; ++k) {
      // A group of count bytes fills count + 1 letters, and "=" makes up the four: "Ma" gives
      // "TWE=".
      out += k <= count ? kBase64[group >> (18 - 6 * k) & 63] : '=';
    }
  }
  return out;
}

// The place of each letter in kBase64, 64 for all others.
static constexpr auto kBase64Values = [] {
  std::array<uint8_t, 256> values{};
  // Every possible byte has an entry, so FromBase64 can look up any input without a range check.
  values.fill(64);
  for (uint8_t i = 0; i < 64; ++i) values[static_cast<uint8_t>(kBase64[i])] = i;
  return values;
}();

std::optional<std::string> FromBase64(std::string_view text) {
  if (text.size() % 4 != 0) return std::nullopt;
  size_t padding = 0;
  // At most two are padding. Any further "=" reaches the loop below and is refused, as it is not
  // in kBase64.
  while (padding < 2 && text.ends_with('=')) {
    text.remove_suffix(1);
    ++padding;
  }
  std::string out;
  out.reserve(text.size() / 4 * 3 + 3);
  uint32_t bits = 0;
  int count = 0;
  for (const char c : text) {
    const uint8_t value = kBase64Values[static_cast<uint8_t>(c)];
    if (value == 64) return std::nullopt;
    bits = bits << 6 | value;
    count += 6;
    // A byte leaves as soon as 8 bits are waiting. For "TWE" count runs 6, 12, 10 after each
    // letter is added, giving two bytes; the 2 bits left at the end are dropped.
    if (count >= 8) {
      count -= 8;
      out += static_cast<char>(bits >> count & 255);
    }
  }
  return out;
}
