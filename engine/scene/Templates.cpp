/*
 * Reads XML into trees of template objects and keeps one result for each path, also for broken
 * files. Load looks in this store, otherwise finds the file and hands it to a Reader, which makes
 * the objects in the order of the text and puts references and events aside until Connect, when
 * the tree is complete. A `use` goes through Load again, so `loading` is a stack of the files
 * being read: it stops circles, and tells Needs whom a need belongs to. Prepare runs those needs
 * later. Faults in single elements are collected and reading goes on.
 */
#include "engine/scene/Templates.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/TreeIndex.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <map>
#include <pugixml.hpp>

namespace {

// Far beyond any screen. They stop pieces that use one another from growing without end.
constexpr size_t kMostBytes = 4 << 20;
constexpr int kMostObjects = 10'000;
constexpr int kMostDepth = 100;
constexpr size_t kMostFaults = 200;

// A leaf is 1 object, 1 deep. With two children, one of which has a child of its own, it is 1 + 1
// + 2 = 4 objects and 3 deep.
struct Measures {
  int objects = 1, depth = 1;

  explicit Measures(const SceneObject* tree) {
    for (const SceneObject* child : tree->children()) {
      const Measures below(child);
      objects += below.objects;
      depth = std::max(depth, below.depth + 1);
    }
  }
};

// ---- all files ----

struct Kept {
  std::map<std::string, SceneObject*, std::less<>> templates;  // none for broken ones
  std::vector<TemplateFault> faults;
  std::vector<std::string> loading;  // each is used by the one before
  std::map<std::string, std::map<const void*, std::function<bool()>>, std::less<>> needs;
};

Kept& AllTemplates() {
  static Kept kept;
  return kept;
}

const ResetWith resetTemplates([] {
  for (const auto& [path, object] : AllTemplates().templates)
    if (object) object->Destroy();
  AllTemplates() = {};
});

std::string Broken(std::string_view path) {
  return Concat("template \"", path, "\" is broken");
}

// None, and why, when it cannot be had.
SceneObject* Load(std::string_view path, std::string& problem) {
  const auto known = AllTemplates().templates.find(path);
  // A broken file is remembered as none: it is not read again, and its faults are logged once.
  if (known != AllTemplates().templates.end()) {
    if (!known->second) problem = Broken(path);
    return known->second;
  }
  constexpr size_t kMostFiles = 50;
  std::vector<std::string>& loading = AllTemplates().loading;
  // If "a" uses "b" and "b" uses "a", the message ends in "a > b > a". Nothing is stored here, as
  // the outer reading of "a" is still under way. A chain of 50 files stops in the same way.
  if (std::find(loading.begin(), loading.end(), path) != loading.end() ||
      loading.size() == kMostFiles) {
    problem = Concat("templates use one another in a circle: ", Join(loading, " > "), " > ", path);
    return nullptr;
  }
  const std::string file = Resources::Locate(Concat(path, ".xml"));
  const auto text = file.empty() ? std::nullopt : Files::Read(file);
  // A missing file is not remembered, so a later call looks for it again.
  if (!text) {
    problem = Concat("there is no template \"", path, "\"");
    return nullptr;
  }

  std::vector<TemplateFault> faults;
  loading.emplace_back(path);
  SceneObject* read = Templates::Read(*text, file, &faults);
  loading.pop_back();
  for (const TemplateFault& fault : faults)
    Log::Error(fault.file, ":", fault.line, ": ", fault.what);
  AllTemplates().faults.insert(AllTemplates().faults.end(), faults.begin(), faults.end());
  AllTemplates().templates.emplace(path, read);
  if (!read) problem = Broken(path);
  return read;
}

// ---- attributes of objects ----

struct Attribute {
  // Must end in a zero, as ReadPlace passes `data()` on as a C string.
  std::string_view name;
  bool (*set)(SceneObject& object, std::string_view text);
};

// `V` comes from the setter; `decay_t` makes a plain value of a const reference. On unreadable
// text the object stays as it was.
template <class V>
bool Set(SceneObject& object, std::string_view text, void (SceneObject::*setter)(V)) {
  std::decay_t<V> value{};
  if (!FromText(text, value)) return false;
  (object.*setter)(value);
  return true;
}

// In this order: anchors decide what places and sizes mean.
const Attribute kAttributes[] = {
    {"name",
     [](SceneObject& o, std::string_view text) {
       o.SetName(text);
       return !text.empty() && !Contains(text, "/");
     }},
    {"tag", [](SceneObject& o, std::string_view text) { return o.SetTag(text), true; }},
    {"layer",
     [](SceneObject& o, std::string_view text) {
       int layer;
       return FromText(text, layer) && (o.SetLayer(layer), true);
     }},
    {"active",
     [](SceneObject& o, std::string_view text) { return Set(o, text, &SceneObject::SetActive); }},
    {"anchor",
     [](SceneObject& o, std::string_view text) {
       float n[4];
       if (Vec2 point; FromText(text, point)) return o.SetAnchor(point), true;
       return NumbersFromText(text, n, 4) && (o.SetAnchors({n[0], n[1]}, {n[2], n[3]}), true);
     }},
    {"stretch",
     [](SceneObject& o, std::string_view text) {
       float n[4];
       return NumbersFromText(text, n, 4) && (o.Stretch(n[0], n[1], n[2], n[3]), true);
     }},
    {"pivot",
     [](SceneObject& o, std::string_view text) { return Set(o, text, &SceneObject::SetPivot); }},
    {"size", [](SceneObject& o,
                std::string_view text) { return Set(o, text, &SceneObject::SetSizeDelta); }},
    {"at",
     [](SceneObject& o, std::string_view text) { return Set(o, text, &SceneObject::SetAnchored); }},
    {"scale",
     [](SceneObject& o, std::string_view text) {
       float both;
       // One number serves both directions; `Vec2` below has to be named to pick between the
       // setters called SetScale.
       if (NumbersFromText(text, &both, 1)) return o.SetScale(both), true;
       return Set<Vec2>(o, text, &SceneObject::SetScale);
     }},
    {"rotation",
     [](SceneObject& o, std::string_view text) { return Set(o, text, &SceneObject::SetRotation); }},
};

// ---- one file ----

class Reader {
 public:
  Reader(std::string_view text, std::string_view file, std::vector<TemplateFault>& faults)
      : text_(text), file_(file), faults_(faults) {}

