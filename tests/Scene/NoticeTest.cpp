/*
 * Checks two small displays of a level: the notice of special pieces that can drop, by the
 * pictures and widths of its icons, and the slogan that removes itself.
 */
#include "Scene/LevelSceneFixture.h"

#include "Items/BaseItem.h"
#include "Scene/SloganBoard.h"
#include "Scene/SpecialDropTileNotice.h"
#include "platform/scene/Sprite.h"

using Notices = LevelScene;

// One icon stands for all ice, and one at the end for all bubbles; the more there are, the smaller.
TEST_F(Notices, ShowWhatCanDrop) {
    const std::string row = "Item/BoostItem/boostItem_Spine/hengxiao-animation_0.png",
                      any = "Item/Bubble/bubble_random.png", ice = "Item/IceCoverItem/ice2.png",
                      one = BaseItem::getResouceName(203);
    for (const std::string &name : {row, any, ice, one}) picture(name, 100, 100);
    // Merging depends on the kind: three of 10111 keep three icons, while ice and mixed bubbles
    // shrink to one each. One or two icons are 48.1 / 1.5 wide, four are 48.1 * 0.4 = 19.24.
    const struct {
        std::vector<int> codes;
        std::vector<std::string> icons;
        float width;
    } rows[] = {
        {{201, 204, 10111}, {row, any}, 48.1f / 1.5f},
        {{203}, {one}, 48.1f / 1.5f},
        {{11101, 11102, 11101}, {ice}, 48.1f / 1.5f},
        {{10111, 10111, 10111, 11101}, {row, row, row, ice}, 19.24f},
    };
    for (const auto &expected : rows) {
        SpecialDropTileNotice::Entries entries;
        for (int code : expected.codes) entries.push_back({code, 1});
        std::vector<std::string> icons;
        for (const RefPtr<Node> &icon : SpecialDropTileNotice::create(entries)->getChildren()[0]->getChildren()) {
            icons.push_back(icon->describe().substr(7));
            EXPECT_NEAR(icon->getContentSize().width * icon->getScale(), expected.width, 0.01);
        }
        EXPECT_EQ(icons, expected.icons);
    }
}

TEST_F(Notices, SloganGoesByItself) {
    EXPECT_EQ(SloganBoard::create(8), nullptr);
    picture("slogan_win.png", 10, 10);
    open("1121/3434/5656");
    SloganBoard *slogan = SloganBoard::create(5);
    scene().addChild(slogan, 1, "slogan");
    // At 1.25 times the speed 0.96 makes 1.2 of level time, when the slogan must still stand; the
    // next 0.15 adds 0.1875 and it has to be gone by 1.3875.
    run(1.2f / 1.25f); // levels run faster
    EXPECT_TRUE(scene().getChildByName("slogan"));
    run(0.15f);
    EXPECT_FALSE(scene().getChildByName("slogan"));
}
