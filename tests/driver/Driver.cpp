/*
 * Turns a line of text into a call on the running game, and the result into a line of JSON. run()
 * finds the name in Commands, splits the words and calls the member; a standard exception thrown
 * below it becomes an "error" answer. Frames pass only in step(), which moves the clock, the host
 * and the director on together, so the same commands meet the same times. States entered, draw
 * calls and frame times gather over the frames until "states" and "cost" hand them out and start
 * afresh.
 */
#include "driver/Driver.h"

#include "App/AppDelegate.h"
#include "App/EncryptedDict.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Board/ItemPool.h"
#include "Engine/Show.h"
#include "Game.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Scene/GameLayer.h"
#include "Scene/PreLevel/MapLevelWindow.h"
#include "Tiles/BaseTile.h"
#include "gallery/Gallery.h"
#include "platform/app/Director.h"
#include "platform/app/Window.h"
#include "platform/base/Clock.h"
#include "platform/base/Files.h"
#include "platform/base/SavedFiles.h"
#include "platform/base/UserDefaults.h"
#include "platform/host/Host.h"
#include "platform/render/Image.h"
#include "platform/render/PictureGroups.h"
#include "platform/scene/Layer.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <sstream>
#include <stdexcept>
#include <thread>

namespace {

constexpr float Frame = 1.0f / 60;
constexpr double FirstDay = 1'767'225'600; // 2026-01-01
constexpr int TapFrames = 6;               // how long a tap or a swap keeps the finger down
// Columns and rows that commands can name, 0 to 8.
constexpr int Window9 = 9;
// step() waits for the renderer at frames 8, 16, 24 and so on.
constexpr int FramesAhead = 8;
constexpr int MostLevels = 5999, WonScore = 50'000;

// Within a command the message becomes the answer; from the constructor it reaches the caller.
[[noreturn]] void fail(const std::string &why) { throw std::runtime_error(why); }

// A finite number, or a failure that names the word.
double number(const std::string &word) {
    char *end = nullptr;
    const double value = std::strtod(word.c_str(), &end);
    // The whole word must be used up, so "12x" fails. strtod also reads "inf" and "nan", which
    // isfinite refuses.
    if (word.empty() || *end || !std::isfinite(value)) fail("not a number: " + word);
    return value;
}
float real(const std::string &word) { return static_cast<float>(number(word)); }
int whole(const std::string &word) {
    const double value = number(word);
    // The limit lies below 2147483647, so the cast can't overflow. "1e3" passes as 1000, "1.5"
    // fails.
    if (value != std::floor(value) || std::abs(value) > 2e9) fail("not a whole number: " + word);
    return static_cast<int>(value);
}

struct NamedState {
    const char *name;
    int id;
};
// A state left out of this table can still be given by its number.
constexpr NamedState States[] = {
    {"BeforeGameStart", StateBeforeGameStart},
    {"Stable", StateStable},
    {"Prompt", StatePrompt},
    {"Reshuffle", StateReshuffle},
    {"ReshuffleFail", StateReshuffleFail},
    {"Swap", StateSwap},
    {"RevertSwap", StateRevertSwap},
    {"Preparation", StatePreparation},
    {"MatchPattern", StateMatchPattern},
    {"PreprocessOnePattern", StatePreprocessOnePattern},
    {"DisposeOnePattern", StateDisposeOnePattern},
    {"AfterDispose", StateAfterDispose},
    {"Drop", StateDrop},
    {"StepPost", StateStepPost},
    {"StepEnd", StateStepEnd},
    {"SelectPower", StateSelectPower},
    {"UsePower", StateUsePower},
    {"GenerateExtraBonus", StateGenerateExtraBonus},
    {"ActivateExtraBonus", StateActivateExtraBonus},
    {"CheckGameResult", StateCheckGameResult},
    {"GameWin", StateGameWin},
    {"GameLose", StateGameLose},
    {"MonsterGo", StateMonsterGo},
    {"AfterDrop", StateAfterDrop},
    {"PostProcess", StatePostProcess},
    {"StormStart", StateStormStart},
    {"DisposeAllPatterns", StateDisposeAllPatterns},
};

// Its name, or its number.
int stateOf(const std::string &word) {
    // The projection compares the word with the text of each name, not with its pointer.
    const auto *named = std::ranges::find(States, word, &NamedState::name);
    return named == std::end(States) ? whole(word) : named->id;
}

// Commands that need a board get it here, so that without a level they fail with a message instead
// of following a null pointer.
Board &runningBoard() {
    Board *board = Board::instance();
    if (!board || !board->getStateMachine()) fail("no level is running");
    return *board;
}

Vec2 cellAt(const std::string &column, const std::string &row) {
    const Vec2 cell(static_cast<float>(whole(column)), static_cast<float>(whole(row)));
    if (cell.x < 0 || cell.x >= Window9 || cell.y < 0 || cell.y >= Window9) fail("outside the board");
    return cell;
}

// The point goes through the board's own transform into world space, where touches are posted, so
// it follows the board wherever that stands.
Vec2 middleOf(Vec2 cell) {
    const Vec2 corner = tile2OrdinaryPos(cell, Window9, getTileEdgePixel());
    return runningBoard().convertToWorldSpace(corner + Vec2(37, 37));
}

// Processor time of the calling thread alone: sleeping, waiting and the work of other threads
// don't count.
double processorMs() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

json_t *done() { return json_pack("{s:b}", "ok", 1); }
// Three decimals: one frame, 0.016667 s, is written as 0.017.
json_t *rounded(double value) { return json_real(std::round(value * 1000) / 1000); }

// What a window cell holds, row by row.
template <class Read> json_t *rows(Read read) {
    // The outer array is the row, so a cell is read as [y][x]. The "_new" calls take over the
    // reference, and nothing needs releasing here.
    json_t *all = json_array();
    for (int y = 0; y < Window9; ++y) {
        json_t *row = json_array();
        for (int x = 0; x < Window9; ++x) json_array_append_new(row, json_integer(read(x, y)));
        json_array_append_new(all, row);
    }
    return all;
}

void listVisible(const Node &node, const std::string &text, json_t *lines) {
    // A hidden node leaves out its whole subtree.
    if (!node.isVisible()) return;
    const Size size = node.getContentSize();
    const Transform toWorld = node.getNodeToWorldTransform();
    // A mirrored node has its corners the other way round, hence min and abs below: a.x = 100 and
    // b.x = 40 give left 40, width 60.
    const Vec2 a = toWorld.apply({0, 0}), b = toWorld.apply({size.width, size.height});
    std::ostringstream line;
    line << node.describe() << (node.getName().empty() ? "" : " #" + node.getName()) << " ["
         << std::lround(std::min(a.x, b.x)) << ' ' << std::lround(std::min(a.y, b.y)) << ' '
         << std::lround(std::abs(b.x - a.x)) << 'x' << std::lround(std::abs(b.y - a.y)) << ']';
    // The text filters single lines, not branches: children of a node that doesn't match are still
    // visited.
    if (line.str().find(text) != std::string::npos) json_array_append_new(lines, json_string(line.str().c_str()));
    for (const RefPtr<Node> &child : node.getChildren()) listVisible(*child, text, lines);
}

// Numbers become text as well, doubles with six decimals: 0.5 gives "0.500000".
std::string argumentText(const HostArgument &argument) {
    if (const auto *text = std::get_if<std::string>(&argument)) return *text;
    if (const auto *value = std::get_if<int>(&argument)) return std::to_string(*value);
    return std::to_string(std::get<double>(argument));
}

} // namespace