  SceneObject* Read() {
    if (text_.size() > kMostBytes || !IsUtf8(text_)) return Report(0, "is no text"), nullptr;
    pugi::xml_document document;
    const auto result =
        document.load_buffer(text_.data(), text_.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result)
      return Report(result.offset, Concat("cannot be read: ", result.description())), nullptr;
    const pugi::xml_node first = document.document_element();
    const std::string_view element = first.name();
    if (element == "object") {
      root_ = SceneObject::MakeTemplate("Object");
      ReadObject(first, root_, nullptr, 1);
    } else if (element == "use") {
      // Use needs a parent for its copy. This one is temporary, so the copy is taken out before it
      // is destroyed. Depth 0 puts the copy itself at depth 1, like an `object` at the top.
      SceneObject* outside = SceneObject::MakeTemplate("");
      root_ = Use(first, outside, 0);
      if (root_) root_->SetParent(nullptr, false);
      outside->DestroyNow();
    } else {
      Report(Offset(first), "must begin with <object> or <use>");
    }
    // Even a tree with faults is connected and returned; only one without a root counts as broken.
    if (root_) Connect();
    return root_;
  }

 private:
  // A reference or event, found once the tree is complete.
  struct Link {
    const Field* field;
    void* value;
    std::string text;
    SceneObject* from;
    SceneObject* piece;  // the innermost `use` around it
    ptrdiff_t offset;
  };

  // ---- faults ----

  static ptrdiff_t Offset(pugi::xml_node node) {
    return std::max<ptrdiff_t>(node.offset_debug(), 0);
  }

