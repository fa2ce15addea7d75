/*
 * Lists a tree once, parents before children, and answers searches by name from that list.
 * Whatever lies below an object has consecutive numbers, and each name keeps its numbers in
 * ascending order, so a search reads one slice of one name's numbers. The index holds pointers to
 * the objects and views of their names, so the tree must stay as it is while the index is in use.
 */
#include "engine/scene/TreeIndex.h"

#include "engine/scene/SceneObject.h"

#include <algorithm>

TreeIndex::TreeIndex(SceneObject* root) {
  Add(root, 0);
}

void TreeIndex::Add(SceneObject* object, int depth) {
  const size_t number = entries_.size();
  entries_.push_back({object, number, 0, depth});
  numbers_[object] = number;
  named_[object->name()].push_back(number);
  for (SceneObject* child : object->children()) Add(child, depth + 1);
  // Goes by number, since the children's entries may have moved the vector. For A with children B
  // (holding C) and D: A is 0 to 4, B 1 to 3, C 2 to 3, D 3 to 4.
  entries_[number].end = entries_.size();
}

TreeIndex::Found TreeIndex::Find(std::string_view path, SceneObject* from,
                                 SceneObject* piece) const {
  SceneObject* root = entries_.front().object;
  work_ += 1 + root->children().size();
  // The work adds up over all searches of this index; once over the limit, each later one finds
  // nothing.
  if (work_ > kMostWork) return {};
  if (piece)
    if (const Found found = Nearest(path, from, piece); found.object) return found;
  if (SceneObject* exact = root->Find(path)) {
    const std::vector<SceneObject*>& siblings = exact->parent()->children();
    work_ += siblings.size();
    return {exact, std::any_of(siblings.begin(), siblings.end(), [&](const SceneObject* other) {
              return other != exact && other->name() == exact->name();
            })};
  }
  return Nearest(path, from, root);
}

// Looks below `from`, then below what is around it, up to `last`.
TreeIndex::Found TreeIndex::Nearest(std::string_view path, SceneObject* from,
                                    const SceneObject* last) const {
  // Climbs only while nothing is found, so the smallest surrounding subtree with a match wins.
  // `from` must belong to the indexed tree, else at() throws.
  for (const SceneObject* top = from; top; top = top->parent()) {
    const Found found = Below(entries_[numbers_.at(top)], path);
    if (found.object || top == last) return found;
  }
  return {};
}

TreeIndex::Found TreeIndex::Below(const Entry& top, std::string_view path) const {
  const size_t slash = std::min(path.find('/'), path.size());
  const auto named = named_.find(path.substr(0, slash));
  if (named == named_.end()) return {};

  const std::vector<size_t>& numbers = named->second;
  Found found;
  int depth = 0;
  for (auto n = std::lower_bound(numbers.begin(), numbers.end(), top.number);
       n != numbers.end() && *n < top.end; ++n) {
    const Entry& entry = entries_[*n];
    work_ += 1 + (slash < path.size() ? entry.object->children().size() : 0);
    if (work_ > kMostWork) return {};
    if (found.object && entry.depth > depth) continue;
    SceneObject* object =
        slash == path.size() ? entry.object : entry.object->Find(path.substr(slash + 1));
    if (!object) continue;
    if (found.object && entry.depth == depth) {
      found.several = true;
      continue;
    }
    // Also clears `several`: with matches at depths 4, 4 and 3, the third replaces the first and
    // stands alone.
    found = {object};
    depth = entry.depth;
  }
  return found;
}
