/*
 * Static helpers that share no state in memory. Times of actions and visits to scenes are stored
 * in CKeystash under keys made from their names. Network checks run as routines on the caller's
 * component and answer through callbacks, while pictures are kept locally under a hash of their
 * address. The rest are plain sums with points, objects and lists.
 */
#include "common/CUtils.h"

#include "app/player/CKeystash.h"
#include "engine/data/Cipher.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/net/Http.h"
#include "engine/ui/Screen.h"
#include "engine/ui/graphics/Image.h"
#include "net/NetworkConnectivityPinger.h"
#include "net/downloads/ImageRequest.h"

#include <cmath>
#include <numbers>
#include <numeric>

// ---- when something was last done ----

static std::string TimeKey(std::string_view action) {
  return Concat(action, "_time");
}

// Both ends are local time, so a change of the time zone or of the device's clock shifts the
// result against times stored earlier.
double CUtils::GetCurrentTime() {
  return (Clock::localNow() - DateTime(1970, 1, 1)).totalSeconds();
}

void CUtils::SetActionTime(std::string_view action) {
  SetActionTime(action, GetCurrentTime());
}
void CUtils::SetActionTime(std::string_view action, double time) {
  CKeystash::SetDouble(TimeKey(action), time);
}
double CUtils::GetActionTime(std::string_view action) {
  return CKeystash::GetDouble(TimeKey(action));
}
double CUtils::GetActionDeltaTime(std::string_view action) {
  const double time = GetActionTime(action);
  return time == 0 ? 0 : GetCurrentTime() - time;
}

// Fractions are cut off: after 9.9 seconds a wait of 10 is not over. The first question with
// `availableFirstTime` false stores the present time, which starts the wait.
bool CUtils::IsActionAvailable(std::string_view action, int seconds, bool availableFirstTime) {
  if (CKeystash::HasKey(TimeKey(action)))
    return std::trunc(GetCurrentTime() - GetActionTime(action)) >= seconds;
  if (!availableFirstTime) SetActionTime(action);
  return availableFirstTime;
}

static std::string VisitsKey(std::string_view sceneName) {
  return Concat("numof_enter_scene_", sceneName);
}

int CUtils::GetNumofEnterScene(std::string_view sceneName) {
  return CKeystash::GetInt(VisitsKey(sceneName));
}

int CUtils::IncreaseNumofEnterScene(std::string_view sceneName) {
  const int visits = GetNumofEnterScene(sceneName) + 1;
  CKeystash::SetInt(VisitsKey(sceneName), visits);
  return visits;
}

// ---- the network ----

static Routine Probe(Callback<void(int)> listener) {
  // An answer that is not ok counts as Failed whatever its body; only a good one is checked for
  // being empty.
  const auto call = Http::Send({.url = NetworkConnectivityPinger::ProbeAddress()});
  co_await Until([&call] { return call->done(); });
  const HttpAnswer& answer = call->answer();
  listener(!answer.ok()          ? CUtils::Failed
           : answer.body.empty() ? CUtils::EmptyAnswer
                                 : CUtils::Connected);
}

void CUtils::CheckConnection(Component* owner, Callback<void(int)> listener) {
  owner->StartRoutine(Probe(std::move(listener)));
}

static Routine ProbeTwice(Action disconnected) {
  for (int attempt = 0; attempt < 2; ++attempt) {
    if (attempt > 0) co_await Seconds(2);
    const auto call = Http::Send({.url = NetworkConnectivityPinger::ProbeAddress()});
    co_await Until([&call] { return call->done(); });
    // One good answer ends the whole routine, so the callback is reached only after the second
    // failure.
    if (call->answer().ok()) co_return;
  }
  disconnected();
}

void CUtils::CheckDisconnection(Component* owner, Action callback) {
  owner->StartRoutine(ProbeTwice(std::move(callback)));
}

// Two pictures never share a copy, and no address can name a file of ours.
static std::string CopyName(std::string_view address) {
  return Md5(address);
}

static void LoadCopy(std::string_view address, const Callback<void(const TextureRef&)>& callback) {
  if (const TextureRef picture = ImageRequest::LoadLocally(CopyName(address))) callback(picture);
}

// With `useCached` and a copy at hand no request is sent. Otherwise the picture is requested, and
// the copy serves only if that fails.
void CUtils::LoadPicture(std::string_view address, Callback<void(const TextureRef&)> callback,
                         bool useCached) {
  if (useCached && IsCacheExists(address)) return LoadCopy(address, callback);
  // The failure handler owns its address as a string, since the caller's text may be gone by the
  // time the request fails.
  ImageRequest::Load(
      address, CopyName(address),
      [callback](const std::string&, const TextureRef& picture) {
        if (picture) callback(picture);
      },
      [callback, address = std::string(address)] { LoadCopy(address, callback); });
}

