#include "gallery/Gallery.h"

#include "App/GameTextModel.h"
#include "App/LocalizationModel.h"
#include "Engine/AnimationManager.h"
#include "Engine/BaseMsgBox.h"
#include "Engine/BasePopupWindow.h"
#include "Engine/BatchParticle.h"
#include "Engine/CloudBackground.h"
#include "Engine/CollectedItemData.h"
#include "Engine/CountDownLabel.h"
#include "Engine/CustomTableView.h"
#include "Engine/EffectShaders.h"
#include "Engine/EngineEnrolment.h"
#include "Engine/MotionActions.h"
#include "Engine/ParticleManager.h"
#include "Engine/ParticlePresets.h"
#include "Engine/ParticleSystemExt.h"
#include "Engine/PopupMessage.h"
#include "Engine/ShapeChange.h"
#include "Engine/SimpleButtonInScrollView.h"
#include "Engine/StreakSprite.h"
#include "Engine/SwitchButton.h"
#include "Engine/ValueActions.h"
#include "Engine/WrapSprite.h"
#include "gallery/Page.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/Files.h"

#include <algorithm>
#include <functional>
#include <iterator>

namespace {

SimpleButton *labelled(SimpleButton *button, const std::string &text, float size = 34) {
    if (button) button->setLabel(text, {Font, size, 3}, Color::White, Brown, {0.5f, 0.5f});
    return button;
}

// Buttons and switches.

void buttons(Node *page) {
    const auto greet = [](Ref *) { PopupMessage::show("Pressed!"); };
    constexpr struct {
        const char *skin, *text;
        Vec2 place;
    } Skins[] = {
        {"green_big", "Play", {190, 1130}},  {"red_big", "Give up", {520, 1130}},
        {"blue_middle", "Map", {190, 1020}}, {"yellow_middle", "Buy", {520, 1020}},
        {"green_small", "Go", {95, 920}},    {"red_small", "No", {265, 920}},
        {"blue_wide", "Invite", {535, 920}}, {"yellow_long", "Claim all", {360, 820}},
    };
    for (const auto &[skin, text, place] : Skins)
        put(page, labelled(SimpleButton::create(std::string("UI/Button/") + skin + "_btn.png", greet, 0), text), place);

    title(page, "Wobbles                    Disabled              Light green", {360, 735});
    SimpleButton *wobbling = labelled(SimpleButton::create("UI/Button/green_middle_btn.png", greet, 0), "Look!");
    SimpleButton *disabled = labelled(SimpleButton::create("UI/Button/green_middle_btn.png", greet, 0), "Not yet");
    if (wobbling) wobbling->setVibrate(true);
    if (disabled) disabled->setDisabled(true, false);
    put(page, wobbling, {135, 670});
    put(page, disabled, {390, 670});
    put(page, labelled(SimpleButton::create(btnColor::LightGreen, {160, 83}, greet, 0), "Bonus"), {610, 670});

    title(page, "Switches", {360, 580});
    constexpr const char *Switches[] = {"music", "soud", "vibrate"};
    for (int i = 0; i < 3; ++i) {
        const std::string name = std::string("window/pause/game_") + Switches[i];
        SwitchButton *button = SwitchButton::create(i, name + "1.png", name + "2.png");
        if (button) button->setOn(i != 1);
        put(page, button, {float(180 + i * 180), 490});
        put(page, SwitchIcon::create(i), {float(180 + i * 180), 350});
    }
    put(page, SimpleButton::create("window/common/btn_close.png", greet, 0), {360, 240});
}

// Windows.

class DemoWindow : public BasePopupWindow {
public:
    static DemoWindow *create(int style) { return createRef<DemoWindow>(style); }
    bool init(int style) {
        BasePopupWindow::init(style);
        Node *content = getContentLayer();
        put(content, Sprite::create("window/msgbox/msg_board.png"), {0, 0});
        put(content, Utility::createLabel({Font, 46, 3}, "Daily Gifts", Color::White, Brown), {0, 172});
        SimpleButton *close = SimpleButton::create(
            "window/common/btn_close.png", [this](Ref *sender) { onCloseButtonPressed(sender); }, 0);
        if (close) close->setTouchAreaScale(1.3f);
        put(content, close, {292, 205});
        for (int i = 0; i < 18; ++i) {
            const Vec2 place{float(i % 6 - 2.5f) * 92, 94 - float(i / 6) * 64};
            Node *piece = put(content, Sprite::create(Pieces[i % 6]), place);
            if (piece) piece->setScale(0.52f);
            put(content, Utility::createLabel({Font, 24, 2}, "x" + std::to_string(i + 1), Color::White, Brown),
                place + Vec2(24, -20));
        }
        SimpleButton *claim =
            labelled(SimpleButton::create(
                         "UI/Button/green_middle_btn.png", [this](Ref *sender) { onCloseButtonPressed(sender); }, 0),
                     "Claim");
        put(content, claim, {0, -120});
        buttonVibrateWhilePopup(claim, 1, 1);
        addGoldBoardToTop();
        return true;
    }
};

void window(Node *page, int style) { page->getParent()->addChild(DemoWindow::create(style), 10); }

void box(Node *page, int type) {
    BaseMsgBox *box = BaseMsgBox::create(type);
    box->setMessageContent("Leave the garden?",
                           "Your moves are lost, and so is the streak of 3 wins. Do you want to go on?");
    page->getParent()->addChild(box, 10);
}

void toast(Node *page) {
    repeat(page, 2.4f, [] { PopupMessage::show("No match there - try another way!"); });
}

// Texts, lists and masks.

class Rows : public Ref, public TableDataSource, public TableDelegate {
public:
    Size tableCellSize(TableView *, int) override { return {300, 70}; }
    int tableCellCount(TableView *) override { return 30; }
    TableCell *tableCellAt(TableView *table, int index) override {
        TableCell *cell = TableCell::create();
        put(cell,
            labelled(SimpleButtonInTableView::create(table, "UI/Button/blue_small_btn.png", nullptr, 1),
                     std::to_string(index + 1), 26),
            {220, 35});
        put(cell, Utility::createLabel({Font, 28, 3}, "Level", Color::White, Brown), {80, 35});
        return cell;
    }
    void tableCellTouched(TableView *, TableCell *cell) override {
        PopupMessage::show("Row " + std::to_string(cell->getIndex() + 1));
    }
};

void texts(Node *page) {
    const int now = int(Clock::wallSeconds());
    title(page, "Countdowns", {360, 1200});
    const FontConfig font{Font, 40, 3};
    put(page,
        CountDownLabel::create(now + 3725, font, "%02d:%02d:%02d", Color::White, Brown, true, true, true, false, false),
        {180, 1140});
    for (int style = 1; style <= 2; ++style) {
        CountDownLabel *label =
            CountDownLabel::create(now + 90125 * style, font, "", Color::White, Brown, true, true, false, false, false);
        label->setStyle(style);
        put(page, label, {540, 1220 - float(style) * 70});
    }

    title(page, "Counting and typing", {360, 1010});
    Label *number = Utility::createLabel({Font, 56, 4}, "0", Color::White, Green);
    put(page, number, {360, 950});
    repeat(number, 2.5f, [number] { number->runAction(UpdateNumberAction::create(1.2f, 0, 125800, "", " points")); });
    Label *words = Utility::createLabel({Font, 30, 0}, "", Brown, Brown);
    words->setDimensions(560, 90);
    put(page, words, {360, 860});
    repeat(words, 4, [words] {
        words->runAction(
            WordsPlayAction::create("Swap two neighbours: three of a kind in a line are picked at once.", 30));
    });

    title(page, "List", {190, 760});
    auto *rows = new Rows;
    AutoreleasePool::add(rows);
    page->setUserObject(rows);
    CustomTableView *table = CustomTableView::create(rows, {300, 420});
    table->setDelegate(rows);
    table->reloadData();
    put(page, table, {40, 310});

    title(page, "Hint bubble", {530, 760});
    CloudBackground *cloud = CloudBackground::create("Tap me!", 0.9f, true);
    put(page, cloud, {530, 690});

    title(page, "Bloom, colour, water", {530, 580});
    auto *bloom = ShaderSpriteCreator<BloomSprite>::createSprite("Item/Target/item_4.png");
    put(page, bloom, {410, 510});
    repeat(bloom, 1.6f, [bloom] {
        bloom->runAction(act::sequence({BloomTo::create(0.8f, 1), BloomTo::create(0.8f, 0)}));
    });
    auto *hsv = ShaderSpriteCreator<HsvSprite>::createSprite("Item/Target/item_1.png");
    hsv->set(0.3f, 1, 1, 0);
    put(page, hsv, {530, 510});
    put(page, PoolShaderSprite::create("Item/Target/item_5.png"), {650, 510});
}

// Motion.

void motion(Node *page) {
    title(page, "Stars: straight, curved, round", {360, 1210});
    const auto star = [page](int kind) {
        StreakSprite *made = StreakSprite::create(kind == 3 ? "" : "Effect/streakContent2.png",
                                                  "Effect/streakTail2.png", {0.5f, 0.35f}, 0.4f, kind, 30);
        page->addChild(made, 5);
        return made;
    };
    repeat(page, 1.6f, [star] {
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
    round->setPosition({432, 700});
    round->runAction(act::repeatForever(CircleMove::create(1.4f, {360, 700}, 72, 0)));

    title(page, "Squeezed into a boost", {190, 580});
    repeat(page, 1, [page] {
        for (int kind = 1; kind <= 4; ++kind) {
            ShapeChange *change = ShapeChange::create(Pieces[kind], kind, true);
            put(page, change, {float(kind * 90 - 30), 500});
            change->runAction(
                act::sequence({act::wait(0.2f), act::call([change] { change->playShapeChangeAnimation(); }),
                               act::wait(0.5f), act::removeSelf()}));
        }
    });

    title(page, "Warped", {530, 580});
    GridAnimationManager *warps = GridAnimationManager::instance();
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
        wound->setPosition({440, 230});
        wound->runAction(SpiralAction::create(1.2f, {360, 220}, 540));
    });
    Node *springy = put(page, Sprite::create(Pieces[5]), {590, 240});
    repeat(springy, 1.4f, [springy] {
        springy->setScale(0.3f);
        springy->runAction(MyEaseElasticOut::create(act::scaleTo(1.2f, 1), 0.3f, 5));
    });
}

// Particles.

void particles(Node *page) {
    title(page, "Cleared pieces", {360, 1200});
    repeat(page, 1, [page] {
        for (int color = 1; color <= 6; ++color) {
            const Vec2 place{float(color * 105 - 8), 1110};
            for (CustomParticleSystemQuad *effect :
                 {ParticleManager::getInstance()->getNormalItemDisposeParticle(color),
                  ParticleManager::getInstance()->getParticleObject("Effect/NormalDisposeStar.plist")}) {
                if (!effect) continue;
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
        if (row.frameTime > 0)
            effect->setFrameTile(row.columns, row.rows, row.frameTime);
        else
            effect->setRandomFrame(row.columns, row.rows);
        effect->setStartSize(row.size);
        effect->setEndSize(row.size);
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

void spare(Node *page) {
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
    health->runAction(act::repeatForever(act::progressFromTo(2, 100, 0)));

    title(page, "Effects from code", {360, 900});
    repeat(page, 1.2f, [page] {
        ParticleSystem *effects[] = {
            ParticleIce1::createWithTotalParticles(200), ParticleIce4::createWithTotalParticles(200),
            ParticleNormalDispose::createWithTotalParticles(30),
            ParticleNormalDisposeStar::createWithTotalParticles(20), ParticleStormStar::createWithTotalParticles(30)};
        for (int i = 0; i < 5; ++i) {
            if (!effects[i]->getTexture()) effects[i]->setTexture(TextureCache::load("Item/Ice/IceItem3.png"));
            effects[i]->setAutoRemoveOnFinish(true);
            put(page, effects[i], {float(100 + i * 130), 760});
        }
    });
}

// Collect flights, over a stand-in for the goal board.

class DemoGoal : public CollectGoal {
public:
    static DemoGoal *create(const std::string &picture) { return createRef<DemoGoal>(picture); }
    bool init(const std::string &picture) {
        icon_ = Sprite::create(picture);
        if (!icon_) return false;
        icon_->setScale(0.6f);
        addChild(icon_);
        count_ = Utility::createLabel({Font, 30, 3}, "0", Color::White, Brown);
        put(this, count_, {24, -24});
        return true;
    }
    Vec2 getTargetWorldPosition(Vec2 point) override { return icon_->convertToWorldSpace(point); }
    void playAnimation(Ref *record) override {
        if (const auto *data = dynamic_cast<CollectedItemData *>(record)) arrived_ += data->getAccNum();
        count_->setString(std::to_string(arrived_));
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
        ties() = {};
        ties().scene = [page] { return page->getParent(); };
        ties().board = [page] { return page; };
        ties().createIcon = [](int, int code) -> Node * {
            Node *icon = Node::create();
            Sprite *picture = Sprite::create(Pieces[code >= 1 && code <= 6 ? code - 1 : 4]);
            if (!picture) return nullptr;
            icon->setContentSize(picture->getContentSize());
            put(icon, picture, icon->getContentSize().half());
            return icon;
        };
    }
    ~BorrowedTies() override { ties() = old_; }

private:
    static EngineEnrolment &ties() { return engineEnrolment(); }
    EngineEnrolment old_ = ties();
};

void flights(Node *page) {
    auto *ties = new BorrowedTies(page);
    AutoreleasePool::add(ties);
    page->setUserObject(ties);
    title(page, "Collected pieces fly to their goals", {360, 1230});
    std::vector<DemoGoal *> goals;
    for (int i = 0; i < 3; ++i) {
        goals.push_back(DemoGoal::create(Pieces[i == 2 ? 4 : i * 2]));
        put(page, goals.back(), {float(330 + i * 90), 1130}, 5);
    }
    for (int row = 0; row < 9; ++row)
        for (int column = 0; column < 9; ++column) {
            Node *piece = put(page, Sprite::create(Pieces[(row * 2 + column * 5) % 6]),
                              {float(87 + column * 74), float(87 + row * 74)});
            if (piece) piece->setScale(0.74f);
        }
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

constexpr Size PageSize{720, 1280}; // in the middle of a taller screen

constexpr struct {
    const char *name;
    void (*build)(Node *page);
} Pages[] = {
    {"engine", enginePage},
    {"items", itemsPage},
    {"map", mapPage},
    {"buttons", buttons},
    {"window", [](Node *page) { window(page, BasePopupWindow::Zoom); }},
    {"bounce", [](Node *page) { window(page, BasePopupWindow::Bounce); }},
    {"confirm", [](Node *page) { box(page, BaseMsgBox::Confirm); }},
    {"question", [](Node *page) { box(page, BaseMsgBox::YesNo); }},
    {"choice", [](Node *page) { box(page, BaseMsgBox::YesNoClose); }},
    {"toast", toast},
    {"texts", texts},
    {"motion", motion},
    {"particles", particles},
    {"flights", flights},
    {"spare", spare},
};

} // namespace

Scene *makeGallery(const std::string &page) {
    const auto known =
        std::find_if(std::begin(Pages), std::end(Pages), [&](const auto &row) { return page == row.name; });
    const bool skeleton = page.ends_with(".json") && Files::exists(page);
    if (known == std::end(Pages) && !skeleton) return nullptr;
    if (!FrameCache::find(Pieces[0])) return nullptr; // without pictures there is nothing to see
    LocalizationModel::instance()->init();
    GameTextModel::instance()->init();
    Director &director = Director::instance();
    const Size frame = director.getFrameSize();
    if (frame.width > 0) director.setDesignSize({PageSize.width, PageSize.width * frame.height / frame.width});
    Scene *scene = Scene::create();
    const Size screen = scene->getContentSize();
    put(scene, Sprite::create("game/bg1.png"), screen.half());
    Node *content = put(scene, Node::create(), screen.half() - PageSize.half());
    if (skeleton)
        skeletonPage(content, page);
    else
        known->build(content);
    return scene;
}

std::vector<std::string> galleryPages() {
    std::vector<std::string> names;
    for (const auto &page : Pages) names.emplace_back(page.name);
    return names;
}
