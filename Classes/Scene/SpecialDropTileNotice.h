#pragma once

#include "Level/SpecialItemDropRule.h"
#include "platform/scene/Sprite.h"

#include <string>
#include <vector>

// A small machine at a spawn cell that shows which special items can come out there.
class SpecialDropTileNotice : public Node {
public:
    using Entries = std::vector<SpecialItemDropRule::Entry>;
    static SpecialDropTileNotice *create(const Entries &entries);
    bool init(const Entries &entries);
    static std::string code2filename(int code);
    float playDropAnimation(); // its length; 0 while one runs

private:
    void addIcons(const Entries &entries);
    Node *body_ = nullptr, *arms_ = nullptr; // children
    Sprite *flash_ = nullptr;
    bool playing_ = false;
};
