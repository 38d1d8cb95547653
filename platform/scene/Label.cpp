/*
 * Turns UTF-8 text into placed glyphs and draws them as tinted quads. Requests and results share
 * one Layout: setters that change measures store a value and run layout(), which decodes, wraps,
 * aligns and sets the content size; draw() later reads the stored pens. Font keeps advances and
 * glyph textures per file and size, filled on first use and shared between labels. A strip label
 * takes cells from one picture instead, so a font or a strip must be set before layout() runs.
 */
#include "platform/scene/Label.h"

#include "platform/base/Files.h"
#include "platform/render/Texture.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>

namespace {
constexpr float Raster = 2; // glyphs are drawn at twice their size: sharp on phones, smooth when scaled
constexpr int Border = 1;   // transparent pixels around a glyph, so that filtering rounds its edge
constexpr int Unit = 64;    // the font library counts in 64ths of a pixel
constexpr int LargestFont = 512;

struct GlyphPicture {
    RefPtr<Texture> texture; // null for blanks
    Rect place;              // from the pen on the baseline, y up
};

// A font file at one size.
class Font {
public:
    static Font *find(const std::string &file, float size); // null when missing
    float ascent() const { return ascent_; }
    float lineHeight() const { return lineHeight_; }
    float advance(char32_t c);
    const GlyphPicture &picture(char32_t c, int outline);

private:
    struct Face {
        std::string bytes; // read from as long as the face lives
        FT_Face face = nullptr;
    };
    static FT_Library library();
    bool load(char32_t c);
    GlyphPicture render(char32_t c, int outline);
    FT_Face face_ = nullptr;
    float size_ = 0, ascent_ = 0, lineHeight_ = 0;
    std::map<char32_t, float> advances_;
    // The outline width is part of the key because a stroked glyph is a different bitmap. Blanks
    // are stored too, with a null texture.
    std::map<std::pair<char32_t, int>, GlyphPicture> pictures_;
};

FT_Library Font::library() {
    static FT_Library made = [] {
        FT_Library library = nullptr;
        return FT_Init_FreeType(&library) ? nullptr : library;
    }();
    return made;
}

Font *Font::find(const std::string &file, float size) {
    // Kept for good, and never destroyed: glyph pictures may outlive every other static.
    static auto &faces = *new std::map<std::string, Face>;
    // Map entries don't move when others are added, so returned pointers stay valid.
    static auto &fonts = *new std::map<std::pair<std::string, float>, Font>;
    // The negated test refuses NaN as well, which as a key would upset the map's order.
    if (!(size > 0) || size > LargestFont) return nullptr;
    const auto known = fonts.find({file, size});
    if (known != fonts.end()) return &known->second;
    if (!faces.contains(file)) {
        auto bytes = Files::read(file);
        if (!bytes || !library()) return nullptr;
        // The bytes go to their final place first, because FreeType goes on reading the font from
        // this memory.
        Face &face = faces[file];
        face.bytes = std::move(*bytes);
        if (FT_New_Memory_Face(library(), reinterpret_cast<const FT_Byte *>(face.bytes.data()),
                               static_cast<FT_Long>(face.bytes.size()), 0, &face.face)) {
            faces.erase(file);
            return nullptr;
        }
    }
    Font &font = fonts[{file, size}];
    font.face_ = faces[file].face;
    font.size_ = size;
    const float em = size / static_cast<float>(std::max<int>(1, font.face_->units_per_EM));
    font.ascent_ = static_cast<float>(font.face_->ascender) * em;
    font.lineHeight_ = static_cast<float>(font.face_->ascender - font.face_->descender) * em;
    return &font;
}

// Sizes of one file share a face, so the size is set before each load, and the glyph must be used
// before the next load overwrites the face's slot. Size 12 asks for 12 * 2 * 64 = 1536. Embedded
// bitmaps are refused because the stroker needs outlines.
bool Font::load(char32_t c) {
    return !FT_Set_Char_Size(face_, 0, std::lround(size_ * Raster * Unit), 72, 72) &&
           !FT_Load_Char(face_, c, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP);
}

float Font::advance(char32_t c) {
    const auto known = advances_.find(c);
    if (known != advances_.end()) return known->second;
    // A 16.16 fixed-point count of raster pixels: 1310720 is 20 pixels, or 10 label units.
    const float units = load(c) ? static_cast<float>(face_->glyph->linearHoriAdvance) / 65536 / Raster : 0;
    return advances_[c] = units;
}

const GlyphPicture &Font::picture(char32_t c, int outline) {
    const auto known = pictures_.find({c, outline});
    return known != pictures_.end() ? known->second : pictures_[{c, outline}] = render(c, outline);
}

GlyphPicture Font::render(char32_t c, int outline) {
    FT_Glyph glyph = nullptr;
    if (!load(c) || FT_Get_Glyph(face_->glyph, &glyph)) return {};
    if (outline > 0) {
        FT_Stroker stroker = nullptr;
        if (!FT_Stroker_New(library(), &stroker)) {
            FT_Stroker_Set(stroker, std::lround(static_cast<float>(outline) * Raster * Unit), FT_STROKER_LINECAP_ROUND,
                           FT_STROKER_LINEJOIN_ROUND, 0);
            // Takes the outer border only, which gives a filled, fattened glyph and not a ring;
            // draw() lays the plain glyph over it.
            FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
            FT_Stroker_Done(stroker);
        }
    }
    GlyphPicture made;
    // On success the bitmap replaces the outline glyph, so the one FT_Done_Glyph below frees
    // whichever is held.
    if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true)) {
        const auto *bitmap = reinterpret_cast<FT_BitmapGlyph>(glyph);
        const int rows = static_cast<int>(bitmap->bitmap.rows), columns = static_cast<int>(bitmap->bitmap.width);
        if (rows > 0 && columns > 0) {
            const int width = columns + 2 * Border, height = rows + 2 * Border;
            // White throughout with the coverage in alpha, so the vertex colour alone decides the
            // tint.
            std::vector<std::uint8_t> rgba(static_cast<std::size_t>(width) * height * 4, 255);
            for (int y = 0; y < height; ++y)
                for (int x = 0; x < width; ++x) {
                    const int fromX = x - Border, fromY = y - Border;
                    const bool inside = fromX >= 0 && fromX < columns && fromY >= 0 && fromY < rows;
                    rgba[(static_cast<std::size_t>(y) * width + x) * 4 + 3] =
                        inside ? bitmap->bitmap.buffer[fromY * bitmap->bitmap.pitch + fromX] : 0;
                }
            made.texture = Texture::create(width, height, std::move(rgba));
            // The bitmap's top counts up from the baseline to its first row. With top 20 and 24
            // rows the lower edge is 20 + 1 - 26 = -5 pixels, or -2.5 units.
            made.place = {static_cast<float>(bitmap->left - Border) / Raster,
                          static_cast<float>(bitmap->top + Border - height) / Raster,
                          static_cast<float>(width) / Raster, static_cast<float>(height) / Raster};
        }
    }
    FT_Done_Glyph(glyph);
    return made;
}

