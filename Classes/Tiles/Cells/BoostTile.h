#pragma once

#include "Tiles/BaseTile.h"
#include "platform/scene/Sprite.h"

#include <vector>

// A cell that carries a boost itself. Pieces come and go on it; the first that is matched or hit there sets the
// boost off, and the cell becomes a normal one.
class BoostTile : public BaseTile {
public:
    bool init(int x, int y, int code) override;
    static std::string getResourceName(int code); // "" for other cells

    virtual std::vector<Vec2> getAffectedPoints() const = 0;
    virtual float splatterJamDecoration() = 0; // takes the cell's jam along; seconds of the longest
    virtual float onBoostCreated();            // put on a board that is being played
    virtual void playBoostCreateAnimation();

    void updateContent() override;
    bool needBlink() const; // something lies over the cell's picture
    float onDisposed(Ref *cause) override;
    float onSpecialDisposed(Ref *cause) override;
    float onDisposedOthers(Ref *cause); // clears what it reaches; the cells of a match are left to that match
    void onPreparation() override;
    void onTraverse(Ref *cause) override;

    // Lights up a window cell; later by one step for each index.
    static void runTileLightenAnimation(int x, int y, int index);

protected:
    void showPicture(const char *name); // over the whole cell
    void becomeNormalTile();
    static Action *blink();
    virtual bool mayChainTo(BaseTile &) { return true; } // a cell that it reaches
    Sprite *contentSprite_ = nullptr;                    // child

private:
    bool prepared_ = false;
};
