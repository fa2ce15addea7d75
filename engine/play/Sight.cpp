#include "engine/play/Sight.h"

#include "engine/scene/Scenes.h"
#include "engine/ui/Screen.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "engine/ui/touch/Pointer.h"

#include <algorithm>

static std::vector<Vec2> GridOn(const SceneObject* object) {
  constexpr float kParts[] = {0.5f, 0.25f, 0.75f, 0.05f, 0.95f};
  const Rect rect = object->rect();
  std::vector<Vec2> places;
  for (float y : kParts) {
    for (float x : kParts)
      places.push_back(object->ToWorld({rect.x + rect.w * x, rect.y + rect.h * y}));
  }
  return places;
}

Sight::Sight() {
  for (const Scene* scene : Scenes::all()) {
    for (SceneObject* root : scene->roots()) order_.Add(root);
  }
  order_.Finish();

  for (size_t i = 0; i < order_.items().size(); ++i) {
    const DrawOrder::Item& item = order_.items()[i];
    const auto places = GridOn(item.graphic->object());
    const bool shows =
        item.state.alpha > 0 && std::any_of(places.begin(), places.end(), [&](Vec2 at) {
          return Screen::visible().Contains(at) && order_.Shows(item, at);
        });
    if (!shows) continue;
    for (const SceneObject* o = item.graphic->object(); o; o = o->parent()) front_[o] = i;
  }
  for (const Scene* scene : Scenes::all()) {
    for (SceneObject* root : scene->roots()) Collect(root, "");
  }
}

void Sight::Collect(SceneObject* object, const std::string& above) {
  if (!front_.contains(object)) return;
  const std::string path = above + object->name();
  const int number = ++paths_[path];
  const std::string own = number == 1 ? path : Concat(path, "[", number, "]");
  all_.push_back({object, own});
  for (SceneObject* child : object->children()) Collect(child, own + "/");
}

// ---- by name ----

const Sight::Seen* Sight::Front(const std::vector<const Seen*>& found) const {
  const auto behind = [this](const Seen* a, const Seen* b) {
    return front_.at(a->object) < front_.at(b->object);
  };
  const auto front = std::max_element(found.begin(), found.end(), behind);
  return front == found.end() ? nullptr : *front;
}

const Sight::Seen* Sight::Find(std::string_view what) const {
  if (what.starts_with('"')) return FindText(what);
  std::vector<const Seen*> found;
  const std::string deeper = Concat("/", what);
  for (const Seen& seen : all_) {
    if (seen.path == what) return &seen;
    if (seen.path.ends_with(deeper)) found.push_back(&seen);
  }
  return Front(found);
}

// Some looks set their titles between bullets: "SHOP" finds "•SHOP•" as well.
static bool Reads(std::string_view shown, std::string_view text) {
  constexpr std::string_view kBullet = "•";
  if (shown.starts_with(kBullet) && shown.ends_with(kBullet) && !text.starts_with(kBullet))
    shown = shown.substr(kBullet.size(), shown.size() - 2 * kBullet.size());
  return !text.empty() && shown == text;
}

static bool AnyOf(const SceneObject* object, const auto& fits) {
  const auto& children = object->children();
  return object->active() &&
         (fits(object) || std::any_of(children.begin(), children.end(),
                                      [&](const auto* child) { return AnyOf(child, fits); }));
}

bool Sight::MayFind(std::string_view what) {
  const bool quoted = what.starts_with('"');
  std::string_view name = what.substr(quoted ? 1 : what.rfind('/') + 1);
  name = name.substr(0, quoted ? name.rfind('"') : name.find('['));
  const auto fits = [&](const SceneObject* object) {
    return quoted ? Reads(TextOf(object), name) : object->name().starts_with(name);
  };
  for (const Scene* scene : Scenes::all())
    for (const SceneObject* root : scene->roots())
      if (AnyOf(root, fits)) return true;
  return false;
}

const Sight::Seen* Sight::FindText(std::string_view quoted) const {
  const size_t end = quoted.rfind('"');
  if (end == 0) return nullptr;
  const std::string_view text = quoted.substr(1, end - 1);
  const std::string_view rest = quoted.substr(end + 1);
  std::vector<const Seen*> found;
  for (const Seen& seen : all_) {
    if (Reads(TextOf(seen.object), text)) found.push_back(&seen);
  }
  if (rest.empty()) return Front(found);
  size_t number = 0;
  const bool numbered = rest.starts_with('[') && rest.ends_with(']') &&
                        FromText(rest.substr(1, rest.size() - 2), number);
  return numbered && number > 0 && number <= found.size() ? found[number - 1] : nullptr;
}

