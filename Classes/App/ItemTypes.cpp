/*
 * Answers what an item type can do and how it ranks for planes, from one constant table with a row
 * per kind. Both questions go through kindOf, which finds the row by binary search and falls back
 * to a neutral one, so callers may ask about types without a row. A new kind needs its row at its
 * sorted place.
 */
#include "App/ItemTypes.h"

#include <algorithm>
#include <iterator>

namespace {

// traits holds ItemTrait flags joined with |, so one number answers each trait question.
struct ItemKind {
    int type, planePriority;
    unsigned traits;
};

// In order of type. Kinds of which nobody wants to know anything have no row; nothing makes those without a name.
constexpr ItemKind Kinds[] = {
    {PieceType, 1, Pooled | BreaksNear | Shuffles | Glows | JamSpreads | JamLands | JamLandsInside | OilGrows},
    {MonsterType, 0, Pooled | Glows},
    {StoneType, 3, Pooled | PlaneShocks | AvoidsEntrances},
    {BuilderType, 0, StormImmune | Unremovable},
    {IceType, 0, Pooled | AvoidsEntrances | KeptByStorm},
    {SmallItemType, 0, Shuffles | Glows},
    {AirItemType, 0, Unremovable},
    {ChocolateType, 2, Pooled | Glows},
    {FlowerType, 2, NoTrait},
    {PumpkinType, 0, AvoidsEntrances},
    {DoubleType, 0, Unremovable},
    {GingerType, 6, Pooled | Glows | JamFits | JamLands | Colorless},
    {CrystalType, 0, Unremovable},
    {BubbleGumType, 2,
     BreaksNear | Glows | JamSpreads | JamLands | JamLandsInside | OilGrows | PlaneClears | KeptByStorm},
    {IcedBubbleGumType, 0, KeptByStorm},
    {BubblePieceType, 1, BreaksNear | Glows | JamSpreads | JamLands | JamLandsInside | OilGrows | PlaneClears},
    {BubbleType, 1, BreaksNear},
    {CherryType, 3, PlaneShocks | AvoidsEntrances},
    {DarkCloudsType, 3, PlaneShocks | AvoidsEntrances | Colorless},
    {26, 6, NoTrait},
    {TreeType, 2, PlaneShocks | Unremovable},
    {FruitType, 2, JamSpreads | PlaneShocks | KeepsCount},
    {LargeFlowerType, 0, Uncoverable},
    {46, 0, Glows | JamSpreads},
    {PopRocksType, 0, AvoidsEntrances | NeverThrown},
    {49, 0, Glows | JamFits},
    {SuslikType, 0, AvoidsEntrances},
    {PopRocksBombType, 0, JamSpreads},
    {PopcornType, 0, HitOnEveryCell},
    {93, 0, Pooled},
    {FruitBasketType, 3, PlaneClears | HitOnEveryCell},
    {OrangeType, 3, NoTrait},
    {PiggyBankType, 2, PlaneClears},
    {BoostItemType, 1, BreaksNear | Glows | JamSpreads | JamLands | JamLandsInside | OilGrows | PlaneClears},
    {ChainType, 4, Glows | JamFits | OilGrows | PlaneClears | KeptByStorm},
    {CherryCoverType, 3, PlaneShocks},
    {SpreadingCherryCoverType, 0, PlaneShocks | Unremovable},
    {PaperBoxType, 3, PlaneShocks},
    {SoapBubbleType, 5, PlaneClears | Colorless},
    {HardCookieType, 3, Glows | OilGrows | PlaneShocks},
    {140, 4, NoTrait},
    {141, 2, NoTrait},
    {144, 3, NoTrait},
    {145, 2, NoTrait},
    {TicketType, 6, NoTrait},
    {LemonType, 2, OilGrows | PlaneShocks},
    {SmoothieType, 3, PlaneClears},
    {MirrorType, 2, Glows | OilGrows},
    {CandyGeneratorType, 6, JamFits | JamLands | PlaneShocks | KeptByStorm},
    {152, 6, NoTrait},
    {153, 6, NoTrait},
    {MagicStoneType, 5, OilGrows | PlaneClears},
    {AddStepType, 1, OilGrows | PlaneShocks},
    {158, 5, NoTrait},
    {BalloonBasketType, 3, PlaneClears},
    {MagicRopeType, 3, PlaneShocks},
    {173, 6, NoTrait},
    {174, 3, NoTrait},
    {175, 3, NoTrait},
    {176, 3, NoTrait},
    {177, 3, NoTrait},
    {178, 3, NoTrait},
    {181, 5, NoTrait},
    {182, 3, NoTrait},
    {183, 3, NoTrait},
    {184, 4, NoTrait},
    {186, 6, NoTrait},
    {187, 6, NoTrait},
    {188, 2, NoTrait},
    {189, 3, NoTrait},
    {190, 5, NoTrait},
    {191, 3, NoTrait},
    {1004, 3, NoTrait},
    {1005, 1, NoTrait},
    {1010, 4, NoTrait},
    {1011, 6, NoTrait},
    {1013, 2, NoTrait},
};
// The binary search in kindOf relies on this order, and a misplaced row stops the build here. Two
// rows of the same type would pass, but only the first would be found, so keep one per type.
static_assert(std::ranges::is_sorted(Kinds, {}, &ItemKind::type));

const ItemKind &kindOf(int type) {
    // Static, because kindOf returns a reference that must outlive the call.
    static constexpr ItemKind Unknown{-1, 0, NoTrait};
    // Finds the first row whose type is not below the one asked for, which need not be an exact
    // match: 1005 finds its own row, 1006 lands on the row of 1010, and 2000 runs past the last
    // row.
    const auto found = std::ranges::lower_bound(Kinds, type, {}, &ItemKind::type);
    // The end must be tested before the row is read. The comparison of types then turns near
    // misses such as 1006 into Unknown.
    return found != std::end(Kinds) && found->type == type ? *found : Unknown;
}

} // namespace

// The & leaves the asked bit or zero, which becomes true or false. A type without a row has no
// traits, so rules treat it as an item with nothing special.
bool hasTrait(int itemType, ItemTrait trait) { return kindOf(itemType).traits & trait; }

// A type without a row gives 0, the same as rows that say 0, such as MonsterType, so 0 doesn't
// show whether the type is known.
int planePriority(int itemType) { return kindOf(itemType).planePriority; }