  // Long elements span lines: the one with this attribute.
  ptrdiff_t Offset(pugi::xml_node node, pugi::xml_attribute attribute) const {
    const std::string_view element = text_.substr(static_cast<size_t>(Offset(node)), 4000);
    // White space must come before the name, or "at=" would be found in "format=".
    for (const char* before : {" ", "\n", "\t"}) {
      const size_t found = element.find(Concat(before, attribute.name(), "="));
      // Not found is `npos`, which is never smaller, so the element's own offset is used. The 1
      // steps over the white space: a line break there then counts, and the line is the
      // attribute's.
      if (found < element.find('>')) return Offset(node) + static_cast<ptrdiff_t>(found) + 1;
    }
    return Offset(node);
  }

  void Report(ptrdiff_t offset, std::string what) {
    if (faults_.size() >= kMostFaults) return;
    const auto end = text_.begin() + std::clamp<ptrdiff_t>(offset, 0, std::ssize(text_));
    const auto line = 1 + std::count(text_.begin(), end, '\n');
    // The cut at 300 bytes may fall inside a character, hence the repair.
    if (what.size() > 300) what = RepairUtf8(what.substr(0, 300)) + "...";
    faults_.push_back({file_, static_cast<int>(line), std::move(what)});
  }

  // ---- objects ----

  // `object` is new, or part of a piece that is changed here.
  void ReadObject(pugi::xml_node node, SceneObject* object, SceneObject* piece, int depth) {
    ReadPlace(node, object);
    for (const pugi::xml_node child : node.children()) {
      const std::string_view name = child.name();
      if (name.empty()) {
        Report(Offset(child), "text between the elements");
      } else if (name == "object") {
        // Asked before the object is made. If it does not fit, the element is left out with all
        // inside it.
        if (Fits(child, 1, depth + 1))
          ReadObject(child, SceneObject::Make("Object", object), piece, depth + 1);
      } else if (name == "use") {
        Use(child, object, depth);
      } else if (name == "at") {
        ChangePart(child, object, piece, depth);
      } else {
        ReadComponent(child, object, piece);
      }
    }
  }

  // The count grows only on success: with 9,990 objects a piece of 20 would make 10,010 and is
  // refused, while single objects still fit after it.
  bool Fits(pugi::xml_node node, int objects, int depth) {
    const bool fits = objects_ + objects <= kMostObjects && depth <= kMostDepth;
    if (fits) objects_ += objects;
    if (!fits) Report(Offset(node), "too many objects, or too deep");
    return fits;
  }

  void ReadPlace(pugi::xml_node node, SceneObject* object) {
    // Goes by the table, not by the order in the file, so `anchor` is set before `size` and `at`
    // wherever it stands.
    for (const Attribute& known : kAttributes) {
      const auto attribute = node.attribute(known.name.data());
      if (attribute && !known.set(*object, attribute.value())) BadValue(node, attribute);
    }
    const std::string_view element = node.name();
    for (const auto attribute : node.attributes()) {
      const std::string_view name = attribute.name();
      const bool known = (element == "use" && name == "template") ||
                         (element == "at" && name == "path") ||
                         std::any_of(std::begin(kAttributes), std::end(kAttributes),
                                     [&](const Attribute& a) { return a.name == name; });
      if (!known) Report(Offset(node, attribute), Concat("<", element, "> has no ", name));
    }
  }

  void BadValue(pugi::xml_node node, pugi::xml_attribute attribute) {
    Report(Offset(node, attribute),
           Concat(attribute.name(), " cannot be \"", attribute.value(), "\""));
  }

  // The copy, or none when there is no such template or no room for it.
  SceneObject* Use(pugi::xml_node node, SceneObject* parent, int depth) {
    const std::string_view path = node.attribute("template").value();
    std::string problem;
    const SceneObject* original = Load(path, problem);
    if (!original) return Report(Offset(node), problem), nullptr;
    // What the piece needs, the template being read now needs too. Needs then adds to another
    // entry of the map, which leaves this walk undisturbed.
    for (const auto& [what, prepare] : AllTemplates().needs[std::string(path)])
      Templates::Needs(what, prepare);
    const Measures measures(original);
    if (!Fits(node, measures.objects, depth + measures.depth)) return nullptr;
    SceneObject* piece = SceneObject::Copy(original, parent);
    // The element is read onto the copy, so its attributes override those of the template, and the
    // copy is the `piece` for the links inside.
    ReadObject(node, piece, piece, depth + 1);
    return piece;
  }

