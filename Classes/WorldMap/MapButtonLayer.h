#pragma once

#include "platform/scene/Layer.h"

#include <string>

class MapMenuButton;

// The buttons at the map's edges. Features make theirs (WorldMap/MapEnrolment.h); this places, shows and hides them.
class MapButtonLayer : public Layer {
public:
    static MapButtonLayer *create();
    ~MapButtonLayer() override;
    bool init();
    void arrangeButtons(bool animated = false);

    // Both add the button; a picture or a text on it as wished.
    void setButtonProperty(Node *button, int tag, const std::string &textPicture = "", Vec2 offset = {});
    void setButtonLabel(Node *button, int tag, const std::string &textKey, Vec2 place);

    void onLeftMenuButtonPressed(Ref *) { toggleMenu(true); }
    void onRightMenuButtonPressed(Ref *) { toggleMenu(false); }
    void showPopupMenu(bool left);
    void hidePopupMenu(bool left);

private:
    void toggleMenu(bool left);
};

// For features that begin, end or have something new. Without a map it does nothing.
void arrangeMapButtons();
