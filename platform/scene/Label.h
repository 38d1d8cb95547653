#pragma once

#include "platform/render/Renderer.h"
#include "platform/scene/Node.h"

#include <memory>

struct FontConfig {
    std::string file;
    float size = 12;
    int outline = 0;
    bool operator==(const FontConfig &) const = default;
};

enum class HAlign { Left, Centre, Right };
enum class VAlign { Top, Centre, Bottom };

// Text in a TrueType font, or in a strip of digits. Its size is known at once. Anchored at its middle.
class Label : public Node {
public:
    static Label *create(const FontConfig &font, std::string_view text, HAlign align = HAlign::Left,
                         float maxLineWidth = 0); // null when the font is missing
    // A picture of equal cells from `first` on (usually '0' to '9'); missing characters are skipped.
    static Label *createStrip(std::string_view picture, Size cell, char first, std::string_view text);

    virtual void setString(std::string_view utf8);
    const std::string &getString() const { return text_; }
    // While the string is a beginning of this text, it stands where it will stand in the whole. "" ends it.
    void setWholeString(std::string_view utf8);
    void setTextColor(Color color);
    Color getTextColor() const { return textColor_; }
    void enableOutline(Color color, int width = -1); // -1: the font's own width
    void enableShadow(Color color, Vec2 offset);
    void setAdditionalKerning(float space);        // may be negative
    void setDimensions(float width, float height); // a fixed box; 0 is free
    void setAlignment(HAlign horizontal, VAlign vertical = VAlign::Top);
    const FontConfig &getFont() const { return font_; }
    // How wide the text would be on one line.
    static float measure(const FontConfig &font, std::string_view text, float kerning = 0);

    void draw(Renderer &renderer, const Transform &transform) override;
    std::string describe() const override;
    Label();
    ~Label() override;
    bool init(const FontConfig &font, std::string_view text, HAlign align, float maxLineWidth);

private:
    struct Layout;
    void layout();
    std::string text_, whole_;
    FontConfig font_;
    Color textColor_;
    std::unique_ptr<Layout> layout_;
};
