#pragma once
// A drawing, completed so that it is an SVG file that stands alone: with the shared colours that it
// names and the pictures that it takes in. README.md in content/art says how drawings are written.

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace pugi {
class xml_document;
class xml_node;
}  // namespace pugi

struct Drawing {
  std::string name;  // path below the art folder, without ending: ui/icons/gear
  std::string svg;
  float width = 0, height = 0;  // design units
  // Nine-slice borders in design units; all 0 for a plain picture.
  float left = 0, bottom = 0, right = 0, top = 0;
  bool soft = false;  // a long gradient from top to bottom that must not show steps
};

// Its functions throw std::runtime_error with the file that cannot be used and the reason.
class DrawingReader {
 public:
  DrawingReader(std::filesystem::path art, std::filesystem::path pictureSet);
  ~DrawingReader();

  // The art folders that hold drawings themselves, in order: ui, ui/buttons ...
  std::vector<std::string> Folders() const;
  // The drawings of one, without those of the folders below it, in the order of their names.
  std::vector<Drawing> Read(const std::string& folder);

  bool SetHas(const std::string& picture) const;
  // A picture of the set as it is, `size` units wide and high.
  Drawing FromSet(const std::string& picture, const std::string& name, int size);

 private:
  void ReadFile(const std::string& name, std::vector<Drawing>& drawings);
  void Add(const std::string& name, const std::string& svg, std::vector<Drawing>& drawings);
  void ReadList(const std::string& folder, std::vector<Drawing>& drawings);
  Drawing Complete(const std::string& name, const std::string& svg);
  void AddShared(pugi::xml_node root, const std::string& name);
  void PlacePictures(pugi::xml_node root, int depth);
  void Place(pugi::xml_node picture, const std::string& prefix, int depth);

  std::filesystem::path art_, set_;
  std::map<std::filesystem::path, std::unique_ptr<pugi::xml_document>> shared_;
};
