#pragma once

#include "Engine/Show.h"
#include "Engine/SimpleButton.h"

// What the top bar and the windows are made of. Each call adds one part; without its picture or font it adds
// nothing and gives null.

struct TextStyle {
    float size = 0;
    Color text, line;
    int outline = 0;
    float spacing = 0, maxWidth = 0; // 0: as wide as it is
    bool number = false;             // the same font in every language
};

namespace styles {
inline constexpr Color Cream{254, 249, 211, 255}, Brown{114, 55, 41, 255}, Earth{125, 67, 47, 255};
inline constexpr Color GreenLine{39, 115, 27, 255}, BlueLine{27, 56, 115, 255};
inline constexpr TextStyle WindowTitle{60, Cream, Brown, 4, -2, 440};
} // namespace styles

Label *makeText(const std::string &text, const TextStyle &style);
Label *addText(Node *parent, const std::string &text, Vec2 place, const TextStyle &style, int z = 0);
// Several lines, in the middle of a box.
Label *addParagraph(Node *parent, const std::string &text, Vec2 place, const TextStyle &style, Size box);
void showNumber(Label *label, const std::string &text, float maxWidth); // fits it anew
SimpleButton *addButton(Node *parent, const std::string &picture, Vec2 place, SimpleButton::Callback onClick);
Label *addCaption(SimpleButton *button, const std::string &text, const TextStyle &style, Vec2 place = {0.5f, 0.5f});
// That a button shows a video: the sign and the words, from its middle.
struct VideoCaption {
    Vec2 sign{-80, 2}, words{30, 0};
    const char *text = "watchvideo_btn_text", *picture = "window/common/icon_video.png";
    float signScale = 1;
};
void addVideoCaption(SimpleButton *button, const TextStyle &style, const VideoCaption &caption = {});

class BasePopupWindow;
// The window's board and, in its middle, the node that carries all other parts. Without the picture the parts
// still have their places.
Node *addWindowBoard(BasePopupWindow *window, std::string_view picture, Vec2 place = {});
void addCloseButton(BasePopupWindow *window, Node *centre, Vec2 place);
std::string gameText(const std::string &key);

// Where gold is short. It opens above the window that asks.
void openGoldShop();