void CUtils::CachePicture(std::string_view address, Callback<void(bool)> result) {
  ImageRequest::Load(
      address, CopyName(address),
      [result](const std::string&, const TextureRef& picture) {
        if (picture) result(true);
      },
      [result] { result(false); });
}

bool CUtils::IsCacheExists(std::string_view address) {
  return ImageRequest::ImageInLocal(CopyName(address));
}

// The bare "g" lets every option start with "&": id 42 with width 100 gives
// "/42/picture?g&width=100&redirect=false".
std::string CUtils::GetFacePictureURL(std::string_view id, int width, int height,
                                      std::string_view type) {
  std::string query;
  if (width > 0) query += Concat("&width=", width);
  if (height > 0) query += Concat("&height=", height);
  if (!type.empty()) query += Concat("&type=", EscapeUrl(type));
  return Concat("/", EscapeUrl(id), "/picture?g", query, "&redirect=false");
}

// ---- points ----

bool CUtils::EqualVector3(Vec2 a, Vec2 b) {
  // Compares the squared distance, which spares the root: points up to about 0.0003 apart count as
  // equal.
  const Vec2 apart = a - b;
  return apart.x * apart.x + apart.y * apart.y <= 1e-7f;
}

int CUtils::GetSign(Vec2 a, Vec2 b, Vec2 m) {
  // The sign of the cross product: with a at (0, 0), b at (1, 0) and m at (0, 1) it is 1, so the
  // answer is 1.
  return (b.x - a.x) * (m.y - a.y) - (b.y - a.y) * (m.x - a.x) >= 0 ? 1 : -1;
}

Vec2 CUtils::RotatePointAroundPivot(Vec2 point, Vec2 pivot, float degrees) {
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  const float cosine = std::cos(angle), sine = std::sin(angle);
  // The point is turned relative to the pivot, and the matrix's last two numbers move it back.
  return Matrix{cosine, sine, -sine, cosine, pivot.x, pivot.y}.Apply(point - pivot);
}

Vec2 CUtils::GetMiddlePoint(Vec2 begin, Vec2 end, float offset) {
  const Vec2 way = end - begin;
  // The way turned a quarter to the left gives the direction of the push: from (0, 0) to (4, 0)
  // with offset 1 the result is (2, 1). A negative offset pushes to the right.
  return (begin + end) / 2 + Vec2{-way.y, way.x}.Normalised() * offset;
}

bool CUtils::IsOutOfScreen(Vec2 point, float margin) {
  // A positive margin widens the screen, a negative one narrows it; a point right on the border is
  // still inside.
  const Rect screen = Screen::visible();
  return point.x < screen.left() - margin || point.x > screen.right() + margin ||
         point.y < screen.bottom() - margin || point.y > screen.top() + margin;
}

// ---- objects ----

std::vector<SceneObject*> CUtils::GetActiveChildren(const SceneObject* parent) {
  std::vector<SceneObject*> children = parent->children();
  std::erase_if(children, [](const SceneObject* child) { return !child->active(); });
  return children;
}

void CUtils::ChangeImageColorRecursively(SceneObject* root, const Color& color) {
  for (Image* image : root->GetAllBelow<Image>(true)) image->SetColor(color);
}

// ---- texts and lists ----

std::vector<std::string> CUtils::SeparateLines(std::string_view text) {
  // Pairs must be replaced first, or each "\r\n" would become two line ends and add an empty line.
  return ::Split(Replace(Replace(text, "\r\n", "\n"), "\r", "\n"), "\n");
}

void CUtils::ReportMisfit(std::string_view part) {
  Log::Error("A list holds something else: ", part);
}

int CUtils::ChooseRandomWithProbs(const std::vector<float>& values) {
  float rest = Random().FloatFromTo(0, std::accumulate(values.begin(), values.end(), 0.f));
  // The last entry is returned without a test, so a remainder left by rounding still lands on a
  // valid index. With values 1 and 3 a draw of 2.5 passes the first and gives index 1. An empty
  // list skips the loop and gives -1.
  const int last = static_cast<int>(values.size()) - 1;
  for (int i = 0; i < last; ++i) {
    if (rest < values[i]) return i;
    rest -= values[i];
  }
  return last;
}
