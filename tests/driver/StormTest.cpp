#include "driver/Storm.h"

#include <gtest/gtest.h>

#include <memory>

using Json = std::unique_ptr<json_t, decltype([](json_t *json) { json_decref(json); })>;

// A player's first big storm runs as smoothly as the second: nothing is read from storage meanwhile.
TEST(StormTest, DrawsFewAndReadsNothing) {
    // A small screen, for drawing without a graphics card takes long.
    Driver driver({.assets = RESOURCES_DIR, .screen = {90, 160}});
    driver.run("start");
    driver.run(StormLevel);
    driver.run("cost"); // the level's start may read
    setOffStorm(driver);
    driver.run("run 1");
    EXPECT_FALSE(isBoardStill()) << "nothing went off";
    driver.run("run 15");
    const Json cost(json_loads(driver.run("cost").c_str(), 0, nullptr));
    EXPECT_GT(json_integer_value(json_object_get(cost.get(), "draws")), 0);
    EXPECT_LE(json_integer_value(json_object_get(cost.get(), "draws")), 40);
    const json_t *late = json_object_get(cost.get(), "late");
    EXPECT_EQ(json_array_size(late), 0u) << json_string_value(json_array_get(late, 0));
}
