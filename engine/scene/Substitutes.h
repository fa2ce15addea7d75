#pragma once
// Classes that stand in for their base class: wherever the base would be added to an object or
// copied from a template, the subclass is made instead, with the same fields. Templates themselves
// keep the base. A fresh world has no substitutes.

#include <typeinfo>

class Component;

class Substitutes {
 public:
  using Make = Component* (*)();

  static void Set(const std::type_info& base, Make subclass);
  static void Clear();
  static Make For(const std::type_info& base);  // none for most
};
