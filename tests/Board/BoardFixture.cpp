/*
 * Builds a board from a short text and drives it frame by frame on a manual clock. The text
 * becomes a JSON level, which goes through a temporary file into the level loader; then a scene
 * with the board is set up. run(), runUntil() and settle() move time, while swap() and press()
 * check a move and hand it to the state machine. Much of the state sits in singletons, so the
 * destructor clears up for the next board. Keys, refill, seed and moves must be set before
 * build().
 */
#include "Board/BoardFixture.h"

#include "App/ItemCodes.h"
#include "App/SingletonTemplate.h"
#include "Board/BoardHooks.h"
#include "Board/ItemPool.h"
#include "Board/TilePool.h"
#include "Game.h"
#include "Items/DroppableItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/Match3Helper.h"
#include "Tiles/BaseTile.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/Files.h"
#include "platform/render/Texture.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <unistd.h>

namespace {

// Item code 0 asks the level's rule for a piece, whereas NoItem leaves the cell empty.
constexpr int DrawnPiece = 0;
constexpr int PlayableStates[] = {StateStable, StatePrompt, StateMatchPattern, StateDrop, StateDisposeAllPatterns};

// Tests run side by side.
std::string tempName(const std::string &name) {
    // The process id keeps parallel runs apart; boards within one process share the name.
    return std::filesystem::temp_directory_path() / (name + "-" + std::to_string(getpid()));
}

struct CellText {
    int tile = 0, item = NoItem;
};

// Reads one character a cell, or a whole code in parentheses. It begins with one row in the list,
// so text without a '/' is a single row.
std::vector<std::vector<CellText>> parseRows(std::string_view rows) {
    std::vector<std::vector<CellText>> cells(1);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        switch (const char c = rows[i]) {
        case '/': cells.emplace_back(); break;
        case '.': cells.back().push_back({}); break;
        case 'x': cells.back().push_back({BlockedHole, NoItem}); break;
        case 'o': cells.back().push_back({OpenHole, NoItem}); break;
        case '?': cells.back().push_back({0, DrawnPiece}); break;
        case '-': cells.back().push_back({RowTile, DrawnPiece}); break;
        case '|': cells.back().push_back({ColumnTile, DrawnPiece}); break;
        case '+': cells.back().push_back({CrossTile, DrawnPiece}); break;
        case '*': cells.back().push_back({StormTile, DrawnPiece}); break;
        case '(':
            // stoi stops at the ')', so (7003) gives 7003. The scan then goes on after the
            // parenthesis, which is why a '(' must have its ')'.
            cells.back().push_back({0, std::stoi(std::string(rows.substr(i + 1)))});
            i = rows.find(')', i);
            break;
        default: cells.back().push_back({0, c - '0'});
        }
    }
    return cells;
}

// Writes one field of the cells as a JSON matrix of at least 9 by 9. Short and missing rows are
// filled with outside, while a larger map keeps its size: 12 rows of 9 stay 12 rows of 9.
std::string matrixText(const std::vector<std::vector<CellText>> &cells, int CellText::*field, int outside) {
    std::size_t width = 9;
    for (const auto &row : cells) width = std::max(width, row.size());
    std::string text = "[";
    for (std::size_t y = 0; y < std::max<std::size_t>(9, cells.size()); ++y) {
        text += y ? ",[" : "[";
        for (std::size_t x = 0; x < width; ++x) {
            const bool written = y < cells.size() && x < cells[y].size();
            text += (x ? "," : "") + std::to_string(written ? cells[y][x].*field : outside);
        }
        text += "]";
    }
    return text + "]";
}

} // namespace

