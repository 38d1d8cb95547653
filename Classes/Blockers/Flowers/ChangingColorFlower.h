#pragma once

#include "platform/scene/Node.h"
#include "platform/scene/Sprite.h"

#include <array>

// The four colours that a flower's code names, and which petals have theirs.
class FlowerPetals {
public:
    static constexpr int Count = 4, None = -1;
    explicit FlowerPetals(int code = 0, int coloured = 0);
    bool isFlower() const; // every digit is a colour

    int colorOf(int petal) const { return wanted_[std::size_t(petal)]; }
    bool isColored(int petal) const { return colored_[std::size_t(petal)]; }
    int getLevel() const;                    // how many are coloured
    int getWhitePetalIndex() const;          // the first that isn't
    int getWhitePetalIndex(int color) const; // that waits for this colour
    void color(int petal) { colored_[std::size_t(petal)] = true; }

private:
    std::array<int, Count> wanted_{};
    std::array<bool, Count> colored_{};
};

class ColorfulPetal : public Node {
public:
    static ColorfulPetal *create(int color) { return createRef<ColorfulPetal>(color); }
    bool init(int color);
    int getPetalColor() const { return color_; }
    bool checkChangedColor() const { return changed_; }
    void change2FinalColor();
    float animate2FinalColor(bool withSound);
    float getAnimate2FinalColorDuration() const { return 1; }
    void twinkleStar() {}
    void stopTwinkleStar() {}

private:
    int color_ = -1;
    bool changed_ = false;
    RefPtr<Sprite> big_, marker_;
};

// What such a flower looks like: on the board, as a goal's icon, and in flight.
class ChangingColorFlower : public Node {
public:
    // Null for other codes and levels, and without its pictures.
    static ChangingColorFlower *create(int code, int level) { return createRef<ChangingColorFlower>(code, level); }
    bool init(int code, int level);
    int getLevel() const { return petals_.getLevel(); }
    int getWhitePetalIndex() const { return petals_.getWhitePetalIndex(); }
    int getWhitePetalIndex(int color) const { return petals_.getWhitePetalIndex(color); }
    int getWhitePetalColor() const;
    float animatePetal2FinalColor(int petal, bool withSound);
    float getAnimatePetal2FinalColorDuration(int petal) const;
    void stopPetalTwinkleStar();
    void burstStar();

private:
    FlowerPetals petals_;
    std::array<RefPtr<ColorfulPetal>, FlowerPetals::Count> pictures_;
};
