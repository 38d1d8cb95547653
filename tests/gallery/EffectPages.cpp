/*
 * Fills four gallery pages with running effects: motion, particles, spare effects and collect
 * flights. Many of them are closures handed to repeat(), which start an action again or build new
 * nodes at an interval; where a closure adds a fresh node itself, it also sets that node to remove
 * itself, or the page would fill up. The flights page moreover replaces the engine's global ties
 * with its own, so that AnimationManager works on this page as its board, and gives the old ones
 * back when the page goes.
 */
#include "Engine/AnimationManager.h"
#include "Engine/BatchParticle.h"
#include "Engine/CollectedItemData.h"
#include "Engine/EffectShaders.h"
#include "Engine/EngineEnrolment.h"
#include "Engine/MotionActions.h"
#include "Engine/ParticleManager.h"
#include "Engine/ParticlePresets.h"
#include "Engine/ParticleSystemExt.h"
#include "Engine/ShapeChange.h"
#include "Engine/StreakSprite.h"
#include "Engine/ValueActions.h"
#include "Engine/WrapSprite.h"
#include "gallery/Page.h"

// Motion.
void motionPage(Node *page) {
    title(page, "Stars: straight, curved, round", {360, 1210});
    const auto star = [page](int kind) {
        StreakSprite *made = StreakSprite::create(kind == 3 ? "" : "Effect/streakContent2.png",
                                                  "Effect/streakTail2.png", {0.5f, 0.35f}, 0.4f, kind, 30);
        page->addChild(made, 5);
        return made;
    };
    repeat(page, 1.6f, [star] {
        // The star flies for 1 s, is told that it has arrived, and stays 0.5 s more for its tail
        // to run out. That makes 1.5 s, just under the interval of 1.6 s, so one star is gone
        // before the next starts. The raw pointer in the call holds good because the star itself
        // runs the action.
        StreakSprite *made = star(1);
        made->setPosition({80, 900});
        made->runAction(act::sequence({StreakMoveTo::create(1, {640, 1150}), act::call([made] {
                                           made->onArrive();
                                           made->onStopParticle();
                                       }),
                                       act::wait(0.5f), act::removeSelf()}));
    });
    repeat(page, 1.6f, [star] {
        StreakSprite *made = star(2);
        made->setPosition({80, 850});
        made->runAction(
            act::sequence({StreakBezierTo::create(1.1f, {{620, 860}, {200, 1250}, {520, 1150}}), act::call([made] {
                               made->onArrive();
                               made->onStopParticle();
                           }),
                           act::wait(0.4f), act::removeSelf()}));
    });
    StreakSprite *round = star(3);
    // The start lies on the circle that follows: centre 360 plus radius 72 at angle 0 gives 432,
    // so the star doesn't jump on its first step.
    round->setPosition({432, 700});
    round->runAction(act::repeatForever(CircleMove::create(1.4f, {360, 700}, 72, 0)));

    title(page, "Squeezed into a boost", {190, 580});
    repeat(page, 1, [page] {
        for (int kind = 1; kind <= 4; ++kind) {
            // Kinds 1 to 4 stand at x 60, 150, 240 and 330. Each lives for 0.7 s, less than the
            // interval, so rounds don't overlap.
            ShapeChange *change = ShapeChange::create(Pieces[kind], kind, true);
            put(page, change, {float(kind * 90 - 30), 500});
            change->runAction(
                act::sequence({act::wait(0.2f), act::call([change] { change->playShapeChangeAnimation(); }),
                               act::wait(0.5f), act::removeSelf()}));
        }
    });

    title(page, "Warped", {530, 580});
    GridAnimationManager *warps = GridAnimationManager::instance();
    // Registered before the actions below ask for these animations by name.
    warps->addGridAnimationInfo("BagEnlarge", "Item/CandyBag/enlargeEffect1.plist");
    warps->addGridAnimationInfo("RedDrop", "Effect/RedDrop.plist");
    constexpr const char *Warps[] = {"BagEnlarge", "RedDrop"};
    for (int i = 0; i < 2; ++i) {
        WrapSprite *warped = WrapSprite::create(Pieces[0], {6, 6}, {105, 105});
        put(page, warped, {float(430 + i * 140), 450});
        const std::string name = Warps[i];
        repeat(warped, 1, [warped, name] { warped->runAction(GridWrapAction::create(name, {})); });
    }

    title(page, "Shaken                    Wound in                    Springy", {360, 375});
    Node *shaken = put(page, Sprite::create(Pieces[1]), {130, 240});
    repeat(shaken, 1, [shaken] { shaken->runAction(Shake::create(0.5f, 6, 6, 8)); });
    Node *wound = put(page, Sprite::create(Pieces[3]), {360, 220});
    repeat(wound, 1.5f, [wound] {
        // Back to the start, off the spiral's centre; otherwise each round would begin wherever
        // the last one ended.
        wound->setPosition({440, 230});
        wound->runAction(SpiralAction::create(1.2f, {360, 220}, 540));
    });
    Node *springy = put(page, Sprite::create(Pieces[5]), {590, 240});
    repeat(springy, 1.4f, [springy] {
        // Shrunk again first, for scaleTo names a final size: from 1 to 1 there would be nothing
        // to see.
        springy->setScale(0.3f);
        springy->runAction(MyEaseElasticOut::create(act::scaleTo(1.2f, 1), 0.3f, 5));
    });
}

