/*
 * Feeds World::create with small JSON worlds and checks the buttons that come out. The fixture's
 * helper writes the text to the asset that goes with the world's type, reads it back and joins the
 * file names, so one string shows count, order and fallback names alike.
 */
#include "App/GameFixture.h"

#include "WorldMap/WorldModel.h"

namespace {

class Worlds : public GameTest {
protected:
    // The names of all levels; "-" when the world can't be read.
    std::string levels(const std::string &json, int type = MainWorld) {
        // A MainWorld is created and held before the asset is overwritten, so every case begins
        // with an earlier world still alive.
        const RefPtr<World> world = World::create(MainWorld);
        writeAsset(type == MainWorld ? "data/world_5.1.0.json" : "data/world_transcript_4.0.0.json", json);
        const World *read = World::create(type);
        if (!read) return "-";
        std::string names;
        // The destination is a button too, with an empty name, hence the extra ";" that ends each
        // readable result.
        for (const LevelButtonData &button : read->getLevelButtons()) names += button.getLevelFile() + ";";
        return names;
    }
};

} // namespace

TEST_F(Worlds, NameTheirLevels) {
    // A missing or empty filename falls back to the level's number, an empty array gives an empty
    // name, and maxLevelNum 1 cuts two levels to one.
    const std::pair<const char *, const char *> cases[] = {
        {R"({"levels":[{"x":1},{"filename":""},{"filename":"belt_1.json"}]})",
         "level001.json;level002.json;belt_1.json;;"},
        {R"({"maxLevelNum":1,"levels":[{},{}]})", "level001.json;;"},
        {R"({"levels":[{"filename":[]}]})", ";;"},
        {R"({"levels":[{"filename":["a.json"]}]})", "-"},
        {R"({"levels":[{},7]})", "-"},
        {"[]", "-"},
    };
    for (const auto &[json, expected] : cases) EXPECT_EQ(levels(json), expected) << json;
    EXPECT_EQ(levels(R"({"levels":[{}]})", TranscriptWorld), "level3001.json;;");
}

TEST_F(Worlds, EndAtTheirDestination) {
    writeAsset("data/world_5.1.0.json", R"({"levels":[{"x":3,"y":4}],"destination":{"x":5,"y":6}})");
    const World *world = World::create(MainWorld);
    ASSERT_TRUE(world);
    EXPECT_EQ(world->getLevelButtons().back().getPosition(), Vec2(5, 6));
    EXPECT_EQ(world->getLevelButtons().front().toJson(), R"({"x":"3","y":"4","type":"0"})");
}
