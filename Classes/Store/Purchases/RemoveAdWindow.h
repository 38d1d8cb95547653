#pragma once

#include "Scene/PreLevel/AutoPopWindow.h"

// Sells the end of advertising. It closes itself once that is bought or restored.
class RemoveAdWindow : public AutoPopWindow {
public:
    static RemoveAdWindow *create();
    bool init();

    void onRemoveAdButtonPressed(Ref *);
    void onRestoreButtonPressed(Ref *);
    void onRemoveAdSuccessed(Ref *);

private:
    std::string productId_;
};
