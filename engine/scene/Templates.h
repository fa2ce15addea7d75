#pragma once
// Reads a template: a text file (XML) that a person writes, with an object tree, the components on
// each object, and their fields by name. Use Resources::Template to get one; this header is for the
// reader itself and for the test that checks every template. The format:
//
//   <object name="Menu" size="900 1200" anchor="0.5 0.5" pivot="0.5 1" at="0 -40">
//     <Image sprite="ui/card" color="#ffffff"/>            a component, with its fields
//     <MenuPopup title="Card/Title" close="Close"/>        references: by name or path below the
//                                                          root; "a, b, c" for a list
//     <use template="ui/roundButton" name="Close" at="380 560">     a copy of a shared piece
//       <Button clicked="Menu.Close"/>                     sets fields of the piece's own Button,
//                                                          and calls MenuPopup's function Close
//       <at path="Icon"><Image sprite="ui/icons/close"/></at>       the same deeper in the piece
//     </use>
//     <object name="Row" stretch="40 0 40 0" active="false"/>
//   </object>
//
// A whole template may be a <use> as well: another piece with changes.
//
// Attributes of object, use and at: name, tag, layer, active, at ("x y" from the anchor), size ("w
// h"; beyond the span, where anchors span), anchor ("x y", or "x y x y" for a span), stretch ("left
// bottom right top": fills the parent), pivot, scale, rotation. Lengths are design units, y grows
// upwards. Every component takes enabled="false".
//
// A reference is found, in this order: in the `use` that it stands in, at that path below the root,
// or by name at any depth, nearest to its own object first. A component that the piece lacks is
// added to it; an event of the piece calls what the piece says and what the `use` says.
//
// Whatever does not fit (unknown type or field, bad value, missing required reference) is reported
// with file and line; the rest of the template still works.

#include <functional>
#include <string>
#include <string_view>
#include <vector>

class SceneObject;

struct TemplateFault {
  std::string file;
  int line = 0;
  std::string what;
};

class Templates {
 public:
  // The template of a file, read once and kept; see Resources::Template.
  static SceneObject* Get(std::string_view path);
  // Only reads it, so that a later Get is quick: what it needs is not prepared.
  static void ReadAhead(std::string_view path);
  static std::string PathOf(const SceneObject* original);
  // For fields that name something slow to load, such as art. `prepare` starts the loading and says
  // whether it is over; it is called whenever the template now being read is asked for, or at once
  // when none is.
  static void Needs(const void* what, const std::function<bool()>& prepare);
  // Prepares all that a template needs, if it has been read. True when all is there.
  static bool Prepare(std::string_view path);
  // Reads every template there is, for the test that wants none of them broken.
  static std::vector<TemplateFault> CheckAll();

  // None when the text is no template at all. Never throws, whatever the text. Without a list,
  // faults go to the log. The tree lives until it is destroyed.
  static SceneObject* Read(std::string_view text, std::string_view file,
                           std::vector<TemplateFault>* faults = nullptr);
};
