/*
 * A scroll view with one page in it, whose sorting and measuring are static and so need no table.
 */
#pragma once

#include "Store/Mall/NewGoldMallPage.h"

// The mall's list, which scrolls.
class NewGoldMallTable : public Node {
public:
    static NewGoldMallTable *create(int productType, float viewHeight);
    bool init(int productType, float viewHeight);
    ~NewGoldMallTable() override;

    static MallRows outputTopAndOthersProductID(int productType);
    struct Heights {
        float collapsed, expanded;
    };
    static Heights outputContentHeight(const MallRows &rows);
    void onPageRollOut(Ref *sender);
    ScrollView *getScrollView() const { return view_; }

private:
    void place(float height);
    ScrollView *view_ = nullptr;      // child
    NewGoldMallPage *page_ = nullptr; // in it
    // Set once in init from the sorted rows, and used when the page rolls out.
    float expandedHeight_ = 0;
};
