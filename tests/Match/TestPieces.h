/*
 * Provides pieces with fixed answers, so a test can tell from a returned duration, a counter or a
 * stored zone which method was called and with what. TestBlocker is the base of the other items;
 * pumpkins, bubbles and clouds add the interface through which the helpers find them, and oil is a
 * bottom element instead. enrolTestPieces hands their creators to ItemPool and has to run before a
 * board with such codes is built.
 */
#pragma once

#include "Board/ItemPool.h"
#include "Items/BaseItem.h"
#include "Items/ImprisonBaseItem.h"
#include "Match/AbsorbItemHelper.h"
#include "Match/SpreadZone.h"
#include "Tiles/BaseBottomElement.h"

// Small obstacles that write down what they are told.

class TestBlocker : public BaseItem {
public:
    static TestBlocker *create(int code) { return createRef<TestBlocker>(code); }
    // Test boards number their colours from 1, so -1 keeps a blocker out of matches.
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    // Counts the shock and reports a duration of 0.5 s; the comma returns the second value.
    float onShocked(Ref *) override { return shocks++, 0.5f; }
    int shocks = 0;
};

class TestPumpkin : public TestBlocker, public AbsorbingItem {
public:
    static TestPumpkin *create(int code) { return createRef<TestPumpkin>(code); }
    int getPumpkinCurrentCandyNum() const override { return room; }
    // Takes one piece without checking for room, so the caller must not offer more than fits or
    // room drops below 0.
    float tryToFillPumpkinItem(MatchPattern *, NormalItem *) override { return --room, 0.3f; }
    // Returns 1 for a full pumpkin alone, which shows whether a full one was among those frozen.
    float freezePumpkinItem(float) override { return room ? 0.f : 1.f; }
    int room = 5;
};

class TestBubble : public TestBlocker, public SoapBubbleSpreader {
public:
    static TestBubble *create(int code) { return createRef<TestBubble>(code); }
    // Stores the zone for the test to read and changes nothing on the board.
    float spreadSoapBubbleInNormalZone(const SoapBubbleSpreadZone &to) override { return zone = to, 0.58f; }
    SpreadZone zone;
};

class TestCloud : public TestBlocker, public DarkCloudsSpreader {
public:
    static TestCloud *create(int code) { return createRef<TestCloud>(code); }
    // The three growths return 1, 2 and 4, different from one another and from the 0 of no growth.
    float spreadTwoLevelInOneLevelZone(const DarkCloudsSpreadZone &) override { return 1; }
    float spreadTwoLevelInNormalZone(const DarkCloudsSpreadZone &) override { return 2; }
    float spreadOneLevelInNormalZone(const DarkCloudsSpreadZone &) override { return 4; }
};

class TestOil : public BaseBottomElement, public OilSpreader {
public:
    static TestOil *create(int type, int code) { return createRef<TestOil>(type, code, true); }
    void updateContent() override {}
    float onDisposed(Ref *) override { return 0; }
    float spreadOilInNormalZone(const OilSpreadZone &) override { return 0.1f; }
};

// Item codes that a test board can hold then: 10150, 105, 7005, 10158, 261, 262; oil is code 11103.
inline void enrolTestPieces() {
    ItemPool::enrol<TestBlocker>(PaperBoxType);
    ItemPool::enrol<TestBlocker>(FruitBasketType);
    ItemPool::enrol<TestPumpkin>(PumpkinType);
    ItemPool::enrol<TestBubble>(SoapBubbleType);
    ItemPool::enrol<TestCloud>(DarkCloudsType);
    // The creator passes on type and code and ignores the flag and the position.
    ItemPool::enrolBottomElement(20, [](int type, int code, bool, Vec2) { return TestOil::create(type, code); });
}
