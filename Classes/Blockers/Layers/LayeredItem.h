#pragma once

#include "Blockers/Layers/LayerLooks.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Items/BaseItem.h"
#include "Level/TargetData.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

#include <algorithm>

// How the last layer goes.
struct LayersEnd {
    static constexpr int Never = 0, OwnCode = -1;
    int scoredAgainAs;         // when a goal counts it: the code of a second score
    float staysFor, fliesAway; // seconds in sight: without a goal, and with one
    float seconds;             // that its caller waits
    float fadesAfter = 0, fade = 0;
};

// A kind of blocker whose code counts its layers down.
struct LayeredKind {
    static constexpr float NoFall = -1;
    int lastLayer; // code with one layer left, one more for each further one
    int goal;      // code by which goals count it
    LayersEnd hit, clear;
    float refillAfter; // a hit; NoFall: whoever hits it lets the board fall
    int z = 0;
    bool shakesInStorms = false;
    const LayerLooks *looks = nullptr; // null: the class shows it
};

// On one cell; Base says whether it falls and what reaches it. A hit takes a layer, the last one counts for the goal
// and frees the cell.
template <class Base> class LayeredItem : public Base {
public:
    explicit LayeredItem(const LayeredKind &kind) : kind_(kind), body_(kind.looks) {}
    int layersLeft() const { return std::max(0, this->itemCode_ - kind_.lastLayer + 1); }

    void updateContent() override { body_.rest(layersLeft()); }
    int getColor() const override { return -1; }
    bool canBeDisposed() const override { return false; }

protected:
    void build() override {
        Base::build();
        this->addContentSprite();
        body_.build(this->contentSprite_);
    }
    bool reset(int code) override {
        if (!Base::reset(code)) return false;
        this->setLocalZOrder(kind_.z);
        if (kind_.shakesInStorms) this->setStormShockItem();
        updateContent();
        return true;
    }

    float takeLayer() {
        const RefPtr<BaseItem> self = this; // may leave the board in here
        const int left = layersLeft();
        BaseTile *cell = this->tile_;
        if (left == 0 || !cell) return 0;
        this->addScoreForSpecialItem(this);
        if (left > 1) {
            showHit(left, false);
            --this->itemCode_;
        } else {
            end(kind_.hit);
        }
        Board *board = Board::instance();
        if (board && kind_.refillAfter >= 0) board->tryToDrop(kind_.refillAfter, cell->getPoint());
        return kind_.hit.seconds;
    }
    // Whatever is left.
    float takeAllLayers() {
        const RefPtr<BaseItem> self = this;
        if (layersLeft() == 0 || !this->tile_) return 0;
        this->addScoreForSpecialItem(this);
        end(kind_.clear);
        return kind_.clear.seconds;
    }
    virtual void showHit(int layers, bool wanted) { body_.hit(layers, wanted, *this); }
    LayersBody &body() { return body_; }

private:
    void end(const LayersEnd &way) {
        const int left = layersLeft(), shown = way.scoredAgainAs == LayersEnd::OwnCode ? this->itemCode_ : kind_.goal;
        const bool wanted = LevelStage::collect(this->tile_, TargetData::Item, kind_.goal, 1, shown);
        showHit(left, wanted);
        if (wanted && way.scoredAgainAs != LayersEnd::Never) {
            if (way.scoredAgainAs != LayersEnd::OwnCode) this->itemCode_ = way.scoredAgainAs;
            this->addScoreForSpecialItem(this);
        }
        this->itemCode_ = kind_.lastLayer - 1; // nothing hits it any more
        if (way.fade > 0)
            this->contentSprite_->runAction(act::sequence({act::wait(way.fadesAfter), act::fadeOut(way.fade)}));
        this->leaveBoard(wanted ? way.fliesAway : way.staysFor);
    }

    const LayeredKind &kind_;
    LayersBody body_;
};
