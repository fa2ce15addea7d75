/*
 * Locates people in a restaurant room, changes their pictures and finds spots that leave their
 * faces uncovered. Positions are summed up the object tree to the room, and from them come the
 * rectangles of figures and faces. Startle swaps the calm picture for the startled one and moves
 * the person; CalmDown restores the picture separately. FreePlaces reads the faces once, when it
 * is made, and Take remembers each place it hands out.
 */
#include "games/restaurant/building/Person.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Larderlux {

DESCRIBE(Person, Component) {
  FIELDS(stays);
}

// How all pictures of people are named.
static constexpr std::string_view kCalm = "-calm", kStartled = "-startled";
static constexpr Rect kInSight{-557, -720, 1114, 1418};  // between the bars of every screen

// Offsets are added from the object up to the room, without the room's own, and scale is not
// counted. A room that is no ancestor gives the sum up to the root.
Vec2 PlaceIn(const SceneObject* room, const SceneObject* object) {
  Vec2 place;
  for (; object && object != room; object = object->parent()) place = place + object->position();
  return place;
}

Rect RectIn(const SceneObject* room, const SceneObject* object) {
  const Vec2 place = PlaceIn(room, object);
  const Rect own = object->rect();
  return {place.x + own.x, place.y + own.y, own.w, own.h};
}

Rect Person::Figure(const SceneObject* room) const {
  return RectIn(room, object());
}

// The face is taken as the square at the top of the figure: 100 wide and 300 high gives the upper
// 100, while a figure wider than high counts whole.
Rect Person::Face(const SceneObject* room) const {
  Rect face = Figure(room);
  const float height = std::min(face.h, face.w);
  face.y = face.top() - height;
  face.h = height;
  return face;
}

void Person::GiveWayTo(std::string_view otherRoom) {
  constexpr std::string_view kFolder = "games/restaurant/building/", kPeople = "/people/";
  auto* const image = object()->Get<Image>();
  if (stays || !image) return;
  const std::string own = Sprites::NameOf(image->sprite());
  const size_t part = own.find(kPeople);
  if (part == std::string::npos) return;
  const std::string other = Concat(kFolder, otherRoom, own.substr(part));
  if (!Sprites::Has(other)) return;
  // The feet stay on the floor when the new picture has another height: 300 high at y 0 has its
  // feet at -150, so one 340 high moves to y 20.
  const float feet = object()->position().y - object()->height() / 2;
  image->SetSprite(other);
  image->SetNativeSize();
  object()->SetPosition({object()->position().x, feet + object()->height() / 2});
}

void Person::ChangeFace(std::string_view from, std::string_view to) {
  const auto* const image = object()->Get<Image>();
  const std::string name = image ? Sprites::NameOf(image->sprite()) : "";
  if (name.ends_with(from))
    StartRoutine(Look(Sprites::Get(Concat(name.substr(0, name.size() - from.size()), to))));
}

void Person::CalmDown() {
  ChangeFace(kStartled, kCalm);
}

Routine Person::Look(SpriteRef changed) {
  co_await While([&changed] { return !changed->texture->Prepare(); });
  object()->Get<Image>()->SetSprite(changed);
}

void Person::Startle(Vec2 noise, const SceneObject* room) {
  const auto* const image = object()->Get<Image>();
  // A second noise during the jump would take a place in mid-air for home, so it is ignored.
  if (!image || Tween::IsTweening(object(), "startled")) return;
  const std::string name = Sprites::NameOf(image->sprite());
  const Vec2 home = object()->position();
  const Vec2 own = Figure(room).centre();
  const float aside = own.x < noise.x ? -26 : 26;
  ChangeFace(kCalm, kStartled);
  const auto is = [&name](std::string_view who) { return name.find(who) != std::string::npos; };
  if (is("/people/guest-4") || stays) {
    Tween::Shake(object(), {7, 0}, 0.6f).SetName("startled");
    return;
  }
  // Not up into the blast; and the counter hides that the cook ends there.
  const float height = own.y < noise.y || is("/people/cook") ? 0 : 46;
  Tween::Jump(object(), {home.x + aside, home.y}, height, 1, 0.35f).SetName("startled");
  Tween::Move(object(), home, 0.5f).SetDelay(1.4f).SetName("startled");
}

// A person at alpha 0, himself or through a parent below the room, does not count. The room has to
// be above the person, as the walk up ends only there.
static bool IsThere(const Person* person, const SceneObject* room) {
  for (const SceneObject* part = person->object(); part != room; part = part->parent())
    if (const auto* const group = part->Get<FadeGroup>(); group && group->alpha() == 0)
      return false;
  return true;
}

std::vector<Rect> PeopleIn(const SceneObject* room, bool onlyFaces) {
  std::vector<Rect> people;
  for (const Person* const person : room->GetAllBelow<Person>(true))
    if (IsThere(person, room))
      people.push_back(onlyFaces ? person->Face(room) : person->Figure(room));
  return people;
}

// A shape with round ends is a line as thick as its height. Widening the faces by half that line
// lets one distance from the middle decide: 200 by 60 has radius 30 and widens each side by 70.
FreePlaces::FreePlaces(const SceneObject* room, Vec2 size)
    : faces_(PeopleIn(room, true)), size_(size), radius_(size.y / 2) {
  const float ends = size.x / 2 - radius_;
  for (Rect& face : faces_) face = {face.x - ends, face.y, face.w + 2 * ends, face.h};
}

float Distance(const Rect& from, Vec2 to) {
  return std::hypot(std::max({from.left() - to.x, 0.f, to.x - from.right()}),
                    std::max({from.bottom() - to.y, 0.f, to.y - from.top()}));
}

bool FreePlaces::IsFree(Vec2 place) const {
  return std::ranges::none_of(faces_,
                              [&](const Rect& face) { return Distance(face, place) < radius_; }) &&
         std::ranges::none_of(taken_, [&](Vec2 other) {
           return std::hypot(other.x - place.x, other.y - place.y) < 2 * radius_;
         });
}

// Rings 10 apart are searched outwards to 690, each starting straight below, first in the
// preferred area and then in the whole view. That view is shrunk by half the size, so 200 by 60
// keeps its middle within x -457 to 457 and y -690 to 668.
Vec2 FreePlaces::Take(Vec2 wanted, const Rect& preferred) {
  constexpr int kDirections = 64;
  const Rect anywhere{kInSight.x + size_.x / 2, kInSight.y + size_.y / 2, kInSight.w - size_.x,
                      kInSight.h - size_.y};
  for (const Rect& reach : {preferred, anywhere})
    for (float away = 0; away < 700; away += 10)
      for (int turn = 0; turn < kDirections; ++turn) {
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(turn) / kDirections;
        const Vec2 place = wanted + Vec2{std::sin(angle), -std::cos(angle)} * away;
        if (reach.Contains(place) && anywhere.Contains(place) && IsFree(place))
          return taken_.emplace_back(place);
      }
  crowded_ = true;
  return taken_.emplace_back(wanted);
}

}  // namespace Larderlux