struct Driver::Command {
    const char *name;
    std::size_t least, most; // words after the name; the last one takes the rest of the line
    json_t *(Driver::*run)(const Words &);
};

// A command needs its row here besides its method. Where the two numbers differ, the last word may
// be left out, and the method has to look at words.size().
const Driver::Command Driver::Commands[] = {
    {"seed", 1, 1, &Driver::seed},           {"clock", 1, 1, &Driver::clock},       {"start", 0, 0, &Driver::start},
    {"level", 1, 1, &Driver::level},         {"gallery", 1, 1, &Driver::gallery},   {"run", 1, 1, &Driver::runFor},
    {"until", 2, 2, &Driver::until},         {"touch", 4, 4, &Driver::touch},       {"tap", 2, 2, &Driver::tap},
    {"swap", 4, 4, &Driver::swap},           {"press", 2, 2, &Driver::press},       {"key", 1, 1, &Driver::key},
    {"board", 0, 0, &Driver::board},         {"put", 3, 3, &Driver::put},           {"states", 0, 0, &Driver::states},
    {"tree", 0, 1, &Driver::tree},           {"shot", 1, 1, &Driver::shot},         {"host", 0, 0, &Driver::host},
    {"answer", 1, 2, &Driver::answer},       {"callback", 1, 2, &Driver::callback}, {"record", 2, 2, &Driver::record},
    {"default", 1, 1, &Driver::userDefault}, {"cost", 0, 0, &Driver::cost},         {"quit", 0, 0, &Driver::quit},
    {"player", 1, 2, &Driver::player},       {"before", 1, 1, &Driver::before},     {"reward", 1, 1, &Driver::reward},
};

