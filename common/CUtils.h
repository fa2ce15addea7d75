#pragma once
// Small sums with points and lists. The second half waits for a use: remembering when something was
// last done, asking for the network, pictures from there, and more sums.

#include "engine/data/Geometry.h"
#include "engine/data/Text.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Callback.h"

#include <string>
#include <string_view>
#include <vector>

class Component;
class SceneObject;

class CUtils {
 public:
  static Vec2 GetMiddlePoint(Vec2 begin, Vec2 end, float offset);  // pushed aside, for curved ways
  // "3|5||7" with '|' as ints is 3, 5, 7. Empty, with an error in the log, when a part does not
  // fit.
  template <class T = std::string>
  static std::vector<T> BuildListFromString(std::string_view text, char separator);
  // The runs of neighbours that pass the test, and those between them.
  template <class List, class Test>
  static std::vector<List> GetArrList(const List& list, Test test);
  template <class List, class Test>
  static std::vector<List> Split(const List& list, Test isSeparator) {
    return GetArrList(list, [&](const auto& item) { return !isSeparator(item); });
  }

  // ---- without a use so far: when something was last done; kept between runs ----
  static double GetCurrentTime();  // seconds since 1970 by the clock on the wall
  static void SetActionTime(std::string_view action);
  static void SetActionTime(std::string_view action, double time);
  static double GetActionTime(std::string_view action);  // 0: never
  static int GetNumofEnterScene(std::string_view sceneName);

  // Nothing calls these yet.
  static double GetActionDeltaTime(std::string_view action);  // seconds since then; 0: never
  // Whether so many seconds have passed. Of an action never done the answer is
  // `availableFirstTime`; if that is no, the seconds count from this question on.
  static bool IsActionAvailable(std::string_view action, int seconds, bool availableFirstTime);
  static int IncreaseNumofEnterScene(std::string_view sceneName);  // the new count

  // ---- without a use so far: the network ----
  enum Connection { Connected, Failed, EmptyAnswer };
  static bool IsCacheExists(std::string_view address);

  // Nothing calls these yet.
  static void CheckConnection(Component* owner, Callback<void(int)> listener);
  // Calls back only when two attempts, two seconds apart, both failed.
  static void CheckDisconnection(Component* owner, Action callback);
  // The copy fetched before stands in for a picture that cannot be fetched; without one, nobody is
  // called. `useCached` asks for the copy first.
  static void LoadPicture(std::string_view address, Callback<void(const TextureRef&)> callback,
                          bool useCached);
  static void CachePicture(std::string_view address, Callback<void(bool)> result = {});
  // The address of a user's picture at the social network, below its host; 0 and "": as it likes.
  static std::string GetFacePictureURL(std::string_view id, int width = 0, int height = 0,
                                       std::string_view type = {});

  // ---- without a use so far: points, objects, texts and lists ----
  // Nothing calls these yet.
  static bool EqualVector3(Vec2 a, Vec2 b);    // but for rounding
  static int GetSign(Vec2 a, Vec2 b, Vec2 m);  // 1 left of the way from a to b or on it, else -1
  static Vec2 RotatePointAroundPivot(Vec2 point, Vec2 pivot, float degrees);
  static bool IsOutOfScreen(Vec2 point, float margin);
  static std::vector<SceneObject*> GetActiveChildren(const SceneObject* parent);
  static void ChangeImageColorRecursively(SceneObject* root, const Color& color);
  static std::vector<std::string> SeparateLines(std::string_view text);  // whatever the line ends
  // An index, each as likely as its value is large; -1 for an empty list.
  static int ChooseRandomWithProbs(const std::vector<float>& values);

 private:
  static void ReportMisfit(std::string_view part);
};

template <class T>
std::vector<T> CUtils::BuildListFromString(std::string_view text, char separator) {
  std::vector<T> list;
  for (const std::string& part : ::Split(text, {&separator, 1}, EmptyParts::Drop)) {
    if (!FromText(part, list.emplace_back())) {
      ReportMisfit(part);
      return {};
    }
  }
  return list;
}

template <class List, class Test>
std::vector<List> CUtils::GetArrList(const List& list, Test test) {
  std::vector<List> runs;
  bool inRun = false;
  for (const auto& item : list) {
    const bool passes = test(item);
    if (passes && !inRun) runs.emplace_back();
    if (passes) runs.back().push_back(item);
    inRun = passes;
  }
  return runs;
}
