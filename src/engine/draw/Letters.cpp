#include "engine/draw/Letters.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <cmath>
#include <cstring>
#include <filesystem>
#include <stdexcept>
#include <unordered_map>

namespace engine {

namespace {

// Large enough that rounding plays no part in measures.
constexpr int measuringSize = 512;

struct Face {
  FT_Face face;
  int pixels = 0;
};

struct Row {
  std::vector<Face> faces;
  std::unordered_map<char32_t, float> advances;
};

struct Fonts {
  FT_Library library = nullptr;
  FT_Stroker stroker = nullptr;
  std::vector<Row> rows;
};

Fonts& Known() {
  static Fonts& fonts = *new Fonts;
  return fonts;
}

std::vector<std::string> UsualFonts() {
  return {"/usr/share/fonts/truetype/woowa-bm/BMJUA_ttf.ttf", "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf"};
}

Row& RowOf(int font) {
  if (Known().rows.empty()) Letters::Open(UsualFonts());
  return Known().rows.at(static_cast<std::size_t>(font));
}

// The first font that has the letter; the first of all when none has.
Face& FaceOf(char32_t letter, int font) {
  std::vector<Face>& faces = RowOf(font).faces;
  for (Face& face : faces)
    if (FT_Get_Char_Index(face.face, letter)) return face;
  return faces.front();
}

FT_Face Sized(Face& face, int pixels) {
  if (face.pixels != pixels) FT_Set_Pixel_Sizes(face.face, 0, static_cast<FT_UInt>(pixels));
  face.pixels = pixels;
  return face.face;
}

float Units(FT_Pos value, FT_Face face) { return static_cast<float>(value) / static_cast<float>(face->units_per_EM); }

Row OpenRow(const std::vector<std::string>& files) {
  Fonts& fonts = Known();
  if (!fonts.library) {
    FT_Init_FreeType(&fonts.library);
    FT_Stroker_New(fonts.library, &fonts.stroker);
  }
  Row row;
  for (const std::string& file : files) {
    Face face{};
    if (FT_New_Face(fonts.library, file.c_str(), 0, &face.face))
      throw std::runtime_error(file + ": this font is missing or damaged");
    row.faces.push_back(face);
  }
  return row;
}

}  // namespace

void Letters::Open(const std::vector<std::string>& files) {
  Row row = OpenRow(files);
  auto& rows = Known().rows;
  if (rows.empty()) rows.emplace_back();
  for (Face& face : rows.front().faces) FT_Done_Face(face.face);
  rows.front() = std::move(row);
}

int Letters::Add(const std::vector<std::string>& files) {
  RowOf(0);
  Known().rows.push_back(OpenRow(files));
  return static_cast<int>(Known().rows.size()) - 1;
}

bool Letters::Has(char32_t letter, int font) {
  for (const Face& face : RowOf(font).faces)
    if (FT_Get_Char_Index(face.face, letter)) return true;
  return false;
}

float Letters::Advance(char32_t letter, int font) {
  auto& advances = RowOf(font).advances;
  if (const auto known = advances.find(letter); known != advances.end()) return known->second;
  FT_Face face = Sized(FaceOf(letter, font), measuringSize);
  FT_Load_Char(face, letter, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP);
  const float advance = static_cast<float>(face->glyph->linearHoriAdvance) / 65536 / measuringSize;
  return advances[letter] = advance;
}

float Letters::Kerning(char32_t left, char32_t right, int font) {
  Face& face = FaceOf(left, font);
  if (!FT_HAS_KERNING(face.face) || &face != &FaceOf(right, font)) return 0;
  FT_Vector kerning{};
  FT_Get_Kerning(face.face, FT_Get_Char_Index(face.face, left), FT_Get_Char_Index(face.face, right),
                 FT_KERNING_UNSCALED, &kerning);
  return Units(kerning.x, face.face);
}

float Letters::Ascent(int font) {
  FT_Face first = RowOf(font).faces.front().face;
  return Units(first->ascender, first);
}
float Letters::LineHeight(int font) {
  FT_Face first = RowOf(font).faces.front().face;
  return Units(first->height, first);
}

Letters::Picture Letters::Draw(char32_t letter, int pixels, float stroke, int font) {
  FT_Face face = Sized(FaceOf(letter, font), pixels);
  if (FT_Load_Char(face, letter, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return {};
  FT_Glyph glyph = nullptr;
  FT_Get_Glyph(face->glyph, &glyph);
  if (stroke > 0) {
    FT_Stroker stroker = Known().stroker;
    FT_Stroker_Set(stroker, std::lround(stroke * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph_StrokeBorder(&glyph, stroker, 0, 1);
  }
  FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, 1);
  const auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(glyph);
  Picture picture;
  picture.width = static_cast<int>(bitmap->bitmap.width);
  picture.height = static_cast<int>(bitmap->bitmap.rows);
  picture.place = {static_cast<float>(bitmap->left), static_cast<float>(bitmap->top - picture.height)};
  picture.coverage.resize(static_cast<std::size_t>(picture.width * picture.height));
  for (int row = 0; row < picture.height; ++row)
    std::memcpy(picture.coverage.data() + row * picture.width, bitmap->bitmap.buffer + row * bitmap->bitmap.pitch,
                static_cast<std::size_t>(picture.width));
  FT_Done_Glyph(glyph);
  return picture;
}

std::u32string Decode(std::string_view text) {
  std::u32string letters;
  for (std::size_t i = 0; i < text.size();) {
    const auto byte = static_cast<unsigned char>(text[i]);
    const int more = byte < 0x80 ? 0 : byte >> 5 == 6 ? 1 : byte >> 4 == 14 ? 2 : byte >> 3 == 30 ? 3 : -1;
    char32_t letter = more <= 0 ? byte : byte & (0x3F >> more);
    bool isGood = more >= 0 && i + static_cast<std::size_t>(more) < text.size();
    for (int k = 1; isGood && k <= more; ++k) {
      const auto next = static_cast<unsigned char>(text[i + static_cast<std::size_t>(k)]);
      isGood = next >> 6 == 2;
      letter = letter << 6 | (next & 0x3F);
    }
    letters.push_back(isGood ? letter : U'\uFFFD');
    i += isGood ? static_cast<std::size_t>(more) + 1 : 1;
  }
  return letters;
}

}  // namespace engine
