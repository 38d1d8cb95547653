#pragma once

#include "platform/base/Geometry.h"

#include <jansson.h>

#include <memory>
#include <string>
#include <vector>

class Window;
class StandInHost;

// Runs the game without a display, by fixed frames under a hand-set clock. One command a line, one
// line of JSON as the answer; docs/driver.md lists them. When it goes, the app has died: the next one starts anew.
class Driver {
public:
    struct Options {
        std::string assets;
        std::string writable = {}; // empty: a folder of its own, gone at the end, so that a new player starts
        Size screen{720, 1280};
        bool blind = false;
        bool picture = true; // false: no renderer, `shot` refuses
    };
    explicit Driver(const Options &options);
    ~Driver();

    std::string run(const std::string &line); // never throws: a failure is {"error": "..."}
    bool finished() const { return finished_; }

private:
    struct Command;
    static const Command Commands[];
    using Words = std::vector<std::string>;

    json_t *seed(const Words &words);
    json_t *clock(const Words &words);
    json_t *player(const Words &words);
    json_t *reward(const Words &words);
    void launch();
    json_t *start(const Words &words);
    json_t *level(const Words &words);
    json_t *before(const Words &words);
    json_t *gallery(const Words &words);
    json_t *runFor(const Words &words);
    json_t *until(const Words &words);
    json_t *touch(const Words &words);
    json_t *tap(const Words &words);
    json_t *swap(const Words &words);
    json_t *press(const Words &words);
    json_t *key(const Words &words);
    json_t *board(const Words &words);
    json_t *put(const Words &words);
    json_t *states(const Words &words);
    json_t *tree(const Words &words);
    json_t *shot(const Words &words);
    json_t *host(const Words &words);
    json_t *answer(const Words &words);
    json_t *callback(const Words &words);
    json_t *record(const Words &words);
    json_t *userDefault(const Words &words);
    json_t *cost(const Words &words);
    json_t *quit(const Words &words);

    void step();
    void tapAt(Vec2 place);

    std::string ownFolder_;
    std::unique_ptr<Window> window_;
    StandInHost *host_ = nullptr;
    long frames_ = 0;
    int draws_ = 0;      // the most in one frame
    double slowest_ = 0; // of its frames, in ms
    bool finished_ = false;
    struct Entered {
        double time;
        int state;
    };
    std::vector<Entered> entered_;
};
