#pragma once
// The window and the graphics card behind it. The main loop opens one and each frame calls
// `Begin`, `Draw` for the recorded lists, and `Present`. There is one at a time.

#include "engine/draw/DrawList.h"
#include "engine/draw/ScreenFit.h"

#include <memory>
#include <optional>
#include <string>

struct RendererOptions {
  std::string title;
  std::string application;        // its name in the task bar, and for the desktop's sound mixer
  int width = 540, height = 960;  // window units; a dense screen has more pixels
  bool fitDisplay = false;        // smaller, in the same shape, where the display has no room
  bool grow = false;              // and larger on a display on which it would be tiny
  bool resizable = true;
  bool hidden = false;  // for tests and machines; with SDL_VIDEODRIVER=offscreen no display needed
  bool vsync = true;
};

class Renderer {
 public:
  // None, with a log line, when there is no way to draw.
  static std::unique_ptr<Renderer> Open(const RendererOptions& options);
  // The open one, or none.
  static Renderer* current();
  // Whether there is a graphics card to bring pictures to. A hidden window opens it only for its
  // first picture: a driver costs more than all else that a start does.
  static bool hasCard();
  ~Renderer();

  void SetTitle(const std::string& title);
  void SetIcon(const Picture& icon);
  bool hidden() const { return canvas_ != nullptr; }
  bool hasDriver() const;  // for graphics; without one SDL draws by itself
  // In window units, as the player left it; none while it fills the display.
  std::optional<Vec2> windowSize() const;
  void SwitchFullScreen();  // and back

  void Resize(int width, int height);
  // For tests. In pixels; phones report them.
  void SetInsets(const ScreenInsets& insets);
  // Follows the window; read it at the start of each frame.
  const ScreenFit& fit() const { return fit_; }
  // From a pointer event's window position to design units.
  Vec2 ToDesign(Vec2 windowPosition) const;

  void Begin(const Color& background = {0, 0, 0, 1});
  // What becomes of things whose texture is still on its way.
  enum class Late { kWaitFor, kLeaveOut };
  void Draw(const DrawList& list, Late late = Late::kWaitFor);
  void Present();

  // Draws a list into a target texture instead of the screen, cleared to `background` before. Begin
  // the list with `ScreenFit::For({width, height}, {}, size)` to show a space of `size` units.
  // Allowed at any time, also between `Begin` and `Present`.
  void DrawInto(Texture& target, const DrawList& list, const Color& background = {0, 0, 0, 0});

  // What has been drawn since `Begin`; call it before `Present`.
  Picture Screenshot();
  // What a target texture holds.
  Picture Read(Texture& target);

  // Of the frame being drawn, or the last one.
  int drawCalls() const { return drawCalls_; }  // For tests.
  int triangles() const { return triangles_; }  // For tests.

 private:
  friend class Texture;
  struct Native;
  Renderer();
  void UpdateFit();
  void SetTarget(Texture* target);
  void Clear(const Color& background);

  std::unique_ptr<Native> native_;
  ScreenFit fit_;
  ScreenInsets insets_;
  Texture* target_ = nullptr;  // none: the screen
  TextureRef canvas_;          // stands for the screen of a hidden window
  int drawCalls_ = 0, triangles_ = 0;
};
