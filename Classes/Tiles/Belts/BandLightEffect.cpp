/*
 * Draws a trail of light by moving an invisible node along the belt and setting down a sprite at
 * its position every 0.13 seconds. moveOn and onMoveEnd call each other through actions, one cell
 * at a time, without end. The sprites belong to the parent, so they stay behind while the node
 * glides on, and return to idle_ once they have faded.
 */
#include "Tiles/Belts/BandLightEffect.h"

#include "App/Utils.h"
#include "Tiles/Belts/ConveyerBandView.h"
#include "platform/action/Actions.h"
#include "platform/scene/Sprite.h"

namespace {

constexpr int LightZ = 15, Brightest = 40;
// A light lasts 0.6 + 2 = 2.6 seconds, so about 20 are visible at once and the pool stops growing
// there.
constexpr float SecondsPerCell = 1.1f, Spacing = 0.13f, Appears = 0.6f, Fades = 2;
constexpr Color LightColor{232, 208, 255};

} // namespace

BandLightEffect *BandLightEffect::create(Belt belt) { return createRef<BandLightEffect>(belt); }

bool BandLightEffect::init(Belt belt) {
    belt_ = std::move(belt);
    setLocalZOrder(LightZ);
    runAction(act::repeatForever(act::sequence({act::call([this] { createOneLightSprite(); }), act::wait(Spacing)})));
    enter(belt_->getStartCode());
    moveOn();
    return true;
}

void BandLightEffect::enter(int code) {
    code_ = code;
    setPosition(ConveyerBandView::mapCentre(belt_->getInitTilePosByBeltCode(code)));
}

// At the end of a section it only waits: sections of one cell have nowhere to glide.
void BandLightEffect::moveOn() {
    const bool ends = belt_->isEndPoint(belt_->getInitTilePosByBeltCode(code_));
    // An empty way still takes the full time, so the wait lasts as long as a glide.
    const Vec2 way = ends ? Vec2() : belt_->getBeltDirectByBeltCode(code_) * CellSize;
    runAction(act::sequence({act::moveBy(SecondsPerCell, way), act::call([this] { onMoveEnd(); })}));
}

// From the last cell of a section it goes on in the first cell of the next one.
void BandLightEffect::onMoveEnd() {
    enter(belt_->getNextBeltCode(code_));
    const Vec2 cell = belt_->getInitTilePosByBeltCode(code_);
    // The glide has already reached the section's last cell, so the light leaves it at once. A
    // cell that both begins and ends a section is kept, and moveOn waits there.
    if (belt_->isEndPoint(cell) && !belt_->isBeginPoint(cell)) enter(belt_->getNextBeltCode(code_));
    moveOn();
}

void BandLightEffect::createOneLightSprite() {
    RefPtr<Sprite> light;
    if (!idle_.empty()) {
        light = idle_.front();
        idle_.pop_front();
    } else {
        light = Sprite::create("Item/ConveyerBand/light_effect.png");
        if (!light || !getParent()) return;
        light->setColor(LightColor);
        light->setBlendFunc(BlendFunc::Additive);
        getParent()->addChild(light, LightZ);
    }
    // A reused light still has its last place and full scale, so all of this is set anew.
    light->setPosition(getPosition());
    light->setOpacity(0);
    light->setScale(0.9f);
    // Growing and fading take equally long. The last step calls back into this node, which
    // therefore has to outlive the lights' actions.
    light->runAction(act::scaleTo(Appears + Fades, 1));
    light->runAction(act::sequence({act::fadeTo(Appears, Brightest), act::fadeOut(Fades),
                                    act::call([this, back = light.get()] { idle_.push_back(back); })}));
}
