#pragma once

#include "Items/DroppableItem.h"

// Breaks when a piece is cleared beside it, and a piece of that colour takes its place.
class ChocolateItem : public DroppableItem {
public:
    static ChocolateItem *create(int code = 101) { return createRef<ChocolateItem>(code); }
    static constexpr int Whole = 0, Breaking = 1;
    // Of a piece beside the cell, else of any on the board, else one that the level asks for. NoCell: any.
    static int getRandomColor(Vec2 cell);

    int getStatus() const { return status_; }
    void updateContent() override;
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return true; }
    bool canBeDisposed() const override { return false; }
    bool isDropableNearByItem() const override { return true; }
    float onNearByDispose(int newCode, bool onMainBoard, Node *layer) override;

protected:
    void build() override;
    bool reset(int code) override;

private:
    void showBreak(bool onMainBoard, Node *layer);

    int status_ = Whole;
};
