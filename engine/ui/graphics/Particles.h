#pragma once
// Many small sprites that burst or stream out of an object's rectangle: sparkles, confetti, leaves.
// Coins and stars can also fly to a target, such as the counter that grows with each arrival.

#include "engine/ui/Sprites.h"
#include "engine/ui/graphics/Graphic.h"

#include <vector>

class Particles : public Graphic {
 public:
  const SpriteRef& sprite() const { return sprite_; }
  void SetSprite(SpriteRef sprite) { ChangeShape(sprite_, sprite); }

  // Throws out `burst` at once and `rate` a second for `duration` seconds; again and again if
  // `loop`.
  void Play();
  void Stop() { throwing_ = false; }  // what is in the air lives on
  void Burst(int count);

  // Throws out `count` that gather at the target, one after the other, within `seconds`. `arrived`
  // tells how many are still on their way; it comes for each, also when the object is switched off
  // in between or was from the start.
  void FlyTo(SceneObject* target, int count, float seconds);
  Event<int> arrived;

  // Moves all in the air so far towards a place on the screen that, asked in each frame, every one
  // is there when its life ends.
  void SteerTo(Vec2 place);

  bool playing = true;  // by itself, whenever the object appears
  // Changes count from the next particle on.
  float rate = 0;  // a second
  int burst = 0;
  float life = 1;      // seconds; this and the speed differ by up to a quarter
  float speed = 200;   // units a second
  float spread = 360;  // degrees around the object's upward direction
  float gravity = 0;   // units a second, each second
  float sizeStart = 40, sizeEnd = 0;
  Color colorEnd{1, 1, 1, 0};  // besides `color`
  float spin = 0;              // degrees a second, either way
  bool loop = true;
  float duration = 1;
  // What is in the air goes where the object goes, as smoke does in a room that slides in. Not for
  // what flies to a target.
  bool carried = false;

  size_t count() const { return live_.size(); }                                 // in the air
  Vec2 position(size_t index) const { return place().Apply(live_[index].at); }  // on the screen

  void OnEnabled() override;
  void OnUpdate() override;
  void OnDisabled() override;

 protected:
  void Build(Mesh& mesh, const Rect& rect) override;
  TextureRef texture() const override { return sprite_ ? sprite_->texture : nullptr; }
  Matrix place() const override { return carried ? Graphic::place() : Matrix{}; }

 private:
  static const bool described_;
  struct Particle {
    Vec2 at, speed;  // on the screen, or of the object that carries it
    float age, life;
    float rotation, spin;
    float scale;         // of the object when it was thrown out
    bool flies = false;  // to a target
    Ref<SceneObject> target;
    Vec2 targetPlace;  // kept when the target is gone
  };

  void ThrowOverTime(float seconds);
  void Move(Particle& particle, float seconds) const;

  SpriteRef sprite_;
  bool throwing_ = false;
  float time_ = 0;  // of this round
  float owed_ = 0;  // parts of a particle that are not thrown yet
  std::vector<Particle> live_;
};
