/*
 * Simulates sprites on the CPU and draws the whole cloud as one mesh. Burst alone adds particles
 * to live_; Play, FlyTo and ThrowOverTime go through it. OnUpdate throws what is due, moves
 * everything, drops what has outlived its life and rebuilds, and only then reports arrivals. Build
 * turns each particle's age into size, colour and place. Positions are in screen space, or in the
 * object's own space when `carried` is set, and place() has to agree with that choice.
 */
#include "engine/ui/graphics/Particles.h"

#include "engine/data/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

#include <numbers>

const bool Particles::described_ = [] {
  Describe<Particles, Graphic>("Particles")
      .Field("sprite", &Particles::sprite_)
      .Field("playing", &Particles::playing)
      .Field("rate", &Particles::rate)
      .Field("burst", &Particles::burst)
      .Field("life", &Particles::life)
      .Field("speed", &Particles::speed)
      .Field("spread", &Particles::spread)
      .Field("gravity", &Particles::gravity)
      .Field("sizeStart", &Particles::sizeStart)
      .Field("sizeEnd", &Particles::sizeEnd)
      .Field("colorEnd", &Particles::colorEnd)
      .Field("spin", &Particles::spin)
      .Field("loop", &Particles::loop)
      .Field("duration", &Particles::duration)
      .Field("carried", &Particles::carried)
      .Field("arrived", &Particles::arrived);
  return true;
}();

namespace {

constexpr int kMostAtOnce = 2000;
constexpr float kRadians = std::numbers::pi_v<float> / 180;

// What is thrown out together lies one upon the other at first: it grows while it parts.
constexpr float kGrowingSeconds = 0.12f;

Vec2 Direction(float degrees) {
  return {std::cos(degrees * kRadians), std::sin(degrees * kRadians)};
}

}  // namespace

void Particles::Play() {
  throwing_ = true;
  // Also drops the fraction left from an earlier run, so each start is alike.
  time_ = owed_ = 0;
  Burst(burst);
}

void Particles::FlyTo(SceneObject* target, int count, float seconds) {
  // Nothing would move or land while this is not running, so all arrivals are told at once: a
  // count of 3 gives 2, 1, 0.
  if (!running()) {
    while (count > 0) arrived(--count);
    return;
  }
  // Burst appends at the end and may add fewer than asked because of the cap, so the new ones are
  // found by comparing sizes.
  const size_t first = live_.size();
  Burst(count);
  const size_t thrown = live_.size() - first;
  for (size_t i = 0; i < thrown; ++i) {
    Particle& particle = live_[first + i];
    particle.flies = true;
    // targetPlace is filled by the first Move. Until then the age is 0, and Build gives the target
    // no weight.
    particle.target = target;
    // Staggers the landings: 4 thrown within 1 second live 0.7, 0.8, 0.9 and 1 second. The floor
    // keeps Build from dividing by zero.
    particle.life = std::max(seconds * (0.6f + 0.4f * float(i + 1) / float(thrown)), 0.01f);
  }
}

void Particles::SteerTo(Vec2 place) {
  for (Particle& particle : live_) {
    const float left = particle.life - particle.age;
    // Takes the share of the way that this frame has of the remaining life. With 0.5 seconds left
    // and frames of 0.1 it goes 1/5 of the way, then 1/4 of the rest, and so on, which makes even
    // steps towards a place at rest.
    if (left > 0) particle.at = Lerp(particle.at, place, std::min(Time::delta() / left, 1.f));
  }
  if (!live_.empty()) Rebuild();
}

void Particles::Burst(int count) {
  StableRandom& random = Random();
  const Rect rect = object()->rect();
  // A carried particle stays in the object's own coordinates, so scale becomes 1 and up 90 degrees
  // here; place() applies the object's matrix when drawing.
  const Matrix world = carried ? Matrix{} : object()->world();
  const float scale = Vec2{world.a, world.b}.Length();
  const float up = std::atan2(world.d, world.c) / kRadians;
  // Keeps live_ at or below kMostAtOnce. When it is full the count is 0 and the loop does not run.
  count = std::min(count, kMostAtOnce - static_cast<int>(live_.size()));
  for (int i = 0; i < count; ++i) {
    const Vec2 from{random.FloatFromTo(rect.x, rect.right()),
                    random.FloatFromTo(rect.y, rect.top())};
    Particle particle;
    particle.at = world.Apply(from);
    // The spread is centred on up: 360 gives up to 180 degrees to either side.
    particle.speed = Direction(up + spread * random.FloatFromTo(-0.5f, 0.5f)) *
                     (speed * scale * random.FloatFromTo(0.75f, 1.25f));
    particle.age = 0;
    particle.life = std::max(life * random.FloatFromTo(0.75f, 1.25f), 0.01f);
    particle.rotation = spin != 0 ? random.FloatFromTo(0, 360) : 0;
    particle.spin = spin * random.FloatFromTo(-1, 1);
    particle.scale = scale;
    live_.push_back(particle);
  }
  Rebuild();
}

