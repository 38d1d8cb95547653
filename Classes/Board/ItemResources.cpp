/*
 * Loads sounds, particles, pictures and skeletons before a level needs them. The level's item
 * types pick rows from a table, the rows expand into file names gathered by kind, and each name is
 * then loaded once through the manager for its kind. Boost files are chosen by effect name instead
 * of item type, and their skeletons load if at least one boost effect remains on.
 */
#include "Board/ItemPool.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "Engine/ParticleManager.h"
#include "Engine/SpineDataManager.h"
#include "platform/base/Files.h"
#include "platform/base/Format.h"
#include "platform/render/PictureGroups.h"
#include "platform/render/Renderer.h"
#include "platform/render/Texture.h"

namespace {

// The values index the array of name sets in loadItemResources, so a new kind needs a larger array
// there and a loop that loads it.
enum Kind { Sound, Particles, Picture };

// Files numbered from `first` to `last`, where the name holds a %d.
struct Need {
    int itemType;
    Kind kind;
    const char *name;
    // The range includes both ends. The default 0 to 0 gives one turn of the loop, which suits a
    // name without a number.
    int first = 0, last = 0;
};

constexpr int SuperPieceKind = -8; // not a type: it shares that of all pieces

// Types may share files, as several do with the IceItem particles; the name sets remove the
// repeats. A type without a row here adds nothing of its own.
constexpr Need Needs[] = {
    {PieceType, Sound, "Music/Effect/LesserJelly.mp3"},
    {PieceType, Sound, "Music/Effect/Match.mp3"},
    {PieceType, Sound, "Music/Effect/Combo%d.mp3", 1, 6},
    {StoneType, Sound, "Music/Effect/StoneShake.mp3"},
    {StoneType, Particles, "Effect/IceItem%d.plist", 1, 6},
    {StoneType, Picture, "Item/StoneItem/stone_piece_%d.png", 1, 5},
    {StoneType, Picture, "Item/StoneItem/core_piece_%d.png", 1, 4},
    {IceType, Particles, "Effect/IceFrog.plist"},
    {IceType, Particles, "Effect/IceStar.plist"},
    {IceType, Particles, "Effect/IceItem%d.plist", 1, 6},
    {IceType, Picture, "Item/Ice/IceItem%d.png", 1, 8},
    {ChocolateType, Sound, "Music/Effect/CocoBallCrush.mp3"},
    {ChocolateType, Particles, "Effect/IceItem%d.plist", 1, 6},
    {ChocolateType, Picture, "Item/Chocolate/fragments/%02d.png", 1, 12},
    {HardCookieType, Sound, "Music/Effect/octopus_beaten.mp3"},
    {HardCookieType, Picture, "Item/HardCookie/donut_stay.png"},
    {LemonType, Sound, "Music/Effect/bearCookies.mp3"},
    {LemonType, Picture, "Item/Lemon/lizidizi.png"},
    {AddStepType, Sound, "Music/Effect/bearCookies.mp3"},
    {AddStepType, Picture, "Item/AddStepItem/jiawubu1.png"},
    {TreeType, Sound, "Music/Effect/LemonTreeOpenFlowers.mp3"},
    {TreeType, Sound, "Music/Effect/LemonTreeFruitGrow.mp3"},
    {TreeType, Sound, "Music/Effect/LemonTreeDropFruit.mp3"},
    {TreeType, Particles, "Effect/fallingLeaves%d.plist", 1, 3},
    {TreeType, Picture, "Item/lemonTree/falling_leaves.png"},
    {SuperPieceKind, Particles, "Effect/IceItem%d.plist", 1, 6},
    {SuperPieceKind, Picture, "Item/super/super_candy_piece_%d.png", 1, 9},
};

// Boosts that a level may switch off.
struct BoostNeed {
    const char *effect, *sound;
};
// An effect has one row for each sound, and a sound that two effects share stays needed while
// either is on.
constexpr BoostNeed BoostNeeds[] = {
    {"cross", "Music/Effect/LineUse.mp3"},      {"cross", "Music/Effect/LineCreate.mp3"},
    {"cross", "Music/Effect/CrossCreate.mp3"},  {"four", "Music/Effect/LineUse.mp3"},
    {"four", "Music/Effect/LineCreate.mp3"},    {"four", "Music/Effect/RainbowUse.mp3"},
    {"four", "Music/Effect/RainbowCreate.mp3"},
};
constexpr const char *SharedFolders[] = {"Item/Base/", "GameUI/"}; // effects of every level
constexpr char HintShader[] = "Shader/shader_bloom.fsh";           // around the pieces of a hint
constexpr const char *BoostSkeletons[] = {"Effect/effect", "Effect/effect_star", "Effect/mix"};

} // namespace

void ItemPool::loadItemResources(const std::set<int> &itemTypes, const std::set<int> &itemCodes,
                                 const std::map<std::string, bool> &effectSwitches) {
    PictureGroups::beginScene();
    // A copy, because kinds that are not among the level's types are added below.
    std::set<int> kinds = itemTypes;
    if (kinds.contains(IcedBubbleGumType)) kinds.insert(IceType); // ice around bubble gum
    // Super pieces have the type of ordinary pieces, so the item code has to tell them apart.
    if (itemCodes.contains(SuperPiece)) kinds.insert(SuperPieceKind);

    std::set<std::string> files[3]; // by kind, each name once
    // A row such as "fragments/%02d.png" from 1 to 12 yields 01.png to 12.png.
    for (const Need &need : Needs)
        if (kinds.contains(need.itemType))
            for (int i = need.first; i <= need.last; ++i) files[need.kind].insert(formatText(need.name, i));
    bool hasBoosts = false;
    for (const BoostNeed &need : BoostNeeds) {
        // Being listed is what switches an effect off; the bool stored with the name is not read.
        if (effectSwitches.contains(need.effect)) continue;
        files[Sound].insert(need.sound);
        hasBoosts = true;
    }

    for (const char *folder : SharedFolders) PictureGroups::use(folder);
    Program::load(HintShader);
    for (const std::string &name : files[Sound]) SoundModel::instance()->preloadEffect(name);
    // The others are small, and any may be heard.
    for (const std::string &name : Files::list("Music/Effect/", ".ogg", true))
        SoundModel::instance()->preloadEffect(name);
    // The returned objects are ignored here and below: the calls are made for the loading they do.
    for (const std::string &name : files[Particles]) ParticleManager::getInstance()->getParticleObject(name);
    for (const std::string &name : files[Picture]) TextureCache::load(name);
    // Reached with no boosts when both "cross" and "four" are listed as off; the skeletons are
    // then not read.
    if (!hasBoosts) return;
    // The loop variable is a std::string made from each plain pointer, so that the endings can be
    // appended with +.
    for (const std::string name : BoostSkeletons)
        SpineDataManager::getInstance()->getSkeletonAnimationObject(name + ".json", name + ".atlas");
}