// Malformed input is dropped: a sequence cut short yields nothing, and the byte that interrupted
// it is read as a new lead.
std::u32string decodeUtf8(std::string_view text) {
    std::u32string result;
    for (std::size_t i = 0; i < text.size();) {
        const auto lead = static_cast<unsigned char>(text[i++]);
        int more = lead < 0x80 ? 0 : lead >> 5 == 6 ? 1 : lead >> 4 == 14 ? 2 : lead >> 3 == 30 ? 3 : -1;
        if (more < 0) continue; // a stray byte
        // Keeps the lead's payload bits. With two bytes to follow the mask is 0x0f, so E2 82 AC
        // gives 2, then 0x82, then 0x20AC.
        char32_t c = more ? lead & (0x3f >> more) : lead;
        for (; more > 0 && i < text.size() && (text[i] & 0xc0) == 0x80; --more) c = c << 6 | (text[i++] & 0x3f);
        if (more == 0) result += c;
    }
    return result;
}

// Scripts that are written without spaces may break anywhere.
bool breaksAnywhere(char32_t c) { return c >= 0x2e80 && c < 0xfb00; }

Color mixed(Color color, const Node &node) {
    const Color tint = node.getDisplayedColor();
    const auto part = [](int a, int b) { return static_cast<std::uint8_t>(a * b / 255); };
    return {part(color.r, tint.r), part(color.g, tint.g), part(color.b, tint.b),
            part(color.a, node.getDisplayedOpacity())};
}

// Picture rows run downwards while place has y up, so the top corners take part.y and the bottom
// ones part.top().
void drawPicture(Renderer &renderer, const Transform &transform, Texture *texture, const Rect &place, const Rect &part,
                 Color color) {
    const Quad quad{{place.x, place.top(), 0, color, part.x, part.y},
                    {place.x, place.y, 0, color, part.x, part.top()},
                    {place.right(), place.top(), 0, color, part.right(), part.y},
                    {place.right(), place.y, 0, color, part.right(), part.top()}};
    renderer.drawQuads(texture, BlendFunc::Normal, &quad, 1, transform);
}
} // namespace

struct Label::Layout {
    // What was asked for.
    Font *font = nullptr;
    RefPtr<SpriteFrame> strip;
    Size cell;
    char first = '0';
    int outline = 0;
    Color outlineColor = Color::Black, shadowColor = Color::Black;
    Vec2 shadowOffset;
    bool shadow = false;
    float kerning = 0, maxLineWidth = 0;
    Size box;
    HAlign horizontal = HAlign::Left;
    VAlign vertical = VAlign::Top;