void Particles::ThrowOverTime(float seconds) {
  time_ += seconds;
  // Whole particles are thrown and the fraction waits: a rate of 30 over 0.05 seconds owes 1.5, so
  // one goes out and 0.5 stays for the next frame.
  owed_ += rate * seconds;
  const int due = static_cast<int>(owed_);
  owed_ -= static_cast<float>(due);
  if (due > 0) Burst(due);
  if (time_ < duration) return;
  if (loop) {
    // Starts the next round from zero; what the last frame ran past the duration is not carried
    // over.
    time_ = 0;
    Burst(burst);
  } else {
    throwing_ = false;
  }
}

void Particles::Move(Particle& particle, float seconds) const {
  particle.age += seconds;
  particle.at += particle.speed * seconds;
  particle.rotation += particle.spin * seconds;
  if (particle.flies) {
    // The floor of 0 keeps a frame longer than a third of a second from turning the speed around.
    particle.speed *= std::max(1 - 3 * seconds, 0.f);  // bursts, then hangs in the air for a moment
    if (const SceneObject* target = particle.target) {
      particle.targetPlace = target->ToWorld(target->rect().centre());
    }
  } else {
    // Scaled like the starting speed, so the path keeps its shape when the object is larger or
    // smaller.
    particle.speed.y -= gravity * particle.scale * seconds;
  }
}

void Particles::OnEnabled() {
  Graphic::OnEnabled();
  if (playing) Play();
}

void Particles::OnUpdate() {
  const float seconds = Time::delta();
  if (throwing_) ThrowOverTime(seconds);
  if (live_.empty()) return;

  int onTheirWay = 0, there = 0;
  for (Particle& particle : live_) {
    Move(particle, seconds);
    // Counted before the erase below, with the opposite of its test, so each flying particle is
    // either still on its way or landed in this frame. With 3 on their way and 2 landed, the
    // listeners hear 4, then 3.
    if (particle.flies) ++(particle.age < particle.life ? onTheirWay : there);
  }
  std::erase_if(live_, [](const Particle& p) { return p.age >= p.life; });
  Rebuild();
  // Last, because a listener may throw out more or switch this off.
  while (there > 0) arrived(onTheirWay + --there);
}

void Particles::OnDisabled() {
  Graphic::OnDisabled();
  // Counted before live_ is cleared and kept in a local, so the calls at the end do not depend on
  // members that a listener may change.
  int onTheirWay = static_cast<int>(
      std::count_if(live_.begin(), live_.end(), [](const Particle& p) { return p.flies; }));
  live_.clear();
  throwing_ = false;
  Rebuild();
  while (onTheirWay > 0) arrived(--onTheirWay);
}

void Particles::Build(Mesh& mesh, const Rect&) {
  if (!sprite_ || sprite_->size.y <= 0) return;
  Mesh one;
  const float aspect = sprite_->size.x / sprite_->size.y;
  // A quad of height 1 around the origin, so the sizes below are heights and the width follows the
  // sprite's aspect.
  sprite_->AddPlain(one, {-aspect / 2, -0.5f, aspect, 1});
  for (const Particle& particle : live_) {
    // Most of the change comes late, so that they are seen for longer, and the pull of the target
    // grows.
    const float age = particle.age / particle.life, t = particle.flies ? 0 : age * age;
    // Flying particles have t = 0 and keep their starting colour and size. For the others t is
    // 0.25 at half their life, so a size from 40 to 0 is still 30.
    for (Vertex& vertex : one.vertices) vertex.color = Lerp(Color{}, colorEnd, t);
    // The pull is the cube of the age: 1/8 of the way at half the life, and all of it at the end,
    // wherever the particle has drifted.
    const Vec2 at =
        particle.flies ? Lerp(particle.at, particle.targetPlace, age * age * age) : particle.at;
    const float grown = particle.flies ? 1 : std::min(particle.age / kGrowingSeconds, 1.f);
    const Vec2 right =
        Direction(particle.rotation) * (Lerp(sizeStart, sizeEnd, t) * particle.scale * grown);
    // The second axis is the first turned by 90 degrees, so one vector holds both rotation and
    // size.
    mesh.Append(one, {right.x, right.y, -right.y, right.x, at.x, at.y});
  }
}
