#pragma once
// Members or clubs by their id, in the order in which they came, which for lists from the server is
// their ranking. Records are shared: one that is known already stays the same object and takes over
// the values of the newer copy.

#include "app/support/EncodableModel.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace KVQ::Social {

template <class Record>
class RecordTable {
 public:
  using Ptr = std::shared_ptr<Record>;
  using TemplateModel = EncodableModel::TemplateModel;

  static Ptr Decode(const Json& object, TemplateModel from = TemplateModel::Server) {
    const auto record = std::make_shared<Record>();
    record->Decode(object, from);
    return record;
  }

  Ptr Find(int id) const {
    const size_t at = IndexOf(id);
    return at < size() ? records_[at] : nullptr;
  }
  const std::vector<Ptr>& Values() const { return records_; }
  auto begin() const { return records_.begin(); }
  auto end() const { return records_.end(); }
  size_t size() const { return records_.size(); }
  bool empty() const { return records_.empty(); }

  void AddOrMerge(int id, const Ptr& record) {
    if (!record) return;
    if (const Ptr known = Find(id)) {
      if (known != record) known->Merge(*record);
      return;
    }
    ids_.push_back(id);
    records_.push_back(record);
  }
  void Remove(int id) {
    const size_t at = IndexOf(id);
    if (at == size()) return;
    ids_.erase(ids_.begin() + at);
    records_.erase(records_.begin() + at);
  }
  void Clear() {
    ids_.clear();
    records_.clear();
  }

 protected:
  // Ends at the first element that has no whole number under `key`.
  void Take(const Json& list, std::string_view key, TemplateModel from, int excludeId = -1) {
    for (const Json& element : list) {
      const int id = element[key].Int(0);
      if (id != element[key].Int(1)) return;
      if (excludeId == -1 || id != excludeId) AddOrMerge(id, Decode(element, from));
    }
  }

 private:
  size_t IndexOf(int id) const { return std::ranges::find(ids_, id) - ids_.begin(); }

  std::vector<int> ids_;
  std::vector<Ptr> records_;
};

}  // namespace KVQ::Social