TestBoard::TestBoard() {
    Files::setWritableDir(tempName("board-test"));
    enrolGame();
    Clock::useManual(1'700'000'000);
    // The callback is shared and holds this object, hence the reset in the destructor.
    BoardStateMachine::onStateEntered = [this](int id) { entered_.push_back(id); };
}

TestBoard::~TestBoard() {
    BoardStateMachine::onStateEntered = nullptr;
    // The board goes before the director is reset, and the pools are cleared last, after the scene
    // that used their items.
    board_ = nullptr;
    ItemDisposeHelper::getInstance()->gameEnd();
    Director::instance().reset();
    ItemPool::instance()->clear();
    TilePool::instance()->clear();
    BoardPlayModel::freeSeed();
    Clock::useSystem();
    // With an error code a failed removal is reported instead of thrown; an exception leaving a
    // destructor would end the program.
    std::error_code ignored;
    std::filesystem::remove_all(tempName("board-test"), ignored);
}

void TestBoard::useAssets(const std::string &folder) {
    Files::setAssetsDir(folder);
    FrameCache::clear(); // remembers what was missing, too
    TextureCache::clear();
}

bool TestBoard::hasKey(std::string_view name) const {
    return std::ranges::any_of(keys_, [name](const auto &entry) { return entry.first == name; });
}

std::string TestBoard::levelText(std::string_view rows) const {
    const auto cells = parseRows(rows);
    std::string codes;
    // One character is one code: a refill of 124 becomes "1","2","4". Longer codes need a
    // ruleDefinitions key.
    for (char c : refill) codes += std::string(codes.empty() ? "" : ",") + "\"" + c + "\"";
    std::string text = "{\"tile\":" + matrixText(cells, &CellText::tile, BlockedHole) +
                       ",\"items\":" + matrixText(cells, &CellText::item, NoItem) +
                       ",\"stepLimit\":" + std::to_string(moves) + ",\"ruleDefinitions\":{\"Initialization\":[" +
                       (codes.empty() ? "\"9\"" : codes) + "]}";
    const bool hasGoals = std::ranges::any_of(keys_, [](const auto &entry) { return entry.first == "targets"; });
    if (!hasGoals) text += R"(,"targets":[{"type":1,"code":8,"num":99}])"; // without one it would be won
    // Written last: ruleDefinitions may then appear a second time, and tests that set it count on
    // the later one being read.
    for (const auto &[name, json] : keys_) text += ",\"" + name + "\":" + json;
    return text + "}";
}

void TestBoard::build(std::string_view rows) {
    const std::string file = tempName("board-test-level");
    std::ofstream(file) << levelText(rows);
    // Seeded before loading, so that the same seed and text give the same board.
    BoardPlayModel::fixSeed(seed);
    const bool loaded = BoardPlayModel::instance()->loadMap(file);
    // Removed before the assertion, which returns at once when it fails.
    std::filesystem::remove(file);
    ASSERT_TRUE(loaded) << levelText(rows);
    finishBuild();
    ASSERT_TRUE(board_->getContentedLoaded());
}

void TestBoard::finishBuild() {
    Director &director = Director::instance();
    // Comes after loadMap(), since the goals belong to the level just loaded.
    WinConditionManager::instance()->init();
    entered_.clear();
    Scene *scene = Scene::create();
    director.runScene(scene);
    // A step of no time lets the director take on the scene before the board is put in.
    director.step(0);
    board_ = Board::create();
    scene->addChild(board_);
    board_->updateContent();
}

void TestBoard::start(std::string_view rows) {
    build(rows);
    // A failed ASSERT leaves build() alone and not its caller, so the failure has to be asked for
    // here.
    if (testing::Test::HasFatalFailure()) return;
    ASSERT_TRUE(settle()) << "stuck in state " << state();
}

bool TestBoard::startFile(const std::string &levelFile) {
    BoardPlayModel::fixSeed(seed);
    const bool loaded = BoardPlayModel::instance()->loadMap(levelFile);
    // ASSERT needs a function that returns void, hence EXPECT and the separate tests of loaded.
    EXPECT_TRUE(loaded) << levelFile;
    if (loaded) finishBuild();
    return loaded && board_->getContentedLoaded() && settle();
}

void TestBoard::run(float seconds) {
    // Rounds to whole frames, so less than half a frame does nothing. The clock moves first, and
    // the step then sees the new time.
    for (int frames = int(seconds / Frame + 0.5f); frames > 0; --frames, ++frames_) {
        Clock::advance(Frame);
        Director::instance().step(Frame);
    }
}

bool TestBoard::runUntil(int wanted, float seconds) {
    // Looks before each frame and once more at the end, so even zero seconds tests the present
    // state.
    for (float left = seconds; left > 0; left -= Frame) {
        if (state() == wanted) return true;
        run(Frame);
    }
    return state() == wanted;
}

// False when the time runs out first or when no board was built.
bool TestBoard::settle(float seconds) {
    if (!board_) return false;
    auto atRest = [this] {
        switch (state()) {
        case StateStable:
        // A stable state is not yet rest while pieces still drop.
        case StatePrompt: return !board_->getIsDropping();
        case StateReshuffleFail:
        case StateGameWin:
        case StateGameLose: return true;
        // Counts as rest only with no moves left; otherwise settle() waits for another state.
        case StateCheckGameResult: return WinConditionManager::instance()->getRestStep() == 0;
        default: return false;
        }
    };
    for (float left = seconds; left > 0 && !atRest(); left -= Frame) run(Frame);
    return atRest();
}

bool TestBoard::mayPlay() const {
    const WinConditionManager *goals = WinConditionManager::instance();
    return isOneOf(PlayableStates, state()) && goals->getRestStep() != 0 && !goals->isWin();
}

// True means that the move was handed over, not that it made a match; settle() has to follow
// before the result is read. On false nothing has changed.
bool TestBoard::swap(Vec2 from, Vec2 to) {
    if (!mayPlay()) return false;
    const DropLockItemManager *locks = DropLockItemManager::getInstance();
    // One of the two cells may be empty, but not both.
    if (!Match3Helper::isAdjacentTilePos(from, to) || (!board_->getItem(from) && !board_->getItem(to))) return false;
    for (Vec2 cell : {from, to}) {
        const BaseTile *tile = board_->getTile(cell);
        if (!tile || tile->getTileType() == 1 || !locks->isAllowDrop(cell)) return false;
        const BaseItem *item = tile->getItem();
        if (item && (!item->canBeSwapped() || item->getLockedByBoost() || item->isFalling())) return false;
    }
    if (board_->hasEdgeBetween(from, to)) return false;
    // Both points are set before the hooks and the new state, so that whatever these start finds
    // the move in place.
    board_->setLastMoveSrcPoint(from);
    board_->setLastMoveDestPoint(to);
    BoardHooks::run(BoardMoment::SuperItemsArm);
    states().setState(StateSwap);
    return true;
}

bool TestBoard::press(Vec2 cell) {
    const BaseItem *item = board_->getItem(cell);
    if (!mayPlay() || !item || item->getType() != 133) return false;
    if (item->getLockedByBoost() || item->isFalling()) return false;
    // Source and destination are the same cell, and the move enters at StatePreparation instead of
    // StateSwap.
    board_->setLastMoveSrcPoint(cell);
    board_->setLastMoveDestPoint(cell);
    BoardHooks::run(BoardMoment::SuperItemsArm);
    states().setState(StatePreparation);
    return true;
}

// Replaces the item at once; no time passes and nothing is settled.
void TestBoard::put(Vec2 cell, int code) {
    board_->changeItem(int(cell.x), int(cell.y), ItemPool::instance()->createItem(code));
}

// Writes the visible window in the notation that build() reads, codes from 9 up in parentheses.
// Holes at the end of a row and empty rows at the end are cut, so 12/34 comes back unchanged.
// Tiles other than holes leave no mark, and drawn pieces show the code they got.
std::string TestBoard::rows() const {
    std::string text;
    for (int y = 0; board_ && y < WindowSize; ++y) {
        std::string row;
        for (int x = 0; x < WindowSize; ++x) {
            const BaseTile *tile = board_->getTile(x, y);
            const BaseItem *item = board_->getItem(x, y);
            if (!tile || tile->getTileCode() == BlockedHole)
                row += 'x';
            else if (tile->getTileCode() == OpenHole)
                row += 'o';
            else if (!item)
                row += '.';
            else if (item->getItemCode() < 9)
                row += char('0' + item->getItemCode());
            else
                row += "(" + std::to_string(item->getItemCode()) + ")";
        }
        while (!row.empty() && row.back() == 'x') row.pop_back();
        text += (y ? "/" : "") + row;
    }
    while (!text.empty() && text.back() == '/') text.pop_back();
    return text;
}