  void ChangePart(pugi::xml_node node, SceneObject* object, SceneObject* piece, int depth) {
    if (!piece) return Report(Offset(node), "<at> belongs into <use>");
    const std::string_view path = node.attribute("path").value();
    SceneObject* part = object->Find(path);
    if (!part) part = object->FindBelow(path);
    if (!part) return Report(Offset(node), Concat("there is no \"", path, "\" in this piece"));
    int below = 0;
    // Steps from `object` down to the part: two levels below an object at depth 3, its contents
    // are read as at depth 5.
    for (const SceneObject* o = part; o != object; o = o->parent()) ++below;
    ReadObject(node, part, piece, depth + below);
  }

  // ---- components ----

  void ReadComponent(pugi::xml_node node, SceneObject* object, SceneObject* piece) {
    const Type* type = Type::Find(node.name());
    if (!type || !type->isComponent())
      return Report(Offset(node), Concat("there is no component ", node.name()));
    if (node.first_child()) Report(Offset(node), Concat("nothing can stand inside ", node.name()));

    // Directly in `object` a component is always added, so there can be two of one type. In `use`
    // and `at` the first that is there is changed, and one is added only if there is none.
    const bool isNew = std::string_view(node.parent().name()) == "object";
    Component* component = isNew ? nullptr : FindComponent(object, *type);
    const bool added = !component;
    if (added) component = object->Add(*type);
    for (const auto attribute : node.attributes())
      ReadField(node, attribute, component, *type, piece);
    // A component that was there before had its required fields checked when it was added.
    if (!added) return;
    type->ForEachField(type->RecordOf(component), [&](const Field& field, void*) {
      // A missing attribute has an empty value in pugixml, so an empty one counts as missing too.
      if (field.required() && !*node.attribute(field.name().c_str()).value())
        Report(Offset(node), Concat(node.name(), " needs ", field.name()));
    });
  }

  static Component* FindComponent(const SceneObject* object, const Type& type) {
    for (Component* component : object->components())
      if (Type::OfComponent(*component).Is(type)) return component;
    return nullptr;
  }

  void ReadField(pugi::xml_node node, pugi::xml_attribute attribute, Component* component,
                 const Type& type, SceneObject* piece) {
    void* record = type.RecordOf(component);
    const Field* field = type.FindField(attribute.name(), record);
    if (!field) {
      bool enabled;
      if (std::string_view(attribute.name()) != "enabled")
        return Report(Offset(node, attribute), Concat(node.name(), " has no ", attribute.name()));
      if (!FromText(attribute.value(), enabled)) return BadValue(node, attribute);
      return component->SetEnabled(enabled);
    }
    const ValueType& value = field->value();
    // For a list the kind of its items decides. Plain values are set now; references and events
    // wait for Connect, as what they name may come later in the text.
    const ValueType& single = value.item ? *value.item : value;
    if (single.kind == ValueType::kPlain) {
      if (!field->SetText(record, attribute.value())) BadValue(node, attribute);
    } else {
      links_.push_back({field, field->At(record), attribute.value(), component->object(), piece,
                        Offset(node, attribute)});
    }
  }

  // ---- references ----

  void Connect() {
    const TreeIndex index(root_);
    for (const Link& link : links_) {
      const ValueType& type = link.field->value();
      std::vector<std::string> names = Split(link.text, ",", EmptyParts::Drop);
      for (std::string& name : names) name = Trim(name);
      if (type.kind == ValueType::kReference) {
        Refer(index, link, type, link.value, Trim(link.text));
      } else if (type.kind == ValueType::kEvent) {
        for (const std::string& name : names) Listen(index, link, name);
      } else {
        // Sized before filling, so that each place from `at` exists and stays where it is.
        type.resize(link.value, names.size());
        for (size_t i = 0; i < names.size(); ++i)
          Refer(index, link, *type.item, type.at(link.value, i), names[i]);
      }
    }
  }