// Particles.
void particlesPage(Node *page) {
    title(page, "Cleared pieces", {360, 1200});
    repeat(page, 1, [page] {
        for (int color = 1; color <= 6; ++color) {
            const Vec2 place{float(color * 105 - 8), 1110};
            for (CustomParticleSystemQuad *effect :
                 {ParticleManager::getInstance()->getNormalItemDisposeParticle(color),
                  ParticleManager::getInstance()->getParticleObject("Effect/NormalDisposeStar.plist")}) {
                // Either effect may be missing; the other still shows.
                if (!effect) continue;
                // Up to twelve new systems are added each second, so each has to leave when it is
                // done.
                effect->setAutoRemoveOnFinish(true);
                effect->resetSystem();
                put(page, effect, place, 10);
            }
        }
    });

    title(page, "Ice and splinters", {360, 960});
    repeat(page, 1, [page] {
        AnimationManager *effects = AnimationManager::instance();
        effects->runBreakParticleAnimation({150, 840}, page, "Effect/NormalDispose_%d.png", 1, 6);
        effects->runIceParticleAnimation(page, {480, 840}, page);
    });

    title(page, "Tiles of a texture: random, in turn", {360, 730});
    constexpr struct {
        const char *texture;
        int columns, rows;
        float frameTime; // 0: random
        float size;
    } Tiled[] = {{"Item/BoostItem/new_effect/suipian/TuAn_3.png", 2, 2, 0, 46},
                 {"Item/BoostItem/new_effect/XuLie_025_44.png", 4, 4, 0.06f, 110}};
    for (int i = 0; i < 2; ++i) {
        const auto &row = Tiled[i];
        ParticleSystemExt *effect = ParticleSystemExt::create("Effect/StarParticle.plist");
        if (!effect) continue;
        effect->setTexture(TextureCache::load(row.texture));
        // A frame time picks tiles in turn, zero picks them at random: the first row of the table
        // is random over 2 by 2 tiles, the second runs through 4 by 4.
        if (row.frameTime > 0)
            effect->setFrameTile(row.columns, row.rows, row.frameTime);
        else
            effect->setRandomFrame(row.columns, row.rows);
        effect->setStartSize(row.size);
        effect->setEndSize(row.size);
        // This life fits the second row: 16 tiles at 0.06 s each take 0.96 s, so a particle goes
        // through its sheet once.
        effect->setLife(0.96f);
        effect->setTotalParticles(14);
        effect->setSpeed(130);
        put(page, effect, {float(190 + i * 340), 620}, 10);
    }

    title(page, "Batched burst, and a cloud that thins away", {360, 480});
    BatchParticle *batch = BatchParticle::create(
        "Item/Base/BaseItems.plist", "Item/Base/BaseItems.png", {"Effect/IceItem1.plist", "Effect/IceItem2.plist"},
        {"boost_cross.png", "boost_rainbow_colour.png", "boost_horizontal.png", "boost_upright.png"}, {74, 74}, 1);
    put(page, batch, {190, 370});
    // The batch is made once and only told to emit again, whereas the cloud below is a new node in
    // each round.
    repeat(batch, 1, [batch] { batch->beginEmitAllParticles(); });
    repeat(page, 1, [page] {
        CustomParticleSystemQuad *effect =
            ParticleManager::getInstance()->getParticleObject("Effect/cloudDieout.plist");
        if (!effect) return;
        effect->setAutoRemoveOnFinish(true);
        put(page, effect, {530, 370});
    });
}

