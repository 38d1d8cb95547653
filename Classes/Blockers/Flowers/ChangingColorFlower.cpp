/*
 * Keeps the state of a four-petal flower apart from its picture. FlowerPetals knows the colours
 * and which petals have theirs; ColorfulPetal draws one petal and its change; ChangingColorFlower
 * holds one FlowerPetals and four such nodes, and changes both together. Colouring the last petal
 * also starts the closing burst. The animations return their length in seconds, so that callers
 * can wait for them.
 */
#include "Blockers/Flowers/ChangingColorFlower.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Board/LevelStage.h"
#include "Engine/MotionActions.h"
#include "Engine/Show.h"
#include "platform/action/Actions.h"
#include "platform/scene/ParticleSystem.h"

#include <algorithm>

namespace {

constexpr char Sheet[] = "Item/FlowerItems.plist";
constexpr float PetalTime = 1, NextPetalAfter = 0.2f;
constexpr int StamenZ = 10, StarsZ = 200;

// Builds the frame name from colour and size, so both must be spelled as in the sheet.
std::string petalPicture(const std::string &color, const char *size) {
    return "siyehua_Petal_" + color + "_" + size + ".png";
}

// Stretches each side on its own to the cell's size. A node without a size is left alone, which
// avoids a division by zero.
void fillCell(Node *node) {
    const Size size = node->getContentSize();
    if (size.width > 0 && size.height > 0) node->setScale(CellSize / size.width, CellSize / size.height);
}

// Swells, then springs back.
IntervalAction *spring(float scaleX, float scaleY) {
    return act::timed(act::sequence({act::easeSineIn(act::scaleTo(0.2f, 1.8f * scaleX, 1.8f * scaleY)),
                                     MyEaseElasticOut::create(act::scaleTo(0.8f, scaleX, scaleY), 0.3f, 5)}));
}

} // namespace

// Reads the code from its last digit backwards: 1234 gives petal 0 the colour 1 and petal 3 the
// colour 4. A shorter code leaves zeros in front, which isFlower refuses. The number of coloured
// petals must lie between 0 and Count, as it isn't checked here.
FlowerPetals::FlowerPetals(int code, int coloured) {
    for (int petal = Count - 1; petal >= 0; --petal, code /= 10) wanted_[std::size_t(petal)] = code % 10;
    for (int petal = 0; petal < coloured; ++petal) color(petal);
}

bool FlowerPetals::isFlower() const {
    return std::ranges::all_of(wanted_, [](int color) { return color >= 1 && color <= LastColor; });
}

// Counts rather than looks for the last one, since matches can colour the petals in any order.
int FlowerPetals::getLevel() const { return int(std::ranges::count(colored_, true)); }

int FlowerPetals::getWhitePetalIndex() const {
    const auto first = std::ranges::find(colored_, false);
    return first == colored_.end() ? None : int(first - colored_.begin());
}

// Skips petals that are already coloured, so a flower that names one colour twice needs it twice.
int FlowerPetals::getWhitePetalIndex(int color) const {
    for (int petal = 0; petal < Count; ++petal)
        if (!isColored(petal) && colorOf(petal) == color) return petal;
    return None;
}

// Starts as a large white petal with a small marker in the wanted colour on top. Fails when either
// picture is missing, and the whole flower then fails with it.
bool ColorfulPetal::init(int color) {
    color_ = color;
    FrameCache::loadSheet(Sheet);
    big_ = Sprite::create(petalPicture("white", "big"));
    marker_ = Sprite::create(petalPicture(colorCode2ColorName(color), "small"));
    if (!big_ || !marker_) return false;
    setContentSize(big_->getContentSize());
    for (Sprite *part : {big_.get(), marker_.get()}) {
        part->setPosition(getContentSize().half());
        addChild(part, part == big_ ? 1 : 2);
    }
    setAnchorPoint({0.5f, 0.5f});
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
    fillCell(this);
    return true;
}

// Swaps the two pictures' roles: the large petal takes the colour and the marker turns white.
void ColorfulPetal::change2FinalColor() {
    changed_ = true;
    big_->setSpriteFrame(petalPicture(colorCode2ColorName(color_), "big"));
    marker_->setSpriteFrame(petalPicture("white", "small"));
}

