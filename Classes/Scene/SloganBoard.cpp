/*
 * Shows one of eight word pictures and then takes itself away. onEnter starts the whole run: 0.2 s
 * of shrinking and fading in, 0.1 s of shaking, a 0.7 s wait, then exitWithAnimation, which fades
 * for 0.3 s and removes the node, 1.3 s in all.
 */
#include "Scene/SloganBoard.h"

#include "App/Utility.h"
#include "Engine/MotionActions.h"

#include <iterator>

namespace {
constexpr const char *Words[] = {"slogan_combo_1.png", "slogan_combo_2.png",  "slogan_combo_3.png",
                                 "slogan_combo_4.png", "slogan_combo_5.png",  "slogan_win.png",
                                 "slogan_bonus.png",   "slogan_reshuffle.png"};
}

SloganBoard *SloganBoard::create(int kind) { return createRef<SloganBoard>(kind); }

bool SloganBoard::init(int kind) {
    if (kind < 0 || kind >= int(std::size(Words))) return false;
    Sprite *word = Sprite::create(Words[kind]);
    if (!word) return false;
    // The opacity is animated on this node, so the picture, a child, must inherit it.
    setCascadeOpacityEnabled(true);
    addChild(word);
    return true;
}

void SloganBoard::onEnter() {
    Node::onEnter();
    setScale(2);
    setOpacity(0);
    runAction(act::sequence({
        act::together({act::fadeIn(0.2f), act::easeIn(act::scaleTo(0.2f, 1), 1.5f)}),
        Shake::create(0.1f, 3),
        act::wait(0.7f),
        act::call([this] { exitWithAnimation(); }),
    }));
}

void SloganBoard::exitWithAnimation() {
    runAction(act::sequence({act::together({act::fadeOut(0.3f), act::scaleTo(0.3f, 1.6f)}), act::removeSelf()}));
}
