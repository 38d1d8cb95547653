/*
 * Sets up the game so that a test can play real levels by hand: it enrols engine and scene, leads
 * both loading and map to the player's level, and turns cells into touches. Time passes only in
 * frames that the test runs itself, so a test opens a level, touches cells and then calls rest()
 * until the board is ready again.
 */
#include "Scene/LevelSceneFixture.h"

#include "App/LocalizationModel.h"
#include "App/UserModel.h"
#include "Engine/Enrol.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Scene/Enrol.h"
#include "Scene/PreLevel/LevelFiles.h"
#include "Scene/SceneEnrolment.h"
#include "platform/base/Format.h"
#include "platform/render/Texture.h"

using Phase = TouchDispatcher::Phase;

namespace {

// In place of a map: the player's level, or the last one that there is.
Scene *nextLevel() {
    // Steps down to the nearest level that exists but never below 1. After a win at the last
    // level, that level is simply played again. If loading fails the result is null, and open()
    // reports it.
    int level = UserModel::instance()->getCurrentLevel();
    while (level > 1 && !LevelFiles::exists(level)) --level;
    if (!LevelFiles::load(level)) return nullptr;
    BoardPlayModel::instance()->loadItemsTexture();
    return GameLayer::scene();
}

} // namespace

LevelScene::LevelScene() {
    Files::setWritableDir(folder / "saved"); // TestBoard has one of its own
    sceneEnrolment() = {};
    enrolEngine();
    enrolScene();
    enrolment().loadingScene = nextLevel;
    sceneEnrolment().mapScene = nextLevel;
    refill = "123456";
}

LevelScene::~LevelScene() {
    // The running scene is dropped before the caches that hold the textures and frames its nodes
    // may use.
    Director::instance().reset();
    sceneEnrolment() = {};
    FrameCache::clear();
    TextureCache::clear();
}

void LevelScene::useFont() {
    std::filesystem::create_directories(folder / "assets/fonts");
    std::filesystem::create_symlink("/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf",
                                    folder / "assets/fonts/Vo-Loyola.otf");
    LocalizationModel::instance()->init();
}

void LevelScene::picture(const std::string &name, int width, int height) {
    Texture *texture = Texture::create(width, height, std::vector<std::uint8_t>(std::size_t(width * height * 4), 255));
    TextureCache::add(name, texture);
    FrameCache::add(name, SpriteFrame::create(texture, {0, 0, float(width), float(height)}));
}

std::string LevelScene::levelName(int number) { return formatText("level%03d.json", number); }

void LevelScene::open() {
    Scene *first = enrolment().loadingScene();
    ASSERT_TRUE(first);
    Director::instance().runScene(first);
    ASSERT_TRUE(rest()) << "stuck in state " << state();
}

bool LevelScene::rest(float seconds) {
    // Runs one frame at a time to stop at the first in which a move is possible. Between two
    // levels there may be no board, so that is asked before its state. A waiting hint also counts
    // as rest.
    for (; seconds > 0; seconds -= Frame) {
        run(Frame);
        if (Board::instance() && (state() == StateStable || state() == StatePrompt)) return true;
    }
    return false;
}

std::string LevelScene::row(int y, int count) {
    std::string text;
    for (int x = 0; x < count; ++x) {
        const BaseItem *item = board().getItem(x, y);
        text += item ? std::to_string(item->getItemCode()) : ".";
    }
    return text;
}

Vec2 LevelScene::middle(Vec2 cell) { return cellCentreInWorld(cell); }

void LevelScene::touch(Phase phase, Vec2 cell) {
    Director::instance().touches().post(phase, 0, middle(cell));
    // Each phase gets a frame of its own, so a drag takes three frames and a tap two.
    run(Frame);
}

void LevelScene::drag(Vec2 from, Vec2 to) {
    touch(Phase::Began, from);
    touch(Phase::Moved, to);
    touch(Phase::Ended, to);
}

void LevelScene::tap(Vec2 cell) {
    touch(Phase::Began, cell);
    touch(Phase::Ended, cell);
}