// What the game doesn't use yet.
void sparePage(Node *page) {
    title(page, "Blurred once, trembling, health", {360, 1150});
    put(page, BlurSprite::create(Pieces[0], 6, 8), {130, 1040});
    put(page, BlurSprite::createBlurSprite(Pieces[1], 6, 8), {260, 1040});
    put(page, SectionShaderSprite::create(Pieces[2], EffectShaders::Twist), {390, 1040});
    ProgressBar *health = HPProgressTimer::create("UI/Button/grey_centre_btn.png");
    health->setType(ProgressBar::Type::Bar);
    health->setMidpoint({0, 0});
    health->setBarChangeRate({1, 0});
    health->setScaleX(10);
    put(page, health, {570, 1040});
    // Runs empty from 100 to 0 in 2 s, then starts over full.
    health->runAction(act::repeatForever(act::progressFromTo(2, 100, 0)));

    title(page, "Effects from code", {360, 900});
    repeat(page, 1.2f, [page] {
        ParticleSystem *effects[] = {
            ParticleIce1::createWithTotalParticles(200), ParticleIce4::createWithTotalParticles(200),
            ParticleNormalDispose::createWithTotalParticles(30),
            ParticleNormalDisposeStar::createWithTotalParticles(20), ParticleStormStar::createWithTotalParticles(30)};
        for (int i = 0; i < 5; ++i) {
            // The fallback picture is only for effects that bring no texture of their own; one
            // that has its own keeps it.
            if (!effects[i]->getTexture()) effects[i]->setTexture(TextureCache::load("Item/Ice/IceItem3.png"));
            effects[i]->setAutoRemoveOnFinish(true);
            put(page, effects[i], {float(100 + i * 130), 760});
        }
    });
}

