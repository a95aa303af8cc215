/*
 * Measures letters and draws their pictures with FreeType, from rows of fonts in which the first
 * font that can draw a letter serves it. The first row opens on first use from the listed fonts,
 * and Add puts others behind it. Measures come out as shares of the letters' size and advances are
 * kept, while Draw works in pixels. All of it shares one set of faces without a lock, so calls
 * must come one at a time.
 */
#include "engine/draw/Letters.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <stdexcept>
#include <unordered_map>

#include "engine/core/Log.h"
#include "engine/data/Resources.h"

namespace engine {

namespace {

// Large enough that rounding plays no part in measures.
constexpr int measuringSize = 512;

struct Face {
  FT_Face face;
  // The size that Sized set last; 0 as long as none was set.
  int pixels = 0;
  float lift = 0;  // by which its letters come to stand on the line of the first font, in shares of the size
};

struct Row {
  std::vector<Face> faces;
  std::unordered_map<char32_t, int> servers;  // the font that serves a letter, or -1
  std::unordered_map<char32_t, float> advances;
};

struct Fonts {
  FT_Library library = nullptr;
  FT_Stroker stroker = nullptr;
  std::vector<Row> rows;
};

// Never destroyed, so the faces stay open as long as the program runs.
Fonts& Known() {
  static Fonts& fonts = *new Fonts;
  return fonts;
}

std::vector<std::string> ListedFonts() {
  const auto list = Resources::Load<TextAsset>("fonts");
  if (!list) throw std::runtime_error("there is no list of fonts among the assets");
  return FromJsonText<std::vector<std::string>>(list->text);
}

// Letters for which an empty outline is right, so that CanDraw does not take it for a lack:
// control characters, the space, the no-break space, the spaces from U+2000 on and the ideographic
// space.
bool IsBlank(char32_t letter) {
  return letter <= U' ' || letter == 0xA0 || (letter >= 0x2000 && letter <= 0x200F) || letter == 0x3000;
}

// Marks that join emoji, choose their look or colour their skin: they take neither picture nor room.
bool IsUnseen(char32_t letter) {
  return (letter >= 0x200B && letter <= 0x200F) || letter == 0x2060 || letter == 0xFEFF ||
         (letter >= 0xFE00 && letter <= 0xFE0F) || (letter >= 0x1F3FB && letter <= 0x1F3FF) ||
         (letter >= 0xE0000 && letter <= 0xE007F);
}

// Fonts claim letters for which they have nothing but an empty place, and Korean ones show a won sign for a backslash.
bool CanDraw(FT_Face face, char32_t letter) {
  // A font that has the first Hangul syllable counts as Korean; the backslash then falls to a
  // later font.
  if (letter == U'\\' && FT_Get_Char_Index(face, U'\uAC00')) return false;
  const FT_UInt glyph = FT_Get_Char_Index(face, letter);
  // Loaded in the font's own units, so no pixel size need be set. The glyph stays in the face's
  // slot, where Baseline reads it right afterwards.
  if (!glyph || FT_Load_Glyph(face, glyph, FT_LOAD_NO_SCALE)) return false;
  return IsBlank(letter) || face->glyph->outline.n_contours > 0;
}

int ServerOf(char32_t letter, Row& row) {
  if (const auto known = row.servers.find(letter); known != row.servers.end()) return known->second;
  const auto found = std::ranges::find_if(row.faces, [=](const Face& face) { return CanDraw(face.face, letter); });
  // A letter that no font has is remembered too, as -1, so the fonts are searched once for each
  // letter.
  return row.servers[letter] = found == row.faces.end() ? -1 : static_cast<int>(found - row.faces.begin());
}

FT_Face Sized(Face& face, int pixels) {
  // Sizes must be set only here, or `pixels` would no longer tell what the face has. A width of 0
  // means the same as the height.
  if (face.pixels != pixels) FT_Set_Pixel_Sizes(face.face, 0, static_cast<FT_UInt>(pixels));
  face.pixels = pixels;
  return face.face;
}

float Units(FT_Pos value, FT_Face face) { return static_cast<float>(value) / static_cast<float>(face->units_per_EM); }

// Where an "n" stands; 0 for a font without Latin letters.
float Baseline(FT_Face face) {
  if (!CanDraw(face, U'n')) return 0;
  const FT_Glyph_Metrics& n = face->glyph->metrics;
  // The top of the "n" less its height is its lower edge: 500 - 510 in a font of 1000 units to the
  // em gives -0.01.
  return Units(n.horiBearingY - n.height, face);
}

Row OpenRow(const std::vector<std::string>& files) {
  Fonts& fonts = Known();
  if (!fonts.library) {
    FT_Init_FreeType(&fonts.library);
    FT_Stroker_New(fonts.library, &fonts.stroker);
  }
  Row row;
  for (const std::string& file : files) {
    Face face{};
    // Any result but zero is a failure. The file is left out, and the next one that opens may
    // become the first font, to which the others are aligned.
    if (FT_New_Face(fonts.library, file.c_str(), 0, &face.face)) {
      Log::Warning(file + ": this font is missing or damaged");
      continue;
    }
    if (!row.faces.empty() && CanDraw(face.face, U'n'))
      face.lift = Baseline(row.faces.front().face) - Baseline(face.face);
    row.faces.push_back(face);
  }
  if (row.faces.empty()) throw std::runtime_error("no font is there to write with");
  return row;
}

Row& RowOf(int font) {
  if (Known().rows.empty()) Known().rows.push_back(OpenRow(ListedFonts()));
  // An unknown number throws. The reference holds only until Add puts in another row, which may
  // move them all.
  return Known().rows.at(static_cast<std::size_t>(font));
}

// The first of all when none has the letter.
Face& FaceOf(char32_t letter, int font) {
  Row& row = RowOf(font);
  return row.faces[static_cast<std::size_t>(std::max(ServerOf(letter, row), 0))];
}

}  // namespace

int Letters::Add(std::vector<std::string> names) {
  // Opens the game's own row first, so that it keeps number 0, the default everywhere.
  RowOf(0);
  for (const std::string& file : ListedFonts())
    std::ranges::replace(names, std::filesystem::path(file).filename().string(), file);
  Known().rows.push_back(OpenRow(names));
  return static_cast<int>(Known().rows.size()) - 1;
}

bool Letters::Has(char32_t letter, int font) { return IsUnseen(letter) || ServerOf(letter, RowOf(font)) >= 0; }

float Letters::Advance(char32_t letter, int font) {
  if (IsUnseen(letter)) return 0;
  auto& advances = RowOf(font).advances;
  if (const auto known = advances.find(letter); known != advances.end()) return known->second;
  FT_Face face = Sized(FaceOf(letter, font), measuringSize);
  FT_Load_Char(face, letter, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP);
  // FreeType gives this advance in 65536ths of a pixel: 16777216 is 256 pixels, which at size 512
  // makes 0.5.
  const float advance = static_cast<float>(face->glyph->linearHoriAdvance) / 65536 / measuringSize;
  return advances[letter] = advance;
}

float Letters::Kerning(char32_t left, char32_t right, int font) {
  Face& face = FaceOf(left, font);
  // Kerning has a meaning only within one font. Both faces come from the same row, so comparing
  // their addresses tells whether they are one.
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
  if (IsUnseen(letter)) return {};
  Face& server = FaceOf(letter, font);
  FT_Face face = Sized(server, pixels);
  if (FT_Load_Char(face, letter, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return {};
  FT_Glyph glyph = nullptr;
  // Takes a copy out of the face's slot, which the caller owns. The stroking and the rendering
  // below each replace it and free the one before, so a single FT_Done_Glyph at the end is enough.
  FT_Get_Glyph(face->glyph, &glyph);
  if (stroke > 0) {
    FT_Stroker stroker = Known().stroker;
    // The stroker counts in 64ths of a pixel: 1.25 becomes 80.
    FT_Stroker_Set(stroker, std::lround(stroke * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    // The 0 asks for the outer border, which when filled holds the letter and its outline
    // together.
    FT_Glyph_StrokeBorder(&glyph, stroker, 0, 1);
  }
  FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, 1);
  const auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(glyph);
  Picture picture;
  picture.width = static_cast<int>(bitmap->bitmap.width);
  picture.height = static_cast<int>(bitmap->bitmap.rows);
  const float lift = std::round(server.lift * static_cast<float>(pixels));
  // `top` is the height of the uppermost row above the baseline: with a top of 30 and 40 rows the
  // picture begins at -10, below the line.
  picture.place = {static_cast<float>(bitmap->left), static_cast<float>(bitmap->top - picture.height) + lift};
  picture.coverage.resize(static_cast<std::size_t>(picture.width * picture.height));
  // Row by row, since the bitmap's rows may be longer in memory than the picture is wide.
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
    // The leading bits tell how many bytes follow; -1 marks a byte that cannot begin a letter.
    const int more = byte < 0x80 ? 0 : byte >> 5 == 6 ? 1 : byte >> 4 == 14 ? 2 : byte >> 3 == 30 ? 3 : -1;
    // Keeps the payload of the first byte. For C3 A9 that is 3, and the loop makes 3 << 6 | 0x29 =
    // 0xE9, an "é".
    char32_t letter = more <= 0 ? byte : byte & (0x3F >> more);
    bool isGood = more >= 0 && i + static_cast<std::size_t>(more) < text.size();
    for (int k = 1; isGood && k <= more; ++k) {
      const auto next = static_cast<unsigned char>(text[i + static_cast<std::size_t>(k)]);
      isGood = next >> 6 == 2;
      letter = letter << 6 | (next & 0x3F);
    }
    letters.push_back(isGood ? letter : U'\uFFFD');
    // After a bad sequence it moves on by one byte only, so a good letter right behind a broken
    // beginning is still read.
    i += isGood ? static_cast<std::size_t>(more) + 1 : 1;
  }
  return letters;
}

}  // namespace engine
