/*
 * Lets a Ref outlast its object: both share a small Life record, deleted by whichever goes last.
 */
#include "engine/scene/Object.h"

#include <stdexcept>
#include <string>

class DeadRef : public std::logic_error {
  using std::logic_error::logic_error;
};

Object::~Object() {
  Expire();
  if (!life_) return;
  life_->object = nullptr;
  if (life_->holders == 0) delete life_;
}

void Object::Expire() {
  expired_ = true;
  if (life_) life_->alive = false;
}

RefBase::RefBase(Object* object) {
  if (!object || !object->alive()) return;
  if (!object->life_) object->life_ = new Life{object, true, 0};
  life_ = object->life_;
  ++life_->holders;
}

void RefBase::Release() {
  // Without holders the record still stays while the object stands, because the object points to
  // it and reuses it for later Refs.
  if (life_ && --life_->holders == 0 && !life_->object) delete life_;
}

void RefBase::ThrowDead(const char* type) {
  throw DeadRef(std::string("used a Ref whose object is gone or was never set: ") + type);
}
