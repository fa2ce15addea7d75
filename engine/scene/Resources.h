#pragma once
// The files that come with the game, found by path without ending. Several folders lie over one
// another: hand-written resources first, then what the content build made. Pictures and sounds have
// their own front doors (Sprites, Sounds); texts and templates come from here.

#include "engine/scene/SceneObject.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Resources {
 public:
  static void AddRoot(std::string_view folder);  // the first added wins
  // What comes with the game does not change while it runs, so it is walked through only once, by
  // another thread that begins now.
  static void AddLastingRoot(std::string_view folder);
  // What a build or a download has made, in thousands of files. They are asked for by their paths,
  // so `All` leaves them out.
  static void AddMadeRoot(std::string_view folder);
  static void AddRootInFront(std::string_view folder);  // For tests.
  static void ClearRoots();

  // `path` may name its ending; without one, the usual endings of the kind are tried.
  static std::optional<std::string> Text(std::string_view path);   // .txt .json .csv
  static std::optional<std::string> Bytes(std::string_view path);  // exactly this path
  static std::string Locate(std::string_view path);                // real path, empty when absent
  static bool Exists(std::string_view path);
  // Paths (without ending) of all files right below a folder with that ending, sorted.
  static std::vector<std::string> List(std::string_view folder, std::string_view ending);
  static std::vector<std::string> ListBelow(std::string_view folder, std::string_view ending);
  static std::vector<std::string> All();  // every file, with its ending, sorted
  static int Revision();                  // changes with `All`, for who keeps what was found

  // The template at `path` (".xml"): a whole tree that is never active and never changes. Read it,
  // keep it, copy it with SceneObject::Copy. None, with a log line, when absent or broken.
  static SceneObject* Template(std::string_view path);
  static bool HasTemplate(std::string_view path);
  static std::string PathOf(const SceneObject* original);  // of a template; empty for others
  static std::vector<SceneObject*> Templates(std::string_view folder);
  // Shorthand: a copy below `parent`, none when there is no such template.
  static SceneObject* Make(std::string_view path, SceneObject* parent);
  template <class T>
  static T* Make(std::string_view path, SceneObject* parent) {
    SceneObject* made = Make(path, parent);
    return made ? made->GetBelow<T>(true) : nullptr;
  }
};
