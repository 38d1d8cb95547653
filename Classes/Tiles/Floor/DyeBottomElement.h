#pragma once

#include "Tiles/BaseBottomElement.h"

class BaseItem;
class ClayPiece;

// A pool of colour. A closed one opens when something is cleared above it, until the move or the booster ends. After a
// booster, the pools that it opened dye what stands on them.
class DyeBottomElement : public BaseBottomElement {
public:
    static DyeBottomElement *create(int type, int code, bool mainBoard);
    bool init(int type, int code, bool mainBoard);

    bool isOpen() const { return open_; }
    void updateContent() override { displayBottomEffect(); }
    void update(float) override; // once, when the board has it
    float onDisposed(Ref *) override;
    float onStepEnd() override { return closePool(); }
    float onUsePowerEnd() override { return closePool(); }

    float openPool();
    float closePool();
    bool checkCanEffect() const;
    float changeColor();

    // Of the whole window; they give the longest time.
    static float dyeItem(bool afterBooster);
    static bool checkHaveDyeingBottomElement();
    static float closeAllPools();

private:
    bool isBuiltOpen() const;
    void moveLid();
    ClayPiece *clayAbove() const;
    BaseItem *itemAbove() const;
    void dye(BaseItem *piece);
    void playDyeing() const;

    bool dyed_ = false, open_ = false; // dyed: had its turn
    int color_ = 0;
    Sprite *lid_ = nullptr; // child, or null
};
