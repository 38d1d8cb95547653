#pragma once

#include "Engine/SimpleButton.h"
#include "platform/scene/ScrollView.h"

// Ignores touches on what is scrolled out of sight. It always exists, if need be without a face.
class SimpleButtonInScrollView : public SimpleButton {
public:
    // The face as for any button.
    template <class... Face> static SimpleButtonInScrollView *create(ScrollView *view, Face &&...face) {
        auto *button = new SimpleButtonInScrollView;
        AutoreleasePool::add(button);
        button->view_ = view;
        button->initialize(std::forward<Face>(face)...);
        return button;
    }
    bool touchInsideButton(const Touch &touch) const override;

private:
    ScrollView *view_ = nullptr; // it holds the button
};
using SimpleButtonInTableView = SimpleButtonInScrollView; // tables are scroll views
