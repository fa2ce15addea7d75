/*
 * Opens the one SDL window with its renderer and draws recorded lists into it. `Open` starts the
 * video system, makes the window and, unless it is hidden, the renderer; the destructor takes them
 * down in reverse. A frame goes through `Begin`, which notes lost textures and measures the window
 * anew, then `Draw`, then `Present`. A hidden window draws into a canvas texture, which
 * `SetTarget` puts in wherever the screen is asked for. Colours are blended premultiplied by
 * alpha, and `Read` turns them back to straight ones.
 */
#include "engine/draw/Renderer.h"

#include "engine/data/Log.h"
#include "engine/draw/CutTriangles.h"
#include "engine/draw/Native.h"

#include <cstddef>

namespace {

Renderer* current = nullptr;

// SDL takes its slow software renderer when a driver has no display, unless told otherwise.
SDL_Renderer* CreateRenderer(SDL_Window* window, Uint32 flags) {
  // A driver named in the hint is left to SDL, even the software one, which the search below would
  // pass over.
  if (SDL_GetHint(SDL_HINT_RENDER_DRIVER)) return SDL_CreateRenderer(window, -1, flags);
  for (int i = 0; i < SDL_GetNumRenderDrivers(); ++i) {
    SDL_RendererInfo info;
    if (SDL_GetRenderDriverInfo(i, &info) != 0 || !(info.flags & SDL_RENDERER_ACCELERATED))
      continue;
    if (SDL_Renderer* renderer = SDL_CreateRenderer(window, i, flags)) return renderer;
  }
  // The last resort may be the software renderer. It gets no flags, so a wish for vsync is dropped
  // here.
  return SDL_CreateRenderer(window, -1, 0);
}

// In the middle of what panels and docks leave free. Some desktops put the title bar above the
// place asked for and others push the window down by it, so there is room for a large one on both
// sides.
SDL_Rect PlaceFor(const RendererOptions& options) {
  constexpr int kTitleBar = 40;
  if (options.hidden) return {0, 0, 16, 16};  // it is never drawn into, see Resize
  SDL_Rect free;
  if (!options.fitDisplay || SDL_GetDisplayUsableBounds(0, &free) != 0)
    return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width, options.height};
  // With 1040 units free and a window of 540 x 960, `room` is 1040 - 80 = 960, so it keeps its
  // size and stands 40 below the top of the free area. The floor of 1 keeps a tiny display from
  // giving a height of zero or less.
  const int room = std::max(free.h - 2 * kTitleBar, 1);
  const int wanted = options.grow ? std::max(options.height, free.h * 3 / 5) : options.height;
  // The third bound is the height at which the window would be as wide as the free area. The width
  // then follows from the height, so the shape is kept up to rounding.
  const int height = std::min({wanted, room, free.w * options.height / options.width});
  const int width = height * options.width / options.height;
  return {free.x + (free.w - width) / 2, free.y + (free.h - height) / 2, width, height};
}

void DrawTriangles(SDL_Renderer* renderer, SDL_Texture* texture, std::span<const Vertex> vertices,
                   std::span<const int> indices) {
  // The colours are handed over in place through a cast, so both types must have the same size.
  // The vertex size serves as the stride for position, colour and uv alike.
  static_assert(sizeof(Rgba) == sizeof(SDL_Color));
  const Vertex* const first = vertices.data();
  const int failed = SDL_RenderGeometryRaw(
      renderer, texture, &first->position.x, sizeof(Vertex),
      reinterpret_cast<const SDL_Color*>(&first->color), sizeof(Vertex), &first->uv.x,
      sizeof(Vertex), int(vertices.size()), indices.data(), int(indices.size()), sizeof(int));
  if (failed) Log::Error("Not drawn: ", SDL_GetError());
}

}  // namespace

// SDL may call an event watch from another thread, so this does no more than raise a flag that
// `Begin` picks up. SDL ignores what a watch returns.
int Renderer::Native::WatchForLoss(void* native, SDL_Event* event) {
  auto* card = static_cast<Native*>(native);
  if (event->type == SDL_RENDER_DEVICE_RESET || event->type == SDL_RENDER_TARGETS_RESET) {
    card->lost = true;
  }
  return 0;
}

Renderer::Renderer() : native_(std::make_unique<Native>()) {}

Renderer* Renderer::current() {
  return ::current;
}

