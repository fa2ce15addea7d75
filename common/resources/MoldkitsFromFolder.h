#pragma once
// Stands on an object and fills it from one folder of templates: with copies of all of them when it
// starts, or one by one when somebody asks. Window managers, event lists and the sound controller
// get their parts through it.

#include "common/resources/MoldkitLoader.h"
#include "engine/data/Names.h"
#include "engine/scene/Component.h"

#include <string>
#include <string_view>
#include <vector>

enum class MoldkitFilter { None = 0, Include = 10, Exclude = 20 };
ENUM_NAMES(MoldkitFilter, None, Include, Exclude)

class MoldkitsFromFolder : public Component {
 public:
  std::string folder;                          // in the game's folder
  std::vector<std::string> allowedSubFolders;  // in the game's folder, too; for loads by type
  bool instantiateAllOnAwake = true;
  bool instantiateAsChild = true;  // otherwise all of them become roots of the scene
  bool disableByDefault = true;    // what is loaded by type begins inactive
  MoldkitFilter tagFilterMode = MoldkitFilter::None;
  std::vector<std::string> tagFilter;

  // Copies the whole folder, unless that has already happened.
  void Init();
  bool IsComplete() const { return initalized_; }
  void LoadAll();
  bool ShouldLoadAsset(const SceneObject* moldkit) const;

  // The T of a new copy of the template named after T; unless `allowMultiple`, that of a child
  // which is there already. None, with an error in the log, when there is no such template.
  template <class T>
  T* LoadStrictlyTypeNamedMoldkit(bool allowMultiple = false) {
    if (!allowMultiple)
      for (SceneObject* child : object()->children())
        if (T* found = child->Get<T>()) return found;
    SceneObject* const copy = CopyByType("MoldkitFromSlots.LoadStrictlyTypeNamedMoldkit()",
                                         TypeName<T>(), !disableByDefault);
    return copy ? copy->Get<T>() : nullptr;
  }
  // The same by a type's name, which may be anywhere below already.
  Component* LoadStrictlyTypeNamedMoldkit(std::string_view moldkitName);
  Component* FindStricklyTypeNamedMoldkit(std::string_view moldkitName) const;
  // Nothing calls this yet. The T of a new copy of any template in the folder.
  template <class T>
  T* LoadLooselyNamedMoldkit(std::string_view moldkitName) {
    SceneObject* const copy = CopyByName("MoldkitFromFolder", moldkitName);
    return copy ? copy->Get<T>() : nullptr;
  }
  // A new copy of the template of that name. Nothing of an inactive one has run yet. None, with an
  // error in the log that begins with `caller`, when there is no such template.
  SceneObject* CopyByType(std::string_view caller, std::string_view moldkitName, bool active);

  void OnStart() override;

 private:
  SceneObject* CopyByName(std::string_view caller, std::string_view moldkitName);
  SceneObject* CopyHere(const SceneObject* moldkit, bool active);

  bool initalized_ = false;
};
