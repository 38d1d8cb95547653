#pragma once

#include "platform/base/Geometry.h"

class BasePopupWindow;
class Node;
class ShopData;

// What the windows that offer a booster have in common: its name, a picture, how many, and what it does. Gives the
// node that carries the window's parts.
Node *addBoosterOffer(BasePopupWindow *window, const ShopData &booster, int count);
inline constexpr Vec2 BoosterOfferButton{0, -320};
// Shows that many of it as won; a level's bar then has its new count.
void presentBooster(const ShopData &booster, int count, bool credit);
