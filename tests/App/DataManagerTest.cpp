/*
 * Checks how JSON becomes the app's dictionaries and arrays, how BaseData reads them, and how they
 * are written back as text. Values are converted when read, so several tests ask for one type
 * where another is stored.
 */
#include "App/DataManager.h"
#include "App/BaseData.h"
#include "App/Boxed.h"
#include "GameFixture.h"

namespace {

class Json : public GameTest {
protected:
    DataManager *data = DataManager::instance();
};

TEST_F(Json, ScalarsBecomeText) {
    // Seven members go in, one of them with an empty key, and six are counted.
    writeAsset("data/a.json", R"({"a":1,"b":true,"c":null,"d":2.5,"":9,"e":[{"f":-7}],"g":false})");
    Dictionary *json = data->file2Dict("data/a.json");
    ASSERT_TRUE(json);
    EXPECT_EQ(json->size(), 6);
    // Reals become text with six decimals.
    EXPECT_EQ(BaseData::getStringValue(json, "d"), "2.500000");
    EXPECT_EQ(BaseData::getFloatValue(json, "d"), 2.5f);
    EXPECT_EQ(BaseData::getIntValue(json, "a"), 1);
    EXPECT_EQ(BaseData::getIntValue(json, "none"), 0);
    EXPECT_EQ(BaseData::getStringValue(json, "c"), "");
    EXPECT_TRUE(BaseData::getBoolValue(json, "b"));
    EXPECT_FALSE(BaseData::getBoolValue(json, "g"));
    EXPECT_EQ(BaseData::getIntValue(BaseData::getArray(json, "e")->dictionary(0), "f"), -7);
    EXPECT_FALSE(BaseData::getDictionary(json, "e"));
    EXPECT_FALSE(BaseData::getArray(nullptr, "e"));
}

TEST_F(Json, WhatIsNoObject) {
    writeAsset("array.json", "[1]");
    writeAsset("cut.json", R"({"a":)");
    for (const char *name : {"array.json", "cut.json", "none.json"}) EXPECT_FALSE(data->file2Dict(name)) << name;
    // An array is refused as a file's root but accepted from a stream; a bare number is refused
    // there too.
    EXPECT_TRUE(dynamic_cast<Array *>(data->dataStream2Dict("[1]")));
    EXPECT_FALSE(data->dataStream2Dict("12"));
}

TEST_F(Json, Written) {
    auto *json = Dictionary::create();
    EXPECT_EQ(data->dict2String(json), "{}");
    json->set("k2", Integer::create(3));
    json->set("k1", Text::create("3"));
    json->set("yes", Boolean::create(true));
    json->set("half", Real::create(0.5));
    json->set("nothing", Null::create());
    json->set("not UTF-8", Text::create("\xff"));
    // Members keep the order in which they were set, and the one with invalid UTF-8 is left out.
    EXPECT_EQ(data->dict2String(json), R"({"k2":3,"k1":"3","yes":true,"half":0.5,"nothing":null})");
    EXPECT_EQ(data->array2String(nullptr), "");
    EXPECT_EQ(data->dict2FlatJson(Text::create("x")), "\"x\"");
}

// Words are not interpreted: even "False" and "no" count as true.
TEST_F(Json, BooleansFromText) {
    auto *json = Dictionary::create();
    for (const char *text : {"False", "no", "2", "1"}) {
        json->setText("a", text);
        EXPECT_TRUE(BaseData::getBoolValue(json, "a")) << text;
    }
}

} // namespace
