#pragma once

#include "App/Utils.h"
#include "platform/scene/Node.h"
#include "platform/scene/Sprite.h"

class BaseTile;
class DemoBoard;

// A piece of floor under a cell's item; a cell has at most one of each bottom type.
class BaseBottomElement : public Node {
public:
    BaseBottomElement();
    ~BaseBottomElement() override;
    bool init(int type, int code, bool mainBoard);

    Sprite *getContentSprite() const { return contentSprite_; }
    int getBottomElementType() const { return type_; }
    int getBottomElementCode() const { return code_; }
    bool getIsMainBoard() const { return mainBoard_; } // not on a demonstration board
    bool getIsTopElement() const { return top_; }
    BaseTile *getTile() const { return tile_; }

    virtual void updateContent() = 0;
    virtual float onDisposed(Ref *cause) = 0; // the item above was cleared
    virtual float onDisposedForGuideBoard(DemoBoard *) { return 0; }
    virtual float getSpecialDisposedDuration() { return 0; }
    virtual float playItemLandingAnimation() { return 0; }
    virtual float onStepEnd() { return 0; }
    virtual float onUsePowerEnd() { return 0; }
    void onRemoved() {}
    virtual void changeTilePt(int, int) {}        // moved to that window cell
    virtual int getTicketID() const { return 0; } // of the ticket that lies under a wafer

    static void addScoreForBottomElement(BaseBottomElement *element);
    void displayBottomEffect();

protected:
    static constexpr Vec2 CellMiddle{CellSize / 2, CellSize / 2};

    // In the middle of the cell; may be null. A width scales it.
    void addContentSprite(Sprite *sprite, float width = 0);
    // Counts one of that code towards its goal and flies the icon there; false when no goal wants it.
    bool countTowardGoal(int code);
    void detachFromTile();

    RefPtr<Sprite> contentSprite_;
    int type_ = 0, code_ = 0;
    bool mainBoard_ = false, top_ = false;

private:
    friend class BaseTile;
    RefPtr<BaseTile> tile_;
};