std::string Sight::TextOf(const SceneObject* object) {
  const auto* label = object->Get<Label>();
  if (!label) return "";
  const std::string& text = label->text();
  if (!label->rich()) return text;
  // Signs that look like tags but are none show as they stand.
  constexpr std::string_view kTags[] = {"b", "size", "color", "sprite", "br"};
  std::string plain;
  for (size_t at = 0; at < text.size(); ++at) {
    const size_t end = text[at] == '<' ? text.find('>', at) : text.npos;
    std::string_view tag;
    if (end != text.npos) tag = std::string_view(text).substr(at + 1, end - at - 1);
    if (tag.starts_with('/')) tag.remove_prefix(1);
    tag = tag.substr(0, tag.find_first_of("= /"));
    if (std::find(std::begin(kTags), std::end(kTags), tag) == std::end(kTags)) {
      plain += text[at];
      continue;
    }
    if (tag == "br") plain += ' ';
    at = end;
  }
  return plain;
}

std::string Sight::SpriteOf(const SceneObject* object) {
  const auto* image = object->Get<Image>();
  return image && image->sprite() ? Sprites::NameOf(image->sprite()) : "";
}

Json Sight::ValueOf(const SceneObject* object) {
  if (const auto* toggle = object->Get<Toggle>()) return toggle->on();
  if (const auto* slider = object->Get<Slider>()) return slider->value();
  const auto* image = object->Get<Image>();
  return image && image->kind() == ImageKind::Filled ? Json(image->fill()) : Json();
}

// ---- by touch ----

static bool Answers(const Component* component) {
  if (!component->running()) return false;
  if (const auto* control = dynamic_cast<const Control*>(component)) return control->answers();
  return dynamic_cast<const PressHandler*>(component) ||
         dynamic_cast<const ClickHandler*>(component) ||
         dynamic_cast<const DragHandler*>(component);
}

static bool HasControl(const SceneObject* object) {
  return object->Get<Control>() != nullptr;
}

bool Sight::IsTouchable(const SceneObject* object) {
  const auto& components = object->components();
  return std::any_of(components.begin(), components.end(), Answers);
}

static bool InOrAround(const SceneObject* object, const SceneObject* other) {
  return other == object || other->IsBelow(object) || object->IsBelow(other);
}

std::string Sight::Cover(const SceneObject* object) const {
  if (!Input::on()) return "input is switched off";
  std::string cover = "out of sight";
  for (Vec2 place : GridOn(object)) {
    if (!Screen::visible().Contains(place)) continue;
    const Graphic* const hit = Screen::Hit(place);
    // Through a gap in it a finger meets what lies behind.
    const auto& items = order_.items();
    const auto item = std::ranges::find(items, hit, &DrawOrder::Item::graphic);
    if (!hit || InOrAround(object, hit->object()) ||
        size_t(item - items.begin()) < front_.at(object))
      return "";
    cover = "covered by " + hit->object()->Path();
  }
  return cover;
}

Sight::Reach Sight::Touch(SceneObject* object) const {
  Reach reach{object->worldRect().centre(), ""};
  const auto blame = [&reach](Vec2 place, const std::string& obstacle) {
    if (reach.obstacle.empty()) reach = {place, obstacle};
  };
  if (!Input::on()) return {reach.place, "input is switched off"};

  for (Vec2 place : GridOn(object)) {
    if (!Screen::visible().Contains(place)) continue;
    const Graphic* hit = Screen::Hit(place);
    if (hit && !InOrAround(object, hit->object())) {
      blame(place, "covered by " + hit->object()->Path());
      continue;
    }
    const SceneObject* answering = hit ? hit->object() : nullptr;
    while (answering && !IsTouchable(answering) && !HasControl(answering)) {
      answering = answering->parent();
    }
    if (!answering) {
      blame(place, "nothing there answers a touch");
    } else if (!IsTouchable(answering)) {
      blame(place, answering->Path() + " is switched off");
    } else if (InOrAround(object, answering)) {
      return {place, ""};
    } else {
      blame(place, answering->Path() + " is touched instead");
    }
  }
  blame(reach.place, "out of sight");
  return reach;
}