// The state counts as changed at once, but the picture only after 0.18 + 0.02 = 0.2 s, when the
// petal has faded out and spring has swollen it to its largest.
float ColorfulPetal::animate2FinalColor(bool withSound) {
    changed_ = true;
    runAction(spring(getScaleX(), getScaleY()));
    runAction(act::sequence({act::wait(0.18f), act::fadeOut(0.02f), act::call([this, withSound] {
                                 change2FinalColor();
                                 if (withSound)
                                     SoundModel::instance()->playEffectWithMinDurationLimit(
                                         "Music/Effect/CollectJelly.mp3", 100);
                             }),
                             act::fadeIn(0.02f)}));
    if (withSound) SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/dyeing_flower_1.mp3", 100);
    return PetalTime;
}

// Checks the level before building FlowerPetals, which relies on its range. With level 2, petals 0
// and 1 start in their final colour.
bool ChangingColorFlower::init(int code, int level) {
    if (level < 0 || level > FlowerPetals::Count || itemCode2ItemType(code) != FlowerType) return false;
    petals_ = FlowerPetals(code, level);
    if (!petals_.isFlower()) return false;
    setAnchorPoint({0.5f, 0.5f});
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
    for (int i = 0; i < FlowerPetals::Count; ++i) {
        ColorfulPetal *petal = ColorfulPetal::create(petals_.colorOf(i));
        if (!petal) return false;
        setContentSize({CellSize, CellSize});
        petal->setPosition(getContentSize().half());
        // All petals share one picture and one position; a quarter turn each spreads them around
        // the middle.
        petal->setRotation(90 * float(i));
        addChild(petal, i);
        if (i < level) petal->change2FinalColor();
        pictures_[std::size_t(i)] = petal;
    }
    // The stamen may be missing: the flower is still made without it.
    if (Sprite *stamen = addPicture(this, "siyehua_Stamen.png", getContentSize().half(), StamenZ)) fillCell(stamen);
    return true;
}

int ChangingColorFlower::getWhitePetalColor() const {
    const int petal = getWhitePetalIndex();
    return petal < 0 ? -1 : petals_.colorOf(petal);
}

float ChangingColorFlower::getAnimatePetal2FinalColorDuration(int petal) const {
    if (petal < 0 || petal >= FlowerPetals::Count || petals_.isColored(petal)) return 0;
    return getLevel() == FlowerPetals::Count - 1 ? PetalTime + NextPetalAfter : NextPetalAfter;
}

// The duration doubles as the guard: it is 0 for an index out of range, None included, and for a
// petal already coloured. The petal is marked before the level is read, so the fourth one leads on
// to the burst.
float ChangingColorFlower::animatePetal2FinalColor(int petal, bool withSound) {
    if (getAnimatePetal2FinalColorDuration(petal) <= 0) return 0;
    const float time = pictures_[std::size_t(petal)]->animate2FinalColor(withSound);
    petals_.color(petal);
    if (getLevel() < FlowerPetals::Count) return NextPetalAfter;
    // Waits for the last petal's own second, then bursts and lets the whole flower spring once.
    // The returned 1.1 s ends just after the burst starts, not after the spring.
    runAction(act::sequence({act::wait(time), act::call([this] {
                                 stopPetalTwinkleStar();
                                 burstStar();
                             }),
                             spring(getScaleX(), getScaleY())}));
    return time + 0.1f;
}

void ChangingColorFlower::stopPetalTwinkleStar() {
    for (const auto &petal : pictures_) petal->stopTwinkleStar();
}

void ChangingColorFlower::burstStar() {
    const Vec2 middle = LevelStage::inScene(this, getContentSize().half());
    if (ParticleSystem *stars =
            addParticles(LevelStage::instance().getNode(), "Effect/starProgress.plist", middle, StarsZ)) {
        stars->setPositionType(ParticleSystem::Free);
        // Such a high rate lets the particles out practically at once.
        stars->setEmissionRate(32767);
    }
}
