#pragma once

#include "Items/CoverOthersBaseItem.h"
#include "platform/skeleton/Skeleton.h"

// One or two chains over an item: it keeps its colour for matches, but can neither be swapped nor fall. Each clearing
// of the cell breaks a chain, the last one frees the item.
class ChainItem : public CoverOthersBaseItem {
public:
    static ChainItem *create(int code, BaseItem *locked) { return createRef<ChainItem>(code, locked); }
    static void createChainItems(); // the level's, once the board is built

    bool init(int code, BaseItem *locked);
    bool getDisposedBySpoon() const { return disposedBySpoon_; }
    void setDisposedBySpoon(bool on) { disposedBySpoon_ = on; } // the next break waits for the spoon

    void updateContent() override;
    int getColor() const override { return bottomItem_ ? bottomItem_->getColor() : -1; }
    bool canBeDisposed() const override { return true; }
    bool canBeShockOtherItem() const override { return false; }
    bool canBreakBottomItem() const override { return true; }
    float onDisposed(Ref *) override;
    float onCleared(Ref *) override;

    void onItemTouched() override;
    bool showPrompt(BaseItem *partner) override;
    void stopPrompt() override;

protected:
    void build() override;

private:
    bool isLocked() const { return tile_ && getType() == ChainType; }
    void breakChain();
    void setFree();
    void playBreakEffect();

    RefPtr<Skeleton> chains_[2]; // the second lies across the first
    bool disposedBySpoon_ = false;
};