    // What came of it.
    struct Placed {
        char32_t c;
        Vec2 pen;
    };
    // In text order, one for each character except newlines, spaces included; layout() relies on
    // this when it cuts to the shown part.
    std::vector<Placed> glyphs;

    float advance(char32_t c) const { return font ? font->advance(c) : inStrip(c) ? cell.width : 0; }
    // A strip 120 wide with cells of 12 has 10 columns, so from '0' on, '9' is inside and ':' is
    // not. The first test keeps the subtraction from wrapping round.
    bool inStrip(char32_t c) const {
        const float columns = std::floor(strip->getRect().width / cell.width);
        return c >= static_cast<unsigned char>(first) && static_cast<float>(c - first) < columns;
    }
    // Trailing spaces don't count, so a wrapped line aligns by what is visible. Three characters
    // of width 10 with kerning 1 take 32.
    float width(std::u32string_view line) const {
        while (!line.empty() && line.back() == ' ') line.remove_suffix(1);
        float sum = line.empty() ? 0 : kerning * static_cast<float>(line.size() - 1);
        for (const char32_t c : line) sum += advance(c);
        return sum;
    }
    std::vector<std::u32string_view> wrap(std::u32string_view text, float limit) const;
};

// Greedy wrapping; a limit of 0 breaks at newlines only. The lines are views, so the text must
// outlive them. With advances of 10 and limit 45, "aa bb" overflows at the last b (40 + 10), ends
// the line at the split after the space and carries the first b over with pen 10.
std::vector<std::u32string_view> Label::Layout::wrap(std::u32string_view text, float limit) const {
    std::vector<std::u32string_view> lines;
    std::size_t start = 0, split = 0; // the line's begin; the last place in it where it may end
    float pen = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '\n') {
            lines.push_back(text.substr(start, i - start));
            start = split = i + 1;
            pen = 0;
            continue;
        }
        if (i > start && (text[i - 1] == ' ' || breaksAnywhere(text[i]) || breaksAnywhere(text[i - 1]))) split = i;
        const float next = advance(text[i]);
        // A space may hang over the limit, since width() ignores it at the end. Requiring i >
        // start leaves at least one character on a line, however narrow the limit.
        if (limit > 0 && i > start && text[i] != ' ' && pen + next > limit) {
            const std::size_t end = split > start ? split : i; // a word longer than the line is cut
            lines.push_back(text.substr(start, end - start));
            start = split = end;
            pen = 0;
            for (std::size_t k = start; k < i; ++k) pen += advance(text[k]) + kerning;
        }
        pen += next + kerning;
    }
    lines.push_back(text.substr(start));
    return lines;
}

Label::Label() : layout_(std::make_unique<Layout>()) { setAnchorPoint({0.5f, 0.5f}); }
// Defined here because the unique_ptr can only delete Layout where the type is complete.
Label::~Label() = default;

Label *Label::create(const FontConfig &font, std::string_view text, HAlign align, float maxLineWidth) {
    return createRef<Label>(font, text, align, maxLineWidth);
}

bool Label::init(const FontConfig &font, std::string_view text, HAlign align, float maxLineWidth) {
    layout_->font = Font::find(font.file, font.size);
    if (!layout_->font) return false;
    font_ = font;
    layout_->outline = font.outline;
    layout_->horizontal = align;
    layout_->maxLineWidth = maxLineWidth;
    text_ = text;
    layout();
    return true;
}

Label *Label::createStrip(std::string_view picture, Size cell, char first, std::string_view text) {
    SpriteFrame *frame = FrameCache::find(picture);
    // The cell sizes must be positive because inStrip() divides by the width.
    if (!frame || cell.width <= 0 || cell.height <= 0) return nullptr;
    auto *label = new Label;
    AutoreleasePool::add(label);
    label->layout_->strip = frame;
    label->layout_->cell = cell;
    label->layout_->first = first;
    label->text_ = text;
    label->layout();
    return label;
}

