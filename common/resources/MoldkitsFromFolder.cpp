/*
 * Fills the component's object with copies of templates, either a whole folder at the start or
 * single ones on request. The first way runs from OnStart through Init to LoadAll, with a flag
 * that keeps Init from copying twice. CopyByType searches themes and subfolders through
 * MoldkitLoader, while CopyByName reads a single path in the folder. Both end in CopyHere, as do
 * the children that LoadAll makes.
 */
#include "common/resources/MoldkitsFromFolder.h"

#include "app/support/D.h"
#include "common/resources/WGResources.h"

#include <algorithm>

DESCRIBE(MoldkitsFromFolder, Component) {
  FIELDS(folder, allowedSubFolders, instantiateAllOnAwake, instantiateAsChild, disableByDefault,
         tagFilterMode, tagFilter);
}

// ---- the whole folder ----

void MoldkitsFromFolder::OnStart() {
  // The flag is set even when nothing was copied, so after the start Init() does nothing and
  // IsComplete() is true.
  if (instantiateAllOnAwake) Init();
  initalized_ = true;
}

void MoldkitsFromFolder::Init() {
  if (!initalized_) LoadAll();
  initalized_ = true;
}

// A direct call passes by the flag. Children are still not doubled, since a template whose name is
// found on the object is skipped, but copies at the root have no such check.
void MoldkitsFromFolder::LoadAll() {
  for (SceneObject* moldkit : WGResources::LoadAll(MoldkitLoader::ThemedFolder(folder))) {
    if (!ShouldLoadAsset(moldkit)) continue;
    if (!instantiateAsChild) {
      SceneObject::Copy(moldkit);
    } else if (!object()->Find(moldkit->name())) {
      CopyHere(moldkit, moldkit->active());
    }
  }
}

// With Exclude, a listed tag gives true on the left and false on the right, so the template is
// left out. An empty tagFilter therefore lets nothing through for Include and everything for
// Exclude.
bool MoldkitsFromFolder::ShouldLoadAsset(const SceneObject* moldkit) const {
  if (!moldkit) return false;
  if (tagFilterMode == MoldkitFilter::None) return true;
  const bool listed = std::ranges::find(tagFilter, moldkit->tag()) != tagFilter.end();
  return listed == (tagFilterMode == MoldkitFilter::Include);
}

// ---- one by one ----

// Nothing of a copy may run before its active flag is settled, and the template is not ours to
// change: so copies are made where nothing is ever active.
SceneObject* MoldkitsFromFolder::CopyHere(const SceneObject* moldkit, bool active) {
  SceneObject* const outside = SceneObject::MakeTemplate("");
  SceneObject* const copy = SceneObject::Copy(moldkit, outside);
  copy->SetActive(active);
  copy->SetLayer((object()->parent() ? object()->parent() : object())->layer());
  copy->SetParent(object(), false);
  // Only after the copy has moved out, or it would go down with its holder.
  outside->DestroyNow();
  return copy;
}

SceneObject* MoldkitsFromFolder::CopyByType(std::string_view caller, std::string_view moldkitName,
                                            bool active) {
  const SceneObject* const moldkit =
      MoldkitLoader::Search(caller, folder, moldkitName, allowedSubFolders);
  return moldkit ? CopyHere(moldkit, active) : nullptr;
}

SceneObject* MoldkitsFromFolder::CopyByName(std::string_view caller, std::string_view moldkitName) {
  const std::string path =
      folder.empty() ? std::string(moldkitName) : Concat(folder, "/", moldkitName);
  if (const SceneObject* moldkit = WGResources::Load<SceneObject>(path))
    return CopyHere(moldkit, moldkit->active());
  D::LogClientError(Concat(caller, " :: No moldkit found for type ", moldkitName,
                           ". Skipping LoadMoldkit and hoping it exists within some other window "
                           "root. Check for other errors relating to type ",
                           moldkitName));
  return nullptr;
}

// Depth first, own components before children. The first match wins, and it may sit on the object
// itself.
static Component* FindBelow(const SceneObject* object, const Type& type) {
  for (Component* component : object->components())
    if (Type::OfComponent(*component).Is(type)) return component;
  for (const SceneObject* child : object->children())
    if (Component* found = FindBelow(child, type)) return found;
  return nullptr;
}

Component* MoldkitsFromFolder::FindStricklyTypeNamedMoldkit(std::string_view moldkitName) const {
  const Type* const type = Type::Find(moldkitName);
  return type ? FindBelow(object(), *type) : nullptr;
}

Component* MoldkitsFromFolder::LoadStrictlyTypeNamedMoldkit(std::string_view moldkitName) {
  if (Component* found = FindStricklyTypeNamedMoldkit(moldkitName)) return found;
  const SceneObject* const copy = CopyByName("MoldkitFromSlots", moldkitName);
  const Type* const type = Type::Find(moldkitName);
  return copy && type ? FindBelow(copy, *type) : nullptr;
}