// The writable folder is set before the saved defaults are reloaded, so that they come from there.
// Clock and dice get fixed starts, which makes a run repeatable.
Driver::Driver(const Options &options) {
    Files::setAssetsDir(options.assets);
    if (options.writable.empty()) {
        ownFolder_ = (std::filesystem::temp_directory_path() / "plumegrove-XXXXXX").string();
        // mkdtemp writes the real name over the X's in ownFolder_ itself. With a folder given,
        // ownFolder_ stays empty and the destructor deletes nothing.
        if (!mkdtemp(ownFolder_.data())) fail("no folder for saved data");
    }
    Files::setWritableDir(options.writable.empty() ? ownFolder_ : options.writable);
    Files::setBlind(options.blind);
    UserDefaults::reload();
    Clock::useManual(FirstDay);
    Dice::seed(1);

    auto host = std::make_unique<StandInHost>();
    // Host::use takes the ownership below; this plain pointer is kept for step() and the commands
    // that talk to the host.
    host_ = host.get();
    host_->setCallback(&AppDelegate::onHostAction);
    host_->pass(0); // by frames from now on
    Host::use(std::move(host));

    Director::instance().setFrameSize(options.screen);
    if (options.picture) {
        // The 0 leaves a value already in the environment as it is, so a caller can choose another
        // driver. Both must be set before the window opens.
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        setenv("SDL_AUDIODRIVER", "dummy", 0);
        window_ = Window::open(AppDelegate::ViewTitle, options.screen);
    }
    // The function holds this, so it must not outlive the Driver; the destructor takes it back.
    // Times count frames: a state entered after 90 frames gets 1.5.
    BoardStateMachine::onStateEntered = [this](int state) { entered_.push_back({double(frames_) * Frame, state}); };
    enrolGame();
}

Driver::~Driver() {
    // First of all, so that nothing torn down below can still write to entered_. The window, being
    // a member, goes only after this body, when the director has already been reset.
    BoardStateMachine::onStateEntered = nullptr;
    Director::instance().reset();
    Singletons::forgetAll();
    if (!ownFolder_.empty()) std::filesystem::remove_all(ownFolder_);
}

std::string Driver::run(const std::string &line) {
    std::istringstream in(line);
    std::string name;
    in >> name;
    // No match gives the end of the table, which is tested inside the try block so that it's
    // answered like other failures.
    const auto command = std::find_if(std::begin(Commands), std::end(Commands),
                                      [&name](const Command &row) { return name == row.name; });
    json_t *answer = nullptr;
    try {
        if (command == std::end(Commands)) fail("no such command: " + name);
        // All words but the last possible one are split at blanks; the last keeps its blanks.
        // "callback done two words" gives "done" and "two words", and a path for "shot" may hold
        // spaces.
        Words words;
        std::string word;
        while (words.size() + 1 < command->most && in >> word) words.push_back(word);
        // After too few words the stream has already failed, so getline adds nothing and the count
        // below decides.
        if (words.size() < command->most && std::getline(in >> std::ws, word) && !word.empty()) words.push_back(word);
        std::string rest;
        // Something can be left over only for a command that takes no words, such as "start now".
        if (words.size() < command->least || in >> rest) fail("wrong number of words for " + name);
        answer = (this->*command->run)(words);
    } catch (const std::exception &error) {
        answer = json_pack("{s:s}", "error", error.what());
    }
    // json_pack gives null for text that isn't valid UTF-8, such as bytes from a saved record.
    if (!answer) answer = json_pack("{s:s}", "error", "the answer isn't valid text");
    // json_dumps allocates with malloc, hence free as the deleter.
    const std::unique_ptr<char, decltype(&std::free)> text(json_dumps(answer, JSON_COMPACT | JSON_REAL_PRECISION(9)),
                                                           &std::free);
    // The text is a copy, so the tree can go before it's returned.
    json_decref(answer);
    return text ? text.get() : R"({"error":"the answer can't be written"})";
}

