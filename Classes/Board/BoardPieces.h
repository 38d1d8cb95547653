#pragma once

#include "App/Matrix.h"
#include "platform/scene/Node.h"

class DemoBoard;

// What the board holds of packages that build on it. Their classes derive from these; their makers are
// rows of BoardEnrolment.

// What the board shows outside its window too, where the map's other nodes are hidden.
class ShownOutsideWindow {
public:
    virtual ~ShownOutsideWindow() = default;
};

class ClayPiece : public Node {
public:
    virtual int getX() const = 0; // map cell
    virtual int getY() const = 0;
    virtual void changeTilePt(int windowX, int windowY) = 0;
    virtual int getClayLevel() const { return 0; } // layers left
    virtual float onDisposed() { return 0; }
};

class TreasurePiece : public Node {
public:
    virtual int getTreasureID() const = 0;
    virtual Vec2 getTreasureTilePos() const = 0; // map cells
    virtual Vec2 getTreasureStartPoint() const = 0;
    virtual int getWidth() const = 0;
    virtual int getHeight() const = 0;
};

class TicketPiece : public Node {
public:
    virtual int getTicketID() const = 0;
    virtual Vec2 getTicketTilePos() const = 0; // map cells
    virtual Vec2 getBoardPos() const = 0;
    virtual float updateContent() { return 0; } // a wafer above it is gone; the seconds to wait
};

class PortalPiece : public Node, public ShownOutsideWindow {
public:
    virtual void addPortalBase() {}
    virtual void updatePortalVisibleAfterBoardScrolled() {}
};

// The conveyor bands of a level, as one node.
class BandPiece : public Node, public ShownOutsideWindow {
public:
    virtual void checkConveyerBandMove() = 0;
    virtual bool hasBandReadyToMove() const = 0;
    virtual CellSet getMovingPoint() const = 0; // window cells about to move
};

// What the cluster asks of a boost item (item type 133); its class derives from this too.
class BoostPiece {
public:
    virtual ~BoostPiece() = default;
    virtual void setToBeDisposed(bool on) = 0;
    virtual void setCreating(bool on) = 0; // still being formed
    virtual void playCreateItemEffect() = 0;
    virtual void playBoostCreateAnimation() = 0;
    virtual void turnToDoublePlane(DemoBoard *board) = 0; // only a plane, where the board uses double ones
};
