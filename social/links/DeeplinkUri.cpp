/*
 * Splits a link into scheme, host, query and path, trying a strict standard reading first and a
 * lenient one when that fails or is skipped. The constructor picks the way, and parts() then
 * answers from normalUri if it was filled, else from custom_. The two readings differ: the
 * standard one lowers scheme and host and drops the fragment, the custom one keeps the text as
 * written.
 */
#include "social/links/DeeplinkUri.h"

#include "engine/data/Log.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <cctype>

static constexpr std::string_view kAfterScheme = "://";

// A payload made of plain letters also passes as a standard host and would come back in small
// letters, so a caller whose payload is case-sensitive must pass useParser.
DeeplinkUri::DeeplinkUri(std::string_view uri, bool useParser) {
  if (!useParser) {
    normalUri = ParseNormal(uri);
    if (normalUri) return;
    Log::Info(uri, " could not be parsed as normal URI, trying the custom way");
  }
  ParseDeeplink(uri);
}

static bool IsMadeOf(std::string_view text, std::string_view marks) {
  return std::ranges::all_of(text, [marks](unsigned char c) {
    return std::isalnum(c) || marks.find(static_cast<char>(c)) != marks.npos;
  });
}

// scheme://[user@]host[:port][/path][?query][#fragment]
std::optional<DeeplinkUri::Parts> DeeplinkUri::ParseNormal(std::string_view uri) {
  const size_t end = uri.find(kAfterScheme);
  // The first character can be read without a length check, since a text that contains "://" is
  // not empty.
  if (end == uri.npos || !std::isalpha(static_cast<unsigned char>(uri[0]))) return {};
  const std::string_view scheme = uri.substr(0, end);
  std::string_view rest = uri.substr(end + kAfterScheme.size());
  rest = rest.substr(0, rest.find('#'));

  const std::string_view place = rest.substr(0, rest.find('?'));
  const std::string_view authority = place.substr(0, place.find('/'));
  // Without an "@", rfind gives npos, and npos + 1 wraps to 0, so the whole authority is kept.
  std::string_view host = authority.substr(authority.rfind('@') + 1);
  host = host.substr(0, host.find(':'));
  // A payload such as "a=b" fails here because of its "=", which sends the link on to the custom
  // reading.
  if (!IsMadeOf(scheme, "+-.") || !IsMadeOf(host, "-._")) return {};

  const std::string_view path = place.substr(authority.size());
  return Parts{ToLower(scheme), ToLower(host), std::string(rest.substr(place.size())),
               std::string(path.empty() ? "/" : path)};
}

void DeeplinkUri::ParseDeeplink(std::string_view uri) {
  const size_t end = uri.find(kAfterScheme);
  if (end == uri.npos) return Log::Error(uri, " could not be parsed in any way imaginable");
  custom_.scheme = uri.substr(0, end);
  std::vector<std::string> pieces = Split(uri.substr(end + kAfterScheme.size()), "/");
  if (pieces.empty()) return;
  SaveAndExtractQuery(pieces.back());
  custom_.host = pieces.front();
  if (pieces.size() > 1) custom_.absolutePath = Concat("/", Join(pieces, "/"), "/");
}

void DeeplinkUri::SaveAndExtractQuery(std::string& piece) {
  const size_t mark = piece.find('?');
  if (mark == piece.npos) return;
  custom_.query = piece.substr(mark);
  piece.resize(mark);
}
