#pragma once

#include "Scene/PreLevel/AutoPopWindow.h"

// The steps of the run of wins, and what each one gives. Closed after it came by itself, it makes way for the
// next window that is due.
class InspireComboWindow : public AutoPopWindow {
public:
    static InspireComboWindow *create();
    bool init();
    void onContinueButtonPressed(Ref *);
    void onCloseButtonPressed(Ref *) override;

private:
    void updateContent();
    void addLevelBox(int level, bool isCurrent);
    Node *centre_ = nullptr;
};
