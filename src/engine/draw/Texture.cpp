#include "engine/draw/Texture.h"

#include <SDL.h>
#include <SDL_opengl.h>

#include <algorithm>
#include <string_view>

namespace engine {

// SDL asks OpenGL for textures in an order of colours that a processor which draws fills the screen with two to three
// times slower. So this one makes its storage itself, with the few calls that it takes.
namespace {

struct OpenGl {
  template <class Function>
  static Function* Load(const char* name) {
    return reinterpret_cast<Function*>(SDL_GL_GetProcAddress(name));
  }
  decltype(glPixelStorei)* store = Load<decltype(glPixelStorei)>("glPixelStorei");
  decltype(glTexImage2D)* make = Load<decltype(glTexImage2D)>("glTexImage2D");
  decltype(glTexSubImage2D)* write = Load<decltype(glTexSubImage2D)>("glTexSubImage2D");
};

// While it lives, the texture is the one that OpenGL speaks of. SDL notes both its begin and its end: it would
// otherwise draw with this texture where it believes another to be bound.
class Bound {
 public:
  explicit Bound(SDL_Texture* texture) : texture_(texture) {
    SDL_GL_BindTexture(texture, nullptr, nullptr);
    gl.store(GL_UNPACK_ALIGNMENT, 1);
    gl.store(GL_UNPACK_ROW_LENGTH, 0);
  }
  ~Bound() { SDL_GL_UnbindTexture(texture_); }
  Bound(const Bound&) = delete;

  const OpenGl gl;

 private:
  SDL_Texture* texture_;
};

bool IsOpenGl(SDL_Renderer* renderer) {
  SDL_RendererInfo info;
  return SDL_GetRendererInfo(renderer, &info) == 0 && std::string_view(info.name) == "opengl";
}

}  // namespace

int LongestArea(SDL_Renderer* renderer) {
  if (!IsOpenGl(renderer)) return 0;
  GLint most[2]{};
  OpenGl::Load<decltype(glGetIntegerv)>("glGetIntegerv")(GL_MAX_VIEWPORT_DIMS, most);
  return std::min(most[0], most[1]);
}

bool IsProcessor(SDL_Renderer* renderer) {
  SDL_RendererInfo info{};
  SDL_GetRendererInfo(renderer, &info);
  if (!IsOpenGl(renderer)) return info.flags & SDL_RENDERER_SOFTWARE;
  const auto* driver = reinterpret_cast<const char*>(OpenGl::Load<decltype(glGetString)>("glGetString")(GL_RENDERER));
  return driver && std::string_view(driver).starts_with("llvmpipe");
}

Texture::Texture(SDL_Renderer* renderer, int width, int height) : isOpenGl_(IsOpenGl(renderer)) {
  // SDL's own storage is then never used: the smallest will do.
  texture_ = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_BGRA32, SDL_TEXTUREACCESS_STATIC, isOpenGl_ ? 1 : width,
                               isOpenGl_ ? 1 : height);
  SDL_SetTextureScaleMode(texture_, SDL_ScaleModeLinear);
  if (isOpenGl_)
    Bound(texture_).gl.make(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV, nullptr);
}

Texture::~Texture() { SDL_DestroyTexture(texture_); }

void Texture::Write(int x, int y, const Pixels& pixels) {
  if (isOpenGl_) {
    Bound(texture_).gl.write(GL_TEXTURE_2D, 0, x, y, pixels.width, pixels.height, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV,
                             pixels.colors);
    return;
  }
  const SDL_Rect spot{x, y, pixels.width, pixels.height};
  SDL_UpdateTexture(texture_, &spot, pixels.colors, pixels.width * 4);
}

}  // namespace engine
