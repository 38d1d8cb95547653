/*
 * Checks the energy and gold displays above the map and the numbers that float up when a value
 * changes. Rewards still on their way are kept in WorldRewards and subtracted from what is shown
 * until their icon lands. The tests set the models, post the events the displays listen to, and
 * compare all visible text of a button as one string.
 */
#include "Engine/ToolkitFixture.h"

#include "App/UserModel.h"
#include "Level/LevelListener.h"
#include "Progress/Energy/EnergyModel.h"
#include "Progress/Enrol.h"
#include "WorldMap/HudLayer.h"
#include "WorldMap/QSEnergyHudButton.h"

namespace {

class MapHud : public ToolkitTest {
protected:
    MapHud() {
        for (const char *name :
             {"energy_board", "gold_board", "energy_icon", "infinite_energy_icon", "gold_icon", "plus_button"})
            picture("map/hud_" + std::string(name) + ".png", 60, 60);
        picture("UI/general_energy_icon.png", 40, 40);
        enrolEnergy();
        UserModel::instance()->setIsNewUser(false);
        // Rewards on their way are global, so they are cleared before and after each test.
        WorldRewards::current() = {};
    }
    ~MapHud() override { WorldRewards::current() = {}; }

    // Joins the texts of a node and its children, parents first, with a space after each. A hidden
    // node hides all that is below it, and empty labels add nothing.
    static std::string texts(const Node *node) {
        if (!node->isVisible()) return "";
        const auto *label = dynamic_cast<const Label *>(node);
        std::string all = label && !label->getString().empty() ? label->getString() + " " : "";
        for (const Node *child : node->getChildren()) all += texts(child);
        return all;
    }
    void changed(int key) { director.events().post("EventUserPropertyChanged", Integer::create(key)); }

    static EnergyModel *energy() { return EnergyModel::getInstance(); }
};

} // namespace

TEST_F(MapHud, ShowsEnergyThatHasArrived) {
    const RefPtr<HudLayer> hud = show(HudLayer::create(), {});
    ASSERT_TRUE(hud);
    director.events().post("EventUserEnergyRestTimeUpdated", Integer::create(125));
    struct Case {
        float energy;
        int pending, endless, rest;
        const char *expected;
    };
    // The cases share one display and depend on their order: the fourth has 2 - 3 = -1 and keeps
    // the 22 of the third. 24.9 is shown as 24; 125 seconds are 02:05, and 3725 are 1:02:05.
    const Case cases[] = {
        {25, 0, 0, 125, "25 full_energy "}, {24.9f, 0, 0, 125, "02:05 24 "},
        {25, 3, 0, 125, "02:05 22 "},       {2, 3, 0, 125, "02:05 22 "}, // more on its way than there is: waits for it
        {25, 0, 3725, 3725, "1:02:05 "},
    };
    for (const Case &c : cases) {
        WorldRewards::current().energy = c.pending;
        energy()->setInfiniteEndTime(c.endless);
        energy()->setEnergy(c.energy);
        // Posted last, when everything the display reads has been set.
        director.events().post("EventUserEnergyRestTimeUpdated", Integer::create(c.rest));
        EXPECT_EQ(texts(hud->getEnergyButton()), c.expected);
    }
}

TEST_F(MapHud, CountsWonGoldWhenItLands) {
    UserModel::instance()->setHardCurrency(500, false);
    // Has to be set before the display is made, whose first text is already 500 - 60 = 440.
    WorldRewards::current().hardCurrency = 60;
    const RefPtr<HudLayer> hud = show(HudLayer::create(), {});
    EXPECT_EQ(texts(hud->getHardCurrencyButton()), "440 ");
    hud->getHardCurrencyButton()->onRewardIconArrived();
    EXPECT_EQ(texts(hud->getHardCurrencyButton()), "500 ");
    EXPECT_EQ(texts(scene->getChildren().back()), "+60 ");
    run(1);
    // The floating number removes itself and leaves only the display in the scene.
    EXPECT_EQ(scene->getChildrenCount(), 1);
    WorldRewards::current().hardCurrency = 600;
    changed(UserModel::KeyHardCurrency);
    // 500 - 600 would fall below zero, so the last text stays.
    EXPECT_EQ(texts(hud->getHardCurrencyButton()), "500 ");
}

TEST_F(MapHud, IsSilentAboutFreeEnergy) {
    const auto floating = [this](int type, int amount) {
        // Empties the scene first, so that anything found there afterwards is the number just
        // started.
        scene->removeAllChildren();
        QSHudButton::playValueChangeAnimation(type, amount);
        return scene->getChildrenCount() ? texts(scene->getChildren().back()) : "";
    };
    EXPECT_EQ(floating(QSHudButton::Energy, -5), "-5 ");
    EXPECT_EQ(scene->getChildren().back()->getPosition(), Vec2(104, 1220));
    energy()->setInfiniteEndTime(100);
    // While energy is endless, spending it costs nothing and no loss is shown, but a gain still
    // is.
    EXPECT_EQ(floating(QSHudButton::Energy, -5), "");
    EXPECT_EQ(floating(QSHudButton::Energy, 5), "+5 ");
    EXPECT_EQ(floating(3, 5), "");
}
