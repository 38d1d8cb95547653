#pragma once

#include "App/Utility.h"
#include "platform/action/Actions.h"

#include <functional>
#include <string>

// What the pages of the gallery share.

inline constexpr char Font[] = "fonts/Vo-Loyola.otf";
inline constexpr Color Brown{125, 67, 47, 255}, Green{12, 140, 27, 255};
inline constexpr const char *Pieces[] = {"Item/Target/item_1.png", "Item/Target/item_2.png", "Item/Target/item_3.png",
                                         "Item/Target/item_4.png", "Item/Target/item_5.png", "Item/Target/item_6.png"};

inline Node *put(Node *parent, Node *node, Vec2 place, int z = 0) {
    if (!node) return nullptr;
    node->setPosition(place);
    parent->addChild(node, z);
    return node;
}

inline void title(Node *parent, const std::string &text, Vec2 place) {
    put(parent, Utility::createLabel({Font, 26, 3}, text, Color::White, Brown), place);
}

// Again and again, the first time at once.
inline void repeat(Node *node, float interval, std::function<void()> play) {
    node->runAction(act::repeatForever(act::sequence({act::call(std::move(play)), act::wait(interval)})));
}

void enginePage(Node *page);                            // what platform/ can do, without anything of the game
void itemsPage(Node *page);                             // every item in every stage
void mapPage(Node *page);                               // what lies over the world map: tap it
void skeletonPage(Node *page, const std::string &file); // every animation of a skeleton, over and over
void buttonsPage(Node *page);
void windowPage(Node *page, int style);
void boxPage(Node *page, int type);
void toastPage(Node *page);
void textsPage(Node *page);
void motionPage(Node *page);
void particlesPage(Node *page);
void flightsPage(Node *page);
void sparePage(Node *page); // what the game doesn't use yet