namespace {

// Collect flights, over a stand-in for the goal board.

class DemoGoal : public CollectGoal {
public:
    static DemoGoal *create(const std::string &picture) { return createRef<DemoGoal>(picture); }
    bool init(const std::string &picture) {
        icon_ = Sprite::create(picture);
        // Without its picture the goal fails to initialise, since the methods below use icon_
        // unchecked.
        if (!icon_) return false;
        icon_->setScale(0.6f);
        addChild(icon_);
        count_ = Utility::createLabel({Font, 30, 3}, "0", Color::White, Brown);
        // A child of the goal, not of the icon, so the number keeps its size while the icon
        // swells.
        put(this, count_, {24, -24});
        return true;
    }
    // The point is taken in the icon's own space, so the icon's place and scale count in the
    // result.
    Vec2 getTargetWorldPosition(Vec2 point) override { return icon_->convertToWorldSpace(point); }
    void playAnimation(Ref *record) override {
        // A record of another type, or none, adds nothing, but the icon still swells.
        if (const auto *data = dynamic_cast<CollectedItemData *>(record)) arrived_ += data->getAccNum();
        count_->setString(std::to_string(arrived_));
        // Ends at 0.6, the scale set in init(); the two have to stay equal or the icon changes
        // size with the first arrival.
        icon_->runAction(act::sequence({act::scaleTo(0.05f, 0.75f), act::scaleTo(0.05f, 0.6f)}));
    }

private:
    Sprite *icon_ = nullptr;
    Label *count_ = nullptr;
    int arrived_ = 0;
};

// The ties are the page's while it lives.
class BorrowedTies : public Ref {
public:
    explicit BorrowedTies(Node *page) {
        // By now old_ holds the previous ties, for members are initialised before this body runs.
        // Clearing them all first leaves no other tie of the game in force while the page is
        // shown.
        ties() = {};
        // These closures hold the page by a bare pointer. They are valid because this object hangs
        // on the page and takes them away again in its destructor.
        ties().scene = [page] { return page->getParent(); };
        ties().board = [page] { return page; };
        ties().createIcon = [](int, int code) -> Node * {
            Node *icon = Node::create();
            // Codes 1 to 6 become Pieces 0 to 5 and others Pieces[4], so 230 looks like the third
            // goal on the flights page.
            Sprite *picture = Sprite::create(Pieces[code >= 1 && code <= 6 ? code - 1 : 4]);
            if (!picture) return nullptr;
            // The wrapper takes the picture's size and holds it in its middle, so the icon
            // measures the same as a bare sprite.
            icon->setContentSize(picture->getContentSize());
            put(icon, picture, icon->getContentSize().half());
            return icon;
        };
    }
    // Puts back the whole set at once, whatever was changed in between.
    ~BorrowedTies() override { ties() = old_; }

private:
    static EngineEnrolment &ties() { return engineEnrolment(); }
    EngineEnrolment old_ = ties();
};

} // namespace

void flightsPage(Node *page) {
    // The pool later drops the reference that new gave, which leaves the page's user object as the
    // owner: when the page dies, the ties are restored. They are in place before any flight
    // starts.
    auto *ties = new BorrowedTies(page);
    AutoreleasePool::add(ties);
    page->setUserObject(ties);
    title(page, "Collected pieces fly to their goals", {360, 1230});
    std::vector<DemoGoal *> goals;
    for (int i = 0; i < 3; ++i) {
        // The goals show Pieces 0, 2 and 4, to go with the codes 1, 3 and 230 sent to them below.
        goals.push_back(DemoGoal::create(Pieces[i == 2 ? 4 : i * 2]));
        put(page, goals.back(), {float(330 + i * 90), 1130}, 5);
    }
    for (int row = 0; row < 9; ++row)
        for (int column = 0; column < 9; ++column) {
            // Neighbours differ by 5 along a row and by 2 along a column, modulo 6, so no two
            // touching sides are alike. Nine cells of 74 put the middles from 87 to 679.
            Node *piece = put(page, Sprite::create(Pieces[(row * 2 + column * 5) % 6]),
                              {float(87 + column * 74), float(87 + row * 74)});
            if (piece) piece->setScale(0.74f);
        }
    // The vector is copied into the closure, as the local one is gone when it runs; the goals
    // themselves are the page's children.
    repeat(page, 2.2f, [goals] {
        AnimationManager *effects = AnimationManager::instance();
        for (int i = 0; i < 3; ++i) {
            effects->runCollectAnimation({float(i + 3), 6}, 1, 1, goals[0], {}, -1, {3, i});
            effects->runCollectAnimation({float(i), 2}, 1, 3, goals[1], {}, -1, {3, i});
        }
        effects->runCollectAnimation({6, 4}, 1, 230, goals[2]);
        effects->runItemNumAppearAnimation(3, {4, 6}, 1);
        effects->runItemNumAppearAnimation(3, {1, 2}, 3);
    });
}
