#pragma once
// Finds objects of a finished tree by name, for the references in templates: the nearest to the one
// that asks. It reads the tree once, so that thousands of references cost little.

#include <string_view>
#include <unordered_map>
#include <vector>

class SceneObject;

class TreeIndex {
 public:
  explicit TreeIndex(SceneObject* root);

  struct Found {
    SceneObject* object = nullptr;
    bool several = false;  // others are just as near
  };
  // First inside `piece` (if any), then at that path below the root, then anywhere.
  Found Find(std::string_view path, SceneObject* from, SceneObject* piece) const;

 private:
  struct Entry {
    SceneObject* object;
    size_t number;  // in tree order; all below it follow up to `end`
    size_t end;
    int depth;
  };
  void Add(SceneObject* object, int depth);
  Found Nearest(std::string_view path, SceneObject* from, const SceneObject* last) const;
  Found Below(const Entry& top, std::string_view path) const;

  // A hostile text asks for thousands of names that thousands share; then the search gives up.
  static constexpr size_t kMostWork = 50'000'000;
  mutable size_t work_ = 0;

  std::vector<Entry> entries_;
  std::unordered_map<const SceneObject*, size_t> numbers_;
  std::unordered_map<std::string_view, std::vector<size_t>> named_;
};
