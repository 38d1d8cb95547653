#pragma once

#include "Boosters/CrossBombGamePower.h"
#include "Boosters/GloveGamePower.h"
#include "Boosters/PlusGamePowers.h"
#include "Boosters/SpoonGamePower.h"
#include "Boosters/StormGamePower.h"
#include "Scene/BoosterBar.h"

#include <string>

// The sample that shows what the booster does to the obstacles of the running level (GuideFiles.cpp).
std::string getGuideDefaultFile(int boosterId);

// Boosters as they show themselves on the demonstration board, where nothing is paid. What they strike is the sample's
// target. The default file fits every level.

class SpoonGuidePower : public SpoonGamePower {
public:
    static SpoonGuidePower *create() { return createRef<SpoonGuidePower>(); }
    using SpoonGamePower::usePower;
    bool usePower(GuideBoard *board) override;
    static std::string getGuideDefaultFile() { return ::getGuideDefaultFile(BoosterBar::SpoonId); }
    static std::string getAnimationDefaultFile() { return "spoon_jelly.json"; }
};

class CrossBombGuidePower : public CrossBombGamePower {
public:
    static CrossBombGuidePower *create() { return createRef<CrossBombGuidePower>(); }
    using CrossBombGamePower::usePower;
    bool usePower(GuideBoard *board) override;
    static std::string getGuideDefaultFile() { return ::getGuideDefaultFile(BoosterBar::CrossBombId); }
    static std::string getAnimationDefaultFile() { return "cross_jelly.json"; }
};

class StormGuidePower : public StormGamePower {
public:
    static StormGuidePower *create() { return createRef<StormGuidePower>(); }
    using StormGamePower::usePower;
    bool usePower(GuideBoard *board) override;
    static std::string getGuideDefaultFile() { return ::getGuideDefaultFile(BoosterBar::StormId); }
    static std::string getAnimationDefaultFile() { return "lollipop_jelly.json"; }
};

class GloveGuidePower : public GloveGamePower {
public:
    static GloveGuidePower *create() { return createRef<GloveGuidePower>(); }
    using GloveGamePower::usePower;
    bool usePower(GuideBoard *board) override;
    static std::string getGuideDefaultFile() { return ::getGuideDefaultFile(BoosterBar::GloveId); }
    static std::string getAnimationDefaultFile() { return "glove_jelly.json"; }
};

// A star for every piece like the target.
class PlusOneGuidePower : public PlusOneGamePower {
public:
    static PlusOneGuidePower *create() { return createRef<PlusOneGuidePower>(); }
    using PlusOneGamePower::usePower;
    bool usePower(GuideBoard *board) override;
    static std::string getGuideDefaultFile() { return "juice_jelly.json"; }
};

// At the board's own move counter.
class PlusStepGuidePower : public PlusStepGamePower {
public:
    static PlusStepGuidePower *create() { return createRef<PlusStepGuidePower>(); }
    using PlusStepGamePower::usePower;
    bool usePower(GuideBoard *board) override;
};
