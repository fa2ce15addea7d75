// The picture with which a notification calls a player back into the level that he left. The game
// asks for that of the level, which looks alike for all.
#include "engine/data/Files.h"
#include "server/GameServer.h"
#include "server/Route.h"

static const Route kLevelPicturesPicture("GET", "/content/LexomireRpnImg/levels/*",
                                         [](ServerRequest& request) {
                                           const auto picture =
                                               Files::Read(request.server.contentFolder() +
                                                           "/LexomireRpnImg/level.png");
                                           if (!picture) return request.Refuse(404);
                                           request.contentType = "image/png";
                                           return Json(*picture);
                                         });
