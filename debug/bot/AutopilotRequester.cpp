/*
 * Collects the bot's records and screenshots and sends them off. Records gather in one array that
 * SendEvents posts as a batch; screenshots wait in a queue that a single routine uploads in order.
 * Nothing is accepted before OnStart, which makes the event requester from the address set until
 * then. TakeScreenshot also carries the bot's pause: whichever way it goes, it ends in ResumeBot.
 */
#include "debug/bot/AutopilotRequester.h"

#include "debug/bot/AutopilotManager.h"
#include "debug/bot/AutopilotTools.h"
#include "debug/panel/QaPanel_Instantiator.h"
#include "engine/data/Cipher.h"
#include "engine/data/Clock.h"
#include "engine/net/Http.h"
#include "engine/scene/World.h"

namespace quorvale::Autopilot {

std::string& AcceptAllCertificatesSignedWithASpecificKeyPublicKey::PUB_KEY = PerWorld();

bool AcceptAllCertificatesSignedWithASpecificKeyPublicKey::ValidateCertificate(
    std::string_view certificate) const {
  const auto shown = PublicKeyOf(certificate);
  // A certificate that yields no key is refused before the comparison.
  return shown && shown == FromBase64(key);
}

void AutopilotRequester::OnStart() {
  startSession = Clock::utcNow();
  apiRequester.emplace(eventServerUrl, "", false);
  initialize = true;
}

std::string AutopilotRequester::StartTime() const {
  return startSession.Format("M/d/yyyy h:mm:ss tt");
}

// ---- records ----

void AutopilotRequester::SendEvent(Json eventData, bool sendImmediately) {
  if (!initialize) return;
  events.Add(eventData.Set("start_time", StartTime()));
  // Counted with the new record: when cachedEvents is 10, the eleventh sends all eleven.
  if (sendImmediately || events.size() > cachedEvents) SendEvents();
}

void AutopilotRequester::SendEvents() {
  if (!initialize) return;
  // The exchange leaves an empty array behind, so records that come later go into the next batch
  // and none is sent twice.
  apiRequester->DoPost("events", Json()
                                     .Set("events", std::exchange(events, Json::EmptyArray()))
                                     .Set("valid", QaPanel_Instantiator::AccessValue()));
}

// ---- screenshots ----

static void ResumeBot() {
  if (AutopilotManager* const bot = AutopilotManager::Instance()) bot->PauseAutomation(false);
}

void AutopilotRequester::TakeScreenshot(int64_t actionTimestamp, std::string uniqueTag,
                                        std::string game) {
  // Even without a picture the bot must be resumed, or the pause set by TrackError would stay.
  if (!initialize) return ResumeBot();
  StartRoutine(Screenshot({actionTimestamp, std::move(uniqueTag), std::move(game)}));
}

Routine AutopilotRequester::Screenshot(Shot shot) {
  co_await EndOfFrame();
  AddScreenShoot(shot.actionTimestamp, shot.uniqueTag, shot.game, AutopilotTools::TakeScreenshot());
  // Only once the picture is taken, so that no new step changes what it shows. The upload is not
  // waited for.
  ResumeBot();
}

void AutopilotRequester::AddScreenShoot(int64_t actionTimestamp, std::string uniqueTag,
                                        std::string game, std::string file) {
  if (!initialize) return;
  screenshots.push_back({actionTimestamp, std::move(uniqueTag), std::move(game), std::move(file)});
  // A running routine goes on until the queue is empty and so takes this one too; a second would
  // send the same front again.
  if (!screenshotRunning) StartRoutine(SendScreenshots());
}

Routine AutopilotRequester::SendScreenshots() {
  AutopilotTools::LogFormat("Sending {0} screenshots", screenshots.size());
  screenshotRunning = true;
  // The front stays in the queue during its upload, since the error line still reads its time. It
  // is dropped afterwards, whether or not the upload succeeded.
  for (; !screenshots.empty(); screenshots.pop_front()) {
    const std::shared_ptr<HttpCall> upload = Http::Send(FormFor(screenshots.front()));
    while (!upload->done()) co_await NextFrame();
    const HttpAnswer& answer = upload->answer();
    if (answer.ok()) {
      AutopilotTools::Log("Form upload complete!");
    } else {
      AutopilotTools::LogErrorFormat("Error on uploading screenshot: {0}, error: {1}",
                                     screenshots.front().actionTimestamp, answer.trouble());
    }
  }
  screenshotRunning = false;
}

HttpRequest AutopilotRequester::FormFor(const Shot& shot) const {
  const std::string boundary = "form-" + Md5(shot.file);  // which the file cannot hold
  const std::string seconds = ToText(shot.actionTimestamp);
  std::string body;
  // Writes one part of the form. What is in more follows the quoted name directly, so it brings
  // its own semicolon and any further header lines; the empty line before the value ends the
  // headers.
  const auto add = [&](std::string_view name, std::string_view value, std::string_view more = {}) {
    body += Concat("--", boundary, "\r\nContent-Disposition: form-data; name=\"", name, "\"", more,
                   "\r\n\r\n", value, "\r\n");
  };
  add("actionTimestamp", seconds);
  add("startTime", StartTime());
  add("uniqueTag", shot.uniqueTag);
  add("game", shot.game);
  add("valid", QaPanel_Instantiator::AccessValue());
  // A time of 1200 names the file 1200.png.
  add("fileUpload", shot.file, "; filename=\"" + seconds + ".png\"\r\nContent-Type: image/png");
  return {.url = screenshotServerUrl,
          .method = "POST",
          .headers = {{"Content-Type", "multipart/form-data; boundary=" + boundary}},
          .body = body + "--" + boundary + "--\r\n",
          .acceptsCertificate = [handler = AcceptAllCertificatesSignedWithASpecificKeyPublicKey()](
                                    std::string_view certificate) {
            // The lambda owns its handler, and with it the key, so it can still be asked after
            // FormFor has returned.
            return handler.ValidateCertificate(certificate);
          }};
}

}  // namespace quorvale::Autopilot