std::unique_ptr<Renderer> Renderer::Open(const RendererOptions& options) {
  if (::current) {
    Log::Error("There is a window already");
    return nullptr;
  }
  SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
  // Null takes back the "offscreen" that an earlier hidden window has set.
  SDL_SetHint(SDL_HINT_VIDEODRIVER, options.hidden ? "offscreen" : nullptr);
  if (!options.application.empty()) {
    // The 0 keeps a value that the environment already has. Names and hints must be in place
    // before the video system starts, as its drivers read them then.
    for (const char* name : {"SDL_VIDEO_X11_WMCLASS", "SDL_VIDEO_WAYLAND_WMCLASS"})
      SDL_setenv(name, options.application.c_str(), 0);
    SDL_SetHint(SDL_HINT_APP_NAME, options.application.c_str());
  }
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
    Log::Error("No video: ", SDL_GetError());
    return nullptr;
  }
  // Without a display SDL takes this one by itself, and the game would run where nobody sees it.
  if (!options.hidden && !SDL_getenv("SDL_VIDEODRIVER") &&
      std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
    Log::Error("There is no display to open a window on");
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return nullptr;
  }

  // From here on a plain return cleans up: the destructor frees what has been made and gives back
  // the video system. Before this line each failure after the start must do so itself.
  std::unique_ptr<Renderer> opened(new Renderer);
  Native& card = *opened->native_;
  const Uint32 flags = SDL_WINDOW_ALLOW_HIGHDPI | (options.resizable ? SDL_WINDOW_RESIZABLE : 0) |
                       (options.hidden ? SDL_WINDOW_HIDDEN : 0);
  const SDL_Rect place = PlaceFor(options);
  card.window = SDL_CreateWindow(options.title.c_str(), place.x, place.y, place.w, place.h, flags);
  // A hidden window gets no renderer here, so the code that follows must do without one.
  if (!card.window || (!options.hidden && !card.OpenCard(options.vsync))) {
    Log::Error("No window to draw in: ", SDL_GetError());
    return nullptr;
  }
  static unsigned sessions = 0;
  card.session = ++sessions;
  // The session sits above the lower 16 bits, which count the losses. The second window starts at
  // 131072 and its first loss makes 131073, so epochs of different windows stay apart for up to
  // 65535 losses each.
  card.epoch = card.session << 16;
  // The watch keeps the address of `card`, which the destructor must take off the list before
  // `native_` goes.
  SDL_AddEventWatch(Native::WatchForLoss, &card);

  ::current = opened.get();
  // The hidden window itself is just 16 x 16; the wanted size goes to the canvas.
  if (options.hidden) opened->Resize(options.width, options.height);
  opened->UpdateFit();
  return opened;
}

bool Renderer::hasCard() {
  return ::current && ::current->native_->renderer;
}

bool Renderer::Native::OpenCard(bool vsync) {
  renderer = CreateRenderer(window, vsync ? SDL_RENDERER_PRESENTVSYNC : 0);
  if (!renderer) return false;
  SDL_RendererInfo info;
  software = SDL_GetRendererInfo(renderer, &info) == 0 && (info.flags & SDL_RENDERER_SOFTWARE);
  // The source colour counts in full because it is already multiplied by its alpha. With 0.3 at
  // alpha 0.5 over 0.8, the normal mode gives 0.3 + 0.8 * 0.5 = 0.7, and multiply 0.3 * 0.8 + 0.8
  // * 0.5 = 0.64.
  const auto blend = [](SDL_BlendFactor source) {
    const SDL_BlendFactor rest = SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA;
    return SDL_ComposeCustomBlendMode(source, rest, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                      rest, SDL_BLENDOPERATION_ADD);
  };
  // Setting the mode doubles as a test: a renderer that cannot do custom blending refuses it, and
  // both modes then keep their initial values.
  if (SDL_SetRenderDrawBlendMode(renderer, blend(SDL_BLENDFACTOR_ONE)) == 0) {
    normal = blend(SDL_BLENDFACTOR_ONE);
    multiply = blend(SDL_BLENDFACTOR_DST_COLOR);
  } else {
    Log::Warning("Drawing without a graphics card: slow, and soft edges look harder");
  }
  // No display sets the pace of a hidden window, and frames would pile up in a slow driver.
  if (SDL_GetWindowFlags(window) & SDL_WINDOW_HIDDEN)
    finish = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
  return true;
}

