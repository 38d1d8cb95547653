#pragma once

#include "Level/ParseScore.h"
#include "Tiles/BaseBottomElement.h"

// Floor of several layers: each clearing above it takes one off. A ticket may lie under it.
class WaferItem : public BaseBottomElement, public ScoredObject {
public:
    static WaferItem *create(int mapX, int mapY, int type, int code, bool mainBoard);
    bool init(int mapX, int mapY, int type, int code, bool mainBoard);

    int getWaferLevel() const { return layers_; }
    int getTicketID() const override { return ticketId_; }
    int getX() const { return x_; } // in the window
    void setX(int x) { x_ = x; }
    int getY() const { return y_; }
    void setY(int y) { y_ = y; }
    void changeTilePt(int x, int y) override;

    void updateContent() override {}
    void updateContent(bool); // shows the layers that are left
    std::string getResourceName(bool) const;
    static std::string getTargetResourceName(int layers);

    float onDisposed(Ref *) override { return doDisposed(nullptr); }
    float onDisposedForGuideBoard(DemoBoard *board) override { return doDisposed(board); }
    float doDisposed(DemoBoard *demo);
    float playNormalTypePieceAnimation(Vec2 position, Node *layer) const;
    float playPieceAnimation(Vec2 position, Node *layer) const { return playNormalTypePieceAnimation(position, layer); }

private:
    void leaveBoard();

    int layers_ = 0, ticketId_ = 0, x_ = 0, y_ = 0;
};
