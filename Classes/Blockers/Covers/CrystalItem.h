#pragma once

#include "Items/BaseItem.h"

#include <vector>

class MatchPattern;
class NormalItem;
class ParticleSystem;

// A match beside it isn't cleared: its pieces take the crystal's colour first, which changes every few moves.
class CrystalItem : public BaseItem {
public:
    static CrystalItem *create(int code) { return createRef<CrystalItem>(code); }
    int getCrystalCurrentColor() const { return order_[index_]; }
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }

    static float changeCrystalColor(); // after a move: all of them
    void updateCrystalColor();
    static void getParticleColor(ParticleSystem *burst, int color);

    static bool needToCheckCrystalItem(const std::vector<Vec2> &cells); // none was recoloured before
    static CrystalItem *tryToFindWorkCrystalItem(const MatchPattern *match);
    float changeOneMatchColor(const std::vector<Vec2> &cells);
    float changeOneItemColor(NormalItem *piece);
    float setLightningPosition(const NormalItem *piece);
    static float playLightningAnimation(float length, float degrees, Vec2 from, Node *parent);

    static float recolourNextMatch(); // seconds until what has become of it is cleared
    bool adjustCrystalOrder(int color);

protected:
    void build() override;
    bool reset(int code) override;

private:
    Sprite *addGlass(int color);

    std::vector<int> order_{1};
    std::size_t index_ = 0;
    RefPtr<Sprite> glass_;
};

// The level's colours in their order, from that one on; just that one when the level has none such.
std::vector<int> crystalOrder(const std::vector<int> &colors, int first);
