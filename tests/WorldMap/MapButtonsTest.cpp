/*
 * Checks the buttons around the world map: which of them appear and where, that they stay clear of
 * each other on a square screen, how the settings menu opens and closes, and how a button counts
 * down. Features don't own their buttons here; they enter callbacks in mapEnrolment(), and
 * arrangeMapButtons() asks these each time which buttons are wanted. The fixture enters five such
 * features and steers them through the set of shown tags.
 */
#include "Engine/ToolkitFixture.h"

#include "WorldMap/FeatureButton.h"
#include "WorldMap/MapButtonLayer.h"
#include "WorldMap/MapButtonManager.h"
#include "WorldMap/MapEnrolment.h"
#include "WorldMap/MapPopupMenu.h"

namespace {

class MapButtons : public ToolkitTest {
protected:
    MapButtons() {
        mapEnrolment() = {};
        // Pictures with known sizes come before any layer is made, since the positions expected
        // below depend on them.
        picture("icon.png", 150, 150);
        for (const char *name :
             {"map/map_setting.png", "map/map_music1.png", "map/map_sound1.png", "map/map_vibrate1.png"})
            picture(name, 100, 100);
        // The entries capture this and a copy of the tag. They ask the set anew at each call, so a
        // test changes what is wanted just by assigning to it.
        for (int tag : {OnlineRewardButtonTag, OfferButtonTag, StreakButtonTag, CheckInButtonTag, MissionButtonTag})
            mapEnrolment().sideButtons[tag] = {
                [this, tag] { return FeatureButton::create("icon.png", "", [this, tag](Ref *) { pressed = tag; }); },
                [this, tag] { return shown.contains(tag); }, [this, tag] { return tag == CheckInButtonTag; }};
    }
    // The enrolment is global and its callbacks point to this fixture, so they must not outlive
    // it.
    ~MapButtons() override { mapEnrolment() = {}; }

    // Lists the visible buttons as "tag x,y ", leaving out the menu button, which is always there.
    // The space after each entry is part of the expected texts.
    std::string places() {
        std::string text;
        for (const auto &[tag, data] : MapButtonManager::getInstance()->getButtons())
            if (const Node *button = layer->getChildByTag(tag);
                button && button->isVisible() && tag != LeftMenuButtonTag)
                text += std::to_string(tag) + " " + std::to_string(int(button->getPositionX())) + "," +
                        std::to_string(int(button->getPositionY())) + " ";
        return text;
    }
    // Null while the menu is closed.
    MapPopupMenu *menu() const { return dynamic_cast<MapPopupMenu *>(layer->getChildByTag(20001)); }

    std::set<int> shown;
    // The tag of the last feature button pressed, or 0 for none.
    int pressed = 0;
    RefPtr<MapButtonLayer> layer;
};

} // namespace

TEST_F(MapButtons, StandWhereTheirFeaturesWantThem) {
    // Must simply do nothing, as there is no layer yet to put buttons on.
    arrangeMapButtons(); // without a map
    layer = show(MapButtonLayer::create(), {});
    // Places aren't fixed to a feature: the offer button stands at height 1077 in the second case
    // and at 707 in the third, where the online reward has a place above it at 897.
    const std::pair<std::set<int>, const char *> cases[] = {
        {{}, ""},
        {{OfferButtonTag, StreakButtonTag, CheckInButtonTag}, "10010 618,1077 10015 102,1077 10021 102,887 "},
        {{OnlineRewardButtonTag, OfferButtonTag, MissionButtonTag}, "10011 102,897 10012 360,1060 10015 102,707 "},
    };
    for (const auto &[wanted, expected] : cases) {
        shown = wanted;
        arrangeMapButtons();
        EXPECT_EQ(places(), expected);
    }
    tap({102, 897});
    EXPECT_EQ(pressed, OnlineRewardButtonTag);
    pressed = 0;
    // A button stood here in the second case; it must not take touches now that it isn't wanted.
    tap({618, 1077}); // hidden
    EXPECT_EQ(pressed, 0);
}

TEST_F(MapButtons, ColumnsEndAboveTheMenuOnASquareScreen) {
    // Set before the layer is made, so that it is laid out for this size.
    director.setDesignSize({720, 720});
    layer = show(MapButtonLayer::create(), {});
    shown = {OnlineRewardButtonTag, OfferButtonTag, StreakButtonTag, MissionButtonTag};
    arrangeMapButtons();
    float lowest = 0; // of those before
    // Goes up the column from the menu button. Each box has to begin at or above the top of the
    // one before it, so none overlap.
    for (int tag : {int(LeftMenuButtonTag), int(StreakButtonTag), int(OfferButtonTag), int(OnlineRewardButtonTag)}) {
        const Rect box = layer->getChildByTag(tag)->getBoundingBox();
        EXPECT_GE(box.y, lowest) << tag;
        lowest = box.top();
    }
}

TEST_F(MapButtons, TheMenuOpensClosesAndOpensAfresh) {
    layer = show(MapButtonLayer::create(), {});
    arrangeMapButtons();
    const Vec2 cog = layer->getChildByTag(LeftMenuButtonTag)->getPosition();
    tap(cog);
    run(0.5f);
    ASSERT_TRUE(menu());
    EXPECT_EQ(menu()->getChildByTag(MusicSwitchTag)->getPosition(), Vec2(60, 367.5f));
    EXPECT_EQ(menu()->getChildByTag(VibrationSwitchTag)->getPosition(), Vec2(60, 262.5f));
    EXPECT_EQ(menu()->getChildByTag(EffectSwitchTag)->getPosition(), Vec2(60, 157.5f));
    // The same button opens and closes the menu, so the third tap must make a new one.
    tap(cog);
    run(0.5f);
    EXPECT_FALSE(menu());
    tap(cog);
    run(0.5f);
    EXPECT_TRUE(menu());
    // A touch outside the menu closes it as well.
    tap({500, 600});
    run(0.2f);
    EXPECT_FALSE(menu());
}

TEST_F(MapButtons, CountInMinutes) {
    FeatureButton *button = FeatureButton::create("icon.png", "", nullptr);
    // Hours aren't split off: 3725 = 62 * 60 + 5. From zero downwards the given text replaces the
    // time.
    for (const auto &[seconds, text] : {std::pair{3725, "62:05"}, {0, "Claim"}, {-3, "Claim"}}) {
        button->showTimeLeft(seconds, "Claim");
        EXPECT_EQ(dynamic_cast<Label *>(button->getContainer()->getChildren().back().get())->getString(), text);
    }
}