void Label::layout() {
    Layout &all = *layout_;
    // While the string is a beginning of the whole text, the whole is laid out, so a word being
    // typed out doesn't jump to the next line halfway. The content size is then the whole's too.
    const std::u32string text = decodeUtf8(whole_.starts_with(text_) ? whole_ : text_);
    all.glyphs.clear();
    const float edge = static_cast<float>(all.outline);
    const float limit = all.box.width > 0 ? all.box.width : all.maxLineWidth;
    // The outline takes room on both sides: limit 100 with outline 2 leaves 96. The floor of 1
    // matters because 0 would turn wrapping off.
    const auto lines = all.wrap(text, limit > 0 ? std::max(1.0f, limit - 2 * edge) : 0);
    const float ascent = all.font ? all.font->ascent() : all.cell.height;
    const float step = all.font ? all.font->lineHeight() : all.cell.height;
    Size used{0, text.empty() ? 0 : step * static_cast<float>(lines.size()) + 2 * edge};
    for (const auto line : lines)
        if (!line.empty()) used.width = std::max(used.width, all.width(line) + 2 * edge);
    const Size size{all.box.width > 0 ? all.box.width : used.width, all.box.height > 0 ? all.box.height : used.height};

    // Relies on the enum order 0, 1, 2: with 40 to spare the text moves down by 0, 20 or 40. The
    // horizontal alignment below works the same way.
    const float spare = (size.height - used.height) * 0.5f * static_cast<float>(all.vertical);
    Vec2 pen{0, size.height - spare - edge - ascent};
    for (const auto line : lines) {
        pen.x = edge + (size.width - 2 * edge - all.width(line)) * 0.5f * static_cast<float>(all.horizontal);
        for (const char32_t c : line) {
            all.glyphs.push_back({c, pen});
            pen.x += all.advance(c) + all.kerning;
        }
        pen.y -= step;
    }
    // Drops the glyphs not yet shown. Newlines have no glyph: "ab\nc" decodes to 4 characters but
    // keeps 3. A multi-byte character cut in the middle decodes to nothing and stays hidden until
    // it is complete.
    if (text_.size() < whole_.size() && whole_.starts_with(text_)) {
        const std::u32string shown = decodeUtf8(text_);
        all.glyphs.resize(shown.size() - std::size_t(std::ranges::count(shown, U'\n')));
    }
    setContentSize(size);
}

void Label::setString(std::string_view utf8) {
    if (text_ == utf8) return;
    text_ = utf8;
    layout();
}

void Label::setWholeString(std::string_view utf8) {
    whole_ = utf8;
    layout();
}

void Label::setTextColor(Color color) { textColor_ = color; }

void Label::enableOutline(Color color, int width) {
    layout_->outlineColor = color;
    layout_->outline = width < 0 ? font_.outline : width;
    layout();
}

// No new layout: the shadow is drawn outside the measured size and moves no pen.
void Label::enableShadow(Color color, Vec2 offset) {
    layout_->shadow = true;
    layout_->shadowColor = color;
    layout_->shadowOffset = offset;
}

void Label::setAdditionalKerning(float space) {
    layout_->kerning = space;
    layout();
}

void Label::setDimensions(float width, float height) {
    layout_->box = {width, height};
    layout();
}

void Label::setAlignment(HAlign horizontal, VAlign vertical) {
    layout_->horizontal = horizontal;
    layout_->vertical = vertical;
    layout();
}

// Ignores wrapping, and adds the outline on both sides as layout() does. A missing font measures
// 0.
float Label::measure(const FontConfig &font, std::string_view text, float kerning) {
    Layout line;
    line.font = Font::find(font.file, font.size);
    line.kerning = kerning;
    return line.font ? line.width(decodeUtf8(text)) + 2 * static_cast<float>(font.outline) : 0;
}

void Label::draw(Renderer &renderer, const Transform &transform) {
    if (getDisplayedOpacity() == 0) return;
    const Layout &all = *layout_;
    if (all.strip) {
        const Size texture = all.strip->getTexture()->getContentSize();
        const Rect strip = all.strip->getRect();
        for (const auto &[c, pen] : all.glyphs) {
            if (!all.inStrip(c)) continue;
            // The cell's left edge in the texture, divided by the texture's size below: '3' in a
            // strip from '0' at x 0 with cells of 12 starts at 36, or 0.3 of a width of 120.
            const float x = strip.x + static_cast<float>(c - all.first) * all.cell.width;
            drawPicture(renderer, transform, all.strip->getTexture(), {pen.x, pen.y, all.cell.width, all.cell.height},
                        {x / texture.width, strip.y / texture.height, all.cell.width / texture.width,
                         all.cell.height / texture.height},
                        mixed(textColor_, *this));
        }
        return;
    }
    // Draws one pass over the whole text, so that with the passes in the order below no glyph's
    // outline or shadow covers a neighbour's face.
    const auto layer = [&](int outline, Color color, Vec2 offset) {
        for (const auto &[c, pen] : all.glyphs) {
            const GlyphPicture &glyph = all.font->picture(c, outline);
            const Vec2 at = pen + offset;
            if (glyph.texture)
                drawPicture(renderer, transform, glyph.texture,
                            {at.x + glyph.place.x, at.y + glyph.place.y, glyph.place.width, glyph.place.height},
                            {0, 0, 1, 1}, mixed(color, *this));
        }
    };
    if (all.shadow) layer(all.outline, all.shadowColor, all.shadowOffset);
    if (all.outline > 0) layer(all.outline, all.outlineColor, {});
    layer(0, textColor_, {});
}

std::string Label::describe() const { return "Label " + text_; }