// Clock and host move on before the director, so the frame already sees its new time. Only the
// director's part is measured.
void Driver::step() {
    ++frames_;
    Clock::advance(Frame);
    host_->pass(Frame);
    const double begin = processorMs();
    Director::instance().step(Frame);
    slowest_ = std::max(slowest_, processorMs() - begin);
    // Without a window there is no renderer to ask; the time above is still kept.
    if (!window_) return;
    Renderer *renderer = Director::instance().renderer();
    draws_ = std::max(draws_, renderer->drawCalls());
    // Nobody shows the frames, so nobody waits for them: what is to be drawn would pile up.
    if (frames_ % FramesAhead == 0) renderer->finish();
}

json_t *Driver::seed(const Words &words) {
    // A negative seed wraps: -1 becomes 4294967295.
    Dice::seed(static_cast<std::uint32_t>(whole(words[0])));
    BoardPlayModel::fixSeed(whole(words[0]));
    return done();
}

json_t *Driver::clock(const Words &words) {
    // Only the clock jumps. frames_ stays, so the times in answers still count from the Driver's
    // start.
    Clock::useManual(number(words[0]));
    return done();
}

json_t *Driver::player(const Words &words) {
    // -1 stands for no amount given, and the gold is then left alone. A negative amount in the
    // command is refused below, so the two can't be confused.
    const int level = whole(words[0]), gold = words.size() > 1 ? whole(words[1]) : -1;
    if (level < 1 || level > MostLevels) fail("no such level: " + words[0]);
    if (words.size() > 1 && gold < 0) fail("not an amount of gold: " + words[1]);
    const OneSave save;
    UserModel *user = UserModel::instance();
    user->setIsNewUser(level == 1);
    // "player 4" fills in levels 1, 2 and 3; "player 1" fills in none and leaves a new user.
    for (int won = 1; won < level; ++won) user->setLevelInfo(won, 3, WonScore, false);
    if (gold >= 0) user->setHardCurrency(gold, false);
    user->setCurrentLevel(level, 0);
    return done();
}

json_t *Driver::reward(const Words &words) {
    std::vector<PropertyData> goods;
    std::istringstream list(words[0]);
    for (std::string good; list >> good;) {
        int type = 0, id = 0, amount = 0, hours = 0;
        // A good is type:id:amount, with hours as a fourth number that stays 0 when left out.
        // "1:1" yields two numbers and fails. The whole list is read before the window is shown,
        // so a bad good shows nothing.
        if (std::sscanf(good.c_str(), "%d:%d:%d:%d", &type, &id, &amount, &hours) < 3) fail("not a good: " + good);
        goods.emplace_back(type, id, amount, hours);
    }
    RewardObtainWindow::present(goods);
    step();
    return done();
}

void Driver::launch() {
    AppDelegate::launchFinished();
    step();
}

json_t *Driver::start(const Words &) {
    launch();
    return done();
}

json_t *Driver::level(const Words &words) {
    // A level can be the first command; the app is then launched for it.
    if (!Director::instance().getRunningScene()) launch();
    const std::filesystem::path here = std::filesystem::absolute(words[0]);
    BoardPlayModel *model = BoardPlayModel::instance();
    // A file found from the working folder is passed by its full path. Otherwise the word goes on
    // as it is, as with "Level/level001.json" from the assets.
    if (!model->loadMap(std::filesystem::exists(here) ? here.string() : words[0])) fail("no valid level: " + words[0]);
    // The level number is the player's own and not taken from the file's name. The model is filled
    // before GameLayer builds its scene.
    model->setCurLevel(UserModel::instance()->getCurrentLevel());
    model->setActivityIndex(0);
    model->loadItemsTexture();
    Director::instance().replaceScene(GameLayer::scene());
    step();
    return done();
}

json_t *Driver::before(const Words &words) {
    if (!Director::instance().getRunningScene()) launch();
    if (!showOnScene(MapLevelWindow::create(whole(words[0])))) fail("no window before level " + words[0]);
    step();
    return done();
}

json_t *Driver::gallery(const Words &words) {
    // No launch comes first here, unlike for "level": a page can stand without the app's own first
    // scene.
    Scene *scene = makeGallery(words[0]);
    if (!scene) fail("no such page: " + words[0]);
    Director::instance().runScene(scene);
    step();
    return done();
}

