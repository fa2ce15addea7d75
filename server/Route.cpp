#include "server/Route.h"

#include "server/GameServer.h"

#include <algorithm>
#include <set>
#include <span>
#include <stdexcept>

namespace {

constexpr std::string_view kAny = "*", kPlayer = "{player}", kRest = "**";

// A function, because routes announce themselves before main begins.
std::vector<const Route*>& Routes() {
  static std::vector<const Route*> routes;
  return routes;
}

std::vector<std::string> Segments(std::string_view path) {
  if (path.ends_with('/')) path.remove_suffix(1);
  return Split(path, "/");
}

enum class Width { Literal, One, Rest };

Width WidthOf(const std::string& segment) {
  if (segment == kRest) return Width::Rest;
  return segment == kAny || segment == kPlayer ? Width::One : Width::Literal;
}

}  // namespace

Json ServerRequest::Refuse(int withStatus) {
  status = withStatus;
  return Json().Set("success", false);
}

Json ServerCall::Settings(std::string_view name) const {
  return server.settings().Read(name, game);
}

Route::Route(std::string_view method, std::string_view address, WithRecords answer)
    : withRecords(answer), method_(method), address_(Segments(address)) {
  Routes().push_back(this);
}

Route::Route(std::string_view method, std::string_view address, Alone answer)
    : alone(answer), method_(method), address_(Segments(address)) {
  Routes().push_back(this);
}

bool Route::Matches(const std::vector<std::string>& path) const {
  const bool open = address_.back() == kRest;
  if (open ? path.size() < address_.size() : path.size() != address_.size()) return false;
  for (size_t i = 0; i < address_.size(); ++i)
    if (WidthOf(address_[i]) == Width::Literal && address_[i] != path[i]) return false;
  return true;
}

bool Route::IsNarrowerThan(const Route& other) const {
  return std::ranges::lexicographical_compare(address_, other.address_, {}, WidthOf, WidthOf);
}

const Route* Route::Find(std::string_view method, std::string_view path, ServerRequest& request) {
  const std::vector<std::string> segments = Segments(path);
  const Route* found = nullptr;
  for (const Route* route : Routes()) {
    if (route->method_ != method || !route->Matches(segments)) continue;
    if (!found || route->IsNarrowerThan(*found)) found = route;
  }
  if (!found) return nullptr;

  request.player = request.body["user_id"].Text(request.query["user_id"].Text());
  for (size_t i = 0; i < found->address_.size(); ++i) {
    const std::string& segment = found->address_[i];
    if (segment == kPlayer) request.player = segments[i];
    if (segment == kAny) request.names.push_back(segments[i]);
    if (segment == kRest) request.names.push_back(Join(std::span(segments).subspan(i), "/"));
  }
  return found;
}

std::string Route::Pattern() const {
  return Concat(method_, " ", Replace(Join(address_, "/"), kPlayer, kAny));
}

void Route::CheckAll() {
  std::set<std::string> seen;
  for (const Route* route : Routes()) {
    if (!seen.insert(route->Pattern()).second)
      throw std::runtime_error("Two routes answer " + route->Pattern());
  }
}
