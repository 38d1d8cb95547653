#pragma once

#include "platform/scene/ScrollView.h"

#include <string>
#include <vector>

// What the mall lists, by product id.
struct MallRows {
    std::vector<std::string> top;    // gift packs, at most two
    std::vector<std::string> others; // gold below them
    std::vector<std::string> more;   // what comes in place of the others when the player wants more
};

// The rows of the mall. Its origin is the upper left; they go down from there.
class NewGoldMallPage : public Node {
public:
    static constexpr float TopSpace = 50, MoreSlot = 130;
    static constexpr char RollOutEvent[] = "EVENT_PAGE_ROLL_OUT";

    static NewGoldMallPage *create(ScrollView *view, const MallRows &rows);
    bool init(ScrollView *view, const MallRows &rows);
    ~NewGoldMallPage() override;
    void onMoreButtonPressed(Ref *sender);
    void onPageRollOut(Ref *sender); // once

private:
    // Below each other from `y` on, which moves down to the last one's foot.
    std::vector<Node *> addRows(const std::vector<std::string> &products, float x, float &y);
    void addMoreButton(float y);

    ScrollView *view_ = nullptr; // it holds this page
    std::vector<std::string> more_;
    std::vector<RefPtr<Node>> leaving_; // small rows and the button for more
    float belowTop_ = 0;
};
