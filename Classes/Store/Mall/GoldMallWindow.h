#pragma once

#include "Engine/BasePopupWindow.h"

// The mall as one plain table. Nothing opens it in this build.
class GoldMallWindow : public BasePopupWindow {
public:
    enum Opener { Map = 0, FirstListener = 2, LastListener = 4, BeforeLevel = 5 }; // listeners hear of its closing

    static GoldMallWindow *create(int opener) { return createRef<GoldMallWindow>(opener); }
    bool init(int opener);
    bool initOnePage(int productType);
    void onPlatformPayed(Ref *productId);
    void onCloseButtonPressed(Ref *sender) override;
    void onRestoreButtonPressed(Ref *sender);

private:
    int opener_ = Map;
};
