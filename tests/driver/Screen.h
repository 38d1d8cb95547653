/*
 * Reads from the running scene and the board what a player could do at this moment. The window and
 * button searches walk the visible nodes, and the questions build on each other up to mayAct(),
 * which the random player waits for. Nothing here changes the game.
 */
#pragma once

#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Engine/ModalLayer.h"
#include "Scene/GameLayer.h"
#include "Store/HostScreen.h"
#include "WorldMap/MapLayer.h"
#include "platform/app/Director.h"

#include <algorithm>
#include <vector>

// What the running scene lets a player do.

// Front ones last.
template <class T> void collectVisible(Node &node, std::vector<T *> &found) {
    // A hidden node hides all below it, even children that are visible themselves.
    if (!node.isVisible()) return;
    if (T *one = dynamic_cast<T *>(&node)) found.push_back(one);
    for (const RefPtr<Node> &child : node.getChildren()) collectVisible(*child, found);
}
template <class T> std::vector<T *> visible() {
    std::vector<T *> found;
    if (Scene *scene = Director::instance().getRunningScene()) collectVisible<T>(*scene, found);
    return found;
}

inline bool hasWindow() {
    // Stricter than visible<ModalLayer>(): a window whose content is already gone does not count
    // here, yet still keeps mayMove() and isOnMap() false.
    return std::ranges::any_of(visible<ModalLayer>(), [](const ModalLayer *window) {
        return window->getContentLayer() && window->getContentLayer()->getParent() &&
               window->getContentLayer()->isVisible();
    });
}

inline int boardState() {
    const Board *board = Board::instance();
    return board && board->getStateMachine() ? board->getStateMachine()->getCurState() : StateNone;
}

inline bool isBoardStill() { return boardState() == StateStable || boardState() == StatePrompt; }
inline bool mayMove() {
    // The order matters: a still board means there is one, so its dropping can be asked for.
    return GameLayer::instance() && GameLayer::instance()->isRunning() && visible<ModalLayer>().empty() &&
           isBoardStill() && !Board::instance()->getIsDropping();
}

inline bool isOnMap() {
    return MapLayer::instance() && MapLayer::instance()->isRunning() && visible<ModalLayer>().empty();
}
// Of a booster; without pictures no window tells so.
inline bool choosesTarget() { return boardState() == StateSelectPower; }
// An open host screen overrules everything, whatever the game shows beneath it.
inline bool mayAct() { return !HostScreen::isOpen() && (mayMove() || isOnMap() || hasWindow() || choosesTarget()); }