Renderer::~Renderer() {
  if (::current == this) {
    // The canvas must go while its renderer is alive; as a member it would otherwise be freed
    // after this body. A window that failed to open never became current and has neither canvas
    // nor watch.
    canvas_.reset();
    SDL_DelEventWatch(Native::WatchForLoss, native_.get());
    ::current = nullptr;
  }
  if (native_->renderer) SDL_DestroyRenderer(native_->renderer);
  if (native_->window) SDL_DestroyWindow(native_->window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Renderer::hasDriver() const {
  return !native_->software;
}

void Renderer::SetTitle(const std::string& title) {
  SDL_SetWindowTitle(native_->window, title.c_str());
}

void Renderer::SetIcon(const Picture& icon) {
  // The surface borrows the icon's pixels without writing to them. SDL makes its own copy for the
  // window, so the surface can be freed at once.
  SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormatFrom(
      const_cast<Rgba*>(icon.data()), icon.width(), icon.height(), 32,
      icon.width() * int(sizeof(Rgba)), SDL_PIXELFORMAT_RGBA32);
  if (surface) SDL_SetWindowIcon(native_->window, surface);
  SDL_FreeSurface(surface);
}

std::optional<Vec2> Renderer::windowSize() const {
  constexpr Uint32 kFills = SDL_WINDOW_FULLSCREEN_DESKTOP | SDL_WINDOW_MAXIMIZED;
  // The desktop flag contains the plain full screen bit, so the mask catches both kinds.
  if (canvas_ || SDL_GetWindowFlags(native_->window) & kFills) return std::nullopt;
  int width = 0, height = 0;
  SDL_GetWindowSize(native_->window, &width, &height);
  return Vec2{float(width), float(height)};
}

void Renderer::SwitchFullScreen() {
  const bool full = SDL_GetWindowFlags(native_->window) & SDL_WINDOW_FULLSCREEN;
  SDL_SetWindowFullscreen(native_->window, full ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void Renderer::Resize(int width, int height) {
  // Nobody keeps the pixels of a hidden window, so those are drawn into a texture.
  if (SDL_GetWindowFlags(native_->window) & SDL_WINDOW_HIDDEN) {
    canvas_ = Texture::Target(width, height);
  } else {
    SDL_SetWindowSize(native_->window, width, height);
  }
  UpdateFit();
}

void Renderer::SetInsets(const ScreenInsets& insets) {
  insets_ = insets;
  UpdateFit();
}

void Renderer::UpdateFit() {
  int width = 0, height = 0;
  if (canvas_) {
    width = canvas_->width(), height = canvas_->height();
  } else {
    // This counts pixels, not window units. If it fails, the sizes stay 0 and `ScreenFit::For`
    // raises them to 1.
    SDL_GetRendererOutputSize(native_->renderer, &width, &height);
  }
  fit_ = ScreenFit::For({static_cast<float>(width), static_cast<float>(height)}, insets_);
}

Vec2 Renderer::ToDesign(Vec2 windowPosition) const {
  int width = 0, height = 0;
  SDL_GetWindowSize(native_->window, &width, &height);
  // Positions on a canvas are pixels already, and a window without size would mean dividing by
  // zero. Otherwise window units become pixels first: at 540 units for 1080 pixels, x = 100
  // becomes 200.
  if (canvas_ || width <= 0 || height <= 0) return fit_.ToDesign(windowPosition);
  return fit_.ToDesign(windowPosition *
                       Vec2{fit_.pixels.x / float(width), fit_.pixels.y / float(height)});
}

void Renderer::SetTarget(Texture* target) {
  // Keeps the target as asked for, before the canvas takes the place of null. Callers can so save
  // `target_` and pass it back later.
  target_ = target;
  if (!target) target = canvas_.get();
  // Must come before `renderer` is read in the next line, which would still be null if this call
  // is what opens it.
  void* const texture = target ? target->native() : nullptr;  // may open the card
  SDL_SetRenderTarget(native_->renderer, static_cast<SDL_Texture*>(texture));
}

void Renderer::Begin(const Color& background) {
  // Reading and clearing in one step keeps a loss that is reported meanwhile for the next frame.
  if (native_->lost.exchange(false)) {
    ++native_->epoch;  // textures notice it when they are next drawn
    Log::Info("The graphics card lost its textures");
  }
  UpdateFit();
  drawCalls_ = triangles_ = 0;
  SetTarget(nullptr);
  Clear(background);
}

void Renderer::Clear(const Color& background) {
  // White at alpha 0.5 is stored as 0.5 in all four channels, as the blend modes expect.
  const Rgba c = Color{background.r * background.a, background.g * background.a,
                       background.b * background.a, background.a};
  SDL_RenderSetClipRect(native_->renderer, nullptr);
  SDL_SetRenderDrawColor(native_->renderer, c.r, c.g, c.b, c.a);
  SDL_RenderClear(native_->renderer);
}

void Renderer::Draw(const DrawList& list, Late late) {
  list.Sort();
  SDL_Renderer* renderer = native_->renderer;
  // Null at first, so the first batch drawn sets its clip whatever an earlier list has left.
  const DrawList::Bounds* clip = nullptr;
  for (const DrawList::Batch& batch : list.batches_) {
    SDL_Texture* texture = nullptr;
    if (batch.texture) {
      // Leaving out asks `Prepare` first, so that `native` is not called for a texture that is not
      // ready.
      if (late == Late::kLeaveOut && !batch.texture->Prepare()) continue;
      texture = static_cast<SDL_Texture*>(batch.texture->native());
      if (!texture) continue;
    }
    if (!clip || !(*clip == batch.clip)) {
      clip = &batch.clip;
      const SDL_Rect area{int(clip->left), int(clip->top), int(clip->right - clip->left),
                          int(clip->bottom - clip->top)};
      SDL_RenderSetClipRect(renderer, &area);
    }
    // SDL takes the mode from the texture if there is one, and from the renderer otherwise, so it
    // has to be set on the right one.
    const SDL_BlendMode mode = batch.blend == Blend::Multiply ? native_->multiply : native_->normal;
    if (texture) {
      SDL_SetTextureBlendMode(texture, mode);
    } else {
      SDL_SetRenderDrawBlendMode(renderer, mode);
    }

    const std::span vertices(&list.sortedVertices_[batch.firstVertex], size_t(batch.vertexCount));
    const std::span indices(&list.sortedIndices_[batch.firstIndex], size_t(batch.indexCount));
    if (texture && native_->software) {
      const Vec2 size{float(batch.texture->width()), float(batch.texture->height())};
      const CutTriangles cut(vertices, indices, size);
      DrawTriangles(renderer, texture, cut.vertices, cut.indices);
    } else {
      DrawTriangles(renderer, texture, vertices, indices);
    }
    ++drawCalls_;
    // Counts the triangles of the list, not those that `CutTriangles` makes of them.
    triangles_ += batch.indexCount / 3;
  }
}

void Renderer::DrawInto(Texture& target, const DrawList& list, const Color& background) {
  if (!target.isTarget() || !target.native()) return;
  // Put back at the end, so a call in the middle of a frame returns to the screen, the canvas or
  // another target. Its batches count towards the frame's numbers.
  Texture* before = target_;
  SetTarget(&target);
  Clear(background);
  Draw(list);
  SetTarget(before);
}

void Renderer::Present() {
  if (canvas_) {
    // A canvas is not shown, so the batched commands are only sent off. `finish`, where the driver
    // offers it, then waits until they are done.
    SDL_RenderFlush(native_->renderer);
    if (native_->finish) native_->finish();
  } else {
    SDL_RenderPresent(native_->renderer);
  }
}

Picture Renderer::Screenshot() {
  Picture picture(int(fit_.pixels.x), int(fit_.pixels.y));
  SDL_RenderReadPixels(native_->renderer, nullptr, SDL_PIXELFORMAT_RGBA32, picture.data(),
                       picture.width() * int(sizeof(Rgba)));
  // The alpha left by blending means nothing on a screen and would make the picture translucent.
  for (int i = 0; i < picture.width() * picture.height(); ++i) picture.data()[i].a = 255;
  return picture;
}

Picture Renderer::Read(Texture& target) {
  if (!target.isTarget() || target.lost()) return {};
  Picture picture(target.width(), target.height());
  Texture* before = target_;
  SetTarget(&target);
  SDL_RenderReadPixels(native_->renderer, nullptr, SDL_PIXELFORMAT_RGBA32, picture.data(),
                       picture.width() * int(sizeof(Rgba)));
  SetTarget(before);
  for (int i = 0; i < picture.width() * picture.height(); ++i) {
    Rgba& p = picture.data()[i];  // back to straight alpha
    // Zero cannot be divided by, and full alpha changes nothing. Otherwise red 64 at alpha 128
    // becomes 64 / 128 = 0.5.
    if (p.a == 0 || p.a == 255) continue;
    const float unit = 1.f / p.a;
    p = Color{p.r * unit, p.g * unit, p.b * unit, p.a / 255.f};
  }
  return picture;
}
