/*
 * Builds a small machine from layered sprites and shows on it the items that may drop. The
 * entries' codes are first merged by shownCodes, then turned into pictures by code2filename and
 * set in a row by addIcons. The icons are children of body_, so they pulse with the machine when
 * playDropAnimation runs, while arms_ turns and flash_ lights up beside it. playing_ keeps a
 * second run from starting over the first.
 */
#include "Scene/SpecialDropTileNotice.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utility.h"
#include "Engine/Show.h"
#include "Items/BaseItem.h"
#include "platform/action/Actions.h"

#include <algorithm>

namespace {

constexpr int AnyBubble = 200;
constexpr float MachineWidth = 66.6f, IconRoom = 48.1f;
constexpr float DropTime = 0.5f;

struct IconRow {
    int first, last;
    const char *file;
};
// Searched from the top by code2filename, both ends of a range included. A code without a row here
// is no error: it gets its picture from the item type or from BaseItem.
constexpr IconRow Icons[] = {
    {AnyBubble, AnyBubble, "Item/Bubble/bubble_random.png"},
    {220, 226, "Item/Bubble/qipao.png"},
    {10111, 10111, "Item/BoostItem/boostItem_Spine/hengxiao-animation_0.png"},
    {10112, 10112, "Item/BoostItem/boostItem_Spine/shuxiao-animation_0.png"},
    {10113, 10113, "Item/BoostItem/boostItem_Spine/zhadan-animation_0.png"},
    {10114, 10114, "Item/BoostItem/boostItem_Spine/cuangtianhou-animation_0.png"},
    {10115, 10115, "Item/BoostItem/boostItem_Spine/caihongxiao-animation_0.png"},
    {11101, 11102, "Item/IceCoverItem/ice2.png"},
    {11111, 11111, "Item/Lemon/chestnut_3.png"},
    {11112, 11112, "Item/Lemon/chestnut_2.png"},
    {11113, 11113, "Item/Lemon/chestnut_1.png"},
    {12501, 12501, "Item/RainbowCandy/rainbow_candy_pot_3.png"},
    {12502, 12502, "Item/RainbowCandy/rainbow_candy_pot_2.png"},
    {12503, 12503, "Item/RainbowCandy/rainbow_candy_pot_1.png"},
};

bool isIce(int code) { return code == 11101 || code == 11102; }
bool isWrapped(int code) { return code >= 220 && code <= 226; }
// 200 stands for any bubble, 201 to 206 for particular ones.
bool isBubble(int code) { return code >= AnyBubble && code <= 206; }

// One icon stands for all ice, one for all wrapped pieces, and one, at the end, for all bubbles.
std::vector<int> shownCodes(const SpecialDropTileNotice::Entries &entries) {
    // Codes 11101, 203, 11102, 205, 221 give 11101, 221, 200: the second ice is dropped, and the
    // two bubbles become the general one. With 203 alone the row would end in 203. Codes of other
    // kinds are not merged, so a repeated entry shows twice.
    std::vector<int> codes, bubbles;
    for (const auto &entry : entries) {
        const int code = entry.code;
        if (isBubble(code))
            bubbles.push_back(code);
        else if ((!isIce(code) || std::ranges::none_of(codes, isIce)) &&
                 (!isWrapped(code) || std::ranges::none_of(codes, isWrapped)))
            codes.push_back(code);
    }
    if (!bubbles.empty()) codes.push_back(bubbles.size() == 1 ? bubbles[0] : AnyBubble);
    return codes;
}

Sprite *add(Node *parent, const char *picture, Vec2 place, float scale, int z) {
    Sprite *sprite = Sprite::create(picture);
    if (!sprite) return nullptr;
    sprite->setPosition(place);
    sprite->setScale(scale);
    parent->addChild(sprite, z);
    return sprite;
}

} // namespace

SpecialDropTileNotice *SpecialDropTileNotice::create(const Entries &entries) {
    return createRef<SpecialDropTileNotice>(entries);
}

bool SpecialDropTileNotice::init(const Entries &entries) {
    body_ = Node::create();
    addChild(body_, 1);
    if (Sprite *machine = add(body_, "Item/SpecialDrop/candy_machine.png", {0, -19.24f}, 1, 0)) {
        machine->setAnchorPoint({0.5f, 0});
        fitWidth(machine, MachineWidth);
    }
    addIcons(entries);
    add(this, "Item/SpecialDrop/machine_middle.png", {0, -1.48f}, 0.5f, 3);
    flash_ = add(this, "Item/SpecialDrop/rotateeffect.png", {0, -1.48f}, 0.25f, 1);
    if (flash_) flash_->setOpacity(0);

    arms_ = Node::create();
    addChild(arms_, 2);
    // Both arms use one picture, held at its right edge; the half turn makes the second point the
    // other way.
    for (float rotation : {0.f, 180.f}) {
        Sprite *arm = add(arms_, "Item/SpecialDrop/machine_left.png", {}, 0.5f, 0);
        if (!arm) continue;
        arm->setAnchorPoint({1, 0.51f});
        arm->setRotation(rotation);
    }
    return true;
}

// A centred row in which each icon covers half of the one before.
void SpecialDropTileNotice::addIcons(const Entries &entries) {
    const std::vector<int> codes = shownCodes(entries);
    const auto count = float(codes.size());
    for (std::size_t i = 0; i < codes.size(); ++i) {
        Sprite *icon = Sprite::createWithFrame(Utility::getSpriteFrameByName(code2filename(codes[i])));
        if (!icon) continue;
        const Size size = icon->getContentSize();
        // With half overlaps, n icons take n / 2 + 0.5 icon widths. Three take 2, so each is drawn
        // 48.1 / 2 = 24.05 wide. One icon is sized as if there were two, about 32 wide, so that it
        // doesn't fill the machine.
        const float scale = IconRoom / size.width / (std::max(count, 2.f) / 2 + 0.5f);
        icon->setAnchorPoint({0.5f, 0});
        icon->setScale(scale);
        // For three icons x is -0.5, 0 and 0.5 of the drawn width. A missing picture leaves its
        // gap, since count and i still include it.
        icon->setPosition((float(i) / 2 - (count - 1) / 4) * size.width * scale, (29.6f - size.height * scale) / 2);
        body_->addChild(icon);
    }
}

std::string SpecialDropTileNotice::code2filename(int code) {
    for (const auto &[first, last, file] : Icons)
        if (code >= first && code <= last) return file;
    if (itemCode2ItemType(code) == HardCookieType) return "Item/HardCookie/hard_cookie_1.png";
    return BaseItem::getResouceName(code);
}

float SpecialDropTileNotice::playDropAnimation() {
    if (playing_) return 0;
    playing_ = true;
    SoundModel::instance()->playEffect("Music/Effect/airship_upgrade_select_box2.mp3");
    // The body's steps and the flash's each add up to DropTime, 0.125 + 0.25 + 0.125 s. Keep them
    // so, as the caller is told that length.
    body_->runAction(act::sequence({act::easeSineIn(act::scaleTo(DropTime / 4, 0.8f)),
                                    act::easeSineIn(act::scaleTo(DropTime / 2, 1.1f, 1.2f)),
                                    act::easeSineOut(act::scaleTo(DropTime / 4, 1))}));
    // The full turn brings the arms back to where they began, and its end is what allows the next
    // run.
    arms_->runAction(act::sequence({act::rotateBy(DropTime, 360), act::call([this] { playing_ = false; })}));
    if (flash_)
        flash_->runAction(
            act::sequence({act::fadeIn(DropTime / 4), act::wait(DropTime / 2), act::fadeOut(DropTime / 4)}));
    return DropTime;
}
