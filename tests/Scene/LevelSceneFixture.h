#pragma once

#include "App/GameFixture.h"
#include "Board/BoardFixture.h"

#include "Scene/GameLayer.h"

// The game with levels of its own and without any picture but those that a test asks for, stepped by hand. The board is
// the level scene's: only what TestBoard has for texts and time serves here.
class LevelScene : public GameTest, public TestBoard {
protected:
    LevelScene();
    ~LevelScene() override;

    void level(int number, std::string_view rows) { writeSaved(levelName(number), levelText(rows)); }
    void open();                       // launches on the player's level and waits until he may move
    void open(std::string_view rows) { // on this level 1
        level(1, rows);
        open();
    }
    bool rest(float seconds = 60); // until the player may move

    void useFont();                                                      // texts exist only with it
    static void picture(const std::string &name, int width, int height); // of plain colour

    static GameLayer &scene() { return *GameLayer::instance(); }
    static Board &board() { return *Board::instance(); }
    static int state() { return board().getStateMachine()->getCurState(); }
    static std::string row(int y, int count); // item codes, . for none

    // A finger on window cells.
    static Vec2 middle(Vec2 cell);
    void touch(TouchDispatcher::Phase phase, Vec2 cell);
    void drag(Vec2 from, Vec2 to);
    void tap(Vec2 cell);

private:
    static std::string levelName(int number);
};
