#pragma once

#include <functional>

// Fixed moments of the turn at which whole kinds of items and tiles act. Their packages enrol; the board
// runs all of a moment and waits for the longest.
enum class BoardMoment {
    // Level start.
    LevelBuild,      // forget the class-wide state of the last level
    CoversCreation,  // cherry covers, then chains
    BeforeGameStart, // forget what the last level left flying
    // A move.
    SuperItemsArm,    // the board's last move swaps or, from a cell to itself, taps: its boosts will fire
    PositionsChecked, // gingerbread men and bags look where the window has put them
    SuperItemsReady,  // > 0: a touched boost is ready to clear
    SuperItemsClear,  // it clears
    SuperItemTouch,   // > 0: the board holds a boost that a touch sets off
    CrystalsRecolour, // the match that is about to be cleared; > 0: it is held so long, and clears by itself
    DoublesWork,      // likewise
    SuperItemsForget, // touched boosts are let go
    // After a clear, in this order.
    PiggyBanksLeave,
    BubblesFly,
    BuildersFire,
    TreesRipen,
    // Storms and planes.
    StormReady, // > 0: a storm waits to fire
    StormShown, // > 0: its animation is over
    StormClears,
    StormColorsForgotten,
    PlanesFlying, // > 0
    // A fall.
    FallHeld,  // > 0: something still emits or checks
    FallEnds,  // candy bags mark what lies below them
    AfterDrop, // bombs clear their crosses
    BagsEmit,  // > 0: candy bags have thrown something, a fall follows
    // Settling.
    BeltsReady,  // > 0: a conveyor belt can move
    BeltsAdjust, // after a scroll
    ActsAtRest,  // > 0: something changes or grows once nothing is left to clear
    CrystalsChange,
    CloudsSpread, // one kind after the other, until none grows any more
    BubblesSpread,
    OilSpreads,
    SusliksAppear,
    DyeReady, // > 0: dye pools are dyeing
    DyeWorks,
    Count
};

class BoardHooks {
public:
    using Hook = std::function<float()>;

    // Packages enrol when the game starts; a moment may have any number of hooks.
    static void enrol(BoardMoment moment, Hook hook);
    static void act(BoardMoment moment, std::function<void()> action); // that takes no time
    static void ask(BoardMoment moment, std::function<bool()> question);
    static float run(BoardMoment moment); // the longest answer, 0 without any
    static bool any(BoardMoment moment) { return run(moment) > 0; }
};
