/*
 * Finds a page by name in a table of build functions, or takes the name as a skeleton's file, and
 * builds it into a new scene over a background. Pages lay themselves out on a fixed 720 by 1280
 * area, which makeGallery() centres on the screen. The same table gives galleryPages() its names.
 */
#include "gallery/Gallery.h"

#include "App/GameTextModel.h"
#include "App/LocalizationModel.h"
#include "Engine/BaseMsgBox.h"
#include "Engine/BasePopupWindow.h"
#include "gallery/Page.h"
#include "platform/app/Director.h"
#include "platform/base/Files.h"

#include <algorithm>
#include <iterator>

namespace {

constexpr Size PageSize{720, 1280}; // in the middle of a taller screen

constexpr struct {
    const char *name;
    void (*build)(Node *page);
} Pages[] = {
    {"engine", enginePage},
    {"items", itemsPage},
    {"map", mapPage},
    {"buttons", buttonsPage},
    {"window", [](Node *page) { windowPage(page, BasePopupWindow::Zoom); }},
    {"bounce", [](Node *page) { windowPage(page, BasePopupWindow::Bounce); }},
    {"confirm", [](Node *page) { boxPage(page, BaseMsgBox::Confirm); }},
    {"question", [](Node *page) { boxPage(page, BaseMsgBox::YesNo); }},
    {"choice", [](Node *page) { boxPage(page, BaseMsgBox::YesNoClose); }},
    {"toast", toastPage},
    {"texts", textsPage},
    {"motion", motionPage},
    {"particles", particlesPage},
    {"flights", flightsPage},
    {"spare", sparePage},
};

} // namespace

Scene *makeGallery(const std::string &page) {
    const auto known =
        std::find_if(std::begin(Pages), std::end(Pages), [&](const auto &row) { return page == row.name; });
    const bool skeleton = page.ends_with(".json") && Files::exists(page);
    if (known == std::end(Pages) && !skeleton) return nullptr;
    if (!FrameCache::find(Pieces[0])) return nullptr; // without pictures there is nothing to see
    // Both models are set up before a page is built, as pages may show the game's texts.
    LocalizationModel::instance()->init();
    GameTextModel::instance()->init();
    Director &director = Director::instance();
    const Size frame = director.getFrameSize();
    // The width stays 720 and the height follows the window's shape: 1080 by 2400 gives 720 by
    // 1600. This comes before the scene is made, whose size is read next; a window without a width
    // keeps the design size as it was.
    if (frame.width > 0) director.setDesignSize({PageSize.width, PageSize.width * frame.height / frame.width});
    Scene *scene = Scene::create();
    const Size screen = scene->getContentSize();
    put(scene, Sprite::create("game/bg1.png"), screen.half());
    // On a screen of 720 by 1600 the page's corner lands at (0, 160), leaving equal strips above
    // and below.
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