  SceneObject* Find(const TreeIndex& index, const Link& link, std::string_view path) {
    const auto found = index.Find(path, link.from, link.piece);
    if (!found.object)
      Report(link.offset, Concat(link.field->name(), ": there is no \"", path, "\""));
    // Reported, yet the object found is still used.
    if (found.several)
      Report(link.offset,
             Concat(link.field->name(), ": several objects are called \"", path, "\""));
    return found.object;
  }

  void Refer(const TreeIndex& index, const Link& link, const ValueType& type, void* value,
             std::string_view path) {
    // An empty text is no fault and leaves the value as it is.
    if (path.empty()) return;
    SceneObject* object = Find(index, link, path);
    if (object && !type.refer(value, object))
      Report(link.offset, Concat(link.field->name(), ": \"", path, "\" has no such component"));
  }

  void Listen(const TreeIndex& index, const Link& link, std::string_view call) {
    // Without a dot this is the size, so the whole call is the path and the function is empty.
    // "menu/door.Open" has its last dot at 9: path "menu/door", function "Open".
    const size_t dot = std::min(call.rfind('.'), call.size());
    SceneObject* object = Find(index, link, call.substr(0, dot));
    if (!object) return;
    const std::string_view function = call.substr(std::min(dot + 1, call.size()));
    for (Component* component : object->components())
      if (link.field->value().listen(link.value, component, function)) return;
    Report(link.offset, Concat(link.field->name(), ": nothing on \"", object->name(),
                               "\" has a function \"", function, "\""));
  }

  std::string_view text_;
  std::string file_;
  std::vector<TemplateFault>& faults_;
  SceneObject* root_ = nullptr;
  int objects_ = 1;
  std::vector<Link> links_;
};

}  // namespace

SceneObject* Templates::Read(std::string_view text, std::string_view file,
                             std::vector<TemplateFault>* faults) {
  std::vector<TemplateFault> found;
  SceneObject* read = nullptr;
  // `read` is assigned only when the whole reading has returned, so it is none if that is cut
  // short.
  Guard::Run(nullptr, [&] { read = Reader(text, file, found).Read(); });
  if (faults) {
    faults->insert(faults->end(), found.begin(), found.end());
  } else {
    for (const TemplateFault& f : found) Log::Error(f.file, ":", f.line, ": ", f.what);
  }
  return read;
}

SceneObject* Templates::Get(std::string_view path) {
  std::string problem;
  SceneObject* found = Load(path, problem);
  if (!found && !problem.empty()) Log::Warning(problem);
  Prepare(path);
  return found;
}

void Templates::ReadAhead(std::string_view path) {
  std::string problem;  // for whoever asks for it in earnest
  Load(path, problem);
}

void Templates::Needs(const void* what, const std::function<bool()>& prepare) {
  // With no file being read there is no template to note it under, so it is prepared at once.
  // Otherwise the innermost file gets it, and a second call with the same `what` changes nothing.
  if (AllTemplates().loading.empty()) {
    prepare();
  } else {
    AllTemplates().needs[AllTemplates().loading.back()].try_emplace(what, prepare);
  }
}

bool Templates::Prepare(std::string_view path) {
  const auto needs = AllTemplates().needs.find(path);
  if (needs == AllTemplates().needs.end()) return true;
  bool ready = true;
  // `&=` does not stop at the first that is not ready, so all get going in one call. Scenes asks
  // again every frame until all are ready, so each `prepare` has to bear repeated calls.
  for (const auto& [what, prepare] : needs->second) ready &= prepare();
  return ready;
}

std::string Templates::PathOf(const SceneObject* original) {
  // Broken templates are kept as none and skipped; otherwise a null `original` would match one of
  // them.
  for (const auto& [path, object] : AllTemplates().templates)
    if (object && object == original) return path;
  return "";
}

std::vector<TemplateFault> Templates::CheckAll() {
  std::string problem;  // among the faults as well
  // Paths go without the ending: "scenes/menu.xml" is loaded as "scenes/menu". Files read before
  // are not read again, but their faults are in the list already.
  for (const std::string& file : Resources::All())
    if (file.ends_with(".xml")) Load(file.substr(0, file.size() - 4), problem);
  std::vector<TemplateFault> faults = AllTemplates().faults;
  for (const std::string& fault : Type::Faults()) faults.push_back({"", 0, fault});
  return faults;
}
