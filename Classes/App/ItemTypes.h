#pragma once

// The kinds of items, as itemCode2ItemType gives them, and what other packages want to know of a kind. A new kind
// gets a name here and a row in ItemTypes.cpp.
inline constexpr int PieceType = 0, MonsterType = 1, StoneType = 2, BuilderType = 3, IceType = 4, SmallItemType = 5,
                     AirItemType = 7, ChocolateType = 8, FlowerType = 10, PumpkinType = 11, DoubleType = 12,
                     GingerType = 13, CrystalType = 17, TreasureType = 18, BubbleGumType = 19, IcedBubbleGumType = 20,
                     BubblePieceType = 21, BubbleType = 22, CherryType = 24, DarkCloudsType = 25, CandyBagType = 30,
                     TreeType = 33, FruitType = 34, LargeFlowerType = 39, PopRocksType = 48, SuslikType = 52,
                     PopRocksBombType = 53, PopcornType = 64, FruitBasketType = 102, OrangeType = 103,
                     PiggyBankType = 111, BlockType = 131, BoostItemType = 133, ChainType = 134, CherryCoverType = 135,
                     SpreadingCherryCoverType = 136, PaperBoxType = 137, SoapBubbleType = 138, HardCookieType = 139,
                     TicketType = 147, LemonType = 148, SmoothieType = 149, MirrorType = 150, CandyGeneratorType = 151,
                     MagicStoneType = 156, AddStepType = 157, BalloonBasketType = 159, MagicRopeType = 172;

enum ItemTrait : unsigned {
    NoTrait = 0,
    Pooled = 1u << 0,          // cascades make and drop these all the time, so they are used again
    BreaksNear = 1u << 1,      // clearing one breaks what stands beside it
    Shuffles = 1u << 2,        // moves when a dead board is mixed
    Glows = 1u << 3,           // a hint lights it up
    Colorless = 1u << 4,       // known before one is made
    KeepsCount = 1u << 5,      // of how many it stands for
    HitOnEveryCell = 1u << 6,  // a large one: once for each cell that a clearing reaches
    JamSpreads = 1u << 7,      // jam grows on below it
    JamFits = 1u << 8,         // jam may be put below it, but doesn't grow there by itself
    JamLands = 1u << 9,        // a boost's jam reaches the floor
    JamLandsInside = 1u << 10, // also when a chain holds it
    OilGrows = 1u << 11,
    PlaneShocks = 1u << 12, // how a plain plane hits it
    PlaneClears = 1u << 13, // likewise
    KeptByStorm = 1u << 14, // doesn't turn into a boost
    StormImmune = 1u << 15,
    Uncoverable = 1u << 16,     // no prison starts over it
    AvoidsEntrances = 1u << 17, // never thrown onto a cell at which pieces enter
    NeverThrown = 1u << 18,
    Unremovable = 1u << 19,
};

bool hasTrait(int itemType, ItemTrait trait); // false for unknown types
int planePriority(int itemType);              // how much a plane wants to hit it: 6 most, 0 not at all