json_t *Driver::runFor(const Words &words) {
    // Rounded to whole frames: 0.5 gives 30, 0.0166 gives 1, 0.008 gives none. The limit below
    // keeps the cast in range.
    const double frames = std::round(number(words[0]) / Frame);
    if (frames < 0 || frames > 1e7) fail("not a time to run: " + words[0]);
    for (long left = static_cast<long>(frames); left > 0; --left) step();
    // The time is the total since the Driver began, not the time just run.
    return json_pack("{s:o}", "time", rounded(double(frames_) * Frame));
}

json_t *Driver::until(const Words &words) {
    const int state = stateOf(words[0]);
    // 2 seconds allow 120 frames; a negative time becomes 0, which only looks at the present
    // state.
    const long last = frames_ + std::lround(std::clamp(number(words[1]), 0.0, 1e5) / Frame);
    // States entered before this command don't count. An index is used because entered_ grows
    // during step() and may move its elements.
    std::size_t seen = entered_.size();
    // Going through the entries also finds a state that was entered and left within one frame,
    // which getCurState() after the step would not show.
    const auto reached = [&] {
        for (; seen < entered_.size(); ++seen)
            if (entered_[seen].state == state) return true;
        return false;
    };
    bool found = runningBoard().getStateMachine()->getCurState() == state;
    while (!found && frames_ < last) {
        step();
        found = reached();
    }
    // The steps may have ended the level, so the board is fetched anew; 0 stands for none. When
    // the state was found, that state is answered even if the machine has moved on.
    const Board *board = Board::instance();
    const int now = board && board->getStateMachine() ? board->getStateMachine()->getCurState() : 0;
    return json_pack("{s:i,s:o}", "state", found ? state : now, "time", rounded(double(frames_) * Frame));
}

json_t *Driver::touch(const Words &words) {
    using Phase = TouchDispatcher::Phase;
    const std::pair<const char *, Phase> phases[] = {
        {"begin", Phase::Began}, {"move", Phase::Moved}, {"end", Phase::Ended}};
    for (const auto &[name, phase] : phases) {
        if (words[0] != name) continue;
        // The second word is the finger's number, so separate commands can hold several fingers
        // down at once.
        Director::instance().touches().post(phase, whole(words[1]), {real(words[2]), real(words[3])});
        step();
        return done();
    }
    fail("touch begin, move or end");
}

// Finger 0 is down for six frames and one more follows the release, seven in all.
void Driver::tapAt(Vec2 place) {
    TouchDispatcher &touches = Director::instance().touches();
    touches.post(TouchDispatcher::Phase::Began, 0, place);
    for (int i = 0; i < TapFrames; ++i) step();
    touches.post(TouchDispatcher::Phase::Ended, 0, place);
    step();
}

json_t *Driver::tap(const Words &words) {
    tapAt({real(words[0]), real(words[1])});
    return done();
}

json_t *Driver::press(const Words &words) {
    tapAt(middleOf(cellAt(words[0], words[1])));
    return done();
}

json_t *Driver::swap(const Words &words) {
    // Both cells are checked before the finger goes down, so a wrong one leaves no touch hanging.
    const Vec2 from = middleOf(cellAt(words[0], words[1])), to = middleOf(cellAt(words[2], words[3]));
    TouchDispatcher &touches = Director::instance().touches();
    touches.post(TouchDispatcher::Phase::Began, 0, from);
    step();
    for (int i = 1; i <= TapFrames; ++i) {
        // The finger travels in sixths: halfway at i = 3, on the target at i = 6. Without the cast
        // the division would give 0 until the last step. The gesture takes eight frames.
        touches.post(TouchDispatcher::Phase::Moved, 0, from + (to - from) * (float(i) / TapFrames));
        step();
    }
    touches.post(TouchDispatcher::Phase::Ended, 0, to);
    step();
    return done();
}

json_t *Driver::key(const Words &words) {
    if (words[0] != "back") fail("the only key is back");
    Director::instance().touches().postKeyReleased(Key::Back);
    step();
    return done();
}

