// The files that games download: pictures and bundles from the content folder.
#include "engine/data/Files.h"
#include "server/GameServer.h"
#include "server/Route.h"

#include <filesystem>

namespace {

// Its path; none when a part of the name could lead out of the folder.
std::optional<std::string> FileIn(std::string path, const std::string& name) {
  if (path.empty()) return std::nullopt;
  for (const std::string& part : Split(name, "/")) {
    const std::optional<std::string> below = Files::Inside(path, part);
    if (!below) return std::nullopt;
    path = *below;
  }
  std::error_code absent;
  return std::filesystem::is_regular_file(path, absent) ? std::optional(path) : std::nullopt;
}

const Route kFile("GET", "/content/**", [](ServerRequest& request) {
  const auto path = FileIn(request.server.contentFolder(), request.names[0]);
  if (!path) return request.Refuse(404);
  request.file = *path;
  request.contentType =
      request.names[0].ends_with(".png") ? "image/png" : "application/octet-stream";
  return Json();
});

}  // namespace
