#pragma once

#include "App/GameFixture.h"

#include "App/DataManager.h"
#include "Level/BoardPlayModel.h"
#include "Level/BoardView.h"
#include "Level/Enrol.h"
#include "Level/LevelEnrolment.h"
#include "Level/LevelListener.h"
#include "Level/RandomGenerator.h"
#include "Level/WinConditionManager.h"

// JSON in these tests is written with ' for ".
inline std::string json(std::string text) {
    std::replace(text.begin(), text.end(), '\'', '"');
    return text;
}
inline Dictionary *object(const std::string &text) {
    return dynamic_cast<Dictionary *>(DataManager::instance()->dataStream2Dict(json(text)));
}
inline Array *list(const std::string &text) {
    return dynamic_cast<Array *>(DataManager::instance()->dataStream2Dict(json(text)));
}

// A layer of one value, with single cells that differ: {{x, y, value}, ...}
struct CellValue {
    int x, y, value;
};
std::string layer(int columns, int rows, int value, std::vector<CellValue> cells = {});

class LevelTest : public GameTest {
protected:
    LevelTest();
    ~LevelTest() override;

    // A plain 9 x 9 level of random pieces; `more` adds keys or replaces them.
    static std::string plainLevel(const std::string &more = "");
    bool loadText(const std::string &text);
    bool load(const std::string &more = "") { return loadText(plainLevel(more)); }
    void start(const std::string &more) { // and begins to count
        ASSERT_TRUE(load(more));
        win().init();
    }

    // From now on every draw of the play table gives this part of 1.
    static void drawAlways(double part);

    BoardPlayModel &model() { return *BoardPlayModel::instance(); }
    WinConditionManager &win() { return *WinConditionManager::instance(); }
};