json_t *Driver::board(const Words &) {
    const Board &board = runningBoard();
    const WinConditionManager &win = *WinConditionManager::instance();
    json_t *goals = json_array();
    for (const TargetData &goal : win.getTargets())
        json_array_append_new(goals, json_pack("{s:i,s:i,s:i}", "type", goal.getType(), "code", goal.getCode(), "left",
                                               goal.getNumber()));
    // The "o" entries hand their arrays over to the answer. In "tiles" and "items" -1 marks an
    // empty cell.
    return json_pack("{s:i,s:i,s:i,s:o,s:o,s:o,s:o}", "state", board.getStateMachine()->getCurState(), "moves",
                     win.getRestStep(), "score", win.getCurrentScore(), "stars",
                     rounded(static_cast<double>(win.getStarLevel())), "tiles", rows([&board](int x, int y) {
                         const BaseTile *tile = board.getTile(x, y);
                         return tile ? tile->getTileCode() : -1;
                     }),
                     "items", rows([&board](int x, int y) {
                         const BaseItem *item = board.getItem(x, y);
                         return item ? item->getItemCode() : -1;
                     }),
                     "goals", goals);
}

// No frame passes here, so several items can be placed before the game reacts to them, such as two
// boosts about to be swapped.
json_t *Driver::put(const Words &words) {
    const Vec2 cell = cellAt(words[0], words[1]);
    Board &board = runningBoard();
    if (!board.getTile(cell)) fail("no cell there");
    const RefPtr<BaseItem> item = ItemPool::instance()->createItem(whole(words[2]));
    if (!item) fail("no such item: " + words[2]);
    board.changeItem(static_cast<int>(cell.x), static_cast<int>(cell.y), item);
    return done();
}

json_t *Driver::states(const Words &) {
    json_t *all = json_array();
    // The list is emptied as it's read: a second "states" without a frame between gives an empty
    // array.
    for (const Entered &row : std::exchange(entered_, {}))
        json_array_append_new(all, json_pack("{s:o,s:i}", "time", rounded(row.time), "id", row.state));
    return all;
}

json_t *Driver::tree(const Words &words) {
    const Scene *scene = Director::instance().getRunningScene();
    json_t *lines = json_array();
    // Before the launch there is no scene, and the answer is an empty array rather than an error.
    if (scene) listVisible(*scene, words.empty() ? "" : words[0], lines);
    return lines;
}

json_t *Driver::shot(const Words &words) {
    if (!window_) fail("there is no screen");
    const Size size = Director::instance().getFrameSize();
    // No step is taken, so the picture is that of the last frame run.
    const std::vector<std::uint8_t> pixels = Director::instance().renderer()->readPixels();
    if (!savePng(words[0], static_cast<int>(size.width), static_cast<int>(size.height), pixels))
        fail("can't write " + words[0]);
    return done();
}

json_t *Driver::host(const Words &) {
    json_t *all = json_array();
    for (const StandInHost::Call &call : host_->takeCalls()) {
        json_t *arguments = json_array();
        for (const HostArgument &argument : call.arguments)
            json_array_append_new(arguments, json_string(argumentText(argument).c_str()));
        json_array_append_new(all, json_pack("{s:s,s:s,s:s,s:o}", "class", call.classPath.c_str(), "method",
                                             call.method.c_str(), "descriptor", call.descriptor.c_str(), "arguments",
                                             arguments));
    }
    return all;
}

json_t *Driver::answer(const Words &words) {
    host_->answer(words[0], words.size() > 1 ? words[1] : "");
    return done();
}

json_t *Driver::callback(const Words &words) {
    // From another thread, as the host does it.
    std::thread(&AppDelegate::onHostAction, words[0], words.size() > 1 ? words[1] : "").join();
    // join() has returned, so the action was handed over before this frame begins.
    step();
    return done();
}

json_t *Driver::record(const Words &words) {
    const RefPtr<EncryptedDict> file = EncryptedDict::create(words[0]);
    // The temporary text lives until json_pack has copied it.
    return json_pack("{s:s}", "value", file->getBareText(whole(words[1])).c_str());
}

json_t *Driver::userDefault(const Words &words) {
    return json_pack("{s:s}", "value", UserDefaults::getText(words[0]).c_str());
}

json_t *Driver::cost(const Words &) {
    json_t *late = json_array();
    for (const std::string &name : PictureGroups::takeLate()) json_array_append_new(late, json_string(name.c_str()));
    // Both figures are the highest of a single frame since the last "cost", and start again from
    // 0. To measure a stretch, ask once before it and drop that answer. Without a window "draws"
    // stays 0.
    return json_pack("{s:i,s:o,s:o}", "draws", std::exchange(draws_, 0), "ms", rounded(std::exchange(slowest_, 0)),
                     "late", late);
}

json_t *Driver::quit(const Words &) {
    // Only a flag: this answer is still written, and the caller has to look at finished() and
    // stop.
    finished_ = true;
    return done();
}
