#pragma once

#include <functional>
#include <string>

class Ref;

// Tells all that a gift pack is the player's now. If no window shows its goods, a short text does.
void announceBoughtPack(const std::string &productId);

// Which gift pack was paid for, as "EventPlatformPaymentFinished" says; "" for anything else.
std::string paidPack(Ref *eventObject);

// Shows the goods of the pack just announced; of several windows that want to, the first does. `onEnd` as for every
// reward.
void showBoughtPack(const std::string &productId, std::function<void(Ref *)> onEnd = nullptr);
