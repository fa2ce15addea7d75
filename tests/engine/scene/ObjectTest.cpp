/*
 * Checks that a Ref reads as empty as soon as its object expires, even before the memory is freed,
 * and that using an empty one throws.
 */
#include "engine/scene/Object.h"

#include <gtest/gtest.h>
#include <memory>

namespace {
struct Base : Object {
  // Made public so that the test can end the object without deleting it.
  int value = 7;
  using Object::Expire;
};
struct Derived : Base {};
}  // namespace

TEST(RefTest, ReadsAsNoneFromTheEndOfItsObjectOn) {
  auto object = std::make_unique<Derived>();
  Ref<Derived> ref = object.get();
  const Ref<Base> base = ref;
  const Ref<Base> copy = base;
  EXPECT_EQ(ref->value, 7);
  EXPECT_TRUE(ref == object.get() && base == ref && ref != nullptr && ref);

  object->Expire();
  EXPECT_TRUE(!ref && !copy && ref == nullptr && base == nullptr);
  EXPECT_EQ(Ref<Derived>(object.get()), nullptr) << "no new Ref to a dead object";
  object.reset();
  EXPECT_TRUE(!ref && !copy);
  EXPECT_THROW(ref->value = 1, std::exception);
  EXPECT_THROW(*Ref<Base>(), std::exception);

  Derived other;
  ref = &other;
  // Assigning a Ref to itself must keep its object.
  ref = *&ref;
  EXPECT_EQ(ref.get(), &other);
}
