#pragma once

#include "platform/scene/Node.h"

// The picture of one kind of goal, as large as that picture.
class GameTargetNode : public Node {
public:
    // Null when there is no picture for it. The last number goes to the bubble's display.
    static GameTargetNode *create(int type, int code, bool = false, int extra = -1);
    bool init(int type, int code, int extra);
    int getTargetType() const { return type_; }
    int getTargetCode() const { return code_; }
    Node *getContentItem() const { return content_; }
    // Beside others on a panel; a bubble's display is smaller than pictures are.
    void setPanelScale(float scale) { setScale(scale * panelFactor()); }
    float panelFactor() const;

private:
    int type_ = 0, code_ = 0;
    Node *content_ = nullptr; // a child
};
